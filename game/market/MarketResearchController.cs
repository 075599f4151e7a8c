namespace Vantrel.Game;

/// <summary>What players like one of the manager's, or like the given one, bring on the market.</summary>
[Page("MarketResearchPage", "Market research", Icon.ChartLine)]
public sealed record ToMarketResearch(int PlayerId = 0) : Way
{
    protected internal override Way For(GameManager game) =>
        game.Manager.IsGuest || game.Manager.IsMember ? this : new ToMemberFeatures(0, "player_market");
}

public sealed class MarketResearchController : BaseController<MarketResearchView, ToMarketResearch>
{
    List<Player> squad = [];
    Routine? showing;

    protected override void Start()
    {
        View.Chooser.Pressed = () => Game.Dialogs.Choose("Select Player", squad, player => Show(player.Id));
        Load(View, ApiHelper.PlayerListPageUrl(0), answer =>
        {
            squad = answer.Players;
            if ((Given.PlayerId > 0 ? Given.PlayerId : squad.FirstOrDefault()?.Id) is { } id) Load(View, ApiHelper.GetPlayerMarketPriceData(id), Show);
        });
    }

    /// <summary>Whoever chooses quickly sees what he has chosen last.</summary>
    void Show(int id)
    {
        showing?.Stop();
        showing = Run(async () =>
        {
            if (await Request(ApiHelper.GetPlayerMarketPriceData(id)) is { } data) Show(data);
        });
    }

    void Show(MarketResearchPlayerData data)
    {
        View.Show(data);
        View.CardButton.Pressed = () => Show(new PlayerPopup(data.Player) { Leads = true });
    }
}
