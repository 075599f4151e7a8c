namespace Vantrel.Game;

[Page("CentralisedLeaderboardPopup", "Rankings", Icon.Podium, Placement = PagePlacement.Popup)]
public sealed record ToLeaderboards : Route;

public sealed class LeaderboardController : BaseController<LeaderboardView, ToLeaderboards>
{
    /// <summary>
    /// The lowest manager level at which the leaderboard also shows the manager's own rank, even if it isn't among the
    /// best.
    /// </summary>
    const int FirstLevelWithRank = 6;

    /// <summary>
    /// The responses since the popup was opened. They are shown at once when the manager comes back to a ranking.
    /// </summary>
    readonly Dictionary<ApiRequest, ApiResponse> seen = [];

    int Region => View.Scope.SelectedIndex == 0 ? 0 : Game.Manager.ClubId;

    protected override void OnStart()
    {
        Wire(
            View.ShareButton,
            () => Game.Images.ShareScreenshot("Rankings", ""),
            "CENTRALISED_LEADERBOARD_SHARE_CLICKED"
        );
        View.Tabs.Changed += _ => LoadRanking();
        View.Scope.Changed += _ => LoadRanking();
        LoadRanking();
    }

    void LoadRanking()
    {
        var ranking = (LeaderboardKind)View.Tabs.SelectedIndex;
        View.ShowLoading(ranking);
        switch (ranking)
        {
            case LeaderboardKind.Clubs:
                LoadCached(ApiHelper.GetClubLeaderboard(Region), data =>
                    Render(
                        LeaderboardKind.Clubs,
                        data.Leaders.Select(user => Ranked(user, user.DivisionText, "best_team")),
                        data.UserRank
                    )
                );
                break;
            case LeaderboardKind.NetWorth:
                LoadCached(ApiHelper.GetNetWorthLeaderboard(Region), data =>
                    Render(
                        LeaderboardKind.NetWorth,
                        data.Leaders.Select(user => Ranked(user, Format.Money(user.TeamNetWorth), "top_networth")),
                        data.UserRank
                    )
                );
                break;
            default:
                LoadCached(ApiHelper.GetAllianceLeaderboard(), data =>
                    Render(
                        LeaderboardKind.Alliances,
                        data.Leaders.Select(alliance => new RankingEntry(
                            alliance.Name,
                            "",
                            alliance.FounderUser.ClubLogoUrl,
                            Format.Number(alliance.Points),
                            () => Game.Go(new ToAlliance(alliance.Id))
                        )),
                        data.UserAllianceRank
                    )
                );
                break;
        }
    }

    void LoadCached<T>(ApiRequest<T> request, Action<T> show)
        where T : ApiResponse, new() =>
        Load(
            View,
            request,
            show,
            new CachedResponse<T>(() => (T?)seen.GetValueOrDefault(request), answer => seen[request] = answer)
        );

    /// <param name="ranking">The name that tells the server from which ranking the manager comes.</param>
    RankingEntry Ranked(User user, string value, string ranking) =>
        new(user.UserName, user.TeamName, user.ProfilePictureUrl, value, () =>
            Game.Go(new ToTeam(user.TeamId, $"centralised_leaderboard_{ranking}"))
        )
        {
            Color = ManagerColor.Of(user),
        };

    void Render(LeaderboardKind ranking, IEnumerable<RankingEntry> best, int ownRank) =>
        View.Show(ranking, [.. best], ownRank, showsOwnRank: Game.Manager.ManagerLevel >= FirstLevelWithRank);
}
