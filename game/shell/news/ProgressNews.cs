namespace Vantrel.Game;

/// <summary>
/// Shows all completed tasks in one popup, with their rewards and the new level that the manager has reached.
/// </summary>
sealed class ProgressNews : CombinedNews
{
    protected override string[] Types =>
        [PopupKind.LevelUp, PopupKind.ChecklistItemDone, PopupKind.FiveOverQuestDone, PopupKind.PreparationDone];

    public override NewsPriority Priority => NewsPriority.Reward;

    public override bool ClosesAutomatically(NewsPopup popup) =>
        popup.Type is PopupKind.ChecklistItemDone or PopupKind.PreparationDone;

    public override Attention MaxAttention(NewsPopup popup) =>
        popup.Type == PopupKind.LevelUp ? Attention.Little : Attention.None;

    /// <summary>
    /// Only mentions levels that unlock nothing, because all others have their own celebration. Leaves out tasks,
    /// because managers can't complete any while they are away.
    /// </summary>
    public override StoryLine? GetStoryLine(NewsPopup popup) =>
        popup is { Type: PopupKind.LevelUp, LevelUpData: { UnlockedFeatures.Count: 0, ManagerLevel: var level } }
            ? new(Icon.StarCircle, Palette.Gold, $"You reached level {level}", "level")
            : null;

    public override async Task Show(NewsPopupController controller, IReadOnlyList<NewsPopup> popups)
    {
        NewsPopup[] done = [.. popups.Where(popup => popup.Type != PopupKind.LevelUp)];
        LevelUpPopupData[] levels =
        [
            .. popups.Where(popup => popup.Type == PopupKind.LevelUp).Select(popup => popup.LevelUpData),
        ];
        if (levels.Length == 0)
            CompletedTasksBanner.Show(controller.Game, [.. done.Select(CompletedTaskRow.Of)]);
        else
            await LevelUp.Celebrate(controller.Game, levels, done, controller.Show);
    }

    /// <summary>
    /// Animates the Glintcoins that the manager has just won as they fly to the purse. When the manager first wins some
    /// for preparing for a match, the assistant explains what Glintcoins are for.
    /// </summary>
    public override void OnSeen(NewsPopupController controller, IReadOnlyList<NewsPopup> popups)
    {
        var game = controller.Game;
        int won = popups.Sum(popup => popup.Glintcoins);
        if (won == 0)
            return;
        game.Rewards.AnimateGlintcoins(controller.RootView, game.Manager.Glintcoins - won, game.Manager.Glintcoins);
        if (popups.Any(popup => popup.Type == PopupKind.PreparationDone))
            game.Run(async () =>
            {
                await game.Screen!.Time.Until(() => controller.CanInterrupt, NewsPopupController.CheckInterval);
                game.Assistant.Advise(Earned(won));
            });
    }

    static Advice Earned(int won) =>
        new(
            "seen_prep_credits_gain_vessi",
            $"Congratulations, you've earned {Quantity.Of(won, "Glintcoin")}! You can spend {(won == 1 ? "it" : "them")} in the shop.",
            "OK"
        )
        {
            Log = "HIGHLIGHT_CREDITS_GAIN_BY_PREP_BAR_VESSI_DISMISSED",
        };
}

/// <summary>Shows a completed task with an animation that ticks it off and counts up its rewards.</summary>
sealed class CompletedTaskRow : Row
{
    const float TickDelay = .35f;
    const float TickSeconds = .3f;
    const float CountSeconds = .6f;

    readonly IconView tick = new(Icon.CheckCircle, Palette.Lime, 44) { Alpha = 0, Scale = 1.8f };
    readonly (Amount Shown, int Won)[] rewards;

    CompletedTaskRow(string task, int reputation, int glintcoins)
    {
        Gap = Space.Medium;
        rewards =
        [
            .. from gain in new[] { (Currency.Reputation, Won: reputation), (Currency.Glintcoins, Won: glintcoins) }
            where gain.Won > 0
            select (new Amount(gain.Item1, $"+{gain.Won}"), gain.Won),
        ];
        Children =
        [
            tick,
            new Paragraph(task, TextStyles.SmallName) { Grow = 1, MaxLines = 2 },
            .. rewards.Select(gain => gain.Shown),
        ];
    }

    protected override void OnStart()
    {
        tick.FadeTo(1, TickSeconds / 2, delay: TickDelay);
        tick.ScaleTo(1, TickSeconds, Ease.Back, TickDelay);
        foreach (var (shown, won) in rewards)
        {
            // reserve the final width, so that nothing moves while the number grows
            shown.Width = shown.GetDesiredSize(Screen.PageWidth).Width;
            Count(0);
            shown.Animate("Won", 0, won, CountSeconds, Count, delay: TickDelay + TickSeconds);

            void Count(float value) => shown.Text = $"+{value:0}";
        }
    }

    public static CompletedTaskRow Of(NewsPopup popup) => new(popup.Message, popup.Reputation, popup.Glintcoins);

    /// <summary>
    /// Creates a row for each task, or a single row with the total rewards if there are more than
    /// <paramref name="maxRows"/> tasks.
    /// </summary>
    public static CompletedTaskRow[] Of(NewsPopup[] done, int maxRows) =>
        done.Length <= maxRows
            ? [.. done.Select(Of)]
            : [new($"{done.Length} tasks done", done.Sum(task => task.Reputation), done.Sum(task => task.Glintcoins))];
}

/// <summary>Praises the manager for completed tasks without interrupting them.</summary>
sealed class CompletedTasksBanner : Banner
{
    const double VisibleSeconds = 3.5;

    CompletedTasksBanner(float top, CompletedTaskRow[] done)
        : base(
            VisibleSeconds,
            top,
            new Column { Gap = Space.Small, Children = [new Label("Well done!", TextStyles.Title), .. done] }
        ) { }

    /// <summary>Always false, since pressing the banner only closes it.</summary>
    public override bool Focusable => false;

    public static void Show(GameManager game, params CompletedTaskRow[] done)
    {
        game.PopupLayer.Add(new CompletedTasksBanner(game.Page!.PraiseTop, done));
        game.Audio.PlayOneShot(Sounds.CardGood);
    }
}
