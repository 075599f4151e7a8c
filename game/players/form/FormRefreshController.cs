namespace Vantrel.Game;

/// <summary>Offers to refresh the form of the whole squad, which members can do once in a while.</summary>
/// <param name="IsTrial">Whether the manager isn't a member, and the assistant has led them here to try a refresh
/// once.</param>
[Page("FormRefreshPopup", "Form refresh", Icon.Autorenew, Placement = PagePlacement.Popup, Feature = Feature.None)]
public sealed record ToFormRefresh(bool IsTrial = false) : Route
{
    public Action? Refreshed { get; init; }
}

public sealed class FormRefreshController : BaseController<FormRefreshView, ToFormRefresh>
{
    const int MemberFeatureGroupId = 4;

    int TeamId => Game.Manager.ClubId;

    protected override void OnStart() => Load(View, ApiHelper.GetFormRefresh(TeamId), ShowRefresh);

    void ShowRefresh(FormRefreshData data)
    {
        if (data.ShowMembershipOffer)
        {
            Close();
            Game.Events.LogSalesEvent("CORVY_FORM_REFRESH_CLICKED");
            Game.OfferMembership(MemberFeatureGroupId, "form-refresh");
            return;
        }
        // only members can refresh once a week: others can try it in any week
        string week = Game.Manager.IsMember ? $"\nThis week: {data.WeekStartText} to {data.WeekEndText}" : "";
        string limit = data.RefreshesLeftText + week;
        View.Show(data.Description, Args.IsTrial ? "" : limit, data.CanRefresh ? "Refresh form" : "");
        View.RefreshButton.Pressed = () => Run(RefreshForm);
    }

    async Task RefreshForm()
    {
        if (await Request(ApiHelper.RefreshForm(TeamId)) is not { } answer)
            return;
        Args.Refreshed?.Invoke();
        Close();
        if (Args.IsTrial)
            Game.Go(new ToMemberFeatures(Referral: PageNames.Players, Message: answer.GetErrorMessage()));
        else
            Game.Dialogs.ShowToast(answer);
    }
}
