namespace Vantrel.Game;

public sealed class BookmarksController : BaseController<BookmarksView, ToBookmarks>
{
    /// <summary>The referral that tells a club's page that the manager has come from the bookmarks.</summary>
    const string Referral = "bookmark_team";

    /// <summary>The kinds of bookmarks, in the order in which the page offers them.</summary>
    List<string> itemTypes = [];

    protected override void OnStart()
    {
        View.Kind.Changed += _ => Refresh();
        if (Game.Manager.IsMember)
            Refresh();
        else
            ShowMembersOnly();
    }

    void ShowMembersOnly()
    {
        var moreButton = new Button("See what members get")
        {
            Pressed = () => Game.Go(new ToMemberFeatures(0, "Match_bookmark")),
        };
        View.Part.ShowMessage("This is where members find their bookmarks.", moreButton, Icon.Bookmark);
        Game.Dialogs.ShowToast("Become a Corvalant to use this feature!");
    }

    protected override void OnResumed()
    {
        if (Game.Manager.IsMember)
            Refresh();
    }

    void Refresh()
    {
        string kind = itemTypes.ElementAtOrDefault(View.Kind.SelectedIndex) ?? "";
        Load(View, ApiHelper.GetBookmarks(kind), data =>
        {
            itemTypes = data.ItemTypes;
            View.Show(data, WireRow);
            var liveMatches = data
                .Bookmarks.Where(bookmark => bookmark.HasMatchStarted)
                .Select(bookmark => new Match { Id = bookmark.ItemId, Status = MatchStatus.Live });
            SubscribeToScores(liveMatches, changed: _ => { }, Refresh);
        });
    }

    void WireRow(BookmarkRow row, Bookmark bookmark)
    {
        row.Pressed = RouteTo(bookmark) is { } route ? () => Game.Go(route) : null;
        row.ClubLink.Pressed = () => Game.Go(new ToTeam(bookmark.TeamId, Referral));
        row.CountdownCompleted = Refresh;
        row.RemoveButton.Pressed = () => Run(() => ChangeBookmark(ApiHelper.RemoveBookmark(bookmark.Id)));
        row.ReminderButton.Pressed = () => Run(() => ChangeBookmark(ApiHelper.ToggleAuctionReminder(bookmark.Id)));
    }

    /// <summary>
    /// Changes a bookmark, and reloads the list even after a refusal, because the bookmark may no longer exist.
    /// </summary>
    async Task ChangeBookmark(ApiRequest<ApiResponse> request)
    {
        if (await Request(request) is { } answer)
            Game.Dialogs.ShowToast(answer);
        Refresh();
    }

    /// <summary>The page that a bookmark leads to. Null for a series, which has none.</summary>
    static Route? RouteTo(Bookmark bookmark) =>
        bookmark.ItemType switch
        {
            "Player" => new ToPlayer(bookmark.ItemId),
            "Team" => new ToTeam(bookmark.TeamId, Referral),
            "Match" => new ToMatch(bookmark.ItemId, bookmark.HasMatchStarted),
            "DiscussionForum" => new ToForumPost(bookmark.ItemId),
            "BilateralSeries" => null,
            _ => new ToLeague(bookmark.ItemId, IsQualifier: bookmark.ItemType == "QualifierLeague"),
        };
}
