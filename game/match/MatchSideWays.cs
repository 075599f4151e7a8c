namespace Vantrel.Game;

/// <summary>Where the sides of a match lead.</summary>
static class MatchSideWays
{
    /// <summary>To its club, or to the region for which it plays.</summary>
    /// <param name="referral">Who leads there, as it is logged.</param>
    public static Way Page(this MatchSide side, string referral) =>
        side.RegionId > 0 ? new ToWorldCupRegion(side.RegionId) : new ToTeam(side.TeamId, referral);
}
