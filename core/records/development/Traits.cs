namespace Vantrel.Core;

/// <summary>A specialisation that a player trains in the Elite Academy.</summary>
public sealed class SkillCharacteristics : _DataModel
{
    public int id;
    public int removal_charcateristic_type_id;
    public int credits_required_to_remove_characteristic = 2;

    /// <summary>Price of finishing the running training early, in Glintcoins and in club money.</summary>
    public int credits, finance;

    /// <summary>Price of joining and finishing in one step.</summary>
    public int credits_for_instant_completion, finance_for_instant_completion;
    public bool can_use_free_weeks_available_for_instant_completion;

    /// <summary>In a player's list the level he holds; in a tree the one in training, next or just reached.</summary>
    public int level;
    public string title = "";
    public int time_left;
    public int no_of_weeks_to_train;
    public int tier;
    public bool is_currently_in_elite_academy;
    public bool is_locked;
    public string type = "";

    /// <summary>The player holds <see cref="level"/> itself, otherwise the one below.</summary>
    public bool has_completed;
    public bool can_join_elite_academy;
    public string image_url = "";
    public string description = "";
    public string reason = "";
    public string reason_cant_be_removed = "";
    public float fill_percentage;
    public bool has_enough_credits_and_finance;
    public bool has_cool_off_weeks_offer_left;
    public bool can_remove;

    /// <summary>"batting" or "bowling".</summary>
    public string tree_type = "";
    public List<SkillSubDescription> sub_description = [];
    public List<SkillSubDescription> current_sub_description = [];

    /// <summary>The name of the icon's file in the image cache, shared by all who have the trait.</summary>
    public string getIconFilePath() => $"elite_academy_icons/{type}.png";

    public static bool checkIfItIsBattingCharacteristicType(string given_char_type) => given_char_type
        is "top_order" or "middle_order" or "lower_order" or "dasher" or "finisher" or "chaser" or "flat_track_buly"
        or "maestro";
}

/// <summary>One effect of a trait's level, in percent.</summary>
public sealed class SkillSubDescription
{
    public string property = "";
    public int value;
    public string type = "";
    public bool can_remove;
}

/// <summary>One tree of traits of one player.</summary>
public sealed class PlayerCharacteriscticsData : _DataModel
{
    public List<SkillCharacteristics> tier_1 = [], tier_2 = [], tier_3 = [];
    public bool show_confirmation_dialog_for_skill_mismatch;
    public string skill_mismatch_message = "";
}

/// <summary>Both trees of a player. A tree whose first tier is empty has to be asked for by itself.</summary>
public sealed class SkillTreeData : _ResponseDataModel
{
    public PlayerCharacteriscticsData batting = new(), bowling = new();
    public int free_cool_off_weeks_available;
    public Player player_in_elite_academy = new();
}

public sealed class IndividualSkillTreeData : _ResponseDataModel
{
    public PlayerCharacteriscticsData individual_tree_data = new();
}
