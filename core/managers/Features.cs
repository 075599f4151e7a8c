namespace Vantrel.Core;

/// <summary>
/// The features that managers unlock by reaching a level. Menus show which are locked, and which need the manager's
/// attention.
/// </summary>
public enum Feature
{
    None,
    Achievements,
    Alliance,
    Auction,
    ChallengerCup,
    Chat,
    EliteAcademy,
    FiveOverLadder,
    Gym,
    LeagueFixtures,
    MyTeam,
    PersonalCoach,
    PlayerStats,
    PremierLeague,
    Shop,
    SquadUpdate,
    Stadium,
    T20Pool,
    TeamRecords,
    Tournaments,
    Training,
    YouthCup,
    WorldCup,
    YouthScout,
}

/// <summary>
/// The manager levels that unlock features. They depend on the tutorial that the server has chosen for the manager.
/// </summary>
public static class Features
{
    static readonly Dictionary<Feature, int> sinceTutorial17 = new()
    {
        [Feature.Gym] = 3,
        [Feature.SquadUpdate] = 3,
        [Feature.Chat] = 3,
        [Feature.YouthScout] = 4,
        [Feature.TeamRecords] = 4,
        [Feature.PlayerStats] = 4,
        [Feature.Auction] = 4,
        [Feature.Achievements] = AchievementsPage.UnlockLevel,
        [Feature.Stadium] = 5,
        [Feature.Tournaments] = 6,
        [Feature.PremierLeague] = 6,
        [Feature.ChallengerCup] = 6,
        [Feature.EliteAcademy] = 7,
        [Feature.Alliance] = 9,
        [Feature.T20Pool] = 10,
        [Feature.YouthCup] = 10,
    };
    static readonly Dictionary<Feature, int> sinceTutorial14 = new()
    {
        [Feature.LeagueFixtures] = 3,
        [Feature.Tournaments] = 3,
        [Feature.Training] = 4,
        [Feature.SquadUpdate] = 4,
        [Feature.MyTeam] = 5,
        [Feature.PlayerStats] = 5,
        [Feature.PersonalCoach] = 5,
        [Feature.PremierLeague] = 6,
        [Feature.TeamRecords] = 6,
        [Feature.YouthScout] = 6,
        [Feature.Alliance] = 6,
        [Feature.ChallengerCup] = 6,
        [Feature.Stadium] = 7,
        [Feature.WorldCup] = 7,
        [Feature.EliteAcademy] = 8,
        [Feature.T20Pool] = 9,
        [Feature.YouthCup] = 10,
    };
    static readonly Dictionary<Feature, int> olderTutorials = new()
    {
        [Feature.YouthScout] = 4,
        [Feature.SquadUpdate] = 4,
        [Feature.Stadium] = 4,
        [Feature.TeamRecords] = 4,
        [Feature.PlayerStats] = 4,
        [Feature.EliteAcademy] = 5,
        [Feature.FiveOverLadder] = 5,
        [Feature.PremierLeague] = 6,
        [Feature.Alliance] = 6,
        [Feature.Tournaments] = 6,
        [Feature.ChallengerCup] = 6,
        [Feature.T20Pool] = 7,
        [Feature.YouthCup] = 10,
    };

    /// <summary>
    /// The level that unlocks a feature for managers with the given tutorial; 0 if it is never locked.
    /// </summary>
    public static int LevelOf(Feature feature, int subTutorialType)
    {
        // only the latest tutorials lock training, until long after the other features
        if (feature == Feature.Training && subTutorialType > 20)
            return 11;

        var levels = subTutorialType switch
        {
            >= 17 => sinceTutorial17,
            >= 14 => sinceTutorial14,
            _ => olderTutorials,
        };
        return levels.GetValueOrDefault(feature);
    }

    /// <summary>
    /// Finds the feature by the server's label for its menu entry. Returns <see cref="Feature.None"/> for an unknown
    /// label.
    /// </summary>
    public static Feature FromLabel(string label) =>
        label.Replace(" ", "").ToUpperInvariant() switch
        {
            "SCOUT" => Feature.YouthScout,
            "FIXTURES" => Feature.LeagueFixtures,
            "F5ARENA" => Feature.FiveOverLadder,
            "T20" or "T20CHALLENGE" => Feature.T20Pool,
            "U20" or "U20CUP" => Feature.YouthCup,
            var name => Enum.TryParse<Feature>(name, ignoreCase: true, out var feature) ? feature : Feature.None,
        };

    /// <summary>The level that the manager must reach to unlock a feature, or null if it is unlocked.</summary>
    /// <param name="hasPlayedLadder">Whether the manager has played on the ladder. If so,
    /// <see cref="Feature.FiveOverLadder"/> is always unlocked.</param>
    public static int? FindMissingLevel(Feature feature, CurrentUserData manager, bool hasPlayedLadder)
    {
        if (feature == Feature.FiveOverLadder && hasPlayedLadder)
            return null;
        if (feature == Feature.Alliance && manager.KnowsAlliances)
            return null;
        // at the first level, these tutorials unlock the features that they need
        if (manager.ManagerLevel < 2 && manager.TutorialVariant is >= 14 and <= 16)
            return null;

        int level = LevelOf(feature, manager.TutorialVariant);
        return manager.ManagerLevel < level ? level : null;
    }
}
