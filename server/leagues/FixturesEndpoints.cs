namespace Vantrel.Server;

/// <summary>The operation that lists a club's matches by season.</summary>
sealed class FixturesEndpoints : Endpoints
{
    /// <summary>
    /// By default, the page shows the future matches at this many start times, and this many of the latest results.
    /// Several of a club's teams can play at the same time. Challenge matches are always shown.
    /// </summary>
    const int StartTimesShown = 3;
    const int ResultsShown = 10;

    public FixturesEndpoints(World world)
        : base(world) =>
        Map((int id, int seasonId, int showsAll) => ApiHelper.GetTeamMatches(id, seasonId, showsAll)).To(ShowFixtures);

    /// <summary>Lists matches, the latest first. The page itself reverses the order of future matches.</summary>
    /// <param name="id">0 for the manager's own club.</param>
    /// <param name="seasonId">0 for the latest matches of any season.</param>
    MatchesPage ShowFixtures(Manager manager, int id, int seasonId, int showAllFutureMatches)
    {
        var club = FindClub(id, manager);
        var allMatches = World
            .MatchesOf(club.Id)
            .OrderByDescending(match => match.StartsAt)
            .ThenByDescending(match => match.Id)
            .ToList();
        bool isForOneSeason = seasonId > 0;
        var matches = isForOneSeason ? allMatches.FindAll(match => match.Season == seasonId) : allMatches;
        var future = matches.FindAll(match => match.Status == MatchStatus.Future);
        var live = matches.FindAll(match => match.Status == MatchStatus.Live);
        var ended = matches.FindAll(match => match.Status == MatchStatus.Ended);
        return new()
        {
            Team = TeamCards.Create(club, World),
            FutureMatches = CreateCards(showAllFutureMatches == 1 ? future : ShownByDefault(future)),
            LiveMatches = CreateCards(live),
            EndedMatches = CreateCards(isForOneSeason ? ended : ended.Take(ResultsShown)),
            Seasons =
            [
                .. allMatches
                    .Select(match => match.Season)
                    .Distinct()
                    .Where(season => season >= World.Seasons.FirstKept)
                    .Select(LeagueCards.CreateSeason),
            ],
        };

        List<Match> CreateCards(IEnumerable<ClubMatch> shown) =>
            [.. shown.Select(match => MatchCards.CreateFor(ClubOf(manager), match, World))];
    }

    /// <summary>The next matches, and all challenge matches.</summary>
    /// <param name="future">The latest first.</param>
    IEnumerable<ClubMatch> ShownByDefault(List<ClubMatch> future)
    {
        var nextStartTimes = future.Select(match => match.StartsAt).Distinct().TakeLast(StartTimesShown);
        long lastShown = nextStartTimes.FirstOrDefault();
        return future.Where(match =>
            match.StartsAt <= lastShown || World.ClubMatches.KindOf(match) is ChallengeMatchKind
        );
    }
}
