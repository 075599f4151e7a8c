namespace Vantrel.Game;

/// <summary>The coach cards that the manager has selected for a player, with their effect and their cost.</summary>
sealed class CoachPlan(GameManager game, PersonalCoachData data)
{
    readonly List<CoachCardDetails> selected = [];

    /// <summary>
    /// Selects the given cards again after a reload, except those that no longer exist or that the player can't use any
    /// more.
    /// </summary>
    public void Restore(IEnumerable<CoachCardDetails> earlierCards)
    {
        var earlierIds = earlierCards.Select(card => card.Id);
        foreach (var card in data.CoachCards.IntersectBy(earlierIds, card => card.Id))
        {
            var skill = SkillOf(card);
            if (card.CanBeUsed && skill != null && CanAddCard(skill))
                selected.Add(card);
        }
    }

    SkillProgress? SkillOf(CoachCardDetails card) => data.Skills.Find(skill => skill.SkillKey == card.SkillKey);

    bool CanAddCard(SkillProgress skill) => skill.CardsUsed + CardsFor(skill).Count() < skill.MaxCards;

    public IReadOnlyList<CoachCardDetails> SelectedCards => selected;

    public long Cost =>
        data.Skills.Sum(skill =>
            CoachingCalculator.CalculateCost(skill, CardsFor(skill).Select(card => card.CoachPoints))
        );

    public SkillRise[] SkillRises => [.. data.Skills.Where(skill => CardsFor(skill).Any()).Select(RiseOf)];

    SkillRise RiseOf(SkillProgress before)
    {
        var after = PreviewOf(before);
        return new(
            before.SkillKey,
            before.CurrentLevelName,
            CoachingCalculator.ProgressOf(before),
            after.CurrentLevelName,
            CoachingCalculator.ProgressOf(after)
        );
    }

    IEnumerable<CoachCardDetails> CardsFor(SkillProgress skill) =>
        selected.Where(card => card.SkillKey == skill.SkillKey);

    public static string DescribeProgress(SkillProgress skill) =>
        skill.PointsGained >= skill.PointsRequired
            ? "Highest level reached"
            : $"{skill.PointsGained} of {skill.PointsRequired} points to {skill.NextLevelName}";

    public static void Log(GameManager game, string eventName) =>
        game.Events.LogSalesEvent($"PERSONAL_COACH_{eventName}".ToUpperInvariant());

    /// <param name="lacking">What is missing, as it is called in the event log, such as "CARDS".</param>
    public static void ShowRefusal(GameManager game, string lacking, string message)
    {
        Log(game, $"TRAIN_{lacking}_FAILED");
        game.Dialogs.ShowToast(message);
    }

    /// <summary>The card's name in the event log.</summary>
    public static string LogNameOf(CoachCardDetails card) => $"{card.LevelName}_{card.PlayerKind}_{card.SkillKey}_CARD";

    /// <summary>Checks whether the club can pay for the selected cards, and tells the manager if it can't.</summary>
    public bool CheckMoney()
    {
        bool canPay = CoachingCalculator.CanPay(game.Manager.Money, Cost);
        if (!canPay)
            ShowRefusal(game, "FINANCE", Refusals.CoachCostsTooMuch);
        return canPay;
    }

    /// <summary>
    /// Logs that the selected cards are about to be sent to the server. Despite its name, the event only says that the
    /// manager had enough cards and money.
    /// </summary>
    public void LogSending() => Log(game, "TRAIN_SUCCESS");

    /// <summary>Returns what the skill will be like once the cards selected for it have been used.</summary>
    public SkillProgress PreviewOf(SkillProgress before)
    {
        var cards = CardsFor(before).ToList();
        var after = CoachingCalculator.AddPoints(before, cards.Sum(card => card.CoachPoints));
        after.CardsPlanned = cards.Count;
        return after;
    }

    /// <summary>Selects or deselects a card, or tells the manager why that isn't possible.</summary>
    /// <returns>The skill that the card improves, as it was before any cards were selected. Null if the selection
    /// hasn't changed.</returns>
    public SkillProgress? ToggleCard(CoachCardTile tile)
    {
        var card = tile.Card;
        if (!card.CanBeUsed)
        {
            game.Dialogs.ShowToast(card.WhyNotUse);
            return null;
        }
        bool wasSelected = tile.IsSelected;
        string change = wasSelected ? "DESELECTED" : "SELECTED";
        Log(game, $"{LogNameOf(card)}_{change}");
        if (SkillOf(card) is not { } skill)
            return null;
        if (!wasSelected && !CanAddCard(skill))
        {
            game.Dialogs.ShowToast(Refusals.NoMoreCoachCards);
            return null;
        }

        if (wasSelected)
            selected.Remove(card);
        else
            selected.Add(card);
        tile.IsSelected = !wasSelected;
        return skill;
    }
}
