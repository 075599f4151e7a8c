namespace Vantrel.Core;

/// <summary>
/// The part of the table that a club is in, which decides what happens to it at the end of the season.
/// </summary>
public enum LeagueZone
{
    Safety,
    Promotion,
    Playoffs,
    Relegation,
}

public static class LeagueZones
{
    /// <summary>
    /// Clubs are relegated from this position down, unless the league's ID is above
    /// <see cref="LastLeagueAboveOthers"/>.
    /// </summary>
    const int FirstRelegatedPosition = 7;
    const int LastLeagueAboveOthers = 1365;

    const int PointsPerWin = 2;

    /// <summary>
    /// The number of equal parts into which a season is divided. During the first part, it is too early to judge clubs
    /// by the table.
    /// </summary>
    const int SeasonParts = 6;

    /// <summary>
    /// Returns the zones of a division: the first club is promoted, the next ones enter the playoffs, and the last ones
    /// are relegated. No club is promoted from the first division.
    /// </summary>
    public static Func<LeagueStanding, LeagueZone> OfDivision(int division) =>
        club =>
            club.IsPromoted || club.Position == 1 && division != 1 ? LeagueZone.Promotion
            : club.Position == 1 || club.IsInPlayoffPlace ? LeagueZone.Playoffs
            : club.Position >= FirstRelegatedPosition && club.LeagueId <= LastLeagueAboveOthers ? LeagueZone.Relegation
            : LeagueZone.Safety;

    /// <summary>
    /// Returns the zones of a league of newcomers, from which clubs can be promoted but not relegated.
    /// </summary>
    /// <param name="level">1 for the qualifiers, where newcomers start.</param>
    public static Func<LeagueStanding, LeagueZone> OfQualifier(int level) =>
        club => club.Position <= ClubRules.PromotedCount(level) ? LeagueZone.Promotion : LeagueZone.Safety;

    /// <summary>Whether it is too early in the season to say what a club is playing for.</summary>
    public static bool IsTooEarly(LeagueStanding own, List<LeagueStanding> clubs) =>
        own.MatchesPlayed * SeasonParts < RoundsOf(clubs);

    static int RoundsOf(List<LeagueStanding> clubs) => 2 * (clubs.Count - 1);

    /// <summary>
    /// Describes how far the club is from a better or a worse zone, whichever is closer. Zones that are out of reach
    /// don't count.
    /// </summary>
    public static string DescribeOutlook(
        LeagueStanding own,
        List<LeagueStanding> clubs,
        Func<LeagueStanding, LeagueZone> zoneOf
    )
    {
        if (own.HasWonPlayoffs)
            return "The cup is ours!";
        if (IsTooEarly(own, clubs))
            return "All to play for";
        var zone = zoneOf(own);
        var above = clubs.FindLast(club => club.Position < own.Position && zoneOf(club) != zone);
        var below =
            own.Position == 1
                ? clubs.Find(club => club.Position == 2)
                : clubs.Find(club => club.Position > own.Position && zoneOf(club) != zone);
        int rounds = RoundsOf(clubs);
        int up = Gap(above, own);
        int down = Gap(own, below);
        if (up == int.MaxValue && down == int.MaxValue)
            return zone switch
            {
                LeagueZone.Promotion => "Going up!",
                LeagueZone.Playoffs => "We made the playoffs",
                LeagueZone.Relegation => "Going down",
                _ => below == null ? "Staying put" : "Staying up",
            };
        if (up <= down)
        {
            string goal = zoneOf(above!) switch
            {
                LeagueZone.Promotion => "promotion",
                LeagueZone.Playoffs => "the playoffs",
                _ => "safety",
            };
            return up == 0 ? $"Level with {Ordinal.Of(above!.Position)}" : $"{Quantity.Of(up, "point")} off {goal}";
        }
        return zoneOf(below!) == LeagueZone.Relegation
            ? down == 0
                ? "Just above relegation"
                : $"{Quantity.Of(down, "point")} above relegation"
            : down == 0
                ? $"Level with {Ordinal.Of(below!.Position)}"
                : $"{Quantity.Of(down, "point")} ahead of {Ordinal.Of(below!.Position)}";

        // a gap that can no longer be closed counts as infinite
        int Gap(LeagueStanding? first, LeagueStanding? chaser) =>
            first == null
            || chaser == null
            || chaser.MatchesPlayed >= rounds
            || first.Points - chaser.Points > PointsPerWin * (rounds - chaser.MatchesPlayed)
                ? int.MaxValue
                : first.Points - chaser.Points;
    }
}
