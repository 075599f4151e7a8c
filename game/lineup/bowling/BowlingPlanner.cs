namespace Vantrel.Game;

/// <summary>
/// Lets the manager assign overs to bowlers. The bowlers stand side by side, with the overs of the innings below them.
/// </summary>
public sealed class BowlingPlanner : Node
{
    const float CrestSize = 226;

    readonly OverLabels overLabels;
    readonly OverStripes grass = new();
    readonly Picture crest = new();
    readonly Node paintedCrest,
        field;
    readonly OverLens lens;
    BowlerColumn[] columns = [];

    public BowlingPlanner()
    {
        Clips = true;
        ClipCorner = Space.Corner;
        paintedCrest = new() { Alpha = .2f, Child = crest };
        overLabels = new(this);
        // everything that is drawn behind the balls is cached as one picture
        Add(field = new Node { IsCached = true, Children = [grass, paintedCrest, overLabels] });
        Add(lens = new(Plan));
    }

    public BowlingPlan Plan { get; } = new();

    /// <summary>The address of the club's crest, which is painted on the grass.</summary>
    public string Crest
    {
        set => crest.Source = value;
    }

    /// <summary>Raised when the manager has changed the plan.</summary>
    public event Action? Changed;

    /// <summary>Called when the manager wants to see a bowler's details.</summary>
    public Action<Player>? BowlerPressed { get; set; }

    /// <summary>Called with the reason why a bowler can't have an over.</summary>
    public Action<string>? OverRefused { get; set; }

    /// <param name="bowlers">The players who may bowl, the best first.</param>
    public void Show(IEnumerable<Player> bowlers)
    {
        foreach (var column in columns)
            column.Destroy();
        columns =
        [
            .. bowlers.Select(player =>
                Add(
                    new BowlerColumn(Plan, player)
                    {
                        HeadPressed = () => BowlerPressed?.Invoke(player),
                        OverRefused = reason => OverRefused?.Invoke(reason),
                    }
                )
            ),
        ];
        foreach (var column in columns)
        {
            column.OverHovered = over => lens.Show(column, over);
            column.Changed += () =>
            {
                ShowOvers();
                Changed?.Invoke();
            };
        }
        lens.ChildIndex = Children.Count - 1;
        ShowOvers(.02f);
    }

    /// <summary>Shows the plan after it has been changed.</summary>
    /// <param name="delay">The number of seconds between one ball dropping onto the grass and the next.</param>
    public void ShowOvers(float delay = 0)
    {
        overLabels.Invalidate();
        foreach (var column in columns)
            column.ShowOvers(delay);
    }

    protected override void Arrange()
    {
        float height = H - BowlerColumn.HeaderHeight;
        field.Place(0, BowlerColumn.HeaderHeight, W, height);
        paintedCrest.Place(W - CrestSize - 16, 13.6f * height / OverStripes.Overs, CrestSize, CrestSize);
        float columnWidth = (W - OverStripes.RulerWidth - 6) / Math.Max(1, columns.Length);
        foreach (var (i, column) in columns.Index())
        {
            column.Place(OverStripes.RulerWidth + 3 + i * columnWidth, 0, columnWidth, H);
            column.HasLabelsOnLeft = column.X + columnWidth / 2 > W * .6f;
        }
        lens.Place(0, BowlerColumn.HeaderHeight, W, H - BowlerColumn.HeaderHeight);
    }

    protected override void Draw(SKCanvas canvas) =>
        canvas.Box(Box, Space.Corner, Fill.Vertical(Palette.PanelTop.Lighter(.04f), Palette.PanelLow));

    protected override void DrawAboveChildren(SKCanvas canvas) =>
        canvas.Outline(Box, Space.Corner, Fill.Vertical(SKColors.White.Opacity(.45f), SKColors.White.Opacity(.12f)));

    /// <summary>The left and right arrow keys move the focus from bowler to bowler.</summary>
    protected override bool OnKey(KeyPress key)
    {
        int by = key.Horizontal;
        int at = Array.FindIndex(columns, column => column.IsFocused);
        if (by == 0 || at < 0 || at + by < 0 || at + by >= columns.Length)
            return false;
        columns[at + by].SelectedOver = columns[at].SelectedOver;
        Screen!.Focus.Set(columns[at + by], byKey: true);
        return true;
    }

    /// <summary>Writes the number and the bowler of each over on the grass. Overs without a bowler are red.</summary>
    sealed class OverLabels(BowlingPlanner planner) : Node
    {
        const float BesideBall = 24;
        const float BesideBoost = 42;

        static readonly SKColor leather = new(0xFF9C2536);

        protected override void Draw(SKCanvas canvas)
        {
            float stripe = H / OverStripes.Overs;
            float beside = OverStripes.RulerWidth - 17;
            var ball = SKRect.Create(3, 3, OverStripes.RulerWidth - 6, MatchInnings.NewBallOvers * stripe - 6);
            canvas.Box(ball, 12, Fill.Vertical(leather.Lighter(.18f), leather, leather.Darker(.35f)));
            canvas.Outline(ball, 12, SKColors.White.Opacity(.35f), 1.5f);
            using (canvas.Transform(14, ball.MidY, turn: -90))
                canvas.Text("New ball helps seam", 0, 0, TextStyles.Label.Sized(15).In(SKColors.White), .5f);
            for (int over = 1; over <= OverStripes.Overs; over++)
            {
                // the numbers of the first overs are moved to the right, to leave room for the text about the new ball
                var (x, half, left) =
                    over <= MatchInnings.NewBallOvers
                        ? (beside, 10, OverStripes.RulerWidth)
                        : (OverStripes.RulerWidth / 2, 16, 0);
                float y = (over - .5f) * stripe;
                if (planner.Plan[over] is { } bowler)
                    DrawName(canvas, bowler, over, y);
                else
                {
                    canvas.Box(
                        new SKRect(left, y - stripe / 2, W, y + stripe / 2),
                        0,
                        Fill.Horizontal(Palette.Red.Opacity(.85f), Palette.Red.Opacity(.3f))
                    );
                    canvas.Box(new SKRect(x - half, y - 15, x + half, y + 15), 9, SKColors.White);
                }
                canvas.Text(
                    $"{over}",
                    x,
                    y,
                    TextStyles
                        .SmallFigure.Sized(20)
                        .In(planner.Plan[over] == null ? Palette.RedDeep : Palette.Text.Opacity(.9f)),
                    .5f
                );
            }
        }

        void DrawName(SKCanvas canvas, Player bowler, int over, float y)
        {
            if (Array.Find(planner.columns, column => column.Player == bowler) is not { } column)
                return;
            float x = column.X + column.W / 2;
            var (shown, style) = Texts.Fit(
                bowler.GetDisplayName(),
                TextStyles.Label.Sized(20).In(SKColors.White) with
                {
                    Capitals = false,
                    Spacing = .2f,
                },
                230
            );
            float distance = bowler.BoostIn(over) == 0 ? BesideBall : BesideBoost;
            canvas.Text(
                shown,
                x + (column.HasLabelsOnLeft ? -distance : distance),
                y,
                style,
                column.HasLabelsOnLeft ? 1 : 0,
                shadow: true
            );
        }
    }
}
