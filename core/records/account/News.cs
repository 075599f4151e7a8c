/*
 * Holds the lists of version notes and announcements, whose HTML texts getFormattedANswer turns
 * into plain text through SimpleHtml.
 */
namespace Vantrel.Core;

/// <summary>What the versions of the game have brought.</summary>
public sealed class AppUpdatesData : _ResponseDataModel
{
    public List<AppUpdate> updates = [];
}

public sealed class AppUpdate
{
    public int id;
    public int version_code;

    /// <summary>A piece of HTML.</summary>
    public string message = "";
    public string version_name = "";

    /// <summary>
    /// Converts anew on each call and leaves message as HTML. It passes a newline as the line
    /// break, where the game manual passes an empty text.
    /// </summary>
    public string getFormattedANswer() => SimpleHtml.ToText(message, line_break: "\n");
}

public sealed class AnnouncementPageData : _ResponseDataModel
{
    public List<Announcement> announcements = [];
    public bool has_more_announcments;
}

public sealed class Announcement
{
    public string date = "";

    /// <summary>A piece of HTML.</summary>
    public string content = "";
    public bool read;

    public string getFormattedANswer() => SimpleHtml.ToText(content, line_break: "\n");
}
