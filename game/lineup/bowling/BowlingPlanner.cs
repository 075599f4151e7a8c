namespace Vantrel.Game;

/// <summary>
/// Lets the manager assign overs to bowlers. The bowlers stand side by side, with the overs of the innings below them.
/// </summary>
public sealed class BowlingPlanner : Node
{
    const float CrestSize = 226;

    readonly OverLabels overLabels;
    readonly Picture crest = new();
    readonly Node paintedCrest;

    /// <summary>Everything that is drawn behind the balls, cached as one picture.</summary>
    readonly Node field;
    readonly OverLens lens;
    BowlerColumn[] columns = [];

    public BowlingPlanner()
    {
        Clips = true;
        ClipCorner = Space.Corner;
        paintedCrest = new() { Alpha = .2f, Child = crest };
        overLabels = new(this);
        field = new() { IsCached = true, Children = [new OverStripes(), paintedCrest, overLabels] };
        lens = new(Plan);
        Add(field);
        Add(lens);
    }

    public BowlingPlan Plan { get; } = new();

    /// <summary>The address of the club's crest, which is painted on the grass.</summary>
    public string Crest
    {
        set => crest.Source = value;
    }

    /// <summary>Raised when the manager has changed the plan. A swipe over several overs is a single change.</summary>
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
        columns = [.. bowlers.Select(CreateColumn)];
        foreach (var column in columns)
            Add(column);
        // the lens is in front of the columns
        lens.ChildIndex = Children.Count - 1;
        ShowOvers(.02f);
    }

    BowlerColumn CreateColumn(Player player)
    {
        var column = new BowlerColumn(Plan, player)
        {
            HeadPressed = () => BowlerPressed?.Invoke(player),
            OverRefused = reason => OverRefused?.Invoke(reason),
        };
        column.OverHovered = over => lens.Show(column, over);
        column.Changed += () =>
        {
            ShowOvers();
            if (!column.IsSwiping)
                Changed?.Invoke();
        };
        return column;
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
        const float ColumnsMargin = 3;
        float fieldHeight = H - BowlerColumn.HeaderHeight;
        field.Place(0, BowlerColumn.HeaderHeight, W, fieldHeight);
        lens.Place(0, BowlerColumn.HeaderHeight, W, fieldHeight);
        paintedCrest.Place(W - CrestSize - 16, 13.6f * fieldHeight / OverStripes.Overs, CrestSize, CrestSize);

        float columnsWidth = W - OverStripes.RulerWidth - 2 * ColumnsMargin;
        float columnWidth = columnsWidth / Math.Max(1, columns.Length);
        foreach (var (i, column) in columns.Index())
        {
            column.Place(OverStripes.RulerWidth + ColumnsMargin + i * columnWidth, 0, columnWidth, H);
            column.HasLabelsOnLeft = column.X + columnWidth / 2 > W * .6f;
        }
    }

    protected override void Draw(SKCanvas canvas) =>
        canvas.DrawBox(Bounds, Space.Corner, Fill.Vertical(Palette.PanelTop.Lighten(.04f), Palette.PanelLow));

    protected override void DrawAboveChildren(SKCanvas canvas) =>
        canvas.DrawOutline(
            Bounds,
            Space.Corner,
            Fill.Vertical(SKColors.White.WithOpacity(.45f), SKColors.White.WithOpacity(.12f))
        );

    /// <summary>The left and right arrow keys move the focus from bowler to bowler.</summary>
    protected override bool OnKey(KeyPress key)
    {
        int focusedIndex = Array.FindIndex(columns, column => column.IsFocused);
        if (key.Horizontal == 0 || focusedIndex < 0)
            return false;
        var nextColumn = columns.ElementAtOrDefault(focusedIndex + key.Horizontal);
        if (nextColumn == null)
            return false;
        nextColumn.SelectedOver = columns[focusedIndex].SelectedOver;
        Screen!.Focus.Set(nextColumn, byKey: true);
        return true;
    }

    /// <summary>Writes the number and the bowler of each over on the grass. Overs without a bowler are red.</summary>
    sealed class OverLabels(BowlingPlanner planner) : Node
    {
        const float BallDistance = 24;
        const float BoostDistance = 42;

        static readonly SKColor leather = new(0xFF9C2536);
        static readonly TextStyle numberStyle = TextStyles.SmallFigure.WithSize(20);
        static readonly TextStyle nameStyle = TextStyles.Label.WithSize(20).WithColor(SKColors.White) with
        {
            Capitals = false,
            Spacing = .2f,
        };

        float StripeHeight => H / OverStripes.Overs;

        protected override void Draw(SKCanvas canvas)
        {
            var assignedStyle = numberStyle.WithColor(Palette.Text.WithOpacity(.9f));
            DrawNewBallNote(canvas);
            for (int over = 1; over <= OverStripes.Overs; over++)
            {
                float y = (over - .5f) * StripeHeight;
                if (planner.Plan[over] is { } bowler)
                {
                    DrawName(canvas, bowler, over, y);
                    canvas.DrawText($"{over}", GetNumberX(over), y, assignedStyle, .5f);
                }
                else
                    DrawFreeOver(canvas, over, y);
            }
        }

        /// <summary>Draws a leather-coloured box beside the first overs, with a note from bottom to top.</summary>
        void DrawNewBallNote(SKCanvas canvas)
        {
            const float Margin = 3;
            const float Corner = 12;
            float height = MatchInnings.NewBallOvers * StripeHeight - 2 * Margin;
            var box = SKRect.Create(Margin, Margin, OverStripes.RulerWidth - 2 * Margin, height);
            canvas.DrawBox(box, Corner, Fill.Vertical(leather.Lighten(.18f), leather, leather.Darken(.35f)));
            canvas.DrawOutline(box, Corner, SKColors.White.WithOpacity(.35f), width: 1.5f);

            var textStyle = TextStyles.TinyLabel.WithSize(16).WithColor(SKColors.White);
            using (canvas.Transform(14, box.MidY, turn: -90))
                canvas.DrawText("New ball helps seam", 0, 0, textStyle, .5f);
        }

        static bool IsBesideNote(int over) => over <= MatchInnings.NewBallOvers;

        /// <summary>
        /// Returns the centre of an over's number. The numbers of the first overs are moved to the right, to leave room
        /// for the note about the new ball.
        /// </summary>
        static float GetNumberX(int over) =>
            IsBesideNote(over) ? OverStripes.RulerWidth - 17 : OverStripes.RulerWidth / 2;

        /// <summary>
        /// Draws an over that nobody bowls yet: a red stripe across the grass, with the number on a white box.
        /// </summary>
        void DrawFreeOver(SKCanvas canvas, int over, float y)
        {
            const float HalfNumberHeight = 15;
            float stripeLeft = IsBesideNote(over) ? OverStripes.RulerWidth : 0;
            var stripe = new SKRect(stripeLeft, y - StripeHeight / 2, W, y + StripeHeight / 2);
            canvas.DrawBox(stripe, 0, Fill.Horizontal(Palette.Red.WithOpacity(.85f), Palette.Red.WithOpacity(.3f)));

            float x = GetNumberX(over);
            float halfNumberWidth = IsBesideNote(over) ? 10 : 16;
            var numberBox = new SKRect(
                x - halfNumberWidth,
                y - HalfNumberHeight,
                x + halfNumberWidth,
                y + HalfNumberHeight
            );
            canvas.DrawBox(numberBox, 9, SKColors.White);
            canvas.DrawText($"{over}", x, y, numberStyle.WithColor(Palette.RedDeep), .5f);
        }

        /// <summary>
        /// Writes a bowler's name beside his ball, or a little farther away if there is an arrow between them.
        /// </summary>
        void DrawName(SKCanvas canvas, Player bowler, int over, float y)
        {
            const float MaxNameWidth = 230;
            if (Array.Find(planner.columns, column => column.Player == bowler) is not { } column)
                return;
            var (fittedName, fittedStyle) = Texts.Fit(bowler.GetDisplayName(), nameStyle, MaxNameWidth);
            float ballX = column.X + column.W / 2;
            float distance = bowler.BoostIn(over) == 0 ? BallDistance : BoostDistance;
            if (column.HasLabelsOnLeft)
                canvas.DrawText(fittedName, ballX - distance, y, fittedStyle, 1, shadow: true);
            else
                canvas.DrawText(fittedName, ballX + distance, y, fittedStyle, 0, shadow: true);
        }
    }
}
