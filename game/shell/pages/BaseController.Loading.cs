namespace Vantrel.Game;

/// <summary>How contents come from the server to where they are seen.</summary>
public abstract partial class BaseController
{
    /// <summary>Seconds after which a server that isn't there is looked for again: it may have been started a moment later than the game.</summary>
    private protected const int BetweenTries = 3;

    const string Unreached = "This can't be reached right now.";

    /// <summary>
    /// Asks for what a page, a popup or a part shows, as soon as it is seen. Until the answer is there it says so; when none
    /// comes, it says why, and the manager can try again; it comes by itself too when the server is back. Whoever asks for the same once more gets it
    /// without a word.
    /// </summary>
    /// <param name="known">What the server has said earlier; it is seen at once.</param>
    /// <param name="refused">Shows another way on where it makes no sense to try again.</param>
    /// <param name="complete">Asks for what else belongs to the answer, before it is shown.</param>
    protected void Load<T>(
        ILoaded place, Address<T> address, Action<T> show, Remembered<T>? known = null, Action<ResponseDataModel>? refused = null,
        Func<T, Task>? complete = null) where T : ResponseDataModel, new()
    {
        var part = place.Part;
        if (known?.Read() is { } earlier) Show(earlier);
        bool isNew = !address.Equals(part.Source);
        if (isNew)
        {
            // whoever goes back to what was here before waits for it like everybody
            part.Source = null;
            part.ShowWaiting();
        }
        part.Search = null;
        var search = Run(async () =>
        {
            // it may be the way back that has led here: contents keep nobody from pressing it again
            pressed.Value = null;
            ResponseDataModel? refusal = null;
            var answer = await Ask();
            if (isNew && answer == null && Game.Server.IsGone)
            {
                part.ShowInstead(Game.Server.Trouble ?? Unreached, LoadAgain);
                do await Due(BetweenTries);
                while ((answer = await Ask()) == null && Game.Server.IsGone);
            }
            if (answer != null && complete != null) await complete(answer);
            await part.UntilSeen();
            if (answer != null)
            {
                known?.Write(answer);
                Show(answer);
            }
            else
            {
                string why = refusal?.GetErrorMessage() ?? Game.Server.Trouble ?? Unreached;
                // a page that is refused for good leads back
                if (isNew && place == Page && refusal?.Status == AnswerStatus.Error) part.ShowInstead(why, new Button("Back") { Pressed = LeadBack });
                else if (isNew) part.ShowInstead(why, LoadAgain);
                if (refusal != null) refused?.Invoke(refusal);
            }

            async Task<T?> Ask()
            {
                await part.UntilSeen();
                return await Request(address, quiet: true, refused: answer => refusal = answer);
            }
        });
        // with an answer that was there at once, it may have asked for more already
        if (search.Running) part.Search = search;

        void LoadAgain() => Load(place, address, show, known, refused, complete);

        void Show(T answer)
        {
            bool isNewer = address.Equals(part.Source);
            part.Source = address;
            part.ShowContents();
            if (isNewer) part.Renew(() => show(answer));
            else show(answer);
        }
    }

    protected void LeadBack()
    {
        if (Page is Popup) Close();
        else if (Game.Frame?.GoBack() != true) Game.Go(new ToHome());
    }

    /// <summary>Fills a list piece by piece: the next one comes when the manager wants to see more.</summary>
    /// <param name="next">The address of what follows after so many.</param>
    /// <param name="read">Takes a piece from an answer, and whether there is more.</param>
    protected void LoadPieces<TRow, TItem, T>(PagedList<TRow, TItem> list, Func<int, Address<T>> next, Func<T, (IEnumerable<TItem>, bool HasMore)> read)
        where TRow : Node, new() where T : ResponseDataModel, new()
    {
        Load(list, next(0), answer =>
        {
            var (items, hasMore) = read(answer);
            list.Show(items, hasMore);
        });
        LoadMore(list, next, read);
    }

    /// <summary>The same for a list whose first piece comes with something else.</summary>
    protected void LoadMore<TRow, TItem, T>(PagedList<TRow, TItem> list, Func<int, Address<T>> next, Func<T, (IEnumerable<TItem>, bool HasMore)> read)
        where TRow : Node, new() where T : ResponseDataModel, new() => list.MoreButton.Pressed = () => Run(async () =>
    {
        if (await Request(next(list.Items.Count)) is not { } answer) return;
        var (items, hasMore) = read(answer);
        list.Add(items, hasMore);
    });
}
