namespace Vantrel.Game;

/// <summary>Loads contents from the server into pages, popups and parts of them.</summary>
public abstract partial class BaseController
{
    /// <summary>Seconds between attempts to reach a server that isn't available. It may have been started a moment later than the game.</summary>
    private protected const int RetrySeconds = 3;

    const string UnreachableMessage = "This can't be reached right now.";

    /// <summary>
    /// Requests what a page, a popup or a part shows, as soon as that is visible. Until the response arrives, a loading message is shown. If there is
    /// no response, the reason is shown, and the manager can try again; an unreachable server is also retried automatically. If the same address is loaded
    /// again, the contents are updated silently.
    /// </summary>
    /// <param name="known">The last response, which is shown immediately.</param>
    /// <param name="refused">Called if the server refuses the request, to offer something else where it makes no sense to try again.</param>
    /// <param name="complete">Requests what else belongs to the response, before that is shown.</param>
    protected void Load<T>(
        ILoaded place, ApiRequest<T> request, Action<T> show, CachedResponse<T>? known = null, Action<ResponseDataModel>? refused = null,
        Func<T, Task>? complete = null) where T : ResponseDataModel, new()
    {
        var part = place.Part;
        if (known?.Read() is { } earlier) Show(earlier);
        bool isNew = !request.Equals(part.Source);
        if (isNew)
        {
            // forgotten, so that a return to the former address shows the loading message too
            part.Source = null;
            part.ShowLoading();
        }
        part.LoadRoutine = null;
        var search = Run(async () =>
        {
            // the pressed button isn't locked: it may be the back button, which has to work while contents are loading
            pressedButton.Value = null;
            ResponseDataModel? refusal = null;
            var answer = await Ask();
            if (isNew && answer == null && Game.Server.IsUnreachable)
            {
                part.ShowMessage(Game.Server.UnreachableReason ?? UnreachableMessage, LoadAgain);
                do await Countdown(RetrySeconds);
                while ((answer = await Ask()) == null && Game.Server.IsUnreachable);
            }
            if (answer != null && complete != null) await complete(answer);
            await part.UntilVisible();
            if (answer != null)
            {
                known?.Write(answer);
                Show(answer);
            }
            else
            {
                string why = refusal?.GetErrorMessage() ?? Game.Server.UnreachableReason ?? UnreachableMessage;
                // if the page itself is refused for good, it offers the way back instead of another attempt
                if (isNew && place == RootView && refusal?.Status == ResponseStatus.Error) part.ShowMessage(why, new Button("Back") { Pressed = GoBack });
                else if (isNew) part.ShowMessage(why, LoadAgain);
                if (refusal != null) refused?.Invoke(refusal);
            }

            async Task<T?> Ask()
            {
                await part.UntilVisible();
                return await Request(request, quiet: true, refused: answer => refusal = answer);
            }
        });
        // with an immediate response, the callback may have started another search already
        if (search.IsRunning) part.LoadRoutine = search;

        void LoadAgain() => Load(place, request, show, known, refused, complete);

        void Show(T answer)
        {
            bool isNewer = request.Equals(part.Source);
            part.Source = request;
            part.ShowContents();
            if (isNewer) part.UpdateContents(() => show(answer));
            else show(answer);
        }
    }

    protected void GoBack()
    {
        if (RootView is Popup) Close();
        else if (Game.Frame?.OnBack() != true) Game.Go(new ToHome());
    }

    /// <summary>Fills a long list in pieces. The next piece is loaded when the manager wants to see more.</summary>
    /// <param name="next">Returns the address of the items after the given number.</param>
    /// <param name="read">Returns the items of a response, and whether there are more.</param>
    protected void LoadPagedList<TRow, TItem, T>(PagedList<TRow, TItem> list, Func<int, ApiRequest<T>> next, Func<T, (IEnumerable<TItem>, bool HasMore)> read)
        where TRow : Node, new() where T : ResponseDataModel, new()
    {
        Load(list, next(0), answer =>
        {
            var (items, hasMore) = read(answer);
            list.Show(items, hasMore);
        });
        LoadMore(list, next, read);
    }

    /// <summary>Like <see cref="LoadPagedList{TRow, TItem, T}"/>, for a list whose first piece comes with another response.</summary>
    protected void LoadMore<TRow, TItem, T>(PagedList<TRow, TItem> list, Func<int, ApiRequest<T>> next, Func<T, (IEnumerable<TItem>, bool HasMore)> read)
        where TRow : Node, new() where T : ResponseDataModel, new() => list.MoreButton.Pressed = () => Run(async () =>
    {
        if (await Request(next(list.Items.Count)) is not { } answer) return;
        var (items, hasMore) = read(answer);
        list.Add(items, hasMore);
    });
}
