namespace Vantrel.Game;

/// <summary>Lists the richest clubs, and the manager's own club with its neighbours in the ranking.</summary>
public sealed class NetWorthRankingView() : LoadedPopup("The richest clubs")
{
    /// <summary>The number of neighbours listed above the manager's own club.</summary>
    const int RanksAbove = 2;

    readonly RankingPanel clubs = new();

    public event Action<LeaderboardEntry>? ClubPressed;

    public override bool ReturnsWithPage => true;

    protected override Node BuildContents() => clubs;

    public void Show(LeaderboardData data) =>
        clubs.Show(
            [.. data.Leaders.Select(Ranked)],
            "",
            data.UserRank,
            [.. data.Neighbours.Select(Ranked)],
            data.UserRank - RanksAbove
        );

    RankingEntry Ranked(LeaderboardEntry club) =>
        new(club.User.UserName, club.User.TeamName, club.User.ProfilePictureUrl, Format.Number(club.NetWorth), () =>
            ClubPressed?.Invoke(club)
        )
        {
            ShortValue = Format.Money(club.NetWorth),
            SecondaryValue = (
                club.NetWorthChange == 0
                    ? ""
                    : $"{(club.NetWorthChange > 0 ? '+' : '−')}{Format.Number(Math.Abs(club.NetWorthChange))}",
                club.NetWorthChange > 0 ? Palette.Lime : Palette.Red.Lighter(.25f)
            ),
        };
}
