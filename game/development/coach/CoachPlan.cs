namespace Vantrel.Game;

/// <summary>The coach cards that the manager has selected for a player, with their effect and their cost.</summary>
sealed class CoachPlan(GameManager game, PersonalCoachData data)
{
    readonly List<PersonalCoachCardDetailsData> selected = [];

    /// <summary>Selects the same cards as before, as far as they still exist and the player can use them.</summary>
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

    /// <summary>Describes the progress towards the next level of a skill.</summary>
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

    /// <summary>Whether the club can pay for the selected cards. If not, the manager is told.</summary>
    public bool CheckMoney()
    {
        bool can = CoachingCalculator.CanPay(game.Manager.CurrentBalance, Cost);
        if (!can) ShowRefusal(game, "FINANCE", Refusals.CoachCostsTooMuch);
        else if (selected.Count > 0) Log(game, "TRAIN_SUCCESS");
        return can;
    }

    /// <summary>The skill as it will be after the cards that are selected for it.</summary>
    public PlayerSkillLevelData PreviewOf(PlayerSkillLevelData before)
    {
        var after = CoachingCalculator.AddPoints(before, CardsFor(before).Sum(card => card.CoachPoints));
        after.NumberOfCardsAddedInCurrentSkill = CardsFor(before).Count();
        return after;
    }

    /// <summary>Selects or deselects a card, or tells the manager why that isn't possible.</summary>
    /// <returns>The present state of the skill that the card trains, or null if nothing has changed.</returns>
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
