namespace Vantrel.Server;

/// <summary>The changes in each version of the game, and its announcements, latest first.</summary>
static class ReleaseNotes
{
    public static readonly AppUpdate[] Updates =
    [
        new()
        {
            Id = 1,
            // the game offers an update if this is higher than its own version code
            VersionCode = 283,
            VersionName = "1.0",
            ReleaseNotes =
                "<ul><li>Found a club with its own crest, shirt and players.</li>"
                + "<li>Play in a league, with promotion and relegation.</li>"
                + "<li>Play five-over matches yourself, and climb the ladder.</li></ul>",
        },
    ];

    public static readonly Announcement[] Announcements =
    [
        new()
        {
            DateText = "23 December 2026",
            Content = "<p>The 5-over ladder is open. Your first wins each day pay best.</p>",
        },
        new()
        {
            DateText = "22 December 2026",
            Content = "<p>Welcome to Vantrel! Nearly two hundred clubs are playing, and one of them can be yours.</p>",
        },
    ];

    /// <summary>
    /// Adds a popup about the latest version, unless the manager has already had it. If the manager's game is out of
    /// date, the popup offers the update.
    /// </summary>
    /// <param name="build">The build of the manager's game.</param>
    public static void AddVersionPopup(World world, Manager manager, int build)
    {
        bool isUpToDate = build >= ApiIdentity.AppVersion;
        if (isUpToDate)
            EndOffer(world, manager);
        int lastVersionSeen = manager.News.Version;
        if (lastVersionSeen >= ApiIdentity.AppVersion)
            return;
        world.Managers.Edit(manager).News.Version = ApiIdentity.AppVersion;
        // new managers don't need to hear what has changed, and some versions have no changes worth a popup: the latest
        // notes are then about an earlier version
        bool isNewManager = lastVersionSeen == 0;
        if (isNewManager || Updates[0].VersionCode != ApiIdentity.VersionCode)
            return;
        world.Popups.Add(
            manager,
            isUpToDate ? PopupKind.UpdateInstalled : PopupKind.UpdateAvailable,
            text: $"Vantrel {Updates[0].VersionName} is here!\n\n{Updates[0].GetPlainText().Trim()}"
        );
    }

    /// <summary>Changes a waiting popup that offers the update, so that it only says what is new.</summary>
    static void EndOffer(World world, Manager manager)
    {
        if (world.PopupsOf[manager.Id].Find(popup => popup.Type == PopupKind.UpdateAvailable) is { } offer)
            world.PopupQueue.Edit(offer).Type = PopupKind.UpdateInstalled;
    }
}
