namespace Vantrel.Core;

/// <summary>What a locked place is good for: it is told to whoever wants to go there too early.</summary>
public static class FeatureWords
{
    static readonly Dictionary<Feature, string[]> lines = new()
    {
        [Feature.Alliance] = ["Be a part of an Alliance and compete together with other Alliances", "Get to know other managers", "Cooperate to dominate"],
        [Feature.Training] = ["Increase the core skills of your players", "The younger a player, the faster he trains"],
        [Feature.YouthScout] = ["Recruit young talent for your team", "Collect more scout points to get a better scout"],
        [Feature.Tournaments] = ["Compete with other managers, and earn cash and reputation!"],
        [Feature.PersonalCoach] = ["Let the best coaches coach your players", "Skill-specific growth", "Don't wait, just train"],
        [Feature.EliteAcademy] = ["Unlock the true power of your players", "An academy that only experienced players can join", "Give them a lifetime boost"],
    };

    /// <param name="level">The manager level that opens the place.</param>
    public static string Of(Feature feature, int level) =>
        string.Join('\n', [.. lines.GetValueOrDefault(feature, []), $"Unlocks at manager level {level}"]);
}
