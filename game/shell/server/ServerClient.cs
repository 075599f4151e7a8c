using System.Text;
using System.Text.Json;

namespace Vantrel.Game;

/// <summary>Sends requests to the server, and handles its responses.</summary>
public sealed partial class ServerClient(GameManager game)
{
    const string SomethingWentWrong = "Something went wrong. Please try again later!";

    /// <summary>If a failed request is made again later than this, the manager wants something new.</summary>
    const double MaxSecondsBetweenAttempts = 60;

    /// <summary>The manager's requests that got no response: the key of each, and when it was last tried.</summary>
    readonly Dictionary<ApiRequest, (string Key, double Time)> failedRequests = [];

    internal UrgentNews UrgentNews { get; } = new(game);

    /// <summary>
    /// Whether the manager is signed in. New managers have no account until they have taken their first steps.
    /// </summary>
    public bool IsSignedIn => game.Device.Identity.AuthToken != null;

    /// <summary>Whether the last request couldn't reach the server.</summary>
    internal bool IsUnreachable { get; private set; }

    /// <summary>Returns whether the wanted server can be reached again: see <see cref="IFallbackServer"/>.</summary>
    internal async Task<bool> IsWantedServerBack()
    {
        if (game.Device.FallbackServer is not { } fallbackServer)
            return false;
        var request = ApiHelper.GetLandingPage("");
        var answer = await Send(request, asker: fallbackServer.WantedIdentity).ConfigureAwait(false);
        return answer.IsSuccess;
    }

    /// <param name="file">A file to upload with the form.</param>
    /// <param name="asker">The identity to send with the request. Null for the current manager's.</param>
    /// <param name="once">See <see cref="Http.Get"/>.</param>
    /// <param name="key">See <see cref="ApiHelper.IdempotencyKey"/>.</param>
    internal async Task<HttpAnswer> Send(
        ApiRequest request,
        FormFile? file = null,
        ApiIdentity? asker = null,
        bool once = true,
        string key = ""
    )
    {
        if (game.Device.FakeServer is { } fakeServer)
        {
            var answer = fakeServer(request);
            answer.Status ??= ResponseStatus.Success;
            return new(HttpFault.None, 200, Encoding.UTF8.GetBytes(answer.EncodeToJson()));
        }
        await game.Device.EnsureServerStarted().ConfigureAwait(false);
        string url = ApiHelper.GetUrl(request, asker ?? game.Device.Identity, key);
        var form = request.Form?.Select(field => new KeyValuePair<string, string>(field.Key, field.Value ?? ""));
        var sending = form == null ? game.Device.Http.Get(url, once) : game.Device.Http.Post(url, form, file);
        var response = await sending.ConfigureAwait(false);
        IsUnreachable = response.Fault is HttpFault.NoConnection or HttpFault.TimedOut;
        return response;
    }

    /// <summary>
    /// Returns the key for a request that the manager has started. If the same request has just failed, its key is used
    /// again: the server may have carried it out, and then only repeats its response.
    /// </summary>
    internal string GetIdempotencyKey(ApiRequest request)
    {
        bool isSecondAttempt =
            failedRequests.TryGetValue(request, out var earlier)
            && game.Screen!.Time.Real - earlier.Time < MaxSecondsBetweenAttempts;
        return isSecondAttempt ? earlier.Key : $"{Guid.NewGuid()}";
    }

    internal void RecordFailure(ApiRequest request, string key) =>
        failedRequests[request] = (key, game.Screen!.Time.Real);

    /// <summary>
    /// Notes that the server has responded to a request that the manager has started. Once they have changed something
    /// else, they no longer repeat what failed before: after following and unfollowing somebody, for instance, they may
    /// want to follow them again.
    /// </summary>
    internal void RecordResponse(ApiRequest request, bool hasChangedData)
    {
        bool hasFailedBefore = failedRequests.Remove(request);
        if (hasChangedData && !hasFailedBefore)
            failedRequests.Clear();
    }

    /// <summary>Sends a request without waiting for the response. Nothing happens if it fails.</summary>
    public void SendAndForget(ApiRequest request) => game.Run(() => game.Screen!.WaitFor(Send(request, once: false)));

