namespace Vantrel.Server;

/// <summary>
/// Selects the clubs for a ranking. Clubs of computer managers that aren't in a league yet are never included.
/// </summary>
sealed class RankingFilter(World world)
{
    public const int MaxShown = 50;

    const int Any = -1;

    /// <summary>
    /// Requests use the number 2 for Division I, 3 for Division II and so on, so this is added to a division's number.
    /// </summary>
    const int DivisionIdOffset = 1;

    public IEnumerable<Club> Clubs(int division = Any, int region = Any, int pitch = Any, int level = Any) =>
        from club in world.Clubs
        where club.LeagueId != 0 || world.IsHumanClub(club.Id)
        where division == Any || world.Leagues.Find(club.LeagueId)?.Division + DivisionIdOffset == division
        where region == Any || club.RegionId == region
        where pitch == Any || club.PitchId == pitch
        where level == Any || ManagerScale.IdOf(Reputations.LevelOf(world.Managers[club.ManagerId])) == level
        select club;

    /// <summary>The leagues that are still being played, highest division first.</summary>
    public IEnumerable<ClubLeague> Leagues(int division = Any) =>
        world
            .Leagues.Where(league =>
                !league.IsSettled && (division == Any || league.Division + DivisionIdOffset == division)
            )
            .OrderBy(league => league.Division);

    /// <summary>Returns the choices for each filter, except choices that match no club.</summary>
    public RankingOptions Options()
    {
        var clubs = Clubs().ToList();
        var regionIds = clubs.Select(club => club.RegionId).ToHashSet();
        var leagues = Leagues().DistinctBy(league => league.Division);
        var regions = Places.Regions.Where(region => regionIds.Contains(region.Id)).OrderBy(region => region.Name);
        var pitches = clubs.Select(club => club.PitchId).Distinct().Order();
        return new()
        {
            // requests for a ranking contain these IDs, which start at 2 for Division I
            Divisions =
            [
                .. leagues.Select(league => new NamedId
                {
                    Id = league.Division + DivisionIdOffset,
                    Name = league.DivisionName,
                }),
            ],
            Regions = [.. regions.Select(region => new NamedId { Id = region.Id, Name = region.Name })],
            PitchTypes = [.. pitches.Select(pitch => new NamedId { Id = pitch, Name = Pitches.NameOf(pitch) })],
        };
    }

    /// <summary>
    /// Returns the best entries with their ranks, followed by the manager's own if it isn't among them.
    /// </summary>
    /// <param name="ranking">All entries, best first.</param>
    public static IEnumerable<(T Item, int Rank)> TopAndOwn<T>(List<T> ranking, Predicate<T> isOwn)
    {
        var top = ranking.Take(MaxShown).Select((item, i) => (item, i + 1));
        int ownIndex = ranking.FindIndex(isOwn);
        return ownIndex < MaxShown ? top : top.Append((ranking[ownIndex], ownIndex + 1));
    }
}
