using System.Text.Json;

namespace Vantrel.Game;

/// <summary>Wires the bookmark buttons, which only members can use.</summary>
public abstract partial class BaseController
{
    const int FirstLevelWithBookmarks = 6;

    /// <param name="kind">The server's name for the kind of item, such as "Match".</param>
    /// <param name="bookmarkId">-1 if there is no bookmark yet.</param>
    protected void WireBookmark(IconButton button, string kind, int id, int bookmarkId)
    {
        bool isMember = Game.Manager.IsMember;
        button.Active = isMember || Game.Manager.ManagerLevel >= FirstLevelWithBookmarks;
        button.HasLock = !isMember;
        Show();
        button.Pressed = () =>
        {
            if (isMember)
                Run(Change);
            else
            {
                Game.Dialogs.ShowToast("You need to be a Corvalant to use this feature.");
                Game.Events.LogPurchase($"CORVY_BOOKMARK_{JsonNamingPolicy.SnakeCaseUpper.ConvertName(kind)}_CLICKED");
                Game.Go(new ToMemberFeatures(0, $"{kind}_bookmark"));
            }
        };

        async Task Change()
        {
            bookmarkId = await ToggleBookmark(kind, id, bookmarkId);
            Show();
        }

        void Show() => button.Icon = bookmarkId == -1 ? Icon.BookmarkOutline : Icon.Bookmark;
    }

    /// <summary>Adds a bookmark if there is none yet, otherwise removes it.</summary>
    /// <returns>The ID of the current bookmark. -1 if there is none.</returns>
    protected async Task<int> ToggleBookmark(string kind, int id, int bookmarkId)
    {
        ApiResponse? answer =
            bookmarkId == -1
                ? await Request(ApiHelper.CreateBookmark(kind, id), loading: "Adding bookmark...")
                : await Request(ApiHelper.RemoveBookmark(bookmarkId), loading: "Removing bookmark...");
        if (answer == null)
            return bookmarkId;
        Game.Dialogs.ShowToast(answer);
        return (answer as CreateBookmarkResponse)?.BookmarkId ?? -1;
    }
}
