namespace Vantrel.Game;

/// <summary>Shows everything together that the manager has completed, the rewards, and the new level to which these have led.</summary>
sealed class ProgressNews : GatheredNews
{
    protected override string[] Types => [NewsKind.LevelUp, NewsKind.StepsDone, NewsKind.EventDone, NewsKind.Prepared];

    public override Worth Worth => Worth.Reward;

    public override bool GoesByItself(UniversalPopup popup) => popup.Type is NewsKind.StepsDone or NewsKind.Prepared;

    public override Attention MostAttention(UniversalPopup popup) => popup.Type == NewsKind.LevelUp ? Attention.Little : Attention.None;

    /// <summary>
    /// Only a level that unlocks nothing is part of the summary; any other deserves its own celebration. Tasks can't have been completed while the
    /// manager was away.
    /// </summary>
    public override StoryLine? InAStory(UniversalPopup popup) =>
        popup is { Type: NewsKind.LevelUp, LevelUpData: { ItemsUnlocked.Count: 0, ManagerLevel: var level } }
            ? new(Icon.StarCircle, Palette.Gold, $"You have reached level {level}", "level") : null;

    public override async Task Tell(UniversalPopupController desk, IReadOnlyList<UniversalPopup> popups)
    {
        DoneRow[] done = [.. popups.Where(popup => popup.Type != NewsKind.LevelUp).Select(DoneRow.Of)];
        LevelUpPopupData[] levels = [.. popups.Where(popup => popup.Type == NewsKind.LevelUp).Select(popup => popup.LevelUpData)];
        if (levels.Length == 0) DoneBanner.Show(desk.Game, done);
        else await LevelUp.Celebrate(desk.Game, levels, done, desk.Show);
    }

    /// <summary>
    /// Animates Glintcoins on their way to the purse. After the first ones for a preparation, the assistant explains what they are good for.
    /// </summary>
    public override void Follow(UniversalPopupController desk, IReadOnlyList<UniversalPopup> popups)
    {
        var game = desk.Game;
        int won = popups.Sum(popup => popup.CreditsToBeGivenAfterCompletion);
        if (won == 0) return;
        game.Earnings.CollectGlintcoins(desk.Page, game.Manager.Credits - won, game.Manager.Credits);
        if (popups.Any(popup => popup.Type == NewsKind.Prepared)) game.Run(async () =>
        {
            await game.Screen!.Time.Until(() => desk.IsWelcome, UniversalPopupController.BetweenLooks);
            game.Assistant.Advise(Earned(won));
        });
    }

    static Advice Earned(int won) => new("seen_prep_credits_gain_vessi",
        $"Congratulations, you've earned {Quantity.Of(won, "Glintcoin")}! Check {(won == 1 ? "it" : "them")} out in the Shop!", "OK")
        { Log = "HIGHLIGHT_CREDITS_GAIN_BY_PREP_BAR_VESSI_DISMISSED" };
}

/// <summary>A completed task. It is ticked off, and its rewards are counted up.</summary>
sealed class DoneRow : Row
{
    const float TickAt = .35f, Ticking = .3f, Counting = .6f;

    readonly Symbol tick = new(Icon.CheckCircle, Palette.Lime, 44) { Alpha = 0, Scale = 1.8f };
    readonly (Amount Shown, int Won)[] gains;

    DoneRow(string task, int reputation, int glintcoins)
    {
        Gap = Space.Medium;
        gains =
        [
            .. from gain in new[] { (Currency.Reputation, Won: reputation), (Currency.Glintcoins, Won: glintcoins) }
            where gain.Won > 0 select (new Amount(gain.Item1, $"+{gain.Won}"), gain.Won),
        ];
        Children = [tick, new Paragraph(task, Letter.SmallName) { Grow = 1, Lines = 2 }, .. gains.Select(gain => gain.Shown)];
    }

    protected override void OnStart()
    {
        tick.FadeTo(1, Ticking / 2, delay: TickAt);
        tick.ScaleTo(1, Ticking, Ease.Back, TickAt);
        foreach (var (shown, won) in gains)
        {
            // reserves the final width, so that nothing moves while the number grows
            shown.Width = shown.Want(Screen.PageWidth).Width;
            Count(0);
            shown.Change("Won", 0, won, Counting, Count, delay: TickAt + Ticking);

            void Count(float value) => shown.Text = $"+{value:0}";
        }
    }

    public static DoneRow Of(UniversalPopup popup) => new(popup.Message, popup.Mrp, popup.CreditsToBeGivenAfterCompletion);
}

/// <summary>Praises the manager for completed tasks without interrupting them.</summary>
sealed class DoneBanner : Banner
{
    const double Seen = 3.5;

    DoneBanner(float top, DoneRow[] done)
        : base(Seen, top, new Column { Gap = Space.Small, Children = [new Label("Well done!", Letter.Title), .. done] }) { }

    /// <summary>Always false, since the banner offers nothing to do with the keyboard.</summary>
    public override bool Focusable => false;

    public static void Show(GameManager game, params DoneRow[] done)
    {
        game.PopupCanvas.Add(new DoneBanner(game.Page!.PraisedAt, done));
        game.Audio.PlayOneShot(Sounds.CardGood);
    }
}