    /// <summary>Parses the server's response. If that fails, shows the manager an error and returns null.</summary>
    /// <param name="quiet">Whether to only log errors, because the manager didn't start the request.</param>
    internal T? Parse<T>(ApiRequest<T> request, HttpAnswer answer, bool quiet = false)
        where T : ApiResponse, new()
    {
        try
        {
            return Json.CreateFromJson<T>(answer.Text);
        }
        catch (JsonException error)
        {
            game.Device.Log($"The answer to {request} isn't a {typeof(T).Name}: {error.Message}");
            if (!quiet)
                game.Dialogs.ShowToast(SomethingWentWrong);
            return null;
        }
    }

    /// <summary>Why the server doesn't respond. Null if the game doesn't know the reason.</summary>
    public string? UnreachableReason
    {
        get
        {
            if (game.Device.WhyNotConnect() is { } reason)
                return reason;
            var serverStart = game.Device.EnsureServerStarted();
            return serverStart.IsCompletedSuccessfully ? serverStart.Result : null;
        }
    }

    /// <summary>Returns whether the server has responded successfully. If not, shows the manager an error.</summary>
    public bool CheckAnswer(HttpAnswer answer)
    {
        if (answer.IsSuccess)
            return true;
        if (answer.Fault == HttpFault.NoConnection)
            game.Dialogs.ShowConnectionLost();
        else
            game.Dialogs.ShowToast(SomethingWentWrong);
        return false;
    }

    /// <summary>
    /// Updates the manager's data from a response, or shows its error. Returns whether the request succeeded.
    /// </summary>
    public bool HandleResponse(ApiResponse data, bool showErrorToast = true)
    {
        if (data.Status == ResponseStatus.Success)
        {
            UpdateManager(data.CurrentUserData);
            return true;
        }
        if (showErrorToast && data.GetErrorMessage() is { Length: > 0 } error)
        {
            game.Events.LogForNewManager("ERROR_TOAST: " + error);
            game.Dialogs.ShowToast(error);
        }
        return false;
    }

    /// <summary>
    /// Updates the manager's data from a response, and shows any news that has come with it. Nothing happens if the
    /// response contains no data, or if the manager has logged out since the request.
    /// </summary>
    public void UpdateManager(CurrentUserData data)
    {
        if (data.UserId == -1 || !IsSignedIn)
            return;
        game.Manager = data;
        game.Device.Identity.UserId = data.UserId;
        Connect();
        game.Frame?.ShowManager();
        UrgentNews.ShowPending();
        if (data.NewsPopupCount > 0)
            game.OpenNewsPopups();
    }

    /// <summary>
    /// The URL of the server operator's website, which may offer new versions of the game. Empty if there is none.
    /// </summary>
    public string Website => game.Preferences.GetString("website");

    /// <summary>
    /// Returns the URL of a page on the <see cref="Website"/>, for sharing, or empty if there is no website.
    /// </summary>
    /// <param name="page">Turns the website's URL into the page's, such as <see cref="Player.GetShareUrl"/>.</param>
    public string GetWebsiteLink(Func<string, string> page) => Website == "" ? "" : page(Website);

    /// <summary>
    /// Opens a web page in the browser. Other kinds of URLs are ignored, because URLs from a server can't be trusted.
    /// Links to clubs, players and matches on the <see cref="Website"/> open the game's own pages instead.
    /// </summary>
    public void OpenLink(string url)
    {
        bool isOnWebsite = Website != "" && url.StartsWith(Website + "/");
        if (isOnWebsite && SharedText.FindRoute(url) is { } route)
            game.Go(route);
        else if (Images.IsWebAddress(url))
            game.Run(() => OpenInBrowser(url));
    }

    async Task OpenInBrowser(string url)
    {
        bool isOpen = await game.Screen!.WaitFor(game.Device.OpenLink(new Uri(url)));
        if (isOpen)
            return;
        game.Screen!.Clipboard.Text = url;
        game.Dialogs.ShowToast(
            "The browser couldn't be opened. The address has been copied, so you can paste it there."
        );
    }
}
