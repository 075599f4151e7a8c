namespace Vantrel.Server;

/// <summary>Announcements by the server's operator to all managers, who can read them again later.</summary>
sealed class Announcements(World world) : ICommandSource
{
    public IEnumerable<OperatorCommand> Commands =>
        [
            new("announce TEXT", "shows TEXT to all managers; a web address at the end becomes a button", news =>
                news == "" ? null : Publish(news)
            ),
        ];

    /// <summary>The latest announcement, or empty if there was none within the last real day.</summary>
    public string Latest
    {
        get
        {
            if (world.AnnouncementTable.LastOrDefault() is not { } latest)
                return "";
            bool isRecent = world.Clock.Unix - latest.At < WorldClock.Day;
            return isRecent ? latest.Text : "";
        }
    }

    /// <summary>All announcements by the operator, latest first, and then those of the game itself.</summary>
    public List<Announcement> All =>
        [.. world.AnnouncementTable.Reverse().Select(CreateCard), .. ReleaseNotes.Announcements];

    Announcement CreateCard(OperatorAnnouncement announcement) =>
        new()
        {
            DateText = world.Clock.DateOf(announcement.At, "d MMMM yyyy"),
            Content = $"{announcement.Text}\n{announcement.Link}",
        };

    /// <param name="news">The text. If its last word is a web address, this becomes a link.</param>
    string Publish(string news)
    {
        var (text, link) = SplitLink(news);
        world.AnnouncementTable.Add(
            new()
            {
                Text = text,
                Link = link,
                At = world.Clock.Unix,
            }
        );
        var managers = world.Managers.Where(manager => !manager.IsComputer).ToList();
        foreach (var manager in managers)
            world.Popups.Add(manager, PopupKind.Announcement, text: text).Link = link;
        return $"{Quantity.Of(managers.Count, "manager")} will read it.";
    }

    /// <summary>Splits off a web address at the end of a text. The link is empty if there is none.</summary>
    static (string Text, string Link) SplitLink(string news)
    {
        int lastSpace = news.LastIndexOf(' ');
        string lastWord = news[(lastSpace + 1)..];
        bool hasLink =
            lastSpace > 0
            && lastWord.StartsWith("http", StringComparison.Ordinal)
            && Uri.IsWellFormedUriString(lastWord, UriKind.Absolute);
        return hasLink ? (news[..lastSpace].TrimEnd(), lastWord) : (news, "");
    }
}

[StoredAs("ToldAll")]
sealed class OperatorAnnouncement : Entity
{
    /// <summary>The text is required, but the link may be empty.</summary>
    public string Text = "";
    public string Link = "";

    /// <summary>When the announcement was made, in real Unix time.</summary>
    public long At;
}

sealed partial class World
{
    public Table<OperatorAnnouncement> AnnouncementTable => field ??= Table<OperatorAnnouncement>();
    public Announcements Announcements => field ??= Component<Announcements>();
}
