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

/// <summary>The newest messages of a chat, the latest first.</summary>
public sealed class GlobalChatResponse : _ResponseDataModel
{
    /// <summary>The chat of all managers.</summary>
    public const int global_chat_box_id = 256028;

    public int chat_box_id;
    public List<LeagueMessage> messages = [];
    public bool has_more_messages;
}

/// <summary>Older messages of a chat.</summary>
public sealed class ChatBoxMessagesResponse : _ResponseDataModel
{
    public List<LeagueMessage> messages = [];
    public bool has_more_messages;
}

/// <summary>What has been written since the message that the writer knew as the last, his own included.</summary>
public sealed class SubmitNewChatMessageResponse : _ResponseDataModel
{
    public List<LeagueMessage> messages = [];
}
