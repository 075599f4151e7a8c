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
    readonly Dictionary<ApiRequest, ApiResponse> responses = [];

    /// <summary>What the server ranks: 0 for the whole world, or the ID of a club for that club's country.</summary>
    int Region => View.IsWorldwide ? 0 : Game.Manager.ClubId;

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
                LoadCached(ApiHelper.GetClubLeaderboard(Region), ShowClubs);
                break;
            case LeaderboardKind.NetWorth:
                LoadCached(ApiHelper.GetNetWorthLeaderboard(Region), ShowNetWorths);
                break;
            default:
                LoadCached(ApiHelper.GetAllianceLeaderboard(), ShowAlliances);
                break;
        }
    }

    void LoadCached<T>(ApiRequest<T> request, Action<T> show)
        where T : ApiResponse, new()
    {
        var cache = new CachedResponse<T>(
            () => (T?)responses.GetValueOrDefault(request),
            response => responses[request] = response
        );
        Load(View, request, show, cache);
    }

    void ShowClubs(ClubLeaderboardData data)
    {
        var best = data.Leaders.Select(user => CreateEntry(user, user.DivisionText, "best_team"));
        ShowRanking(LeaderboardKind.Clubs, best, data.UserRank);
    }

    void ShowNetWorths(NetWorthLeaderboardData data)
    {
        var best = data.Leaders.Select(user => CreateEntry(user, Format.Money(user.TeamNetWorth), "top_networth"));
        ShowRanking(LeaderboardKind.NetWorth, best, data.UserRank);
    }

    void ShowAlliances(AllianceLeaderboardData data)
    {
        var best = data.Leaders.Select(alliance => new RankingEntry(
            alliance.Name,
            "",
            alliance.FounderUser.ClubLogoUrl,
            Format.Number(alliance.Points),
            () => Game.Go(new ToAlliance(alliance.Id))
        ));
        ShowRanking(LeaderboardKind.Alliances, best, data.UserAllianceRank);
    }

    /// <param name="ranking">The name that tells the server from which ranking the manager comes.</param>
    RankingEntry CreateEntry(User user, string value, string ranking)
    {
        var route = new ToTeam(user.TeamId, $"centralised_leaderboard_{ranking}");
        return new(user.UserName, user.TeamName, user.ProfilePictureUrl, value, () => Game.Go(route))
        {
            Color = ManagerColor.Of(user),
        };
    }

    void ShowRanking(LeaderboardKind ranking, IEnumerable<RankingEntry> best, int ownRank) =>
        View.Show(ranking, [.. best], ownRank, showsOwnRank: Game.Manager.ManagerLevel >= FirstLevelWithRank);
}
