namespace Vantrel.Game;

[Page("ChallengerCupPopup", "Challenger Cup", Icon.TrophyVariant, Placement = PagePlacement.Popup)]
public sealed record ToChallengerCupPopup(CupOffer Cup) : Route;

/// <summary>Offers a place in the next Challenger Cup. The popup can open on any page.</summary>
public sealed class ChallengerCupOfferController : BaseController<CupOfferView, ToChallengerCupPopup>
{
    protected override void OnStart()
    {
        View.Show(Args.Cup);
        View.RegisterButton.Pressed = () => Run(Enter);
        Wire(View.GoButton, new ToChallengerCup());
        // update the popup if the manager registers in another window or on another device
        SubscribeToMessages(Rooms.OfManager(Game.Manager.UserId), () => Run(Refresh));
    }

    async Task Refresh()
    {
        if (await Request(ApiHelper.GetChallengerCup(), quiet: true) is { } answer)
            View.Show(answer.NextCup);
    }

    async Task Enter()
    {
        if (await Request(ApiHelper.EnterChallengerCup(), refused: CreateRefusalHandler(Game)) is not { } answer)
            return;
        Game.Events.Log("CHAMPIONS_CUP_REGISTRATION_SUCCESS");
        View.Show(answer.NextCup);
    }

    /// <summary>
    /// Returns a handler that tells the manager why they can't enter. If they lack Glintcoins, it offers to open the
    /// shop.
    /// </summary>
    internal static Action<ApiResponse> CreateRefusalHandler(GameManager game) =>
        answer => game.ShowEntryRefusal(answer, "CHAMPIONS_CUP_REGISTRATION_FAILED", "challenger_cup");
}
