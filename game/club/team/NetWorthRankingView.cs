/*
 * Fills a ranking panel with the leaders and with the clubs around the manager's own. Both lists
 * go through CreateEntry, so they look and react alike. A press only raises ClubPressed, and the
 * subscriber decides where to go.
 */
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

    /// <summary>
    /// The last argument is the rank at which the neighbours start: 10 - 2 = 8 for a manager in
    /// tenth place.
    /// </summary>
    public void Show(LeaderboardData data) =>
        clubs.Show(
            [.. data.Leaders.Select(CreateEntry)],
            "",
            data.UserRank,
            [.. data.Neighbours.Select(CreateEntry)],
            data.UserRank - RanksAbove
        );

    RankingEntry CreateEntry(LeaderboardEntry club)
    {
        var user = club.User;
        return new(user.UserName, user.TeamName, user.ProfilePictureUrl, Format.Number(club.NetWorth), () =>
            ClubPressed?.Invoke(club)
        )
        {
            ShortValue = Format.Money(club.NetWorth),
            SecondaryValue = DescribeChange(club.NetWorthChange),
        };
    }

    static (string Text, SKColor Color) DescribeChange(long change)
    {
        // The sign is dropped here because each case below writes its own. No change gives an
        // empty text.
        string amount = Format.Number(Math.Abs(change));
        return change switch
        {
            > 0 => ($"+{amount}", Palette.Lime),
            < 0 => ($"−{amount}", Palette.Red.Lighten(.25f)),
            _ => ("", Palette.Muted),
        };
    }
}
