namespace Vantrel.Core;

/// <summary>A player's skill points before and after one training.</summary>
public sealed class PlayerSkillsIncreaseData
{
    public PlayerSkillsIncreaseValue batting_seam = new(), batting_spin = new(), wicket_keeping = new(),
        bowling_main = new(), bowling_variation = new(), batting = new();
    public PlayerSkillsIncreaseForIndividualBatting individual_batting = new();
    public int bowling_seam, bowling_spin;
}

/// <summary>Points after the training, 1000 a level, and how many of them it added.</summary>
public sealed class PlayerSkillsIncreaseValue
{
    public int current_skill_value, increase;
}

/// <summary>The batting values under each focus of individual batting training.</summary>
public sealed class PlayerSkillsIncreaseForIndividualBatting
{
    public PlayerSkillsIncreaseForBatsman batting_seam = new(), batting_spin = new(), batting = new();
}

public sealed class PlayerSkillsIncreaseForBatsman
{
    public PlayerSkillsIncreaseValue batting_seam = new(), batting_spin = new();
}
