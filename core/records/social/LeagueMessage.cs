namespace Vantrel.Core;

/// <summary>A message of any chat.</summary>
public sealed class LeagueMessage
{
    public int id;
    public int league_id;
    public User sender = new();
    public string message = "";
    public int created_at;
    public string creation_time_string = "";

    /// <summary>Written by the one who reads it.</summary>
    public bool show_message_right;
    public string chat_box_action_type = "";
    public bool show_report_abuse;
    public bool has_user_reported_abuse;

    /// <summary>The message that this one answers, and its heading.</summary>
    public string reply_message = "", reply_title = "";
    public bool highlight_message;
}
