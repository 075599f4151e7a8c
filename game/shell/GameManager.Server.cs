using System.Text.Json;

namespace Vantrel.Game;

/// <summary>The way to the server.</summary>
public sealed partial class GameManager
{
    const string SomethingWentWrong = "Something went wrong, please try again later!";
    const string ServerGone = "The game server can't be reached. Please try again in a moment.";
    const string NotConnected = "Looks like you're not connected to the internet! Check your connection & try again.";

    const string UniversalPopups = "UniversalPopup";

    BaseController? active_universal_popup_instance;

    /// <summary>The signed-in manager's summary, as the last answer of the server gave it. None before the first.</summary>
    public CurrentUserData? current_user_data { get; set; }

    /// <summary>Whether the server knows the manager: one who is still in his first steps has no account.</summary>
    public bool SignedIn => device.Identity.AuthToken != null;

    int requests;

    /// <summary>Whether an answer of the server is still awaited: tests let no time go by then.</summary>
    internal bool IsAsking => Volatile.Read(ref requests) > 0;

    internal async Task<HttpAnswer> Send(Address address, IEnumerable<KeyValuePair<string, string>>? form = null)
    {
        Interlocked.Increment(ref requests);
        try
        {
            await device.Serve().ConfigureAwait(false);
            string url = ApiHelper.getUrl(address, device.Identity);
            return await (form == null ? device.Http.Get(url) : device.Http.Post(url, form)).ConfigureAwait(false);
        }
        finally
        {
            Interlocked.Decrement(ref requests);
        }
    }

    /// <summary>Tells the server something. Nobody waits for the answer, and nothing is done if there is none.</summary>
    public void callURL(Address address) => _ = Send(address);

    /// <summary>Reads an answer's record; one that can't be read is told like any other failure.</summary>
    internal T? Read<T>(string answer) where T : class, new()
    {
        try
        {
            return Json.createFromJSON<T>(answer);
        }
        catch (JsonException error)
        {
            device.Log($"An answer is no {typeof(T).Name}: {error.Message}");
            showToast(SomethingWentWrong);
            return null;
        }
    }

    /// <summary>Whether there is an answer at all; if not, the manager is told.</summary>
    public bool checkServerResponseAndHandleErrors(HttpAnswer answer)
    {
        if (answer.Ok) return true;
        if (answer.Fault == HttpFault.NoConnection) showMessagePopup();
        else showToast(SomethingWentWrong);
        return false;
    }

    /// <summary>Takes the manager's summary over from an answer; an error is told.</summary>
    /// <param name="controller_name">Who asked.</param>
    public bool processServerResponse(_ResponseDataModel data, bool show_error_toast = true, string controller_name = nameof(GameManager))
    {
        if (data.status == "SUCCESS")
        {
            updateWithCurrentUserData(data.current_user_data, controller_name);
            return true;
        }
        if (show_error_toast && data.getErrorMessage() is { Length: > 0 } error)
        {
            logEventOnServerNewUser("ERROR_TOAST: " + error);
            showToast(error);
        }
        return false;
    }

    /// <summary>Takes over the manager's summary that came with an answer, if one did.</summary>
    public void updateWithCurrentUserData(CurrentUserData data, string controller_name)
    {
        if (data.user_id == -1) return;
        current_user_data = data;
        device.Identity.UserId = data.user_id;
        getCurrentPageLayoutController()?.UpdateTopMenuForNewDashboard();
        if (data.universal_popups_counter > 0 && controller_name != UniversalPopups + "Controller") showUniversalPopups();
    }

    /// <summary>Whether something lies over the pages, or is about to, that comes before anything else.</summary>
    public bool is_occupied => is_image_loading_in_progress || popup_canvas.Children.Any(popup => popup is { Active: true, Modal: true });

    /// <summary>Whether the manager enjoys a great moment, in which he wants no advice.</summary>
    public bool is_celebrating => active_universal_popup_instance is { Page.Modal: true };

    /// <summary>
    /// The server has something for the manager that he has to see wherever he is. A match, or the way to the first page,
    /// comes to its end before that.
    /// </summary>
    void showUniversalPopups()
    {
        if (getCurrentPageLayoutController() == null || active_universal_popup_instance is { Page.Destroyed: false }) return;
        active_universal_popup_instance = openPopup(UniversalPopups);
    }
}
