namespace Vantrel.Server;

/// <summary>What whoever runs the server tells all managers. They can read it again.</summary>
sealed class Announcements(World world) : IOperated
{
    public IEnumerable<Order> Orders =>
        [new("announce TEXT", "all managers read it; a web address at its end becomes a button", news => news == "" ? null : Tell(news))];

    /// <summary>What they have been told within a day; empty: nothing.</summary>
    public string Latest => world.AnnouncementTable.LastOrDefault() is { } last && world.Clock.Unix - last.At < WorldClock.Day ? last.Text : "";

    /// <summary>The latest first, and then what the game itself has announced.</summary>
    public List<Announcement> All => [.. world.AnnouncementTable.Reverse().Select(Write), .. News.Announcements];

    Announcement Write(ToldAll told) => new()
    {
        Date = world.Clock.DateOf(told.At, "d MMMM yyyy"), Content = $"{told.Text}\n{told.Link}",
    };

    string Tell(string news)
    {
        int last = news.LastIndexOf(' ');
        bool leadsOn = last > 0 && news[(last + 1)..] is ['h', 't', 't', 'p', ..] address && Uri.IsWellFormedUriString(address, UriKind.Absolute);
        var (text, link) = leadsOn ? (news[..last].TrimEnd(), news[(last + 1)..]) : (news, "");
        world.AnnouncementTable.Add(new() { Text = text, Link = link, At = world.Clock.Unix });
        var managers = world.Managers.Where(manager => !manager.IsComputer).ToList();
        foreach (var manager in managers) world.Popups.Add(manager, NewsKind.Announcement, text: text).Link = link;
        return $"{Quantity.Of(managers.Count, "manager")} will read it.";
    }
}

sealed class ToldAll : Entity
{
    /// <summary>The link may be empty.</summary>
    public string Text = "", Link = "";

    /// <summary>The real Unix time.</summary>
    public long At;
}

sealed partial class World
{
    public Table<ToldAll> AnnouncementTable => field ??= Table<ToldAll>();
    public Announcements Announcements => field ??= Part<Announcements>();
}
