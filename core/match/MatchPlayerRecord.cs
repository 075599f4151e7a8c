namespace Vantrel.Core;

/// <summary>A player's line on the scorecard of an innings: the name, and what form, fitness and experience add to the player's strength.</summary>
public abstract class MatchPlayerRecord
{
    public int PlayerId;
    public string PlayerName = "";
    public string PlayerFullName = "";

    /// <summary>The player's surname, with an initial if somebody else in the match has the same.</summary>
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

    /// <summary>0 to 4, 2 is neutral.</summary>
    public float AggressionLevel = -1;

    public string GetLastName() => CalledName != "" ? CalledName : Player.GetLastName(PlayerName);
}
