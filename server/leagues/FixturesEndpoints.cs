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
        Map((int id, int seasonId, int showsAll) => ApiHelper.GetTeamMatches(id, seasonId, showsAll)).To(Show);

    /// <summary>Lists matches, the latest first. The page itself reverses the order of future matches.</summary>
    /// <param name="id">0 for the manager's own club.</param>
    /// <param name="seasonId">0 for the latest matches of any season.</param>
    MatchesPage Show(Manager manager, int id, int seasonId, int showAllFutureMatches)
    {
        var club = FindClub(id, manager);
        var all = World
            .MatchesOf(club.Id)
            .OrderByDescending(match => match.StartsAt)
            .ThenByDescending(match => match.Id)
            .ToList();
        var matches = seasonId <= 0 ? all : all.FindAll(match => match.Season == seasonId);
        var future = matches.FindAll(match => match.Status == MatchStatus.Future);
        long soon = future.Select(match => match.StartsAt).Distinct().TakeLast(StartTimesShown).FirstOrDefault();
        var ended = matches.FindAll(match => match.Status == MatchStatus.Ended);
        return new()
        {
            Team = TeamCards.Create(club, World),
            FutureMatches =
            [
                .. future
                    .Where(match =>
                        showAllFutureMatches == 1
                        || match.StartsAt <= soon
                        || World.ClubMatches.KindOf(match) is ChallengeMatchKind
                    )
                    .Select(Write),
            ],
            LiveMatches = [.. matches.Where(match => match.Status == MatchStatus.Live).Select(Write)],
            EndedMatches = [.. (seasonId <= 0 ? ended.Take(ResultsShown) : ended).Select(Write)],
            Seasons =
            [
                .. all.Select(match => match.Season)
                    .Distinct()
                    .Where(season => season >= World.Seasons.FirstKept)
                    .Select(LeagueCards.Season),
            ],
        };

        Match Write(ClubMatch match) => MatchCards.CreateFor(ClubOf(manager), match, World);
    }
}
