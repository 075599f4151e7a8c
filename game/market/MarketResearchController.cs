namespace Vantrel.Game;

public sealed class MarketResearchController : BaseController<MarketResearchView, ToMarketResearch>
{
    List<Player> squad = [];

    protected override void Start()
    {
        View.Chooser.Pressed = () => Game.Dialogs.ShowDropdownPopover("Select Player", squad.Select(player => player.Name), dismissAllowed: true, Show);
        Load<PlayerListPage>(View, ApiHelper.PlayerListPageUrl(0), answer =>
        {
            squad = answer.Players;
            Show(0);
        });
    }

    void Show(int chosen) => Run(async () =>
    {
        if (await Request<MarketResearchPlayerData>(ApiHelper.GetPlayerMarketPriceData(squad[chosen].Id)) is { } data) View.Show(data);
    });
}
