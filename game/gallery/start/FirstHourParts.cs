namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose how much to spend on something, in fixed steps. The first step is free and always selected.
/// </summary>
sealed class BudgetPanel : Panel
{
    static readonly SKColor reachedColor = new(0, 153, 51, 176);

    readonly (string Text, int Cost)[] levels;
    readonly Label description = new("", TextStyles.Note.WithColor(Palette.Text)) { Grow = 1 };
    readonly Label cost = new("", TextStyles.SmallFigure);
    readonly DrawnNode steps;

    public BudgetPanel(string name, (string Text, int Cost)[] levels)
    {
        this.levels = levels;
        steps = new(DrawSteps) { Grow = 1, Height = Space.Touch };
        Add(new Row { Gap = Space.Small, Children = [new Label(name, TextStyles.Heading), description, cost] });
        Add(new Row { Gap = Space.Medium, Children = [LessButton, steps, MoreButton] });
        LessButton.Pressed = () => SetLevel(Level - 1);
        MoreButton.Pressed = () => SetLevel(Level + 1);
        SetLevel(0);
    }

    public IconButton LessButton { get; } = new(Icon.Minus);
    public IconButton MoreButton { get; } = new(Icon.Plus);
    public int Level { get; private set; }
    public int Cost => levels[Level].Cost;

    /// <summary>
    /// Draws a picture above a step, given the step's index and whether it has been reached. Null if the steps have no
    /// pictures.
    /// </summary>
    public Action<SKCanvas, SKRect, int, bool>? Picture { get; init; }

    public float StepsHeight
    {
        init => steps.Height = value;
    }

    public event Action? Changed;

    void SetLevel(int level)
    {
        Level = level;
        LessButton.Enabled = level > 0;
        MoreButton.Enabled = level < levels.Length - 1;
        description.Text = levels[level].Text;
        cost.Text = level == 0 ? "" : $"Cost: {Cost}$";
        steps.Invalidate();
        Changed?.Invoke();
    }

    void DrawSteps(SKCanvas canvas, SKRect r)
    {
        float wide = r.Width / levels.Length;
        float low = Picture == null ? r.MidY + 7 : r.Bottom - 4;
        for (int i = 0; i < levels.Length; i++)
        {
            var step = new SKRect(i * wide + 4, low - 14, (i + 1) * wide - 4, low);
            Picture?.Invoke(canvas, step with { Top = r.Top, Bottom = step.Top }, i, i <= Level);
            canvas.DrawBox(step, 7, i <= Level ? reachedColor : SKColors.White);
        }
    }
}

/// <summary>
/// Dims a picture while it is animated, and hides distracting parts of the page. Opening the curtain shows them again.
/// </summary>
sealed class Curtain : Node
{
    readonly Node header;
    readonly Node[] hiddenParts;

    public Curtain(Node header, params Node[] hiddenParts)
    {
        this.header = header;
        this.hiddenParts = hiddenParts;
        foreach (var part in hiddenParts)
            part.Active = false;
    }

    public void DropHeader() => header.Active = false;

    public void Open()
    {
        foreach (var part in hiddenParts)
            part.Active = true;
        Active = false;
    }

    protected override void Draw(SKCanvas canvas) => canvas.DrawBox(Bounds, 0, Palette.Night.WithOpacity(.4f));
}

/// <summary>Shows the money, the reputation and other figures of a new club, with sample values.</summary>
sealed class HomeFigures : Panel
{
    const int Reputation = 230;
    const int NextLevel = 300;

    public HomeFigures() =>
        Children = [
            new Row
            {
                Children =
                [
                    CreateFact("Money", "400K"),
                    CreateFact("Glintcoins", "25"),
                    CreateFact("Achievements", "2/20"),
                    CreateFact("Corvalant", "192"),
                ],
            },
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new Amount(Currency.Reputation, $"{Reputation}"),
                    new DrawnNode((canvas, r) => Bar.Paint(canvas, r, (float)Reputation / NextLevel, Palette.Gold))
                    {
                        Grow = 1,
                        Height = 18,
                    },
                ],
            },
        ];

    static LabelledValue CreateFact(string name, string value) => new(name) { Value = value, Grow = 1 };
}
