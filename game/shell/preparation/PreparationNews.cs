namespace Vantrel.Game;

/// <summary>Shows how well the club is prepared.</summary>
static class PreparationNews
{
    public const string Meaning =
        "Preparation affects your team's performance in your next League Match. The more Preparation tasks you complete, the better your team is likely to do.";

    /// <summary>Seconds until what has been done has been seen.</summary>
    const double Seen = 2.2;

    /// <summary>Shows it as the server knows it now.</summary>
    /// <param name="done">What may just have been done.</param>
    public static async Task TellPreparation(this BaseController page, Chore? done = null)
    {
        var home = page.Game.Home;
        var before = home.Data?.PreparationBarData;
        if (await page.Request(ApiHelper.RefreshDashboard()) is { } answer && home.Keep(answer.DashboardDataJsonFormat)?.PreparationBarData is { } now)
            page.Game.ShowPreparation(new() { PreparationBarData = now }, done, isNew: false, before);
    }

    /// <param name="done">What has just been done.</param>
    /// <param name="isNew">The assistant leads a new manager on.</param>
    /// <param name="before">What the manager has last seen of it; null: what home shows.</param>
    public static void ShowPreparation(this GameManager game, PreparationAnswer answer, Chore? done, bool isNew, PreparationBarData? before = null)
    {
        // whoever is fully prepared hears of it with his reward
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
            else if (filled >= PreparationView.Prepared || game.Page?.Way is ToMatch) view.Leave();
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

    /// <summary>Goes where a task of the preparation is done.</summary>
    public static void Prepare(this GameManager game, PreparationToolTipsData task)
    {
        if (task.PrefabPath.Contains("F5", StringComparison.OrdinalIgnoreCase)) game.Go(new ToF5Ladder());
        else game.Go(task.PrefabPath, task.BundleData);
    }

    /// <summary>Leads through the preparation of his first league match.</summary>
    /// <param name="done">What has just been done.</param>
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
