namespace Vantrel.Game;

/// <summary>Lists the richest clubs, and the manager's own club with its neighbours in the ranking.</summary>
public sealed class NetworthRankingView() : LoadedPopup("The richest clubs")
{
    /// <summary>The number of neighbours listed above the manager's own club.</summary>
    const int RanksAbove = 2;

    readonly RankingPanel clubs = new();

    public event Action<GreenLeaderboard>? ClubPressed;

    public override bool ReturnsWithPage => true;

    protected override Node BuildContents() => clubs;

    public void Show(DashboardNetworthLeaderboardData data) =>
        clubs.Show([.. data.Leaderboard.Select(Ranked)], "", data.CurrentUserRank, [.. data.MembersClose.Select(Ranked)], data.CurrentUserRank - RanksAbove);

    RankingEntry Ranked(GreenLeaderboard club) =>
        new(club.User.UserName, club.User.TeamName, club.User.ProfilePictureUrl, Format.Number(club.Networth), () => ClubPressed?.Invoke(club))
        {
            ShortValue = Format.Money(club.Networth),
            SecondaryValue = (
                club.Change == 0 ? "" : $"{(club.Change > 0 ? '+' : '−')}{Format.Number(Math.Abs(club.Change))}",
                club.Change > 0 ? Palette.Lime : Palette.Red.Lighter(.25f)),
        };
}
