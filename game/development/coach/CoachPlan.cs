namespace Vantrel.Game;

/// <summary>The cards that the manager wants to spend on a player: what they would bring him, and what they cost.</summary>
sealed class CoachPlan(GameManager game, PersonalCoachData data)
{
    readonly List<PersonalCoachCardDetailsData> chosen = [];

    public IReadOnlyList<PersonalCoachCardDetailsData> Chosen => chosen;

    public long Cost => data.PlayerSkillData.Sum(skill => CoachPreview.Cost(skill, For(skill).Sum(card => card.CoachPoints)));

    public SkillRise[] Rises =>
    [
        .. data.PlayerSkillData.Where(skill => For(skill).Any()).Select(before =>
        {
            var after = After(before);
            return new SkillRise(
                before.SkillName, before.CurrentLevelName, (float)before.Numerator / before.Denominator, after.CurrentLevelName,
                (float)after.Numerator / after.Denominator);
        }),
    ];

    IEnumerable<PersonalCoachCardDetailsData> For(PlayerSkillLevelData skill) => chosen.Where(card => card.SkillType == skill.SkillName);

    /// <summary>The skill with all cards that are chosen for it.</summary>
    public PlayerSkillLevelData After(PlayerSkillLevelData before)
    {
        var after = CoachPreview.After(before, For(before).Sum(card => card.CoachPoints));
        after.NumberOfCardsAddedInCurrentSkill = For(before).Count();
        return after;
    }

    /// <summary>Chooses a card, or gives it up. The manager is told why he can't.</summary>
    /// <returns>The skill that it trains, as it is now; null: nothing has changed.</returns>
    public PlayerSkillLevelData? Switch(CoachCardTile tile)
    {
        var card = tile.Card;
        if (!card.CanThisCardBeApplied)
        {
            game.Dialogs.ShowToast(card.ReasonForNotAbleToApply);
            return null;
        }
        game.Events.LogPurchase(
            $"PERSONAL_COACH_{card.LevelName}_{card.Type}_{card.SkillType}_CARD_{(tile.Chosen ? "DESELECTED" : "SELECTED")}".ToUpperInvariant());
        if (data.PlayerSkillData.Find(skill => skill.SkillName == card.SkillType) is not { } before) return null;
        if (!tile.Chosen && before.PccUsage + For(before).Count() >= before.PccLimit)
        {
            game.Dialogs.ShowToast("Your Personal coach card limit has been reached!");
            return null;
        }
        tile.Chosen = !tile.Chosen;
        if (tile.Chosen) chosen.Add(card);
        else chosen.Remove(card);
        return before;
    }
}
