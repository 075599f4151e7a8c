namespace Vantrel.Game;

/// <summary>The coach cards that the manager has selected for a player, with their effect and their cost.</summary>
sealed class CoachPlan(GameManager game, PersonalCoachData data)
{
    readonly List<PersonalCoachCardDetailsData> chosen = [];

    /// <summary>Selects the same cards as before, as far as they still exist and the player can use them.</summary>
    public void Resume(IEnumerable<PersonalCoachCardDetailsData> before)
    {
        foreach (var card in data.PccCards.IntersectBy(before.Select(card => card.Id), card => card.Id))
            if (card.CanThisCardBeApplied && SkillOf(card) is { } skill && HasRoom(skill)) chosen.Add(card);
    }

    PlayerSkillLevelData? SkillOf(PersonalCoachCardDetailsData card) => data.PlayerSkillData.Find(skill => skill.SkillName == card.SkillType);

    bool HasRoom(PlayerSkillLevelData skill) => skill.PccUsage + For(skill).Count() < skill.PccLimit;

    public IReadOnlyList<PersonalCoachCardDetailsData> Chosen => chosen;

    public long Cost => data.PlayerSkillData.Sum(skill => CoachPreview.Cost(skill, For(skill).Select(card => card.CoachPoints)));

    public SkillRise[] Rises =>
    [
        .. data.PlayerSkillData.Where(skill => For(skill).Any()).Select(before =>
        {
            var after = After(before);
            return new SkillRise(
                before.SkillName, before.CurrentLevelName, CoachPreview.PartOf(before), after.CurrentLevelName, CoachPreview.PartOf(after));
        }),
    ];

    IEnumerable<PersonalCoachCardDetailsData> For(PlayerSkillLevelData skill) => chosen.Where(card => card.SkillType == skill.SkillName);

    /// <summary>Describes the progress towards the next level of a skill.</summary>
    public static string WayOf(PlayerSkillLevelData skill) =>
        skill.Numerator >= skill.Denominator ? "This is as good as it gets" : $"{skill.Numerator} of {skill.Denominator} points to {skill.NextLevelName}";

    public static void Log(GameManager game, string what) => game.Events.LogPurchase($"PERSONAL_COACH_{what}".ToUpperInvariant());

    /// <param name="lacking">What is missing, as named in the event log.</param>
    public static void Refuse(GameManager game, string lacking, string why)
    {
        Log(game, $"TRAIN_{lacking}_FAILED");
        game.Dialogs.ShowToast(why);
    }

    /// <summary>The card's name in the event log.</summary>
    public static string NameOf(PersonalCoachCardDetailsData card) => $"{card.LevelName}_{card.Type}_{card.SkillType}_CARD";

    /// <summary>Whether the club can pay for the selected cards. If not, the manager is told.</summary>
    public bool CanPay()
    {
        bool can = CoachPreview.CanPay(game.Manager.CurrentBalance, Cost);
        if (!can) Refuse(game, "FINANCE", Refusals.CoachCostsTooMuch);
        else if (chosen.Count > 0) Log(game, "TRAIN_SUCCESS");
        return can;
    }

    /// <summary>The skill as it will be after the cards that are selected for it.</summary>
    public PlayerSkillLevelData After(PlayerSkillLevelData before)
    {
        var after = CoachPreview.After(before, For(before).Sum(card => card.CoachPoints));
        after.NumberOfCardsAddedInCurrentSkill = For(before).Count();
        return after;
    }

    /// <summary>Selects or deselects a card, or tells the manager why that isn't possible.</summary>
    /// <returns>The present state of the skill that the card trains, or null if nothing has changed.</returns>
    public PlayerSkillLevelData? Switch(CoachCardTile tile)
    {
        var card = tile.Card;
        if (!card.CanThisCardBeApplied)
        {
            game.Dialogs.ShowToast(card.ReasonForNotAbleToApply);
            return null;
        }
        Log(game, $"{NameOf(card)}_{(tile.Chosen ? "DESELECTED" : "SELECTED")}");
        if (SkillOf(card) is not { } before) return null;
        if (!tile.Chosen && !HasRoom(before))
        {
            game.Dialogs.ShowToast(Refusals.NoMoreCoachCards);
            return null;
        }
        tile.Chosen = !tile.Chosen;
        if (tile.Chosen) chosen.Add(card);
        else chosen.Remove(card);
        return before;
    }
}
