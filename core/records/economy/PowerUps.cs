namespace Vantrel.Core;

/// <summary>What the opened power-ups hold.</summary>
public sealed class GachaRewardsData : _ResponseDataModel
{
    public GachaRewardsValues rewards_values = new();
    public int player_id_for_time_machine_tutorial;

    /// <summary>Asks for the introduction of the Glintcoins.</summary>
    public bool show_time_machine;
}

/// <summary>All opened power-ups together; 0 where nothing was won.</summary>
public sealed class GachaRewardsValues : _ResponseDataModel
{
    public GachaSkillPointRewards SKILL_POINTS_REWARD = new();

    /// <summary>Club money.</summary>
    public int FIANCE_REWARD;

    /// <summary>Glintcoins.</summary>
    public int CREDIT_REWARD;
}

/// <summary>Points for the skills of a youth scout.</summary>
public sealed class GachaSkillPointRewards
{
    public int wicket_keeper, fielding, batting_seam, batting_spin, bowling_main, bowling_variation;
}
