namespace Vantrel.Game;

/// <summary>The coach cards that the manager has selected for a player, with their effect and their cost.</summary>
sealed class CoachPlan(GameManager game, PersonalCoachData data)
{
    readonly List<PersonalCoachCardDetailsData> selected = [];

    /// <summary>Selects the given cards again after a reload, except those that no longer exist or that the player can't use any more.</summary>
    public void Restore(IEnumerable<PersonalCoachCardDetailsData> before)
    {
        foreach (var card in data.PccCards.IntersectBy(before.Select(card => card.Id), card => card.Id))
            if (card.CanThisCardBeApplied && SkillOf(card) is { } skill && CanAddCard(skill)) selected.Add(card);
    }

    PlayerSkillLevelData? SkillOf(PersonalCoachCardDetailsData card) => data.PlayerSkillData.Find(skill => skill.SkillName == card.SkillType);

    bool CanAddCard(PlayerSkillLevelData skill) => skill.PccUsage + CardsFor(skill).Count() < skill.PccLimit;

    public IReadOnlyList<PersonalCoachCardDetailsData> SelectedCards => selected;

    public long Cost => data.PlayerSkillData.Sum(skill => CoachingCalculator.Cost(skill, CardsFor(skill).Select(card => card.CoachPoints)));

    public SkillRise[] SkillRises =>
    [
        .. data.PlayerSkillData.Where(skill => CardsFor(skill).Any()).Select(before =>
        {
            var after = PreviewOf(before);
            return new SkillRise(
                before.SkillName, before.CurrentLevelName, CoachingCalculator.ProgressOf(before), after.CurrentLevelName, CoachingCalculator.ProgressOf(after));
        }),
    ];

    IEnumerable<PersonalCoachCardDetailsData> CardsFor(PlayerSkillLevelData skill) => selected.Where(card => card.SkillType == skill.SkillName);

    public static string DescribeProgress(PlayerSkillLevelData skill) =>
        skill.Numerator >= skill.Denominator ? "This is as good as it gets" : $"{skill.Numerator} of {skill.Denominator} points to {skill.NextLevelName}";

    public static void Log(GameManager game, string what) => game.Events.LogPurchase($"PERSONAL_COACH_{what}".ToUpperInvariant());

    /// <param name="lacking">What is missing, as named in the event log.</param>
    public static void ShowRefusal(GameManager game, string lacking, string why)
    {
        Log(game, $"TRAIN_{lacking}_FAILED");
        game.Dialogs.ShowToast(why);
    }

    /// <summary>The card's name in the event log.</summary>
    public static string LogNameOf(PersonalCoachCardDetailsData card) => $"{card.LevelName}_{card.Type}_{card.SkillType}_CARD";

    /// <summary>Checks whether the club can pay for the selected cards, and tells the manager if it can't.</summary>
    public bool CheckMoney()
    {
        bool canPay = CoachingCalculator.CanPay(game.Manager.CurrentBalance, Cost);
        if (!canPay) ShowRefusal(game, "FINANCE", Refusals.CoachCostsTooMuch);
        else if (selected.Count > 0) Log(game, "TRAIN_SUCCESS");
        return canPay;
    }

    /// <summary>Returns what the skill will be like once the cards selected for it have been used.</summary>
    public PlayerSkillLevelData PreviewOf(PlayerSkillLevelData before)
    {
        var after = CoachingCalculator.AddPoints(before, CardsFor(before).Sum(card => card.CoachPoints));
        after.NumberOfCardsAddedInCurrentSkill = CardsFor(before).Count();
        return after;
    }

    /// <summary>Selects or deselects a card, or tells the manager why that isn't possible.</summary>
    /// <returns>The skill that the card is for, without the effect of the selected cards. Null if nothing has changed.</returns>
    public PlayerSkillLevelData? ToggleCard(CoachCardTile tile)
    {
        var card = tile.Card;
        if (!card.CanThisCardBeApplied)
        {
            game.Dialogs.ShowToast(card.ReasonForNotAbleToApply);
            return null;
        }
        Log(game, $"{LogNameOf(card)}_{(tile.IsSelected ? "DESELECTED" : "SELECTED")}");
        if (SkillOf(card) is not { } before) return null;
        if (!tile.IsSelected && !CanAddCard(before))
        {
            game.Dialogs.ShowToast(Refusals.NoMoreCoachCards);
            return null;
        }
        tile.IsSelected = !tile.IsSelected;
        if (tile.IsSelected) selected.Add(card);
        else selected.Remove(card);
        return before;
    }
}
