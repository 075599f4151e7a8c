namespace Vantrel.Core;

/// <summary>The features that managers unlock by reaching a level. Menus show which are locked, and which need the manager's attention.</summary>
public enum Feature
{
    None, Achievements, Alliance, Auction, ChallengerCup, Chat, EliteAcademy, F5Arena, Gym, LeagueFixtures, MyTeam, PersonalCoach, PlayerStats, PremierLeague,
    Shop, SquadUpdate, Stadium, T20Challenge, TeamRecords, Tournaments, Training, U20Cup, WorldCup, YouthScout,
}

/// <summary>The manager levels that unlock features. They depend on the tutorial that the server has chosen for the manager.</summary>
public static class Features
{
    static readonly Dictionary<Feature, int>
        fromTypeQ = new()
        {
            [Feature.Gym] = 3, [Feature.SquadUpdate] = 3, [Feature.Chat] = 3, [Feature.YouthScout] = 4, [Feature.TeamRecords] = 4,
            [Feature.PlayerStats] = 4, [Feature.Auction] = 4, [Feature.Achievements] = AchievementsPage.UnlockLevel, [Feature.Stadium] = 5,
            [Feature.Tournaments] = 6, [Feature.PremierLeague] = 6, [Feature.ChallengerCup] = 6, [Feature.EliteAcademy] = 7, [Feature.Alliance] = 9,
            [Feature.T20Challenge] = 10, [Feature.U20Cup] = 10,
        },
        fromTypeN = new()
        {
            [Feature.LeagueFixtures] = 3, [Feature.Tournaments] = 3, [Feature.Training] = 4, [Feature.SquadUpdate] = 4, [Feature.MyTeam] = 5,
            [Feature.PlayerStats] = 5, [Feature.PersonalCoach] = 5, [Feature.PremierLeague] = 6, [Feature.TeamRecords] = 6, [Feature.YouthScout] = 6,
            [Feature.Alliance] = 6, [Feature.ChallengerCup] = 6, [Feature.Stadium] = 7, [Feature.WorldCup] = 7, [Feature.EliteAcademy] = 8,
            [Feature.T20Challenge] = 9, [Feature.U20Cup] = 10,
        },
        olderTutorials = new()
        {
            [Feature.YouthScout] = 4, [Feature.SquadUpdate] = 4, [Feature.Stadium] = 4, [Feature.TeamRecords] = 4, [Feature.PlayerStats] = 4,
            [Feature.EliteAcademy] = 5, [Feature.F5Arena] = 5, [Feature.PremierLeague] = 6, [Feature.Alliance] = 6, [Feature.Tournaments] = 6,
            [Feature.ChallengerCup] = 6, [Feature.T20Challenge] = 7, [Feature.U20Cup] = 10,
        };

    /// <summary>The level that unlocks a feature for managers with the given tutorial; 0 if it is never locked.</summary>
    public static int LevelOf(Feature feature, int subTutorialType) =>
        feature == Feature.Training && subTutorialType > 20 ? 11
        : (subTutorialType > 16 ? fromTypeQ : subTutorialType > 13 ? fromTypeN : olderTutorials).GetValueOrDefault(feature);

    /// <summary>Finds the feature for a menu entry by the server's label. Returns <see cref="Feature.None"/> if there is none.</summary>
    public static Feature FromLabel(string label) => label switch
    {
        "Scout" => Feature.YouthScout,
        "Fixtures" => Feature.LeagueFixtures,
        "T20" => Feature.T20Challenge,
        "U20" => Feature.U20Cup,
        _ => Enum.TryParse<Feature>(label.Replace(" ", ""), ignoreCase: true, out var feature) ? feature : Feature.None,
    };

    /// <summary>The level that the manager must reach to unlock a feature, or null if it is unlocked.</summary>
    /// <param name="hasPlayedLadder">Whether the manager has played on the ladder. If so, <see cref="Feature.F5Arena"/> is always unlocked.</param>
    public static int? MissingLevel(Feature feature, CurrentUserData manager, bool hasPlayedLadder)
    {
        var (level, tutorial) = (manager.ManagerLevel, manager.SubTutorialType);
        // at the first level, the tutorial unlocks what it needs
        if (level < 2 && tutorial is > 13 and <= 16 || feature == Feature.F5Arena && hasPlayedLadder || feature == Feature.Alliance && manager.KnowsAlliances)
            return null;
        return LevelOf(feature, tutorial) is var needed && level < needed ? needed : null;
    }
}
