namespace Vantrel.Core;

/// <summary>A manager's bookmarks of one kind, and the kinds that there are.</summary>
public sealed class BookMarksData : _ResponseDataModel
{
    public List<Bookmark> bookmarks = [];
    public List<string> bookmark_categories = [];

    /// <summary>What the kinds are called.</summary>
    public List<string> bookmark_strings = [];
}

public sealed class Bookmark
{
    /// <summary>The kind of what is bookmarked.</summary>
    public string bookmark_action_type = "";
    public int id;
    public int team_id;

    /// <summary>What is bookmarked; for a team, its manager.</summary>
    public string name = "";

    /// <summary>The team, or the author of a thread.</summary>
    public string team_name = "";

    /// <summary>The id of what is bookmarked.</summary>
    public int action_id;

    /// <summary>A player's auction, or who takes part in a series.</summary>
    public string current_bid = "";
    public string current_bid_value = "";
    public string transfer_details = "";
    public bool reminder;
    public bool show_auction_reminder;

    /// <summary>Seconds until a match starts.</summary>
    public int time;
    public int transfer_ends_at;
    public bool has_match_started;
}

public sealed class CreateBookmarkResponse : _ResponseDataModel
{
    public int bookmark_id;
}
