namespace Vantrel.Game;

/// <summary>Lists what is new in each version of the game, and the developers' announcements.</summary>
public sealed class ReleaseNotesList : Column
{
    readonly Column versions = new() { Gap = 12 };
    readonly Column announcements = new() { Gap = 12 };
    readonly Heading heading = new("Announcements");
    readonly HashSet<(string Date, string Content)> shownAnnouncements = [];

    public readonly Button UpdateButton = new("Get the new version") { Icon = Icon.Download, Active = false };

    /// <summary>Loads more announcements, or the first ones if they couldn't be loaded with the page.</summary>
    public readonly Button MoreButton = new("More", ButtonKind.Secondary) { Small = true };

    public int AnnouncementCount => shownAnnouncements.Count;

    /// <summary>Called with the web address of the announcement that the manager presses.</summary>
    public Action<string>? LinkPressed;

    public ReleaseNotesList()
    {
        Gap = Space.Medium;
        Children = [new Heading("What's new"), versions, UpdateButton, heading, announcements, MoreButton];
    }

    /// <param name="versionCode">The version of the game on this machine.</param>
    /// <param name="canUpdate">Whether there is a website from which the manager can get newer versions.</param>
    public void Show(List<AppUpdate> updates, int versionCode, bool canUpdate)
    {
        versions.DestroyChildren();
        bool hasNewVersion = false;
        foreach (var update in updates)
        {
            bool isNew = update.VersionCode > versionCode;
            hasNewVersion |= isNew;
            versions.Add(CreateCard($"Version {update.VersionName}", update.GetPlainText(), isNew));
        }
        if (updates.Count == 0)
            versions.Add(new EmptyList("New updates will be coming soon"));
        UpdateButton.Active = canUpdate && hasNewVersion;
    }

    /// <summary>
    /// Appends announcements to the list. Skips those that are already shown, because the server sends some of them
    /// again if new ones have been published.
    /// </summary>
    public void AddAnnouncements(AnnouncementPageData page)
    {
        foreach (var announcement in page.Announcements)
        {
            bool isAdded = shownAnnouncements.Add((announcement.DateText, announcement.Content));
            if (isAdded)
                announcements.Add(CreateCard(announcement.DateText, announcement.GetPlainText(), isNew: false));
        }
        heading.Active = AnnouncementCount > 0;
        MoreButton.Active = page.HasMoreAnnouncements;
    }

    Panel CreateCard(string title, string text, bool isNew)
    {
        var header = new Row
        {
            Children =
            [
                new Label(title, TextStyles.Heading) { Grow = 1 },
                new Pill("New", Palette.Lime) { Filled = true, Active = isNew },
            ],
        };
        var card = new Panel
        {
            Tone = isNew ? Tone.Lit : Tone.Normal,
            Gap = Space.Small,
            Padding = new Inset(Space.Large, Space.Medium),
            Children = [header],
        };
        var bulletColor = isNew ? Palette.Lime : Palette.Muted;
        string[] lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        foreach (string line in lines)
        {
            if (Images.IsWebAddress(line))
                card.Add(CreateLink(line));
            else
                card.Add(BulletText.CreateBullet(line, TextStyles.Body.WithSize(21), bulletColor));
        }
        return card;
    }

    Row CreateLink(string address) =>
        new() { Justify = 1, Children = [new Link("Read more") { Pressed = () => LinkPressed?.Invoke(address) }] };
}
