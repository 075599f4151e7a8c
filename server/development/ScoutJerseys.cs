namespace Vantrel.Server;

/// <summary>
/// Lets managers use jerseys to call a young player at once. The rarer the jersey, the younger and better the player.
/// Talent points for the jersey's colour make him even better.
/// </summary>
sealed class ScoutJerseys(World world)
{
    const int Year = Player.DaysAYear;
    const float MoreByStep = .04f;

    /// <summary>The talent points at which the minimum strength of the next player rises by another step.</summary>
    static readonly int[] steps = [10, 40, 100, 200, 350, 600, ScoutBook.MaxTalent];

    /// <summary>The kinds of player that common, rare and epic jerseys call.</summary>
    static readonly Prospect[] prospects =
    [
        new(19 * Year, 20 * Year, .35f, .8f),
        new(17 * Year + Year / 2, 18 * Year, .42f, .95f),
        new(16 * Year, 16 * Year + 40, .5f, 1.1f),
    ];

    static int StepsOf(int talent) => steps.Count(step => step <= talent);

    static Prospect ProspectFor(int rarity, int talent)
    {
        var prospect = prospects[rarity - 1];
        return prospect with { MinStrength = prospect.MinStrength + MoreByStep * StepsOf(talent) };
    }

    /// <summary>Whether there is a jersey with enough talent to be worth using.</summary>
    public static bool HasGoodJersey(ScoutBook scouting) =>
        Rarities
            .Select(scouting.Of)
            .Any(gains => gains.Jerseys > 0 && StepsOf(gains.Talent) >= TalentProgress.MinUsefulTalentStars);

    /// <summary>The reason why the manager can't use a jersey, or empty if they can.</summary>
    string WhyNotCall(Manager manager, int rarity) =>
        world.Scouts.WaitingRecruitOf(manager) != null ? "Another young player is still waiting for your answer."
        : manager.Scouting.Of(rarity).Jerseys == 0
            ? $"You need at least one {ScoutBook.NameOf(rarity).ToLowerInvariant()} jersey. You can find parts in daily rewards and free kits."
        : "";

    public Recruit Call(Manager manager, int rarity)
    {
        Refusal.ThrowIf(WhyNotCall(manager, rarity));
        var gains = world.Managers.Edit(manager).Scouting.Of(rarity);
        var recruit = world.Scouts.CreateRecruit(manager, ProspectFor(rarity, gains.Talent), rarity: rarity);
        gains.Jerseys = gains.Jerseys - 1;
        gains.Talent = 0;
        return recruit;
    }

    /// <summary>The manager's jerseys and talent points.</summary>
    public ScoutJerseysData Show(Manager manager) =>
        new()
        {
            Jerseys =
            [
                .. Rarities.Select(rarity => new HeldJerseys
                {
                    RarityName = ScoutBook.NameOf(rarity),
                    Rarity = rarity,
                    JerseyCount = manager.Scouting.Of(rarity).Jerseys,
                    Points = manager.Scouting.Of(rarity).JerseyPoints,
                    PointsPerJersey = ScoutBook.PointsPerJersey,
                }),
            ],
            Talents = [.. Rarities.Select(rarity => Show(rarity, manager))],
        };

    static IEnumerable<int> Rarities => Enumerable.Range(1, ScoutBook.Rarities);

    TalentProgress Show(int rarity, Manager manager)
    {
        int talent = manager.Scouting.Of(rarity).Talent;
        var prospect = ProspectFor(rarity, talent);
        float medianStrength = world.Scouts.MedianStrengthOf(world.Clubs[manager.ClubId]);
        string whyNot = WhyNotCall(manager, rarity);
        return new()
        {
            RarityName = ScoutBook.NameOf(rarity).ToUpperInvariant(),
            Rarity = rarity,
            TalentPoints = talent,
            MaxTalentPoints = ScoutBook.MaxTalent,
            Progress = (float)talent / ScoutBook.MaxTalent,
            TalentStars = StepsOf(talent),
            MaxTalentStars = steps.Length,
            PointsForStars = [.. steps],
            AgeText = $"{FormatAge(prospect.MinAge)} – {FormatAge(prospect.MaxAge)}",
            MinRecruitStars = prospect.MinStrength * medianStrength,
            MaxRecruitStars = prospect.MaxStrength * medianStrength,
            CanScout = whyNot == "",
            WhyNotScout = whyNot,
        };
    }

    static string FormatAge(int days) => days % Year == 0 ? $"{days / Year}y" : $"{days / Year}y {days % Year}d";
}

sealed partial class World
{
    public ScoutJerseys ScoutJerseys => field ??= Component<ScoutJerseys>();
}
