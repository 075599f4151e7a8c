namespace Vantrel.Core;

/// <summary>Celebrations and news that wait for the manager, in the order in which they are shown.</summary>
public sealed class UniversalPopupData : _ResponseDataModel
{
    public List<UniversalPopup> popup_list = [];
}

/// <summary>Each type uses some of the fields.</summary>
public sealed class UniversalPopup : _DataModel
{
    public int id;
    public string type = "";
    public string message = "";
    public int mrp;
    public string icon_path = "";
    public int credits_to_be_given_after_completion;
    public bool stop_giving_credit_for_preparation_bar_completion;
    public LevelUpPopupData level_up_data = new();
    public string pcc_tournanemt_title = "";
    public string pcc_tournanemt_description = "";
    public FbShareData fb_share_data = new();
    public DailyLoginRewardData current_day_week_based_login_reward = new();
    public string challenger_cup_pop_up_image_name = "";
    public GenericUniversalPopupData generic_universal_popup_data = new();
}

/// <summary>A popup that the server has designed.</summary>
public sealed class GenericUniversalPopupData : _DataModel
{
    public string prefab_path = "";
    public BundleData bundle_data = new();
    public string asset_bundle_name = "";
    public string browser_link = "";
    public string image_path = "";
    public string image_identifier = "";
    public string button_text = "";
    public bool let_him_navigate_even_on_clicking_image;
    public string show_special_message = "";
    public string show_toast_on_clicking_text = "";
    public bool make_him_click_at_any_cost;
}
