using System.Text;
using System.Text.Json;

namespace Vantrel.Game;

/// <summary>The way to the server.</summary>
public sealed partial class ServerLink(GameManager game)
{
    const string SomethingWentWrong = "Something went wrong, please try again later!";

    internal UrgentNews UrgentNews { get; } = new(game);

    /// <summary>Whether the server knows the manager: one who is still in his first steps has no account.</summary>
    public bool SignedIn => game.Device.Identity.AuthToken != null;

    /// <summary>There was no server when it was asked last.</summary>
    internal bool IsGone { get; private set; }

    /// <summary>Whether the server can be reached for which this machine stands in.</summary>
    internal async Task<bool> FindsWanted() =>
        game.Device.StandIn is { } standIn && (await Send(ApiHelper.LandingPageLoggedIn(""), asker: standIn.Wanted).ConfigureAwait(false)).Ok;

    /// <param name="file">Goes along with the form.</param>
    /// <param name="asker">Whom the server shall take for the one who asks; null: the manager who plays.</param>
    /// <param name="once">See <see cref="Http.Get"/>.</param>
    internal async Task<HttpAnswer> Send(Address address, FormFile? file = null, ApiIdentity? asker = null, bool once = true)
    {
        if (game.Device.Answer is { } canned)
        {
            var answer = canned(address);
            answer.Status ??= AnswerStatus.Success;
            return new(HttpFault.None, 200, Encoding.UTF8.GetBytes(answer.EncodeToJson()));
        }
        await game.Device.Serve().ConfigureAwait(false);
        string url = ApiHelper.GetUrl(address, asker ?? game.Device.Identity);
        var form = address.Form?.Select(field => new KeyValuePair<string, string>(field.Key, field.Value ?? ""));
        var heard = await (form == null ? game.Device.Http.Get(url, once) : game.Device.Http.Post(url, form, file)).ConfigureAwait(false);
        IsGone = heard.Fault == HttpFault.NoConnection;
        return heard;
    }

    /// <summary>Tells the server something. Nobody waits for the answer, and nothing is done if there is none.</summary>
    public void Tell(Address address) => game.Run(() => game.Screen!.Result(Send(address, once: false)));

    /// <summary>Reads what the server has answered; what can't be read is told like any other failure.</summary>
    /// <param name="quiet">The manager hasn't asked for it.</param>
    internal T? Read<T>(Address<T> address, HttpAnswer answer, bool quiet = false) where T : ResponseDataModel, new()
    {
        try
        {
            return Json.CreateFromJson<T>(answer.Text);
        }
        catch (JsonException error)
        {
            game.Device.Log($"The answer to {address} is no {typeof(T).Name}: {error.Message}");
            if (!quiet) game.Dialogs.ShowToast(SomethingWentWrong);
            return null;
        }
    }

    /// <summary>Why there is no answer, as far as the game knows it.</summary>
    public string? Trouble =>
        game.Device.Refusal() ?? (game.Device.Serve() is { IsCompletedSuccessfully: true } served ? served.Result : null);

    /// <summary>Whether there is an answer at all; if not, the manager is told.</summary>
    public bool CheckAnswer(HttpAnswer answer)
    {
        if (answer.Ok) return true;
        if (answer.Fault == HttpFault.NoConnection) game.Dialogs.ShowMessagePopup();
        else game.Dialogs.ShowToast(SomethingWentWrong);
        return false;
    }

    /// <summary>Takes the manager's summary over from an answer; an error is told.</summary>
    public bool Process(ResponseDataModel data, bool showErrorToast = true)
    {
        if (data.Status == AnswerStatus.Success)
        {
            Update(data.CurrentUserData);
            return true;
        }
        if (showErrorToast && data.GetErrorMessage() is { Length: > 0 } error)
        {
            game.Events.LogNewUser("ERROR_TOAST: " + error);
            game.Dialogs.ShowToast(error);
        }
        return false;
    }

    /// <summary>Takes over the manager's summary that came with an answer, if one did, and he hasn't logged out since he asked.</summary>
    public void Update(CurrentUserData data)
    {
        if (data.UserId == -1 || !SignedIn) return;
        game.Manager = data;
        game.Device.Identity.UserId = data.UserId;
        Connect();
        game.Frame?.ShowManager();
        UrgentNews.Tell();
        if (data.UniversalPopupsCounter > 0) game.ShowUniversalPopups();
    }

    /// <summary>That of whoever runs the server, who may have new versions there; empty when he has none.</summary>
    public string Website => game.Preferences.GetString("website");

    /// <summary>A page of it, to be shared; empty when there is none.</summary>
    /// <param name="page">Such as <see cref="Player.GetShareUrl"/>.</param>
    public string LinkTo(Func<string, string> page) => Website == "" ? "" : page(Website);

    /// <summary>
    /// Opens a web page in the browser, and nothing but a web page: the address comes from a server. What its own website would tell of a club, a player
    /// or a match, the game shows itself.
    /// </summary>
    public void OpenLink(string url)
    {
        if (Website != "" && url.StartsWith(Website + "/") && SharedText.WayIn(url) is { } way) game.Go(way);
        else if (Images.IsWebAddress(url)) game.Run(async () =>
        {
            if (await game.Screen!.Result(game.Device.OpenLink(new Uri(url)))) return;
            game.Screen!.Clipboard.Text = url;
            game.Dialogs.ShowToast("No browser opens here. The address is on the clipboard.");
        });
    }
}
