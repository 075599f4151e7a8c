namespace Vantrel.Game;

/// <summary>The one road of every request to the server.</summary>
public abstract partial class BaseController
{
    /// <summary>The button whose press started the running routine.</summary>
    static readonly AsyncLocal<Pressable?> pressed = new();

    /// <summary>Starts a routine that ends with the page.</summary>
    protected Routine run(Func<Task> work) => Page.Run(() =>
    {
        pressed.Value = Page.Screen!.PressedNow;
        return work();
    });

    /// <summary>
    /// Asks the server: a GET or, with a form, a POST. The button whose press led here is locked until the answer is
    /// there. Answers null when nothing can be done with it; the manager has already been told why then.
    /// </summary>
    /// <param name="loading">Said over the pages for as long as it takes.</param>
    /// <param name="loader">A part of the page that is shown for as long as it takes.</param>
    /// <param name="quiet">The manager hasn't asked for it: he isn't told when there is no answer.</param>
    /// <param name="refused">Tells what the server won't do, where a toast isn't the way to tell it.</param>
    protected async Task<T?> request<T>(
        Address address, IEnumerable<KeyValuePair<string, string>>? form = null, string loading = "", Node? loader = null, Action<_ResponseDataModel>? refused = null,
        bool quiet = false)
        where T : _ResponseDataModel, new()
    {
        await Page.UntilShown();
        HttpAnswer answer;
        Wait(true);
        try
        {
            answer = await Page.Screen!.Result(game.Send(address, form));
        }
        finally
        {
            Wait(false);
        }
        if (!(quiet ? answer.Ok : game.checkServerResponseAndHandleErrors(answer)) || game.Read<T>(answer.Text) is not { } data) return null;
        return processServerResponse(data, refused) ? data : null;

        void Wait(bool on)
        {
            if (!quiet && pressed.Value is { } button) button.Locked = on;
            if (loader != null) loader.Active = on;
            if (loading == "") return;
            if (on) game.showLoadingDialog(loading);
            else game.hideLoadingDialog();
        }
    }

    /// <summary>Acts on the answer's status. Only "SUCCESS" leaves something for the page to do.</summary>
    protected bool processServerResponse(_ResponseDataModel data, Action<_ResponseDataModel>? refused)
    {
        switch (data.status)
        {
            case "MANAGER_LEVEL_UP": Leads(() => game.showLevelUpPopup()); break;
            case "FORCED_JOIN_LEAGUE": Leads(() => game.loadPanelInParentPanel("OnboardingFakeLeaguePage")); break;
            case "FORCED_MATCH_SUMMARY": Leads(() => game.gotoMatch(data.forced_match_id, show_summary_page: true)); break;
            case "RECLAIM_LEAGUE": Leads(game.gotoReclaimLeague); break;
            case "UPDATE_REQUIRED": game.gotoUpdateRequired(); break;
            case "SITE_UNDER_MAINTENANCE": game.gotoUnderMaintenancePage(data.getErrorMessage()); break;
            case "NOT_LOGGED_IN":
                game.showToast(data.getErrorMessage());
                game.gotoLoginPage();
                break;
            case "STATUS_DEACTIVATED":
                game.forgetManager();
                game.showToast(data.getErrorMessage());
                game.gotoLoginPage();
                break;
            default:
                if (game.processServerResponse(data, show_error_toast: refused == null, GetType().Name)) return true;
                refused?.Invoke(data);
                break;
        }
        return false;

        void Leads(Action go)
        {
            game.updateWithCurrentUserData(data.current_user_data, GetType().Name);
            go();
        }
    }
}
