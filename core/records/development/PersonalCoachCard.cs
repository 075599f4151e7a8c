namespace Vantrel.Core;

/// <summary>A card that gives one skill of a player coach points.</summary>
public sealed class PersonalCoachCardDetailsData : _ResponseDataModel
{
    public int id;
    public string skill_type = "";
    public int coach_points;
    public string title = "";
    public int level;
    public string type = "";
    public string level_name = "";
    public bool bought_from_store;
    public bool got_from_match_win_kit;
    public bool can_this_card_be_applied;
    public string reason_for_not_able_to_apply = "";
    public string pcc_reward_text = "";
}
