namespace Vantrel.Game;

/// <param name="CardId">The card that is selected initially. It also determines which skill is trained.</param>
[Page("PersonalCoachUserSkillPopup", "Train a skill", Icon.ChevronDoubleUp, Placement = PagePlacement.Popup)]
public sealed record ToSkillCoach(int PlayerId, int CardId) : Route;

/// <summary>
/// Uses coach cards on one of a player's skills. The popup stays open, so that the manager can use more cards.
/// </summary>
public sealed class SkillCoachController : BaseController<SkillCoachView, ToSkillCoach>
{
    CoachPlan plan = null!;
    string skill = "";

    /// <summary>
    /// Whether the player has been trained. If so, the page that opened the popup has to load him again.
    /// </summary>
    public bool HasTrained { get; private set; }

    protected override void OnStart()
    {
        View.CardPressed = ToggleCard;
        View.TrainButton.Pressed = () => Run(TrainSkill);
        View.TrainButton.DisabledPressed = () =>
        {
            if (plan.SelectedCards.Count == 0)
                CoachPlan.ShowRefusal(Game, "CARDS", "Apply at least one card to proceed!");
        };
        Wire(View.StoreButton, new ToShop(ToShop.CoachReferral), "PERSONAL_COACH_STORE_CLICKED", sells: true);
        Load(View, ApiHelper.GetPersonalCoachPlayer(Args.PlayerId), ShowRequestedCard);
    }

    /// <summary>Shows the skill that the requested card improves, and selects the card.</summary>
    void ShowRequestedCard(PersonalCoachData data)
    {
        if (data.CoachCards.Find(card => card.Id == Args.CardId) is not { } requestedCard)
        {
            Game.Dialogs.ShowToast("You don't have this card any more.");
            Close();
            return;
        }
        skill = requestedCard.SkillKey;
        ShowSkill(data);
        string availability = View.Cards.Any() ? "AVAILABLE" : "UNAVAILABLE";
        CoachPlan.Log(Game, $"{skill}_{availability}_CLICKED");
        if (View.Cards.FirstOrDefault(tile => tile.Card == requestedCard) is { } requestedTile)
            ToggleCard(requestedTile);
    }

    void ShowSkill(PersonalCoachData data)
    {
        plan = new(Game, data);
        var player = data.Player;
        var skillData = data.Skills.Find(progress => progress.SkillKey == skill)!;
        var usableCards = data.CoachCards.FindAll(card => card.SkillKey == skill && card.CanBeUsed);
        View.Show(player, skillData, usableCards);
        View.LimitButton.Tip = () =>
        {
            CoachPlan.Log(Game, "INFO_CLICKED");
            return new Hint(
                $"At {player.Age / Player.DaysAYear}, he can use {skillData.MaxCards} cards a season for this skill. Young players can use more than old ones."
            );
        };
    }

    void ToggleCard(CoachCardTile tile)
    {
        if (plan.ToggleCard(tile) is { } skill)
            View.Preview(skill, plan.PreviewOf(skill), plan.Cost);
    }

    async Task TrainSkill()
    {
        if (!plan.CheckMoney())
            return;
        plan.LogSending();
        var rise = plan.SkillRises[0];
        var request = ApiHelper.UseCoachCards(Args.PlayerId, [.. plan.SelectedCards.Select(card => card.Id)]);
        if (await Request(request, loading: "Upgrading player...") is not { } trained)
            return;
        HasTrained = true;
        await View.AnimateRise(rise, trained.Player);
        if (await Request(ApiHelper.GetPersonalCoachPlayer(Args.PlayerId), quiet: true) is { } updated)
            ShowSkill(updated);
        else
            Close();
    }
}
