namespace Vantrel.Game;

/// <summary>Says what a trait is for, and how much of it a player has learnt.</summary>
public static class TraitExtensions
{
    const float MinProgress = .03f;

    internal static bool IsForBatting(this PlayerTrait trait) => trait.TreeType == "batting";

    /// <summary>Whether the trait helps in a discipline. All traits that aren't for batting are for bowling.</summary>
    internal static bool IsFor(this PlayerTrait trait, Discipline discipline) =>
        trait.IsForBatting() == (discipline == Discipline.Batting);

    /// <summary>
    /// Returns the level that the player already has. Unless the trait is complete, <see cref="PlayerTrait.Level"/> is
    /// the next level to learn.
    /// </summary>
    public static int GetLearntLevel(this PlayerTrait trait) =>
        trait.IsLevelLearnt ? trait.Level : Math.Max(0, trait.Level - 1);

    /// <summary>
    /// Returns how much of the time at the academy is over, as a fraction. Never 0, so that the start of the progress
    /// line is always visible.
    /// </summary>
    public static float GetAcademyProgress(this PlayerTrait trait) => Math.Clamp(trait.Progress, MinProgress, 1);

    /// <summary>Creates the hint that explains the trait's effect when its picture is pressed.</summary>
    public static Hint CreateHint(this PlayerTrait trait)
    {
        string title = trait.Level < 1 ? trait.Title : $"{trait.Title}, level {trait.Level}";
        string text = DescribeEffect(trait);
        if (trait.IsBeingLearnt)
            text += "\nHe's learning the next level at the academy, so he can't play.";
        return new(text, title);
    }

    static string DescribeEffect(PlayerTrait trait)
    {
        if (trait.Effects.LastOrDefault() is not { } effect)
            return trait.Description;
        return trait.Level < 1 ? effect.Description : $"{effect.Description}\nBoost: {effect.Value}%";
    }
}
