using System.Text.Json;

namespace Vantrel.Game;

/// <summary>Wires the bookmark buttons, which only members can use.</summary>
public abstract partial class BaseController
{
    const int FirstLevelWithBookmarks = 6;

    /// <summary>The ID that stands for no bookmark.</summary>
    const int NoBookmark = -1;

    /// <param name="kind">The server's name for the kind of item, such as "Match".</param>
    /// <param name="bookmarkId">-1 if there is no bookmark yet.</param>
    protected void WireBookmark(IconButton button, string kind, int id, int bookmarkId)
    {
        bool isMember = Game.Manager.IsMember;
        button.Active = isMember || Game.Manager.ManagerLevel >= FirstLevelWithBookmarks;
        button.HasLock = !isMember;
        UpdateIcon();
        button.Pressed = () =>
        {
            if (isMember)
                Run(Toggle);
            else
                OfferMembership(kind);
        };

        async Task Toggle()
        {
            bookmarkId = await ToggleBookmark(kind, id, bookmarkId);
            UpdateIcon();
        }

        void UpdateIcon() => button.Icon = bookmarkId == NoBookmark ? Icon.BookmarkOutline : Icon.Bookmark;
    }

    void OfferMembership(string bookmarkKind)
    {
        string kindInLog = JsonNamingPolicy.SnakeCaseUpper.ConvertName(bookmarkKind);
        Game.Dialogs.ShowToast("You need to be a Corvalant to use this feature.");
        Game.Events.LogSalesEvent($"CORVY_BOOKMARK_{kindInLog}_CLICKED");
        Game.Go(new ToMemberFeatures(0, $"{bookmarkKind}_bookmark"));
    }

    /// <summary>Adds a bookmark if there is none yet, otherwise removes it.</summary>
    /// <returns>The ID of the current bookmark. -1 if there is none.</returns>
    protected async Task<int> ToggleBookmark(string kind, int id, int bookmarkId)
    {
        ApiResponse? answer =
            bookmarkId == NoBookmark
                ? await Request(ApiHelper.CreateBookmark(kind, id), loading: "Adding bookmark...")
                : await Request(ApiHelper.RemoveBookmark(bookmarkId), loading: "Removing bookmark...");
        if (answer == null)
            return bookmarkId;
        Game.Dialogs.ShowToast(answer);
        return (answer as CreateBookmarkResponse)?.BookmarkId ?? NoBookmark;
    }
}
