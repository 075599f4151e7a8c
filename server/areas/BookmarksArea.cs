namespace Vantrel.Server;

/// <summary>Bookmarks, made and removed on the pages of what they are about.</summary>
sealed class BookmarksArea : Area
{
    public BookmarksArea(World world) : base(world)
    {
        On<string>(ApiHelper.getBookmarks, Page);
        On(ApiHelper.createBookmark, Create);
        On(() => ApiHelper.removeBookmark(), Remove);
    }

    /// <summary>Opened without a kind, the page shows the first.</summary>
    BookMarksData Page(Manager manager, string kind) => new()
    {
        bookmarks = world.Bookmarks.Of(manager, kind == "" ? world.Bookmarks.Kinds[0] : kind),
        bookmark_categories = [.. world.Bookmarks.Kinds],
        bookmark_strings = [.. world.Bookmarks.Kinds],
    };

    CreateBookmarkResponse Create(Manager manager) => new()
    {
        bookmark_id = world.Bookmarks.Add(manager, call.Form["action_type"], call.Form.Number("action_id")).id,
        message = "Added to your bookmarks.",
    };

    _ResponseDataModel Remove(Manager manager)
    {
        world.Bookmarks.Remove(manager, call.Form.Number("id"));
        return new() { message = "Removed from your bookmarks." };
    }
}
