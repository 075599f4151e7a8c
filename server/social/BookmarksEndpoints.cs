namespace Vantrel.Server;

/// <summary>The operations for the page of bookmarks, and for adding and removing them on other pages.</summary>
sealed class BookmarksEndpoints : Endpoints
{
    public BookmarksEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetBookmarks).To(Show);
        Map(ApiHelper.CreateBookmark).To(Create);
        Map(ApiHelper.RemoveBookmark).To(Remove);
        Map(ApiHelper.ToggleAuctionReminder).To(SwitchReminder);
    }

    /// <summary>
    /// Lists the bookmarks of a kind, or of the same kind as the manager's latest bookmark if <paramref name="kind"/>
    /// is empty.
    /// </summary>
    BookmarksData Show(Manager manager, string kind)
    {
        RequireMembership(manager);
        if (kind == "")
            kind = World.Bookmarks.FindLatestKind(manager);
        return new()
        {
            Bookmarks = World.Bookmarks.CreateCards(manager, kind),
            ItemTypes = [.. World.Bookmarks.Kinds],
            ItemTypeNames = [.. World.Bookmarks.Kinds.Select(Bookmarks.TitleOf)],
        };
    }

    CreateBookmarkResponse Create(Manager manager, string kind, int id)
    {
        RequireMembership(manager);
        return new()
        {
            BookmarkId = World.Bookmarks.Add(manager, kind, id).Id,
            Message = "Added to your Corvalant bookmarks.",
        };
    }

    ApiResponse SwitchReminder(Manager manager, int id)
    {
        RequireMembership(manager);
        bool isOn = World.Bookmarks.SwitchReminder(manager, id);
        return new()
        {
            Message = isOn ? "You'll be reminded before his auction ends." : "You won't be reminded any more.",
        };
    }

    ApiResponse Remove(Manager manager, int id)
    {
        World.Bookmarks.Remove(manager, id);
        return new() { Message = "Removed from your bookmarks." };
    }
}
