namespace Vantrel.Game;

[Page("ChallengerCupPopup", "Challenger Cup", Icon.TrophyVariant, Placement = PagePlacement.Popup)]
public sealed record ToChallengerCupPopup(QuestLiveOpsData Cup) : Route;

/// <summary>Offers a place in the next Challenger Cup, wherever the manager is.</summary>
public sealed class ChallengerCupOfferController : BaseController<CupOfferView, ToChallengerCupPopup>
{
    protected override void OnStart()
    {
        View.Show(Args.Cup);
        View.RegisterButton.Pressed = () => Run(Enter);
        Wire(View.GoButton, new ToChallengerCup());
        // the manager may also register on another machine
        SubscribeToMessages(Rooms.OfManager(Game.Manager.UserId), () => Run(async () =>
        {
            if (await Request(ApiHelper.ChallengerCupOverview(), quiet: true) is { NextCup: var cup }) View.Show(cup);
        }));
    }

    async Task Enter()
    {
        if (await Request(ApiHelper.RegisterForChallengerCupLiveOps(), refused: CreateRefusalHandler(Game)) is not { } answer) return;
        Game.Events.Log("CHAMPIONS_CUP_REGISTRATION_SUCCESS");
        View.Show(answer.LiveOps);
    }

    /// <summary>Returns a handler that tells why the manager can't enter, and offers the way to the shop if they lack Glintcoins.</summary>
    internal static Action<ResponseDataModel> CreateRefusalHandler(GameManager game) =>
        answer => game.ShowEntryRefusal(answer, "CHAMPIONS_CUP_REGISTRATION_FAILED", "challenger_cup");
}
