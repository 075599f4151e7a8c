/*
 * Shows a popup in which two level selectors share one budget. A change in either one runs
 * UpdateCosts, which works out both costs again and refreshes the notes, the remaining money, the
 * invest button and the picture. The popup sends nothing itself: its opener sets the action of
 * InvestButton and reads SeatsLevel and CampLevel when it is pressed.
 */
namespace Vantrel.Game;

/// <summary>
/// Lets the manager spend the founding money on seats and on a training camp. A picture of the ground shows the planned
/// seats, with the remaining money below.
/// </summary>
public sealed class StartPlanView : PopupView
{
    const float PictureHeight = 300;

    /// <summary>
    /// Starts disabled and is switched by UpdateCosts alone, so that it can't be pressed for an
    /// empty plan or one that is too expensive.
    /// </summary>
    public readonly Button InvestButton = new("That's my plan")
    {
        Icon = Icon.Check,
        Grow = 1.4f,
        Height = Space.MainButton,
        Enabled = false,
    };

    /// <summary>
    /// NameLevels puts "None" before levels 1 to MaxLevel, so the selected index is the level
    /// itself and needs no conversion.
    /// </summary>
    readonly SegmentedControl seats = new(NameLevels(level => $"+{level * StartPlan.SeatsPerLevel}"));
    readonly SegmentedControl camp = new(NameLevels(level => $"+{level * StartPlan.StarsPerWeek:0.#}"));
    readonly Label costOfSeats = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly Label costOfCamp = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly Counter moneyLeft;
    readonly Panel ground;
    readonly long budget;

    /// <param name="capacity">The number of seats that the ground already has.</param>
    public StartPlanView(long budget, int capacity)
    {
        this.budget = budget;
        moneyLeft = new(TextStyles.BigScore, Format.Number, budget);
        // The background reads SeatsLevel each time it is painted, not once here, so a repaint is
        // enough to show a new choice.
        ground = new()
        {
            Height = PictureHeight,
            Background = (canvas, area) =>
            {
                int plannedSeats = capacity + SeatsLevel * StartPlan.SeatsPerLevel;
                ClubGround.Draw(canvas, area, plannedSeats, PitchKind.Sporting);
            },
        };
        seats.Changed += _ => UpdateCosts();
        camp.Changed += _ => UpdateCosts();
        // Fills the cost notes, which are empty until now. It has to follow the creation of
        // moneyLeft and ground, because UpdateCosts uses both.
        UpdateCosts();
    }

    public int SeatsLevel => seats.SelectedIndex;
    public int CampLevel => camp.SelectedIndex;

    /// <summary>Returns the names of all levels. At the lowest level, the manager spends nothing.</summary>
    static string[] NameLevels(Func<int, string> name) =>
        ["None", .. Enumerable.Range(1, StartPlan.MaxLevel).Select(name)];

    protected override Node Build()
    {
        var coin = new DrawnNode((canvas, area) => Coins.DrawMoney(canvas, area.MidX, area.MidY, area.Width))
        {
            Width = 62,
            Height = 62,
        };
        var moneyRow = new Row
        {
            Gap = Space.Medium,
            Padding = new Inset(0, Space.Small),
            Children = [coin, moneyLeft, new Label("left for players", TextStyles.Note) { Grow = 1 }],
        };
        var cancelButton = new Button("Keep the money", ButtonKind.Secondary)
        {
            Grow = 1,
            Height = Space.MainButton,
            Pressed = ClosePopup,
        };
        return new Sheet(
            "Your first plans",
            CloseButton,
            ground,
            new Row { Children = [new Heading("More seats") { Grow = 1 }, costOfSeats] },
            seats,
            new Row { Children = [new Heading("More stars") { Grow = 1 }, costOfCamp] },
            camp,
            moneyRow,
            new Row { Gap = Space.Medium, Children = [cancelButton, InvestButton] }
        )
        {
            FitsContents = true,
        };
    }

    void UpdateCosts()
    {
        long seatsCost = StartPlan.CostOfSeats(SeatsLevel);
        long campCost = StartPlan.CostOfCamp(CampLevel);
        long totalCost = seatsCost + campCost;
        // Spending the whole budget is allowed. With a budget of 100, costs of 60 and 40 leave 0
        // and pass, while 60 and 50 make the counter run to -10 in red and disable the button.
        bool isAffordable = totalCost <= budget;
        costOfSeats.Text = DescribeCost(seatsCost, "Worth it once you have more fans");
        costOfCamp.Text = DescribeCost(campCost, "A camp makes every player better");
        moneyLeft.CountTo(budget - totalCost, .4f);
        moneyLeft.Style = TextStyles.BigScore.FixedDigits.WithColor(
            isAffordable ? Palette.Text : Palette.Red.Lighten(.25f)
        );
        // A plan that costs nothing can't be submitted; the manager leaves with the other button
        // instead.
        InvestButton.Enabled = totalCost > 0 && isAffordable;
        // The picture depends on the selected level but isn't told of changes, so without this it
        // would keep showing the old number of seats.
        ground.Invalidate();
    }

    /// <param name="advice">Shown in place of the cost if the manager hasn't chosen anything yet.</param>
    static string DescribeCost(long cost, string advice) => cost == 0 ? advice : $"Cost: {Format.Money(cost)}";
}
