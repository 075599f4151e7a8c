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
    public string Latest =>
        world.AnnouncementTable.LastOrDefault() is { } last && world.Clock.Unix - last.At < WorldClock.Day
            ? last.Text
            : "";

    /// <summary>All announcements by the operator, latest first, and then those of the game itself.</summary>
    public List<Announcement> All =>
        [.. world.AnnouncementTable.Reverse().Select(Write), .. ReleaseNotes.Announcements];

    Announcement Write(OperatorAnnouncement announcement) =>
        new()
        {
            DateText = world.Clock.DateOf(announcement.At, "d MMMM yyyy"),
            Content = $"{announcement.Text}\n{announcement.Link}",
        };

    string Publish(string news)
    {
        int last = news.LastIndexOf(' ');
        bool hasLink =
            last > 0
            && news[(last + 1)..] is ['h', 't', 't', 'p', ..] address
            && Uri.IsWellFormedUriString(address, UriKind.Absolute);
        var (text, link) = hasLink ? (news[..last].TrimEnd(), news[(last + 1)..]) : (news, "");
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
