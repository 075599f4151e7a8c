namespace Vantrel.Game;

public sealed class BookmarksController : BaseController<BookmarksView, ToBookmarks>
{
    List<string> kinds = [];

    protected override void Start()
    {
        View.Kind.Changed += kind => Show(kinds[kind]);
        Show("");
    }

    protected override void ShownAgain() => Show(kinds.ElementAtOrDefault(View.Kind.Chosen) ?? "");

    void Show(string kind) => Load<BookmarksData>(View, ApiHelper.GetBookmarks(kind), data =>
    {
        kinds = data.BookmarkCategories;
        View.Show(data, (row, bookmark) =>
        {
            row.Pressed = () => Game.Go(WayTo(bookmark));
            row.Remove.Pressed = () => Run(async () =>
            {
                if (await Request<ResponseDataModel>(ApiHelper.RemoveBookmark(), [new("id", $"{bookmark.Id}")]) != null) Show(kind);
            });
        });
    });

    static Way WayTo(Bookmark bookmark) => bookmark.BookmarkActionType switch
    {
        "Player" => new ToPlayer(bookmark.ActionId),
        "Team" => new ToTeam(bookmark.ActionId),
        "Match" => new ToMatch(bookmark.ActionId, bookmark.HasMatchStarted),
        _ => new ToLeague(bookmark.ActionId),
    };
}
