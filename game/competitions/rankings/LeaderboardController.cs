namespace Vantrel.Game;

[Page("CentralisedLeaderboardPopup", "Rankings", Icon.Podium, Place = PagePlace.Above)]
public sealed record ToLeaderboards : Route;

public sealed class LeaderboardController : BaseController<LeaderboardView, ToLeaderboards>
{
    /// <summary>The lowest manager level at which managers are shown their own rank, however far down it is.</summary>
    const int FirstLevelWithRank = 6;

    /// <summary>The responses since the popup was opened. They are shown at once when the manager comes back to a ranking.</summary>
    readonly Dictionary<Address, ResponseDataModel> seen = [];

    int Region => View.Scope.Chosen == 0 ? 0 : Game.Manager.ClubId;

    protected override void Start()
    {
        Wire(View.ShareButton, () => Game.Images.ShareScreenshot("Rankings", ""), "CENTRALISED_LEADERBOARD_SHARE_CLICKED");
        View.Rankings.Changed += _ => Load();
        View.Scope.Changed += _ => Load();
        Load();
    }

    void Load()
    {
        var ranking = (Ranking)View.Rankings.Chosen;
        View.Await(ranking);
        switch (ranking)
        {
            case Ranking.Clubs:
                Load(ApiHelper.DashboardGlobalRankLeaderboard(Region), data =>
                    Render(Ranking.Clubs, data.BestUsersData.Select(user => Ranked(user, user.Division, "best_team")), data.CurrentUserGlobalRank));
                break;
            case Ranking.Worth:
                Load(ApiHelper.DashboardNetworthLeaderboard(Region), data =>
                    Render(Ranking.Worth, data.NetworthLeaderboard.Select(user => Ranked(user, Format.Money(user.TeamNetworth), "top_networth")),
                        data.CurrentUserNetworthRank));
                break;
            default:
                Load(ApiHelper.DashboardAllianceLeaderboard(), data => Render(
                    Ranking.Alliances,
                    data.AllianceLeaderboard.Select(alliance => new RankedOne(
                        alliance.Name, "", alliance.FounderUser.ClubLogoUrl, Format.Number(alliance.CurrentMrp),
                        () => Game.Go(new ToAlliance(alliance.Id)))),
                    data.UserAllianceRank));
                break;
        }
    }

    void Load<T>(Address<T> address, Action<T> show) where T : ResponseDataModel, new() =>
        Load(View, address, show, new Remembered<T>(() => (T?)seen.GetValueOrDefault(address), answer => seen[address] = answer));

    /// <param name="ranking">The name that tells the server from which ranking the manager comes.</param>
    RankedOne Ranked(User user, string value, string ranking) =>
        new(user.UserName, user.TeamName, user.ProfilePictureUrl, value, () => Game.Go(new ToTeam(user.TeamId, $"centralised_leaderboard_{ranking}")))
        {
            Color = ManagerColor.Of(user),
        };

    void Render(Ranking ranking, IEnumerable<RankedOne> best, int ownRank) =>
        View.Show(ranking, [.. best], ownRank, isTold: Game.Manager.ManagerLevel >= FirstLevelWithRank);
}
