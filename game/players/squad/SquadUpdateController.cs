/*
 * Wires presses in the view to a player popup and the training page, then registers a load through
 * AutoRefresh that hands the squad update data to View.Show.
 */
namespace Vantrel.Game;

[Page("SquadUpdatePage", "Squad updates", Icon.AccountMultiple, Feature = Feature.SquadUpdate)]
[InMenu(MenuSection.Club, 3, "SQUAD_UPDATE_CLICKED")]
public sealed record ToSquadUpdate : Route;

public sealed class SquadUpdateController : BaseController<SquadUpdateView, ToSquadUpdate>
{
    protected override void OnStart()
    {
        View.PlayerPressed = player => Show(new PlayerPopup(player) { HasPageButton = true });
        View.TrainingPressed = () => Game.Go(new ToTraining());
        AutoRefresh(() => Load(View, ApiHelper.GetSquadUpdateData(), View.Show));
    }
}
