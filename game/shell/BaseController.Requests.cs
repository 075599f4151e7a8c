namespace Vantrel.Game;

/// <summary>The one road of every request to the server.</summary>
public abstract partial class BaseController
{
    /// <summary>
    /// Asks the server: a GET or, with a form, a POST. The button whose press led here is locked until the answer is
    /// there. Answers null when nothing can be done with it; the manager has already been told why then.
    /// </summary>
    /// <param name="loading">Said over the pages for as long as it takes.</param>
    /// <param name="loader">A part of the page that is shown for as long as it takes.</param>
    /// <param name="show_error_toast">Off where the page tells errors in its own words.</param>
    protected async Task<T?> request<T>(
        Address address, IEnumerable<KeyValuePair<string, string>>? form = null, string loading = "", Node? loader = null, bool show_error_toast = true)
        where T : _ResponseDataModel, new()
    {
        var pressed = Page.Screen?.PressedNow;
        await Page.UntilShown();
        HttpAnswer answer;
        try
        {
            if (pressed != null) pressed.Enabled = false;
            if (loader != null) loader.Active = true;
            if (loading != "") game.showLoadingDialog(loading);
            answer = await Page.Screen!.Result(game.Send(address, form));
        }
        finally
        {
            if (pressed != null) pressed.Enabled = true;
            if (loader != null) loader.Active = false;
            if (loading != "") game.hideLoadingDialog();
        }
        if (!checkServerResponseAndHandleErrors(answer) || game.Read<T>(answer) is not { } data) return null;
        return processServerResponse(data, show_error_toast) ? data : null;
    }

    /// <summary>Whether there is an answer at all; if not, the manager is told.</summary>
    protected bool checkServerResponseAndHandleErrors(HttpAnswer answer) => game.checkServerResponseAndHandleErrors(answer);

    /// <summary>Acts on the answer's status. Only "SUCCESS" leaves something for the page to do.</summary>
    protected bool processServerResponse(_ResponseDataModel data, bool show_error_toast = true) => game.processServerResponse(data, show_error_toast);
}
