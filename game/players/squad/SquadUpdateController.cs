namespace Vantrel.Game;

[Page("SquadUpdatePage", "Squad updates", Icon.AccountMultiple, Feature = Feature.SquadUpdate)]
[InMenu(MenuPart.Club, 3, "SQUAD_UPDATE_CLICKED")]
public sealed record ToSquadUpdate : Route;

public sealed class SquadUpdateController : BaseController<SquadUpdateView, ToSquadUpdate>
{
    protected override void Start()
    {
        View.Asked = player => Show(new PlayerPopup(player) { Leads = true });
        View.ToTraining = () => Game.Go(new ToTraining());
        FollowOwn(() => Load(View, ApiHelper.GetSquadUpdateData(), View.Show));
    }
}
