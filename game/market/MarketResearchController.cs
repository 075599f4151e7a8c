namespace Vantrel.Game;

/// <summary>
/// Shows the prices of players similar to the given one. Without an ID, starts with one of the manager's own players.
/// </summary>
[Page("MarketResearchPage", "Market research", Icon.ChartLine)]
public sealed record ToMarketResearch(int PlayerId = 0) : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsGuest || game.Manager.IsMember ? this : new ToMemberFeatures(0, "player_market");
}

public sealed class MarketResearchController : BaseController<MarketResearchView, ToMarketResearch>
{
    Routine? request;
    int shownPlayerId;

    protected override void OnStart()
    {
        View.PlayerButton.Pressed = () => Run(ChoosePlayer);
        if (Args.PlayerId > 0)
            LoadPrices(Args.PlayerId);
        else
            Load(View, ApiHelper.GetPlayerList(0), squad =>
            {
                if (squad.Players.FirstOrDefault() is { } firstPlayer)
                    LoadPrices(firstPlayer.Id);
            });
    }

    void LoadPrices(int playerId) => Load(View, ApiHelper.GetMarketPrices(playerId), Show);

    async Task ChoosePlayer()
    {
        if (await Request(ApiHelper.GetPlayerList(0)) is not { } squad)
            return;
        var shownPlayer = squad.Players.Find(player => player.Id == shownPlayerId);
        Game.Dialogs.ChoosePlayer(squad.Players, player => Show(player.Id), shownPlayer);
    }

    /// <summary>Requests the prices again, because the player may have improved while another page was open.</summary>
    protected override void OnResumed()
    {
        if (shownPlayerId > 0)
            Show(shownPlayerId);
    }

    /// <summary>Shows another player. If the manager chooses several quickly, only the last one is shown.</summary>
    void Show(int playerId)
    {
        request?.Stop();
        request = Run(async () =>
        {
            if (await Request(ApiHelper.GetMarketPrices(playerId)) is { } data)
                Show(data);
        });
    }

    void Show(MarketResearchPlayerData data)
    {
        shownPlayerId = data.Player.Id;
        View.Show(data);
        View.CardButton.Pressed = () => Show(new PlayerPopup(data.Player) { HasPageButton = true });
    }
}
