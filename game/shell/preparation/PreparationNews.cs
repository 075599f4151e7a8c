namespace Vantrel.Game;

/// <summary>Shows how well the club is prepared for its next league match.</summary>
static class PreparationNews
{
    public const string Explanation =
        "Preparation affects your team's performance in your next league match. The more preparation tasks you complete, the better your team is likely to do.";

    /// <summary>
    /// How long the manager can look at the changes before the assistant explains the next task, in seconds.
    /// </summary>
    const double ExplainDelay = 2.2;

    /// <summary>The progress of a club that has no match to prepare for.</summary>
    const float NoPreparation = -1;

    const string LineupAdvice =
        "\n\nLet's set the line-up for the league match, and make sure our best players are in the playing XI.";

    /// <summary>Requests the current state of the preparation, and shows it.</summary>
    /// <param name="done">The task that the manager may just have done.</param>
    public static async Task ShowCurrentPreparation(this BaseController page, PreparationTask? done = null)
    {
        var home = page.Game.Home;
        var before = home.Data?.Preparation;
        if (await page.Request(ApiHelper.RefreshDashboard()) is not { } answer)
            return;
        if (home.Save(answer.DashboardJson) is not { } dashboard)
            return;
        // older servers only send it in the document
        answer.Preparation = dashboard.Preparation;
        page.Game.ShowPreparation(answer, done, isNew: false, before);
    }

    /// <param name="done">The task that the manager has just done.</param>
    /// <param name="isNew">Whether the manager is new, so that the assistant leads them to the next task.</param>
    /// <param name="before">The state that the manager last saw. Null for the state on the home page.</param>
    public static void ShowPreparation(
        this GameManager game,
        PreparationResponse answer,
        PreparationTask? done,
        bool isNew,
        MatchPreparation? before = null
    )
    {
        float progress = answer.Preparation.Progress;
        if (progress == NoPreparation)
            return;
        // the server announces a complete preparation, together with the reward
        bool isAnnounced = done != null && progress >= PreparationView.FullyPrepared;
        if (isAnnounced)
            return;
        var view = new PreparationView();
        view.Show(answer, game.Shirt, done, before ?? game.Home.Data?.Preparation);
        WireButtons(game, view, answer.Preparation.MatchId, GetReferral(done));
        // once the match has started, there is nothing left to prepare
        view.Timer.TimerCompleteCallback = view.ClosePopup;
        game.Show(view);
        if (isNew && view.NextTask is { } nextTask)
            view.Run(() => PointAtTask(game, nextTask, GetMessage(done, nextTask.Kind)));
    }

    /// <param name="referral">See <see cref="GetReferral"/>.</param>
    static void WireButtons(GameManager game, PreparationView view, int matchId, string referral)
    {
        view.Info.Tip = () =>
        {
            game.Events.Log(referral + "_PREP_TOOLTIP");
            return new Hint(Explanation);
        };
        view.League.Pressed = () => view.Go(new ToLeague());
        foreach (var task in view.Tasks)
            task.Pressed = () => OpenTask(task);
        view.Next.Pressed = () =>
        {
            if (view.NextTask != null)
                OpenTask(view.NextTask);
            else if (view.IsComplete || game.Page?.Route is ToMatch)
                view.ClosePopup();
            else
                view.Go(new ToMatch(matchId));
        };

        void OpenTask(PreparationTile task)
        {
            game.Events.Log($"{referral}_{task.Data.Name.Replace(' ', '_')}_CLICKED".ToUpperInvariant());
            view.ClosePopup();
            if (task.Kind == PreparationTask.Lineup)
                game.Go(new ToLineup(matchId, Prepares: true));
            else
                game.OpenPreparationTask(task.Data);
        }
    }

    /// <summary>The part of the game that showed the preparation, for the log.</summary>
    static string GetReferral(PreparationTask? done) =>
        done switch
        {
            PreparationTask.Training => "TRAINING",
            PreparationTask.Lineup => "SET_ORDER",
            PreparationTask.Gym => "GYM",
            _ => "DASHBOARD",
        };

    public static void OpenPreparationTask(this GameManager game, MatchPreparationTask task)
    {
        if (task.PageName.Contains("F5", StringComparison.OrdinalIgnoreCase))
            game.Go(new ToFiveOverLadder());
        else
            game.Go(task.PageName, task.PageArguments);
    }

    /// <summary>
    /// The message with which the assistant leads a new manager from one task to the next before their first league
    /// match.
    /// </summary>
    /// <param name="done">The task that the manager has just done.</param>
    static string GetMessage(PreparationTask? done, PreparationTask next) =>
        (done, next) switch
        {
            (PreparationTask.Lineup, PreparationTask.Matches) =>
                "Now that our team is set, let's test their skills by playing a couple of five-over matches!",
            (PreparationTask.Lineup, PreparationTask.Training) =>
                "Our players are all warmed up for our first league match!\n\nLet's train them and increase their skills.",
            (PreparationTask.Gym, PreparationTask.Training) =>
                "Some of our players have improved their fitness.\n\nLet's train them and increase their skills.",
            (PreparationTask.Gym, PreparationTask.Matches) =>
                "Well done! Fitter players play better. Let's play a five-over match.",
            (_, PreparationTask.Matches) =>
                "Some of our players' skills have increased!\n\nLet's test their skills by playing a couple of five-over matches!",
            (PreparationTask.Gym, PreparationTask.Lineup) => "We are nearly prepared for our league match!"
                + LineupAdvice,
            (_, PreparationTask.Lineup) => "Some of our players' skills have increased!" + LineupAdvice,
            _ =>
                "We are nearly prepared for our league match!\n\nAll we need to do is make our players fitter by hitting the gym.",
        };

    static async Task PointAtTask(GameManager game, PreparationTile task, string message)
    {
        await game.Screen!.Time.RealSeconds(ExplainDelay);
        var step = new InPageTutorialStep(message, task)
        {
            CanUseTargets = true,
            Completed = () => game.Assistant.PointAt(task, Direction.Down),
        };
        game.PopupLayer.Add(new InPageTutorial(step));
    }
}
