using System.Text.Json;

namespace Vantrel.Game;

/// <summary>The way to the server.</summary>
public sealed partial class GameManager
{
    const string SomethingWentWrong = "Something went wrong, please try again later!";
    const string NotConnected = "Looks like you're not connected to the internet! Check your connection & try again.";

    internal Task<HttpAnswer> Send(Address address, IEnumerable<KeyValuePair<string, string>>? form)
    {
        string url = ApiHelper.getUrl(address, device.Identity);
        return form == null ? device.Http.Get(url) : device.Http.Post(url, form);
    }

    /// <summary>Reads an answer's record; one that can't be read is told like any other failure.</summary>
    internal T? Read<T>(HttpAnswer answer) where T : class, new()
    {
        try
        {
            return Json.createFromJSON<T>(answer.Text);
        }
        catch (JsonException error)
        {
            device.Log($"An answer is no {typeof(T).Name}: {error.Message}");
            showToast(SomethingWentWrong);
            return null;
        }
    }

    public bool checkServerResponseAndHandleErrors(HttpAnswer answer)
    {
        if (answer.Ok) return true;
        showToast(answer.Fault == HttpFault.NoConnection ? NotConnected : SomethingWentWrong);
        return false;
    }

    public bool processServerResponse(_ResponseDataModel data, bool show_error_toast = true)
    {
        if (data.status == "SUCCESS")
        {
            if (data.current_user_data.user_id != -1) current_user_data = data.current_user_data;
            return true;
        }
        if (show_error_toast && data.getErrorMessage() is { Length: > 0 } error) showToast(error);
        return false;
    }
}
