namespace Vantrel.Game;

/// <param name="CardId">It says which skill, and is chosen already.</param>
[Page("PersonalCoachUserSkillPopup", "Train a skill", Icon.ChevronDoubleUp, Place = PagePlace.Above)]
public sealed record ToSkillCoach(int PlayerId, int CardId) : Way;

/// <summary>Spends cards on one skill of a player, and stays open for more of them.</summary>
public sealed class SkillCoachController : BaseController<SkillCoachView, ToSkillCoach>
{
    CoachPlan plan = null!;
    string skill = "";

    /// <summary>The player isn't any more what he was.</summary>
    public bool HasTrained { get; private set; }

    protected override void Start()
    {
        View.Chosen = Choose;
        View.TrainButton.Pressed = () => Run(Train);
        Wire(View.StoreButton, new ToShop(ToShop.FromCoach), "PERSONAL_COACH_STORE_CLICKED", sells: true);
        Load(View, ApiHelper.PersonalCoachRevampIndexUrl(Given.PlayerId), data =>
        {
            if (data.PccCards.Find(card => card.Id == Given.CardId) is not { } card)
            {
                Game.Dialogs.ShowToast("You don't have this card any more.");
                Close();
                return;
            }
            skill = card.SkillType;
            Show(data);
            if (View.Cards.FirstOrDefault(tile => tile.Card == card) is { } chosen) Choose(chosen);
        });
    }

    void Show(PersonalCoachData data)
    {
        plan = new(Game, data);
        View.Show(
            data.PlayerData, data.PlayerSkillData.Find(known => known.SkillName == skill)!,
            [.. data.PccCards.Where(card => card.SkillType == skill && card.CanThisCardBeApplied)]);
    }

    void Choose(CoachCardTile tile)
    {
        if (plan.Switch(tile) is { } skill) View.Preview(skill, plan.After(skill), plan.Cost);
    }

    async Task Train()
    {
        if (!plan.CanPay()) return;
        var rise = plan.Rises[0];
        var address = ApiHelper.SendPccUpgradeData(Given.PlayerId, [.. plan.Chosen.Select(card => card.Id)]);
        if (await Request(address) is not { } trained) return;
        HasTrained = true;
        await View.Rise(rise, trained.PlayerData);
        if (await Request(ApiHelper.PersonalCoachRevampIndexUrl(Given.PlayerId), quiet: true) is { } now) Show(now);
    }
}
