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

    public override Attention GetMaxAttention(NewsPopup popup) =>
        popup.Type == PopupKind.LevelUp ? Attention.Little : Attention.None;

    /// <summary>
    /// Only mentions levels that unlock nothing, because all others have their own celebration. Leaves out tasks,
    /// because managers can't complete any while they are away.
    /// </summary>
    public override StoryLine? GetStoryLine(NewsPopup popup)
    {
        if (popup.Type != PopupKind.LevelUp || popup.LevelUpData.UnlockedFeatures.Count > 0)
            return null;
        return new(Icon.StarCircle, Palette.Gold, $"You reached level {popup.LevelUpData.ManagerLevel}", "level");
    }

    public override async Task Show(NewsPopupController controller, IReadOnlyList<NewsPopup> popups)
    {
        var levelUps = popups.Where(popup => popup.Type == PopupKind.LevelUp);
        LevelUpPopupData[] levels = [.. levelUps.Select(popup => popup.LevelUpData)];
        NewsPopup[] completedTasks = [.. popups.Where(popup => popup.Type != PopupKind.LevelUp)];
        if (levels.Length == 0)
            CompletedTasksBanner.Show(controller.Game, [.. completedTasks.Select(CompletedTaskRow.Create)]);
        else
            await LevelUp.Celebrate(controller.Game, levels, completedTasks, controller.Show);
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
                game.Assistant.Advise(ExplainGlintcoins(won));
            });
    }

    static Advice ExplainGlintcoins(int won) =>
        new(
            "seen_prep_credits_gain_vessi",
            $"Congratulations, you've earned {Quantity.Of(won, "Glintcoin")}! You can spend Glintcoins in the shop.",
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
    readonly List<(Amount Label, int Won)> rewards = [];

    CompletedTaskRow(string task, int reputation, int glintcoins)
    {
        Gap = Space.Medium;
        Children = [tick, new Paragraph(task, TextStyles.SmallName) { Grow = 1, MaxLines = 2 }];
        AddReward(Currency.Reputation, reputation);
        AddReward(Currency.Glintcoins, glintcoins);
    }

    void AddReward(Currency currency, int won)
    {
        if (won <= 0)
            return;
        var label = Add(new Amount(currency, $"+{won}"));
        rewards.Add((label, won));
    }

    protected override void OnStart()
    {
        tick.FadeTo(1, TickSeconds / 2, delay: TickDelay);
        tick.ScaleTo(1, TickSeconds, Ease.Back, TickDelay);
        foreach (var (label, won) in rewards)
        {
            // reserve the final width, so that nothing moves while the number grows
            label.Width = label.GetDesiredSize(Screen.PageWidth).Width;
            ShowNumber(0);
            label.Animate("Won", 0, won, CountSeconds, ShowNumber, delay: TickDelay + TickSeconds);

            void ShowNumber(float value) => label.Text = $"+{value:0}";
        }
    }

    public static CompletedTaskRow Create(NewsPopup task) => new(task.Message, task.Reputation, task.Glintcoins);

    /// <summary>
    /// Creates a row for each task, or a single row with the total rewards if there are more than
    /// <paramref name="maxRows"/> tasks.
    /// </summary>
    public static CompletedTaskRow[] CreateRows(NewsPopup[] tasks, int maxRows)
    {
        if (tasks.Length <= maxRows)
            return [.. tasks.Select(Create)];
        int reputation = tasks.Sum(task => task.Reputation);
        int glintcoins = tasks.Sum(task => task.Glintcoins);
        return [new($"{tasks.Length} tasks done", reputation, glintcoins)];
    }
}

/// <summary>
/// Praises the manager for completed tasks without interrupting them. Disappears when they leave the page, because the
/// next one may have a countdown in the same place.
/// </summary>
sealed class CompletedTasksBanner : Banner
{
    const double VisibleSeconds = 3.5;

    CompletedTasksBanner(float top, CompletedTaskRow[] tasks)
        : base(
            VisibleSeconds,
            top,
            new Column { Gap = Space.Small, Children = [new Label("Well done!", TextStyles.Title), .. tasks] }
        ) { }

    /// <summary>Always false, since pressing the banner only closes it.</summary>
    public override bool Focusable => false;

    public static void Show(GameManager game, params CompletedTaskRow[] tasks)
    {
        var page = game.Page!;
        var banner = game.PopupLayer.Add(new CompletedTasksBanner(page.PraiseTop, tasks));
        banner.Run(async () =>
        {
            await page.RootView.UntilHidden();
            banner.Destroy();
        });
        game.Audio.PlayOneShot(Sounds.CardGood);
    }
}
