namespace Vantrel.Game;

/// <summary>The cards that the manager wants to spend on a player: what they would bring him, and what they cost.</summary>
sealed class CoachPlan(GameManager game, PersonalCoachData data)
{
    readonly List<PersonalCoachCardDetailsData> chosen = [];

    /// <summary>Chooses again what was chosen before, as far as it is still there and can go to him.</summary>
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

    /// <summary>How far it is to the next level of a skill.</summary>
    public static string WayOf(PlayerSkillLevelData skill) =>
        skill.Numerator >= skill.Denominator ? "This is as good as it gets" : $"{skill.Numerator} of {skill.Denominator} points to {skill.NextLevelName}";

    public static void Log(GameManager game, string what) => game.Events.LogPurchase($"PERSONAL_COACH_{what}".ToUpperInvariant());

    /// <param name="lacking">What there is too little of.</param>
    public static void Refuse(GameManager game, string lacking, string why)
    {
        Log(game, $"TRAIN_{lacking}_FAILED");
        game.Dialogs.ShowToast(why);
    }

    /// <summary>As the log calls a card.</summary>
    public static string NameOf(PersonalCoachCardDetailsData card) => $"{card.LevelName}_{card.Type}_{card.SkillType}_CARD";

    /// <summary>Whether there is money for it; whoever has too little is told so.</summary>
    public bool CanPay()
    {
        bool can = CoachPreview.CanPay(game.Manager.CurrentBalance, Cost);
        if (!can) Refuse(game, "FINANCE", Refusals.CoachCostsTooMuch);
        else if (chosen.Count > 0) Log(game, "TRAIN_SUCCESS");
        return can;
    }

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
