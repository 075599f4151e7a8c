namespace Vantrel.Core;

/// <summary>
/// A player's line on a scorecard, with the fields that batsmen and bowlers share: names, and the boosts from form,
/// fitness and experience.
/// </summary>
public abstract class MatchPlayerRecord
{
    public int PlayerId;
    public string PlayerName = "";
    public string PlayerFullName = "";

    /// <summary>The player's surname, with an initial if another player in the match has the same surname.</summary>
    public string CalledName = "";

    public int FormLevel;
    public int FitnessLevel;
    public int ExperienceLevel;
    public string FormSkill = "";
    public string FitnessSkill = "";
    public string ExperienceSkill = "";

    // boosts are percentages
    public int FormBoost;
    public int FitnessBoost;
    public int ExperienceBoost;

    /// <summary>A level of <see cref="Aggression"/>, or <see cref="Aggression.NotSet"/>.</summary>
    public float AggressionLevel = Aggression.NotSet;

    public string GetLastName() => CalledName != "" ? CalledName : Player.GetLastName(PlayerName);
}
