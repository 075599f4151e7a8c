namespace Vantrel.Server;

/// <summary>
/// Lets managers use jerseys to call a young player at once. The rarer the jersey, the younger and better the player.
/// Talent points for the jersey's colour make him even better.
/// </summary>
sealed class ScoutJerseys(World world)
{
    const int Year = Player.DaysAYear;

    /// <summary>What each talent star adds to the minimum strength of the next player.</summary>
    const float StrengthPerTalentStar = .04f;

    /// <summary>The talent points that earn each talent star.</summary>
    static readonly int[] pointsForTalentStars = [10, 40, 100, 200, 350, 600, ScoutBook.MaxTalent];

    /// <summary>The kinds of player that common, rare and epic jerseys call.</summary>
    static readonly Prospect[] prospects =
    [
        new(MinAge: 19 * Year, MaxAge: 20 * Year, MinStrength: .35f, MaxStrength: .8f),
        new(MinAge: 17 * Year + Year / 2, MaxAge: 18 * Year, MinStrength: .42f, MaxStrength: .95f),
        new(MinAge: 16 * Year, MaxAge: 16 * Year + 40, MinStrength: .5f, MaxStrength: 1.1f),
    ];

    static IEnumerable<int> Rarities => Enumerable.Range(1, ScoutBook.Rarities);

    static int TalentStarsFor(int talentPoints) => pointsForTalentStars.Count(points => points <= talentPoints);

    static Prospect ProspectFor(int rarity, int talentPoints)
    {
        var prospect = prospects[rarity - 1];
        float extraStrength = StrengthPerTalentStar * TalentStarsFor(talentPoints);
        return prospect with { MinStrength = prospect.MinStrength + extraStrength };
    }

    /// <summary>Whether there is a jersey with enough talent to be worth using.</summary>
    public static bool HasGoodJersey(ScoutBook scouting) =>
        Rarities
            .Select(scouting.GainsOf)
            .Any(gains => gains.Jerseys > 0 && TalentStarsFor(gains.Talent) >= TalentProgress.MinUsefulTalentStars);

    /// <summary>The reason why the manager can't use a jersey, or empty if they can.</summary>
    string WhyNotCall(Manager manager, int rarity)
    {
        if (world.Scouts.WaitingRecruitOf(manager) != null)
            return "Another young player is still waiting for your answer.";
        if (manager.Scouting.GainsOf(rarity).Jerseys == 0)
            return $"You need at least one {ScoutBook.NameOf(rarity).ToLowerInvariant()} jersey. You can find jersey points in daily rewards and free kits.";
        return "";
    }

    public Recruit Call(Manager manager, int rarity)
    {
        Refusal.ThrowIf(WhyNotCall(manager, rarity));
        var gains = world.Managers.Edit(manager).Scouting.GainsOf(rarity);
        var recruit = world.Scouts.CreateRecruit(manager, ProspectFor(rarity, gains.Talent), rarity: rarity);
        gains.Jerseys--;
        gains.Talent = 0;
        return recruit;
    }

    /// <summary>The manager's jerseys and talent points.</summary>
    public ScoutJerseysData CreateCards(Manager manager) =>
        new()
        {
            Jerseys = [.. Rarities.Select(rarity => ShowJerseys(manager, rarity))],
            Talents = [.. Rarities.Select(rarity => ShowTalent(manager, rarity))],
        };

    static HeldJerseys ShowJerseys(Manager manager, int rarity)
    {
        var gains = manager.Scouting.GainsOf(rarity);
        return new()
        {
            RarityName = ScoutBook.NameOf(rarity),
            Rarity = rarity,
            JerseyCount = gains.Jerseys,
            Points = gains.JerseyPoints,
            PointsPerJersey = ScoutBook.PointsPerJersey,
        };
    }

    TalentProgress ShowTalent(Manager manager, int rarity)
    {
        int talentPoints = manager.Scouting.GainsOf(rarity).Talent;
        var prospect = ProspectFor(rarity, talentPoints);
        float medianStrength = world.Scouts.MedianStrengthOf(world.Clubs[manager.ClubId]);
        string whyNotCall = WhyNotCall(manager, rarity);
        return new()
        {
            RarityName = ScoutBook.NameOf(rarity).ToUpperInvariant(),
            Rarity = rarity,
            TalentPoints = talentPoints,
            MaxTalentPoints = ScoutBook.MaxTalent,
            Progress = (float)talentPoints / ScoutBook.MaxTalent,
            TalentStars = TalentStarsFor(talentPoints),
            MaxTalentStars = pointsForTalentStars.Length,
            PointsForStars = [.. pointsForTalentStars],
            AgeText = $"{FormatAge(prospect.MinAge)} – {FormatAge(prospect.MaxAge)}",
            MinRecruitStars = prospect.MinStrength * medianStrength,
            MaxRecruitStars = prospect.MaxStrength * medianStrength,
            CanScout = whyNotCall == "",
            WhyNotScout = whyNotCall,
        };
    }

    static string FormatAge(int days) => days % Year == 0 ? $"{days / Year}y" : $"{days / Year}y {days % Year}d";
}

sealed partial class World
{
    public ScoutJerseys ScoutJerseys => field ??= Component<ScoutJerseys>();
}
