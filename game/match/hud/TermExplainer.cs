namespace Vantrel.Game;

/// <summary>
/// Explains cricket terms to new managers. Each term is explained once, in a line over the ground, when it first
/// matters.
/// </summary>
sealed class TermExplainer(MatchView view, GameManager game)
{
    /// <summary>The highest level at which managers still get explanations.</summary>
    const int MaxLevel = 4;

    /// <summary>
    /// The one term that is explained at any level, since even experienced managers may aim a shot for the first time.
    /// </summary>
    const string Shot = "Your shot";

    static readonly Dictionary<string, string> meanings = new()
    {
        ["Six a side"] = "Six from each side bat and bowl, but all eleven field",
        ["Eleven a side"] = "Eleven players a side, and each side bats for five overs",
        [Shot] = "Press a spot with few fielders to hit the ball there",
        ["Openers"] = "The two batsmen who go in first",
        ["Over"] = "Six balls from one bowler. Then somebody else bowls",
        ["Boundary"] = "The ball reaches the rope: 4 runs, or 6 without a bounce",
        ["Wicket"] = "A batsman is out. When only one is left, the innings is over",
        ["LBW"] = "Out: his leg stopped a ball that would have hit the wicket",
        ["On strike"] = "This batsman faces the ball. After a single, his partner does",
        ["Powerplay"] = "For this over, both batsmen get an extra star",
        ["Elixir"] = "Makes the batsman on strike stronger until he's out",
    };

    public void Explain(Match match, MatchEvent step)
    {
        if (FindTerm(match, step) is not { } term)
            return;
        bool isForThisManager = game.Manager.ManagerLevel <= MaxLevel || term == Shot;
        if (!isForThisManager)
            return;
        bool isNew = game.SeenHints.TryAdd($"word_{term}");
        if (isNew)
            TransientNotice.Show(view.AnnouncementLayer, new TermNotice(term, meanings[term]));
    }

    /// <summary>Returns the term that an event is about. Null for most events.</summary>
    static string? FindTerm(Match match, MatchEvent step) =>
        step switch
        {
            { EventType: EventKind.CallToss } => match.Type == Match.Aimed ? "Eleven a side" : "Six a side",
            { EventType: EventKind.ChooseShot } => Shot,
            { EventType: EventKind.ChooseOpeners } => "Openers",
            { EventType: EventKind.ChooseAggression } => "Boundary",
            { EventType: EventKind.Out, ModeOfDismissal: Dismissal.LegBefore } => "LBW",
            { EventType: EventKind.Out } => "Wicket",
            { EventType: EventKind.Runs, Runs: 1 or 3 } => "On strike",
            { EventType: EventKind.Runs } when HasElixirToUse(match) => "Elixir",
            { EventType: EventKind.OverStart } => match.GetCurrentInnings().IsPowerplay ? "Powerplay" : "Over",
            _ => null,
        };

    static bool HasElixirToUse(Match match) =>
        match.HasElixir && match.GetCurrentInnings() is { IsHomeTeam: true, ElixirLevel: > 0 };
}

/// <summary>A line over the ground with a term and its meaning.</summary>
sealed class TermNotice : TransientNotice
{
    const float MoveSeconds = .25f;

    readonly string term,
        meaning;

    public TermNotice(string term, string meaning)
    {
        this.term = term;
        this.meaning = meaning;
        Anchor = new(.5f, 0);
        Shift = new(0, Space.Small);
        Width = 536;
        Height = 68;
        IsCached = true;
        Bleed = Space.Shadow;
    }

    protected override float Seconds => 6;

    /// <summary>False, so that the question that the notice explains keeps the keyboard focus.</summary>
    public override bool Focusable => false;

    /// <summary>False, so that other notices don't replace the line before the manager has read it.</summary>
    protected override bool IsReplaceable => false;

    protected override void AnimateIn()
    {
        Offset = new(0, -40);
        Alpha = 0;
        this.FadeTo(1, MoveSeconds);
        this.MoveTo(default(SKPoint), MoveSeconds, Ease.Back);
    }

    protected override Tween AnimateOut() => this.FadeTo(0, MoveSeconds);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawShadow(Bounds, Space.SmallCorner, Palette.Night.WithOpacity(.6f), blur: 16, down: 4);
        canvas.DrawBox(Bounds, Space.SmallCorner, Fill.Vertical(SKColors.White, Palette.PaperLow));
        canvas.DrawText(term, Space.Medium, 22, TextStyles.SmallButton.WithColor(Palette.Blue.Darken(.25f)));
        var (fittedMeaning, style) = Texts.Fit(meaning, TextStyles.Note.WithColor(Palette.Ink), W - 2 * Space.Medium);
        canvas.DrawText(fittedMeaning, Space.Medium, 48, style);
    }
}
