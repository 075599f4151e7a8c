namespace Vantrel.Game;

/// <summary>Shows how well the club is prepared for its next league match.</summary>
static class PreparationNews
{
    public const string Meaning =
        "Preparation affects your team's performance in your next League Match. The more Preparation tasks you complete, the better your team is likely to do.";

    /// <summary>Seconds for which the manager can look at the changes, before the assistant explains the next task.</summary>
    const double Seen = 2.2;

    /// <summary>Requests the present state of the preparation, and shows it.</summary>
    /// <param name="done">The task that the manager may just have done.</param>
    public static async Task TellPreparation(this BaseController page, Chore? done = null)
    {
        var home = page.Game.Home;
        var before = home.Data?.PreparationBarData;
        if (await page.Request(ApiHelper.RefreshDashboard()) is { } answer && home.Keep(answer.DashboardDataJsonFormat)?.PreparationBarData is { } now)
            page.Game.ShowPreparation(new() { PreparationBarData = now }, done, isNew: false, before);
    }

    /// <param name="done">The task that the manager has just done.</param>
    /// <param name="isNew">Whether the assistant leads a new manager to the next task.</param>
    /// <param name="before">The state that the manager has seen last. Null for the one that home shows.</param>
    public static void ShowPreparation(this GameManager game, PreparationAnswer answer, Chore? done, bool isNew, PreparationBarData? before = null)
    {
        // a manager who is fully prepared is told together with the reward
        if (answer.PreparationBarData is not { PreparationBarFillPercentage: not -1 and var filled } data
            || done != null && filled >= PreparationView.Prepared) return;
        string referral = done switch { Chore.Training => "TRAINING", Chore.Lineup => "SET_ORDER", Chore.Gym => "GYM", _ => "DASHBOARD" };
        var view = new PreparationView();
        view.Show(answer, game.Shirt, done, before ?? game.Home.Data?.PreparationBarData);
        view.Info.Tip = () =>
        {
            game.Events.Log(referral + "_PREP_TOOLTIP");
            return new Hint(Meaning);
        };
        view.League.Pressed = () => view.Go(new ToLeague());
        foreach (var task in view.Tasks) task.Pressed = () => Open(task);
        view.Next.Pressed = () =>
        {
            if (view.NextTask is { } next) Open(next);
            else if (filled >= PreparationView.Prepared || game.Page?.Route is ToMatch) view.Leave();
            else view.Go(new ToMatch(data.CorrespondingMatchId));
        };
        // once the match has begun, there is nothing left to prepare
        view.Timer.TimerCompleteCallback = view.Leave;
        game.Show(view);
        if (isNew && view.NextTask is { } first) view.Run(() => Lead(game, first, WordsFor(done, first.Kind)));

        void Open(PreparationTile task)
        {
            game.Events.Log($"{referral}_{task.Data.Name.Replace(' ', '_')}_CLICKED".ToUpperInvariant());
            view.Leave();
            if (task.Kind == Chore.Lineup) game.Go(new ToSetOrder(data.CorrespondingMatchId, Prepares: true));
            else game.Prepare(task.Data);
        }
    }

    /// <summary>Opens the page on which a task of the preparation is done.</summary>
    public static void Prepare(this GameManager game, PreparationToolTipsData task)
    {
        if (task.PrefabPath.Contains("F5", StringComparison.OrdinalIgnoreCase)) game.Go(new ToF5Ladder());
        else game.Go(task.PrefabPath, task.BundleData);
    }

    /// <summary>The assistant's words for a new manager, leading from one task to the next before their first league match.</summary>
    /// <param name="done">The task that the manager has just done.</param>
    static string WordsFor(Chore? done, Chore next) => (done, next) switch
    {
        (Chore.Lineup, Chore.Matches) => "Now that our team is set, let's test their skills by playing a couple of five-over matches!",
        (Chore.Lineup, Chore.Training) => "Our players are all warmed up for our first league match!\n\nLet's train them and increase their skills.",
        (Chore.Gym, Chore.Training) => "Some of our players have improved their fitness.\n\nLet's train them and increase their skills.",
        (Chore.Gym, Chore.Matches) => "Well done! Fitter players play better. Let's play a five-over match.",
        (_, Chore.Matches) => "The training has paid off!\n\nLet's test it by playing a couple of five-over matches!",
        (_, Chore.Lineup) => (done == Chore.Gym ? "We are nearly prepared for our league match!" : "The training has paid off!")
            + "\n\nLet's set the line-up for the league match, and make sure that our best players are in the playing XI.",
        _ => "We are nearly prepared for our league match!\n\nAll we need to do is make them fitter by hitting the gym.",
    };

    static async Task Lead(GameManager game, PreparationTile task, string words)
    {
        await game.Screen!.Time.RealSeconds(Seen);
        game.PopupCanvas.Add(new InPageTutorial(new(words, task)
        {
            IsUsable = true, AfterVessiCallback = () => game.Assistant.PointAt(task, Direction.Down),
        }));
    }
}
