namespace Vantrel.Server;

/// <summary>
/// The world tour, a series of matches around the cricket world. A win against a team unlocks the next one, and a win
/// against the last team of a country unlocks the next country.
/// </summary>
sealed class WorldTour(World world)
{
    public const int MaxStars = 3;
    public const int GlintcoinsPerCountry = 25;

    // the rewards for 0 to 3 stars in the first country, and the fraction of these rewards that is added for each
    // further country
    static readonly int[] money = [0, 8_000, 12_000, 20_000];
    static readonly int[] reputation = [0, 10, 15, 25];
    const float GrowthPerCountry = .5f;

    /// <summary>
    /// The maximum number of stars per player by which a team can be weaker than the manager's side. At this
    /// difference, the manager wins nine matches out of ten.
    /// </summary>
    const float MaxStarsBehind = 3;

    /// <summary>Every third country pays reputation instead of money.</summary>
    public static bool PaysMoney(int country) => country % 3 != 2;

    /// <summary>
    /// The reward for earning a number of stars against a team, minus the reward for those that were earned before.
    /// </summary>
    public static int Reward(int country, int stars, int starsBefore = 0)
    {
        int[] rewards = PaysMoney(country) ? money : reputation;
        float countryFactor = 1 + GrowthPerCountry * country;
        return TotalFor(stars) - TotalFor(starsBefore);

        int TotalFor(int stars) => (int)(rewards[stars] * countryFactor);
    }

    /// <summary>The level of the coach card for conquering a country.</summary>
    public static int CardLevelOf(int country) => 2 + country / 2;

    public static bool IsOpen(Manager manager, TourTeam team) => team.Number <= manager.Tour.Stars.Count;

    public static int StarsOf(Manager manager, TourTeam team) => manager.Tour.Stars.ElementAtOrDefault(team.Number);

    public static bool IsConquered(Manager manager, int country) =>
        manager.Tour.Stars.Count >= (country + 1) * TourTeam.TeamsPerCountry;

    /// <summary>
    /// The players whom a team fields against a club. They are better than usual if the club is far stronger than the
    /// team.
    /// </summary>
    public List<Cricketer> SideOf(TourTeam team, Club guest, int size)
    {
        var side = team.CreatePlayers(world.Now, size);
        float minStars = world.FiveOverSides.StarsOf(guest, size).Total - MaxStarsBehind * size;
        float factor = minStars / FiveOverSides.StarsOf(side).Total;
        if (factor > 1)
            side.ForEach(player => player.ScaleSkills(factor));
        return side;
    }

    public FiveOverMatch Challenge(Manager manager, int teamId)
    {
        if (TourTeam.Find(teamId) is not { } team)
            throw new Refusal("There is no such team on the tour.");
        if (!IsOpen(manager, team))
            throw new Refusal(Refusals.TourTeamIsClosed);
        return world.FiveOverMatches.Start(TourMatches.Kind, manager, teamId);
    }
}

/// <summary>A manager's progress on the world tour.</summary>
sealed class TourBook : IManagerData
{
    const int MaxImported = 20;

    /// <summary>The stars earned against each team, in the order of the tour.</summary>
    public List<int> Stars = [];

    /// <summary>
    /// Whether the manager has already played the first chase of the tour. Only the first attempt is scripted.
    /// </summary>
    public bool HasChased;

    public IManagerData Import(ImportContext context) =>
        new TourBook
        {
            Stars = [.. Stars.Take(MaxImported).Select(stars => Math.Clamp(stars, 1, WorldTour.MaxStars))],
            HasChased = HasChased,
        };
}

sealed partial class Manager
{
    public TourBook Tour = new();
}

sealed partial class World
{
    public WorldTour WorldTour => field ??= Component<WorldTour>();
}
