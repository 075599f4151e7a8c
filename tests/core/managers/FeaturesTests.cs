namespace Vantrel.Core.Tests;

public class FeaturesTests
{
    /// <summary>
    /// Each version of the tutorial introduces the features in a different order, so the levels that unlock them depend
    /// on the tutorial that the manager has played.
    /// </summary>
    [Theory]
    [InlineData(17, 7, "Alliance 9, T20Pool 10, YouthCup 10")]
    [InlineData(17, 8, "Alliance 9, T20Pool 10, YouthCup 10")]
    [InlineData(21, 10, "Training 11")]
    [InlineData(21, 11, "")]
    [InlineData(14, 1, "")]
    [InlineData(14, 9, "YouthCup 10")]
    [InlineData(13, 5, "Alliance 6, ChallengerCup 6, PremierLeague 6, T20Pool 7, Tournaments 6, YouthCup 10")]
    public void Locked_features_name_the_manager_level_that_unlocks_them(
        int tutorial,
        int managerLevel,
        string expected
    )
    {
        var manager = new CurrentUserData { TutorialVariant = tutorial, ManagerLevel = managerLevel };
        Assert.Equal(expected, ListLockedFeatures(manager));
    }

    /// <summary>Lists the locked features in alphabetical order, each with the level that unlocks it.</summary>
    static string ListLockedFeatures(CurrentUserData manager)
    {
        var locked =
            from feature in Enum.GetValues<Feature>()
            let level = Features.FindMissingLevel(feature, manager, hasPlayedLadder: true)
            where level != null
            select $"{feature} {level}";
        return string.Join(", ", locked.Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// These labels are defined by the servers, and differ from the names that the features have in the code.
    /// </summary>
    [Theory]
    [InlineData("Fixtures", Feature.LeagueFixtures)]
    [InlineData("Scout", Feature.YouthScout)]
    [InlineData("Gym", Feature.Gym)]
    [InlineData("PersonalCoach", Feature.PersonalCoach)]
    [InlineData("Elite academy", Feature.EliteAcademy)]
    [InlineData("Training", Feature.Training)]
    [InlineData("F5 Arena", Feature.FiveOverLadder)]
    [InlineData("T20Challenge", Feature.T20Pool)]
    [InlineData("U20 CUP", Feature.YouthCup)]
    [InlineData("Cricket", Feature.None)]
    public void Menu_entries_are_found_by_the_labels_of_servers(string label, Feature feature) =>
        Assert.Equal(feature, Features.FromLabel(label));
}
