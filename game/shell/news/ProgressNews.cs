namespace Vantrel.Game;

/// <summary>What the manager has done and been paid for, and the level that it has brought him to: all of it at once.</summary>
sealed class ProgressNews : GatheredNews
{
    protected override string[] Types => [NewsKind.LevelUp, NewsKind.StepsDone, NewsKind.EventDone, NewsKind.Prepared];

    public override Worth Worth => Worth.Reward;

    /// <summary>A level that opens something is worth a page of its own.</summary>
    public override StoryLine? InAStory(UniversalPopup popup) => popup.Type switch
    {
        NewsKind.LevelUp => popup.LevelUpData is { ItemsUnlocked.Count: 0, ManagerLevel: var level }
            ? new(Icon.StarCircle, Palette.Gold, $"You are a manager of level {level} now") : null,
        NewsKind.Prepared => null,
        _ => new(Icon.CheckCircle, Palette.Lime, popup.Message.Replace("\n", ", ")),
    };

    public override async Task Tell(UniversalPopupController desk, IReadOnlyList<UniversalPopup> popups)
    {
        DoneRow[] done = [.. popups.Where(popup => popup.Type != NewsKind.LevelUp).SelectMany(DoneRow.Of)];
        LevelUpPopupData[] levels = [.. popups.Where(popup => popup.Type == NewsKind.LevelUp).Select(popup => popup.LevelUpData)];
        if (levels.Length == 0) await desk.Show(new DonePopup(done), Sounds.CardGood);
        else await LevelUp.Celebrate(desk.Game, levels, done, desk.Show);
        if (popups.FirstOrDefault(popup => popup is { Type: NewsKind.Prepared, CreditsToBeGivenAfterCompletion: > 0 }) is { } prepared)
            desk.Game.Dialogs.Advise(Earned(prepared.CreditsToBeGivenAfterCompletion));
    }

    static Advice Earned(int glintcoins) => new("seen_prep_credits_gain_vessi",
        $"Congratulations, you've earned {Quantity.Of(glintcoins, "Glintcoin")}! Check them out on the Glintcoins Page!", "Okay")
        { Log = "HIGHLIGHT_CREDITS_GAIN_BY_PREP_BAR_VESSI_DISMISSED" };
}

/// <summary>Something that is done, ticked off, with what it has brought.</summary>
sealed class DoneRow : Row
{
    DoneRow(string task, int reputation, int glintcoins)
    {
        Gap = Space.Medium;
        Children =
        [
            new Symbol(Icon.CheckCircle, Palette.Lime, 44), new Paragraph(task, Letter.SmallName) { Grow = 1, Lines = 2 },
            new Amount(Currency.Reputation, $"+{reputation}") { Active = reputation > 0 },
            new Amount(Currency.Glintcoins, $"+{glintcoins}") { Active = glintcoins > 0 },
        ];
    }

    /// <summary>Each line of the news is a task; what they have brought together stands at the last.</summary>
    public static IEnumerable<DoneRow> Of(UniversalPopup popup)
    {
        string[] tasks = popup.Message.Split('\n');
        return tasks.Select((task, i) => i < tasks.Length - 1 ? new DoneRow(task, 0, 0) : new DoneRow(task, popup.Mrp, popup.CreditsToBeGivenAfterCompletion));
    }
}

sealed class DonePopup(DoneRow[] done) : PopupView
{
    protected override Node Build() => new Dialog(
        new Column { Gap = Space.Medium, Children = [new Label("Well done!", Letter.BigTitle) { Align = .5f }, .. done] },
        new Button("Great!") { Icon = Icon.ThumbUp, Grow = 1, Pressed = Leave });
}
