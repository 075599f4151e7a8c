namespace Vantrel.Game;

public sealed class BookmarksController : BaseController<BookmarksView, ToBookmarks>
{
    /// <summary>Tells the page of a club that the manager has come from the bookmarks.</summary>
    const string Referral = "bookmark_team";

    List<string> kinds = [];

    protected override void Start()
    {
        View.Kind.Changed += _ => Look();
        if (Game.Manager.IsMember) Look();
        else
        {
            View.Part.ShowInstead(
                "Members find here whatever they have bookmarked.",
                new Button("See what members have") { Pressed = () => Game.Go(new ToMemberFeatures(0, "Match_bookmark")) }, Icon.Bookmark);
            Game.Dialogs.ShowToast("Become a Corvalant to use this feature!");
        }
    }

    protected override void ShownAgain()
    {
        if (Game.Manager.IsMember) Look();
    }

    void Look() => Load(View, ApiHelper.GetBookmarks(kinds.ElementAtOrDefault(View.Kind.Chosen) ?? ""), data =>
    {
        kinds = data.BookmarkCategories;
        View.Show(data, (row, bookmark) =>
        {
            row.Pressed = WayTo(bookmark) is { } route ? () => Game.Go(route) : null;
            row.Club.Pressed = () => Game.Go(new ToTeam(bookmark.TeamId, Referral));
            row.TimeHasCome = Look;
            row.Remove.Pressed = () => Run(() => Change(ApiHelper.RemoveBookmark(bookmark.Id)));
            row.Reminder.Pressed = () => Run(() => Change(ApiHelper.TransferToggleReminder(bookmark.Id)));
        });
        var live = data.Bookmarks.Where(bookmark => bookmark.HasMatchStarted);
        FollowScores(live.Select(bookmark => new Match { Id = bookmark.ActionId, Status = MatchStatus.Live }), _ => { }, Look);
    });

    /// <summary>Changes a bookmark, and reloads the list. Also after a refusal, as the bookmark may no longer exist.</summary>
    async Task Change(Address<ResponseDataModel> address)
    {
        if (await Request(address) is { } answer) Game.Dialogs.ShowToast(answer);
        Look();
    }

    /// <summary>The page that a bookmark leads to. Null for a series, which has none.</summary>
    static Route? WayTo(Bookmark bookmark) => bookmark.BookmarkActionType switch
    {
        "Player" => new ToPlayer(bookmark.ActionId),
        "Team" => new ToTeam(bookmark.TeamId, Referral),
        "Match" => new ToMatch(bookmark.ActionId, bookmark.HasMatchStarted),
        "DiscussionForum" => new ToForumPost(bookmark.ActionId),
        "BilateralSeries" => null,
        _ => new ToLeague(bookmark.ActionId, IsQualifier: bookmark.BookmarkActionType == "QualifierLeague"),
    };
}
