namespace Vantrel.Game;

/// <summary>Loads contents from the server into pages, popups and parts of them.</summary>
public abstract partial class BaseController
{
    /// <summary>Seconds between attempts to reach an unavailable server, which may still be starting.</summary>
    private protected const int RetrySeconds = 3;

    const string UnreachableMessage = "This can't be loaded right now.";

    /// <summary>
    /// Requests the contents of a page, a popup or a part of one when it becomes visible. A loading message is shown
    /// until the response arrives. If the request fails, the manager sees the reason and can try again. An unreachable
    /// server is also retried automatically. If the same request is made again, the contents are updated silently.
    /// </summary>
    /// <param name="cache">Stores the last response, so that it can be shown immediately.</param>
    /// <param name="refused">Called if the server refuses the request, to offer something else if there is no point in
    /// trying again.</param>
    /// <param name="complete">Requests further data that is needed to show the response.</param>
    protected void Load<T>(
        ILoaded place,
        ApiRequest<T> request,
        Action<T> show,
        CachedResponse<T>? cache = null,
        Action<ApiResponse>? refused = null,
        Func<T, Task>? complete = null
    )
        where T : ApiResponse, new()
    {
        var part = place.Part;
        if (cache?.Read() is { } earlier)
            ShowAnswer(earlier);
        // if the same contents are only updated, the old ones stay visible, even if the request fails
        bool isNew = !request.Equals(part.Source);
        if (isNew)
        {
            // forget what was loaded, so that the loading message also appears if the manager goes back to it
            part.Source = null;
            part.ShowLoading();
        }
        part.LoadRoutine = null;
        var loading = Run(LoadContents);
        // only store the routine if it is still running: after an immediate response, the callback may already have
        // started another one
        if (loading.IsRunning)
            part.LoadRoutine = loading;

        async Task LoadContents()
        {
            // don't lock the pressed button: it may be the back button, which has to work while contents are loading
            pressedButton.Value = null;
            ApiResponse? refusal = null;
            var answer = await SendRequest();
            if (isNew && answer == null && Game.Server.IsUnreachable)
            {
                part.ShowMessage(Game.Server.UnreachableReason ?? UnreachableMessage, LoadAgain);
                while (answer == null && Game.Server.IsUnreachable)
                {
                    await Countdown(RetrySeconds);
                    answer = await SendRequest();
                }
            }
            if (answer != null && complete != null)
                await complete(answer);
            await part.UntilVisible();
            if (answer == null)
            {
                ShowFailure(refusal);
                return;
            }
            cache?.Write(answer);
            ShowAnswer(answer);

            async Task<T?> SendRequest()
            {
                await part.UntilVisible();
                return await Request(request, quiet: true, refused: response => refusal = response);
            }
        }

        // shows nothing if the request was only an update: the old contents stay visible
        void ShowFailure(ApiResponse? refusal)
        {
            string reason = refusal?.GetErrorMessage() ?? Game.Server.UnreachableReason ?? UnreachableMessage;
            bool isPageRefused = place == RootView && refusal?.Status == ResponseStatus.Error;
            // if the server refuses the whole page, there is no point in trying again: the manager can go back instead
            if (isNew && isPageRefused)
                part.ShowMessage(reason, new Button("Back") { Pressed = GoBack });
            else if (isNew)
                part.ShowMessage(reason, LoadAgain);
            if (refusal != null)
                refused?.Invoke(refusal);
        }

        void LoadAgain() => Load(place, request, show, cache, refused, complete);

        void ShowAnswer(T answer)
        {
            bool isUpdate = request.Equals(part.Source);
            part.Source = request;
            part.ShowContents();
            if (isUpdate)
                part.UpdateContents(() => show(answer));
            else
                show(answer);
        }
    }

    protected void GoBack()
    {
        if (RootView is Popup)
        {
            Close();
            return;
        }
        bool hasGoneBack = Game.Frame?.OnBack() == true;
        if (!hasGoneBack)
            Game.Go(new ToHome());
    }

    /// <summary>Loads a long list in batches. The next batch is loaded when the manager wants to see more.</summary>
    /// <param name="next">Returns the request for the next items, given the number of items that have been
    /// loaded.</param>
    /// <param name="read">Returns the items of a response, and whether there are more.</param>
    protected void LoadPagedList<TRow, TItem, T>(
        PagedList<TRow, TItem> list,
        Func<int, ApiRequest<T>> next,
        Func<T, (IEnumerable<TItem>, bool HasMore)> read
    )
        where TRow : Node, new()
        where T : ApiResponse, new()
    {
        Load(list, next(0), answer =>
        {
            var (items, hasMore) = read(answer);
            list.Show(items, hasMore);
        });
        WireMoreButton(list, next, read);
    }

    /// <summary>
    /// Like <see cref="LoadPagedList{TRow, TItem, T}"/>, for a list whose first batch comes with another response.
    /// </summary>
    protected void WireMoreButton<TRow, TItem, T>(
        PagedList<TRow, TItem> list,
        Func<int, ApiRequest<T>> next,
        Func<T, (IEnumerable<TItem>, bool HasMore)> read
    )
        where TRow : Node, new()
        where T : ApiResponse, new() =>
        list.MoreButton.Pressed = () =>
            Run(async () =>
            {
                if (await Request(next(list.Items.Count)) is not { } answer)
                    return;
                var (items, hasMore) = read(answer);
                list.Add(items, hasMore);
            });
}
