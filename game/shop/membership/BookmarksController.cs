namespace Vantrel.Game;

public sealed class BookmarksController : BaseController<BookmarksView, ToBookmarks>
{
    List<string> kinds = [];

    protected override void Start()
    {
        View.Kind.Changed += kind => Show(kinds[kind]);
        if (Game.Manager.IsMember) Show("");
        else
        {
            View.Part.ShowContents();
            Game.Dialogs.ShowToast("Become a Corvalant to use this feature!");
        }
    }

    protected override void ShownAgain()
    {
        if (Game.Manager.IsMember) Show(kinds.ElementAtOrDefault(View.Kind.Chosen) ?? "");
    }

    void Show(string kind) => Load(View, ApiHelper.GetBookmarks(kind), data =>
    {
        kinds = data.BookmarkCategories;
        View.Show(data, (row, bookmark) =>
        {
            row.Pressed = WayTo(bookmark) is { } way ? () => Game.Go(way) : null;
            row.Club.Pressed = () => Game.Go(new ToTeam(bookmark.TeamId, "bookmark_team"));
            row.Remove.Pressed = () => Run(() => Change(ApiHelper.RemoveBookmark(bookmark.Id), kind));
            row.Reminder.Pressed = () => Run(() => Change(ApiHelper.TransferToggleReminder(bookmark.Id), kind));
        });
    });

    /// <summary>The list is shown as it is then.</summary>
    async Task Change(Address<ResponseDataModel> address, string kind)
    {
        if (await Request(address) is not { } answer) return;
        Game.Dialogs.ShowToast(answer.Message ?? "");
        Show(kind);
    }

    /// <summary>A series has no page of its own.</summary>
    static Way? WayTo(Bookmark bookmark) => bookmark.BookmarkActionType switch
    {
        "Player" => new ToPlayer(bookmark.ActionId),
        "Team" => new ToTeam(bookmark.ActionId),
        "Match" => new ToMatch(bookmark.ActionId, bookmark.HasMatchStarted),
        "DiscussionForum" => new ToForumPost(bookmark.ActionId),
        "BilateralSeries" => null,
        _ => new ToLeague(bookmark.ActionId, IsQualifier: bookmark.BookmarkActionType == "QualifierLeague"),
    };
}
