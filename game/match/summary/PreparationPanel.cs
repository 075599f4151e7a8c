namespace Vantrel.Game;

/// <summary>
/// Shows how well the club is prepared for its next league match, the open tasks, and a countdown to the match.
/// </summary>
sealed class PreparationPanel : Panel
{
    const float TaskHeight = 168;
    const float ProgressStep = .17f;
    const float FillSeconds = 2;

    public readonly IconButton LeagueButton = new(Icon.TrophyOutline, 52);
    public readonly IconButton InfoButton = new(Icon.InformationVariant, 52);

    /// <summary>Opens the match. Shown in place of the tasks once the match has begun.</summary>
    public readonly Button MatchButton = new("Watch", ButtonKind.Secondary) { Icon = Icon.Play, Small = true };

    readonly Row progress = new() { Gap = Space.Medium };
    readonly Row tasks = new()
    {
        Gap = Space.Small,
        Height = TaskHeight,
        Align = Align.Stretch,
    };
    readonly CountdownTimer timer = new(TextStyles.Figure.WithColor(Palette.Gold).FixedDigits);
    readonly Label title = new("", TextStyles.Note);
    readonly Label live = new("LIVE", TextStyles.Figure.WithColor(Palette.Lime));
    readonly Bar bar;
    readonly float finalProgress;

    public PreparationPanel(MatchPreparation data, Shirt shirt)
    {
        finalProgress = data.Progress;
        // in a season's first two matches, the bar starts one step lower and then fills up, to show what it is for
        bool startsLower = data.MatchNumber is 1 or 2;
        bar = new(startsLower ? Math.Max(0, finalProgress - ProgressStep) : finalProgress, Palette.Lime);
        progress.Add(new Column { Grow = 1, Children = [bar] });
        progress.Add(CreateReward(data));
        foreach (var task in data.Tasks)
            tasks.Add(new PreparationTile(task, shirt));
        NextTask = Tasks.FirstOrDefault(task => !task.IsDone);
        NextTask?.IsHighlighted = true;

        var texts = new Column { Grow = 1, Children = [title, timer, live] };
        var header = new Row { Gap = Space.Medium, Children = [LeagueButton, texts, MatchButton, InfoButton] };
        Children = [header, progress, tasks];
        timer.TimeLeft = data.SecondsUntilMatch;
        timer.TimerCompleteCallback = () => ShowState(isLive: true);
        ShowState(isLive: data.SecondsUntilMatch < 1);
    }

    /// <summary>
    /// Creates the reward for completing all tasks. Once it has been paid, a rocket shows that the side plays better.
    /// </summary>
    static Node CreateReward(MatchPreparation data) =>
        data.IsRewardPaid
            ? new IconView(Icon.RocketLaunch, Palette.Lime, 40) { Active = data.ShowMatchBoost }
            : new Amount(Currency.Glintcoins, $"+{data.GlintcoinReward}");

    /// <summary>The first task that isn't done. Null if all are.</summary>
    public PreparationTile? NextTask { get; }

    public IEnumerable<PreparationTile> Tasks => tasks.Children.OfType<PreparationTile>();

    protected override void OnStart()
    {
        base.OnStart();
        if (bar.Value != finalProgress)
            bar.FillTo(finalProgress, FillSeconds, delay: FillSeconds);
    }

    /// <summary>Hides the tasks once the match has begun, as they can't influence it any more.</summary>
    void ShowState(bool isLive)
    {
        timer.Active = !isLive;
        live.Active = isLive;
        MatchButton.Active = isLive;
        progress.Active = !isLive;
        tasks.Active = !isLive;
        title.Text = isLive ? "Your league match" : "Next league match";
    }
}
