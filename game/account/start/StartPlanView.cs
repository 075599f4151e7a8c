namespace Vantrel.Game;

/// <summary>
/// Lets the manager spend the founding money on seats and on a training camp. A picture of the ground shows the planned
/// seats, with the remaining money below.
/// </summary>
public sealed class StartPlanView : PopupView
{
    const float PictureHeight = 300;

    public readonly Button InvestButton = new("That's my plan")
    {
        Icon = Icon.Check,
        Grow = 1.4f,
        Height = Space.MainButton,
        Enabled = false,
    };

    readonly SegmentedControl seats = new([.. Levels(level => $"+{level * StartPlan.SeatsPerLevel}")]);
    readonly SegmentedControl camp = new([.. Levels(level => $"+{level * StartPlan.StarsPerWeek:0.#}")]);
    readonly Label costOfSeats = new("", TextStyles.Note.In(Palette.Text));
    readonly Label costOfCamp = new("", TextStyles.Note.In(Palette.Text));
    readonly Counter moneyLeft;
    readonly Panel ground;
    readonly long budget;

    /// <param name="capacity">The number of seats that the ground already has.</param>
    public StartPlanView(long budget, int capacity)
    {
        this.budget = budget;
        moneyLeft = new(TextStyles.BigScore, Format.Number, budget);
        ground = new()
        {
            Height = PictureHeight,
            Background = (canvas, r) =>
                ClubGround.Draw(canvas, r, capacity + SeatsLevel * StartPlan.SeatsPerLevel, PitchKind.Sporting),
        };
        seats.Changed += _ => UpdateCosts();
        camp.Changed += _ => UpdateCosts();
        UpdateCosts();
    }

    public int SeatsLevel => seats.SelectedIndex;
    public int CampLevel => camp.SelectedIndex;

    static IEnumerable<string> Levels(Func<int, string> name) =>
        Enumerable.Range(0, StartPlan.MaxLevel + 1).Select(level => level == 0 ? "None" : name(level));

    protected override Node Build() =>
        new Sheet(
            "Your first plans",
            CloseButton,
            ground,
            new Row { Children = [new Heading("More seats") { Grow = 1 }, costOfSeats] },
            seats,
            new Row { Children = [new Heading("More stars") { Grow = 1 }, costOfCamp] },
            camp,
            new Row
            {
                Gap = Space.Medium,
                Padding = new Inset(0, Space.Small),
                Children =
                [
                    new DrawnNode((canvas, r) => Coins.DrawMoney(canvas, r.MidX, r.MidY, r.Width))
                    {
                        Width = 62,
                        Height = 62,
                    },
                    moneyLeft,
                    new Label("left for players", TextStyles.Note) { Grow = 1 },
                ],
            },
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new Button("Keep the money", ButtonKind.Secondary)
                    {
                        Grow = 1,
                        Height = Space.MainButton,
                        Pressed = ClosePopup,
                    },
                    InvestButton,
                ],
            }
        )
        {
            FitsContents = true,
        };

    void UpdateCosts()
    {
        long cost = StartPlan.CostOfSeats(SeatsLevel) + StartPlan.CostOfCamp(CampLevel);
        costOfSeats.Text = Cost(StartPlan.CostOfSeats(SeatsLevel), "Worth it once you have more fans");
        costOfCamp.Text = Cost(StartPlan.CostOfCamp(CampLevel), "A camp makes every player better");
        moneyLeft.CountTo(budget - cost, .4f);
        moneyLeft.Style = TextStyles.BigScore.FixedDigits.In(cost > budget ? Palette.Red.Lighter(.25f) : Palette.Text);
        InvestButton.Enabled = cost > 0 && cost <= budget;
        ground.Invalidate();

        static string Cost(long cost, string use) => cost == 0 ? use : $"Cost: {Format.Money(cost)}";
    }
}
