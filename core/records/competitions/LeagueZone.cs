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

    /// <summary>
    /// The highest ID of a league that has other leagues below it. The IDs rise from the top division to the lowest one.
    /// </summary>
    const int LastLeagueAboveOthers = 1365;

    const int PointsPerWin = 2;

    /// <summary>
    /// The number of equal parts into which a season is divided. During the first part, it is too early to judge clubs
    /// by the table.
    /// </summary>
    const int SeasonParts = 6;

    /// <summary>A gap in points that can no longer be closed.</summary>
    const int OutOfReach = int.MaxValue;

    /// <summary>
    /// Returns the zones of a division: the first club is promoted, the next ones enter the playoffs, and the last ones
    /// are relegated. In some divisions, all clubs in the playoffs are promoted, in the first one none.
    /// </summary>
    public static Func<LeagueStanding, LeagueZone> OfDivision(int division) => club => ZoneInDivision(club, division);

    static LeagueZone ZoneInDivision(LeagueStanding club, int division)
    {
        bool isFirst = club.Position == 1;
        bool canFirstClubRise = division != 1;
        if (club.IsPromoted || isFirst && canFirstClubRise)
            return LeagueZone.Promotion;
        if (isFirst || club.IsInPlayoffPlace)
            return LeagueZone.Playoffs;
        // clubs of the lowest division can't be relegated
        bool hasLeaguesBelow = club.LeagueId <= LastLeagueAboveOthers;
        if (hasLeaguesBelow && club.Position >= FirstRelegatedPosition)
            return LeagueZone.Relegation;
        return LeagueZone.Safety;
    }

    /// <summary>
    /// Returns the zones of a league of newcomers, from which clubs can be promoted but not relegated.
    /// </summary>
    /// <param name="level">1 for the qualifiers, where newcomers start.</param>
    public static Func<LeagueStanding, LeagueZone> OfQualifier(int level) =>
        club => club.Position <= ClubRules.GetPromotedCount(level) ? LeagueZone.Promotion : LeagueZone.Safety;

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

        var ownZone = zoneOf(own);
        var clubAbove = clubs.FindLast(club => club.Position < own.Position && zoneOf(club) != ownZone);
        // the first club looks at its closest rival, even if both are in the same zone
        bool isFirst = own.Position == 1;
        var clubBelow = isFirst
            ? clubs.Find(club => club.Position == 2)
            : clubs.Find(club => club.Position > own.Position && zoneOf(club) != ownZone);

        int rounds = RoundsOf(clubs);
        int pointsBehind = GapBetween(clubAbove, own, rounds);
        int pointsAhead = GapBetween(own, clubBelow, rounds);
        if (pointsBehind == OutOfReach && pointsAhead == OutOfReach)
            return DescribeFinalZone(ownZone, isAnyZoneBelow: clubBelow != null);
        return pointsBehind <= pointsAhead
            ? DescribeChase(clubAbove!, zoneOf(clubAbove!), pointsBehind)
            : DescribeLead(clubBelow!, zoneOf(clubBelow!), pointsAhead);
    }

    /// <summary>
    /// The points that the chaser needs to catch up with the leader, or <see cref="OutOfReach"/> if the season is too
    /// short for that.
    /// </summary>
    static int GapBetween(LeagueStanding? leader, LeagueStanding? chaser, int rounds)
    {
        if (leader == null || chaser == null || chaser.MatchesPlayed >= rounds)
            return OutOfReach;
        int gap = leader.Points - chaser.Points;
        int pointsToPlayFor = PointsPerWin * (rounds - chaser.MatchesPlayed);
        return gap > pointsToPlayFor ? OutOfReach : gap;
    }

    static string DescribeFinalZone(LeagueZone zone, bool isAnyZoneBelow) =>
        zone switch
        {
            LeagueZone.Promotion => "Going up!",
            LeagueZone.Playoffs => "We made the playoffs",
            LeagueZone.Relegation => "Going down",
            _ => isAnyZoneBelow ? "Staying up" : "Staying put",
        };

    static string DescribeChase(LeagueStanding clubAbove, LeagueZone zoneAbove, int pointsBehind)
    {
        if (pointsBehind == 0)
            return $"Level with {Ordinal.Of(clubAbove.Position)}";
        string goal = zoneAbove switch
        {
            LeagueZone.Promotion => "promotion",
            LeagueZone.Playoffs => "the playoffs",
            _ => "safety",
        };
        return $"{Quantity.Of(pointsBehind, "point")} off {goal}";
    }

    static string DescribeLead(LeagueStanding clubBelow, LeagueZone zoneBelow, int pointsAhead)
    {
        if (zoneBelow == LeagueZone.Relegation)
            return pointsAhead == 0 ? "Just above relegation" : $"{Quantity.Of(pointsAhead, "point")} above relegation";
        string rival = Ordinal.Of(clubBelow.Position);
        return pointsAhead == 0 ? $"Level with {rival}" : $"{Quantity.Of(pointsAhead, "point")} ahead of {rival}";
    }
}
