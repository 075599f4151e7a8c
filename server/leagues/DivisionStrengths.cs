namespace Vantrel.Server;

/// <summary>
/// Makes computer managers' clubs stronger or weaker after each season, so that every division is worth winning. Only
/// the clubs of the first two divisions adapt to human managers: further down, nobody meets stronger rivals because they
/// have trained harder.
/// </summary>
sealed class DivisionStrengths(World world)
{
    const int LastAdaptiveDivision = 2;

    /// <summary>
    /// The target strength of computer clubs: in the first division, relative to the strongest human manager's club,
    /// and in the second, relative to the first. The first is above 1, because managers go on improving their clubs
    /// during the season. With the second, relegated clubs still meet equal opponents, and promotion isn't too big a step.
    /// </summary>
    const float FirstDivisionFactor = 1.04f;
    const float SecondDivisionFactor = .84f;

    /// <summary>
    /// Computer clubs of the first division can have up to this many stars even if no human manager's club is that
    /// strong.
    /// </summary>
    const float UsualTopStars = 12.6f;

    /// <summary>
    /// The fraction of the gap to their target strength that computer clubs close in a season. In the lower divisions,
    /// the gaps can be wide after an update of the game, so the clubs take longer.
    /// </summary>
    const float AdaptiveAdjustment = .5f;
    const float UsualAdjustment = .25f;

    public void AdjustComputerClubs()
    {
        float topHumanStars = FindTopHumanStars();
        foreach (var league in world.Leagues.Where(league => !league.IsOfNewcomers))
        {
            var strongestFirst = ClubsOf(league)
                .Where(club => !world.IsHumanClub(club.Id))
                .Select(club => (Club: club, Stars: StarsOfBest(club)))
                .OrderByDescending(entry => entry.Stars)
                .ToList();
            foreach (var (place, (club, stars)) in strongestFirst.Index())
            {
                bool isAdaptive = league.Division <= LastAdaptiveDivision;
                float targetStars = isAdaptive
                    ? AdaptStars(stars, league.Division, topHumanStars)
                    : Pyramid.GetStars(league, place, strongestFirst.Count);
                float adjustment = isAdaptive ? AdaptiveAdjustment : UsualAdjustment;
                ScaleSkills(club, 1 + adjustment * (targetStars / stars - 1));
            }
        }
    }

    /// <summary>The stars of the strongest human manager's club in the first two divisions, or 0 if there is none.</summary>
    float FindTopHumanStars() =>
        world
            .Leagues.Where(league => league.Division <= LastAdaptiveDivision)
            .SelectMany(ClubsOf)
            .Where(club => world.IsHumanClub(club.Id))
            .Select(StarsOfBest)
            .DefaultIfEmpty()
            .Max();

    IEnumerable<Club> ClubsOf(ClubLeague league) => league.Table.Select(standing => world.Clubs[standing.ClubId]);

    float StarsOfBest(Club club) => Strength.OfBest(club, world).Total / Strength.PerStar;

    /// <summary>
    /// The strength that a computer club of the first two divisions should have: its present one, if that is neither
    /// too low nor too high for its rivals. This way, nobody wins forever, and nobody is left behind by rivals who pay
    /// no salaries.
    /// </summary>
    static float AdaptStars(float stars, int division, float topHumanStars)
    {
        float divisionFactor = division == 1 ? 1 : SecondDivisionFactor;
        float topStars = FirstDivisionFactor * topHumanStars;
        float minStars = divisionFactor * topStars;
        float maxStars = divisionFactor * Math.Max(topStars, UsualTopStars);
        return Math.Clamp(stars, minStars, maxStars);
    }

    void ScaleSkills(Club club, float factor)
    {
        foreach (var player in world.PlayersOf(club).Where(player => player.Loan == null))
            world.Cricketers.Edit(player).ScaleSkills(factor);
    }
}

sealed partial class World
{
    public DivisionStrengths DivisionStrengths => field ??= Component<DivisionStrengths>();
}
