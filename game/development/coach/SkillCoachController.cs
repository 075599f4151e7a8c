namespace Vantrel.Game;

/// <param name="SkillType">Which of his skills, as the server calls it.</param>
/// <param name="CardId">The card that brought the manager here; it is chosen already.</param>
[Page("PersonalCoachUserSkillPopup", "Train a skill", Icon.ChevronDoubleUp, Place = PagePlace.Above)]
public sealed record ToSkillCoach(int PlayerId, string SkillType, int CardId = 0) : Way;

/// <summary>Spends cards on one skill of a player, and stays open for more of them.</summary>
public sealed class SkillCoachController : BaseController<SkillCoachView, ToSkillCoach>
{
    PersonalCoachData data = new();
    CoachPlan plan = null!;

    /// <summary>The player isn't any more what he was.</summary>
    public bool HasTrained { get; private set; }

    PlayerSkillLevelData Skill => data.PlayerSkillData.Find(skill => skill.SkillName == Given.SkillType)!;

    protected override void Start()
    {
        View.Chosen = Choose;
        View.TrainButton.Pressed = () => Run(Train);
        Wire(View.StoreButton, new ToShop("PERSONAL_COACH"), "PERSONAL_COACH_STORE_CLICKED");
        Load(View, ApiHelper.PersonalCoachRevampIndexUrl(Given.PlayerId), answer =>
        {
            Show(answer);
            if (View.Cards.FirstOrDefault(tile => tile.Card.Id == Given.CardId) is { } card) Choose(card);
        });
    }

    void Show(PersonalCoachData answer)
    {
        (data, plan) = (answer, new(Game, answer));
        View.Show(data.PlayerData, Skill, [.. data.PccCards.Where(card => card.SkillType == Given.SkillType && card.CanThisCardBeApplied)]);
    }

    void Choose(CoachCardTile tile)
    {
        if (plan.Switch(tile) is { } skill) View.Preview(skill, plan.After(skill), plan.Cost);
    }

    async Task Train()
    {
        Game.Events.LogPurchase("PERSONAL_COACH_TRAIN_SUCCESS");
        var rise = plan.Rises[0];
        var address = ApiHelper.SendPccUpgradeData(Given.PlayerId, [.. plan.Chosen.Select(card => card.Id)]);
        if (await Request(address) is not { } trained) return;
        HasTrained = true;
        await View.Rise(rise, trained.PlayerData);
        if (await Request(ApiHelper.PersonalCoachRevampIndexUrl(Given.PlayerId), quiet: true) is { } now) Show(now);
    }
}
