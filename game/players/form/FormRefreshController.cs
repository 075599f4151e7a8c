namespace Vantrel.Game;

/// <summary>Offers a new form for the whole squad. Members can use this once in a while.</summary>
/// <param name="IsTrial">Whether the assistant has led a manager here who isn't a member, to try it once.</param>
[Page("FormRefreshPopup", "Form Refresh", Icon.Autorenew, Placement = PagePlacement.Popup, Feature = Feature.None)]
public sealed record ToFormRefresh(bool IsTrial = false) : Route
{
    /// <summary>Called when the players have got their new form.</summary>
    public Action? Refreshed { get; init; }
}

public sealed class FormRefreshController : BaseController<FormRefreshView, ToFormRefresh>
{
    int TeamId => Game.Manager.ClubId;

    protected override void OnStart() => Load(View, ApiHelper.GetResetFormPopupData(TeamId), data =>
    {
        if (data.ShowBuyCorvalant)
        {
            Close();
            Game.Events.LogPurchase("CORVY_FORM_REFRESH_CLICKED");
            Game.OfferMembership(4, "form-refresh");
            return;
        }
        View.Show(data.DisplayString, Args.IsTrial ? "" : $"{data.RefreshLimitString}\nWeek Duration: {data.WeekStart} To {data.WeekEnd}",
            data.ShowResetButton ? "Refresh Form" : "");
        View.RefreshButton.Pressed = () => Run(RefreshForm);
    });

    async Task RefreshForm()
    {
        if (await Request(ApiHelper.ResetPlayersForm(TeamId)) is not { } answer) return;
        Args.Refreshed?.Invoke();
        Close();
        if (Args.IsTrial) Game.Go(new ToMemberFeatures(0, PageNames.Players, answer.GetErrorMessage()));
        else Game.Dialogs.ShowToast(answer);
    }
}
