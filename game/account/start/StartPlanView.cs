namespace Vantrel.Game;

/// <summary>
/// Lets the manager spend the founding money on seats and on a training camp. The ground grows with the plan, and the money that is left is shown
/// below.
/// </summary>
public sealed class StartPlanView : PopupView
{
    const float High = 300;

    public readonly Button InvestButton = new("That's my plan") { Icon = Icon.Check, Grow = 1.4f, Height = Space.MainButton, Enabled = false };

    readonly Segments seats = new([.. Levels(level => $"+{level * StartPlan.SeatsOfALevel}")]);
    readonly Segments camp = new([.. Levels(level => $"+{level * StartPlan.StarsOfAWeek:0.#}")]);
    readonly Label costOfSeats = new("", Letter.Note.In(Palette.Text)), costOfCamp = new("", Letter.Note.In(Palette.Text));
    readonly Counter left;
    readonly Panel ground;
    readonly long budget;

    /// <param name="capacity">The number of seats that the ground already has.</param>
    public StartPlanView(long budget, int capacity)
    {
        this.budget = budget;
        left = new(Letter.BigScore, Format.Number, budget);
        ground = new()
        {
            Height = High, Scene = (canvas, r) => ClubGround.Draw(canvas, r, capacity + Seats * StartPlan.SeatsOfALevel, PitchKind.Sporting),
        };
        seats.Changed += _ => Tell();
        camp.Changed += _ => Tell();
        Tell();
    }

    public int Seats => seats.Chosen;
    public int Camp => camp.Chosen;

    static IEnumerable<string> Levels(Func<int, string> name) => Enumerable.Range(0, StartPlan.Highest + 1).Select(level => level == 0 ? "None" : name(level));

    protected override Node Build() => new Sheet(
        "Your first plans", CloseButton, ground,
        new Row { Children = [new Heading("More seats") { Grow = 1 }, costOfSeats] }, seats,
        new Row { Children = [new Heading("More stars") { Grow = 1 }, costOfCamp] }, camp,
        new Row
        {
            Gap = Space.Medium, Padding = new Inset(0, Space.Small),
            Children =
            [
                new Drawn((canvas, r) => Coins.Money(canvas, r.MidX, r.MidY, r.Width)) { Width = 62, Height = 62 }, left,
                new Label("left for players", Letter.Note) { Grow = 1 },
            ],
        },
        new Row
        {
            Gap = Space.Medium,
            Children = [new Button("Keep the money", ButtonKind.Secondary) { Grow = 1, Height = Space.MainButton, Pressed = Leave }, InvestButton],
        })
        { Low = true };

    void Tell()
    {
        long cost = StartPlan.CostOfSeats(Seats) + StartPlan.CostOfCamp(Camp);
        costOfSeats.Text = Cost(StartPlan.CostOfSeats(Seats), "They pay once more fans come");
        costOfCamp.Text = Cost(StartPlan.CostOfCamp(Camp), "A camp makes every player better");
        left.CountTo(budget - cost, .4f);
        left.Style = Letter.BigScore.Counting.In(cost > budget ? Palette.Red.Lighter(.25f) : Palette.Text);
        InvestButton.Enabled = cost > 0 && cost <= budget;
        ground.Invalidate();

        static string Cost(long cost, string use) => cost == 0 ? use : $"Cost - {Format.Money(cost)}";
    }
}
