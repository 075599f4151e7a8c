namespace Vantrel.Core;

/// <summary>What new managers should do, grouped by manager levels.</summary>
public sealed class CheckListData : _ResponseDataModel
{
    public List<CheckListItem> checklist_data = [];
    public bool is_day_one_retained;
}

public sealed class CheckListItem
{
    public string title = "";
    public bool is_completed;

    /// <summary>The reputation that it gives.</summary>
    public int mrp;

    /// <summary>Only the title is shown.</summary>
    public bool should_be_locked;
    public int manager_level;
    public string how_target = "";

    /// <summary>The page where it is done; empty when there is none.</summary>
    public string prefab_path = "";
    public BundleData bundle_data = new();
    public bool load_in_page_layout;
}
