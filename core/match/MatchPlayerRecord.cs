namespace Vantrel.Core;

/// <summary>A player's line on the scorecard of an innings: who he is, and what his day adds to his strength.</summary>
public abstract class MatchPlayerRecord
{
    public int PlayerId;
    public string PlayerName = "";
    public string PlayerFullName = "";

    /// <summary>His surname, with his initial when somebody else in the match has the same.</summary>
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
