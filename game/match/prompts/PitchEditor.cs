namespace Vantrel.Game;

/// <summary>
/// Shows the pitch as the bowler sees it, divided into nine cells by the length of a ball and its side of the stumps.
/// The six balls of an over lie where they are to bounce.
/// </summary>
sealed class PitchEditor : Control
{
    public const int Balls = 6;
    const int GridSize = 3;
    const float PitchHeight = 620;
    const float Flight = .32f;

    static readonly string[] lengths = ["Full", "Good length", "Short"];

    /// <summary>The y-coordinates of the lines that separate the three lengths, from far to near.</summary>
    static readonly float[] rows = [180, 268, 390, 570];

    readonly PlayerAppearance batsman,
        keeper;
    readonly bool leftHanded;
    readonly PlannedBall[] balls = [.. Enumerable.Range(0, Balls).Select(number => new PlannedBall(number))];
    readonly Particles dust = new(40, (canvas, in piece) =>
        canvas.Disc(
            piece.Position.X,
            piece.Position.Y,
            piece.Size * (.5f + .5f * piece.LifeLeft),
            new SKColor(0xFFE6C790).Opacity(.6f * piece.LifeLeft)
        )
    )
    {
        Gravity = 120,
        Drag = .9f,
        IgnoresInput = true,
    };
    int? pointed;
    int cursor = 4;

    public PitchEditor(PlayerAppearance batsman, PlayerAppearance keeper, bool leftHanded)
    {
        this.batsman = batsman;
        this.keeper = keeper;
        this.leftHanded = leftHanded;
        Width = Screen.PageWidth;
        Height = PitchHeight;
        Clips = true;
        Children =
        [
            new DrawnNode(DrawScene) { IsCached = true, IgnoresInput = true },
            new DrawnNode(DrawCells) { IgnoresInput = true },
            .. balls,
            dust,
        ];
    }

    /// <summary>The cell of each ball, from 0 to 8: from far to near, and from left to right.</summary>
    public IReadOnlyList<int> Cells => [.. balls.Select(ball => ball.Cell)];

    /// <summary>
    /// The number of the ball that will be placed next. Null if all balls have been placed, so that a press on the
    /// pitch does nothing.
    /// </summary>
    public int? NextBall
    {
        get;
        set
        {
            field = value;
            PointedCell = pointed;
        }
    } = 0;

    /// <summary>The number of the first ball that the manager hasn't placed, or null if there is none.</summary>
    public int? FirstUnplacedBall => Array.Find(balls, ball => !ball.IsPlaced)?.Number;

    /// <summary>
    /// The cell that the manager is pointing at. Null if there is none, or if no ball is left to place.
    /// </summary>
    public int? PointedCell
    {
        get => pointed;
        private set
        {
            if (NextBall == null)
                value = null;
            if (pointed == value)
                return;
            pointed = value;
            Children[1].Invalidate();
            PointedCellChanged?.Invoke();
        }
    }

    public Action? PointedCellChanged { get; set; }

    /// <summary>Called with the cell in which the manager wants the next ball to bounce.</summary>
    public Action<int>? CellChosen { get; set; }

    /// <summary>The name of a cell, such as "Good length, outside off".</summary>
    public string NameOf(int cell) => NameOf(cell, leftHanded);

    public static string NameOf(int cell, bool leftHanded) =>
        $"{lengths[cell / GridSize]}, {LineName(cell % GridSize, leftHanded)}";

    static string LineName(int column, bool leftHanded) =>
        (leftHanded ? GridSize - 1 - column : column) switch
        {
            0 => "outside off",
            1 => "on the stumps",
            _ => "on the pads",
        };

    /// <summary>Places the balls as the match proposes. They are pale until the manager has placed them.</summary>
    public void ShowProposal(IReadOnlyList<int> cells)
    {
        foreach (var ball in balls)
        {
            ball.Cell = cells[ball.Number];
            ball.IsPlaced = false;
        }
        ArrangeBalls();
    }

    /// <summary>Lets the manager place a ball again. It stays in its cell until then.</summary>
    public void PickUpBall(int number)
    {
        balls[number].IsPlaced = false;
        balls[number].Invalidate();
    }

    /// <summary>Places a ball in a cell, with an animation in which it flies there and bounces.</summary>
    public void PlaceBall(int number, int cell)
    {
        var ball = balls[number];
        ball.Cell = cell;
        ball.IsPlaced = true;
        ArrangeBalls();
        float x = ball.Shift.X + ball.Width!.Value / 2;
        float y = ball.Shift.Y + ball.Width.Value / 2;
        ball.Scale = 2.2f;
        ball.ScaleTo(1, Flight, Ease.In);
        ball.Animate(
                "Flight",
                1,
                0,
                Flight,
                left => ball.Offset = new((W / 2 + 60 - x) * left, (H + 60 - y) * left - 260 * left * (1 - left)),
                Ease.Linear
            )
            .Then(() =>
            {
                dust.Burst(new(x, y + 14), 14, 170, spread: 150, size: 7, life: .6f);
                ball.Animate(
                    "Hop",
                    0,
                    1,
                    .22f,
                    progress => ball.Offset = new(0, -60 * progress * (1 - progress)),
                    Ease.Linear
                );
            });
    }

    static float HalfWidth(float y) => 96 + (y - 150) * .36f;

    SKPoint CenterOf(int cell)
    {
        float y = (rows[cell / GridSize] + rows[cell / GridSize + 1]) / 2;
        return new(W / 2 + (cell % GridSize - 1) * HalfWidth(y) * 2 / 3, y);
    }

    /// <summary>Arranges the balls, side by side where several are in the same cell.</summary>
    void ArrangeBalls()
    {
        foreach (var group in balls.GroupBy(ball => ball.Cell))
        {
            var middle = new SKPoint(
                Screen.PageWidth / 2 + (group.Key % GridSize - 1) * HalfWidth(CenterOf(group.Key).Y) * 2 / 3,
                CenterOf(group.Key).Y
            );
            float size = 42 + 15 * (group.Key / GridSize);
            float room = HalfWidth(middle.Y) * 2 / 3 - 8;
            int count = group.Count();
            int across = count <= 2 ? count : (count + 1) / 2;
            float apart = Math.Min(size + 4, (room - size) / Math.Max(1, across - 1));
            foreach (var (i, ball) in group.Index())
            {
                int line = i / across;
                int inLine = Math.Min(across, count - line * across);
                var at =
                    middle
                    + new SKPoint(
                        (i % across - (inLine - 1) / 2f) * apart,
                        count <= 2 ? 0 : (line - .5f) * size * .86f
                    );
                ball.Width = size;
                ball.Height = size;
                ball.Shift = at - new SKPoint(size / 2, size / 2);
                ball.Invalidate();
            }
        }
    }

    int? CellAt(SKPoint at)
    {
        int row = Array.FindIndex(rows, 1, edge => at.Y < edge) - 1;
        float across = (at.X - W / 2) / HalfWidth(at.Y);
        return row < 0 || at.Y < rows[0] || MathF.Abs(across) > 1.25f
            ? null
            : row * GridSize
                + (
                    across < -1 / 3f ? 0
                    : across < 1 / 3f ? 1
                    : 2
                );
    }

    protected override void OnHoverChanged(bool over)
    {
        base.OnHoverChanged(over);
        if (!over)
            PointedCell = null;
    }

    protected override void OnFocusChanged(bool focused)
    {
        base.OnFocusChanged(focused);
        if (!focused)
            PointedCell = null;
    }

    protected override void OnMove(SKPoint at) => PointedCell = CellAt(at);

    protected override bool OnTap(SKPoint at)
    {
        if (CellAt(at) is not { } cell)
            return true;
        cursor = cell;
        CellChosen?.Invoke(cell);
        return true;
    }

    /// <summary>
    /// If the arrow keys have selected a cell, Enter places a ball there, as the space key does. Otherwise, Enter
    /// presses the main button.
    /// </summary>
    protected override bool OnKey(KeyPress key) =>
        IsFocused
        && !LeavesPitch(key)
        && HandleKey(key.Key == Key.Enter && ShowsFocus && PointedCell != null ? key with { Key = Key.Space } : key);

    /// <summary>Whether an arrow key leads from the pitch to the controls below it.</summary>
    public bool LeavesPitch(KeyPress arrow) => arrow.Vertical > 0 && cursor / GridSize == GridSize - 1;

    /// <summary>Lets the arrow keys move from cell to cell, and the space key place a ball.</summary>
    public bool HandleKey(KeyPress key)
    {
        if (key.Key == Key.Space)
        {
            CellChosen?.Invoke(cursor);
            return true;
        }
        if (!key.IsArrow)
            return false;
        // past the lower edge, the arrow keys lead to the controls; at the other edges, the cursor stays where it is
        cursor =
            Math.Clamp(cursor % GridSize + key.Horizontal, 0, GridSize - 1)
            + GridSize * Math.Clamp(cursor / GridSize + key.Vertical, 0, GridSize - 1);
        PointedCell = cursor;
        return true;
    }

    void DrawScene(SKCanvas canvas, SKRect r)
    {
        float x = r.MidX;
        Arena.Draw(canvas, new SKRect(0, -494, 720, 786), floodlit: true, pitch: false);
        canvas.Box(
            new SKRect(0, 118, r.Right, r.Bottom),
            0,
            Fill.Vertical(new SKColor(0xFF3FA25A), new SKColor(0xFF1E7A48), new SKColor(0xFF135438))
        );
        for (int i = -9; i < 10; i += 2)
            canvas.FillPolygon(
                SKColors.White.Opacity(.06f),
                new(x + i * 46, 118),
                new(x + (i + 1) * 46, 118),
                new(x + (i + 1) * 150, r.Bottom),
                new(x + i * 150, r.Bottom)
            );
        canvas.FillPolygon(
            Palette.Night.Opacity(.25f),
            new(x - HalfWidth(136) - 4, 140),
            new(x + HalfWidth(136) + 12, 140),
            new(x + HalfWidth(r.Bottom) + 20, r.Bottom),
            new(x - HalfWidth(r.Bottom) - 6, r.Bottom)
        );
        canvas.FillPolygon(
            Fill.Vertical(new SKColor(0xFFD9BE88), new SKColor(0xFFE9D0A0), new SKColor(0xFFF2DDB2)),
            new(x - HalfWidth(136), 136),
            new(x + HalfWidth(136), 136),
            new(x + HalfWidth(r.Bottom), r.Bottom),
            new(x - HalfWidth(r.Bottom), r.Bottom)
        );
        canvas.Box(new SKRect(x - HalfWidth(168) - 26, 166, x + HalfWidth(168) + 26, 170), 0, SKColors.White);
        canvas.Box(new SKRect(x - HalfWidth(148) + 6, 146, x + HalfWidth(148) - 6, 149), 0, SKColors.White);
        GroundFigures.DrawKeeper(canvas, x + (leftHanded ? 30 : -30), 130, 78, keeper, 180);
        Equipment.DrawStumps(canvas, x, 150, 58);
        GroundFigures.DrawBatsman(canvas, x + (leftHanded ? -42 : 42), 172, 108, batsman, 180, leftHanded: leftHanded);
    }

    void DrawCells(SKCanvas canvas, SKRect r)
    {
        for (int cell = 0; cell < GridSize * GridSize; cell++)
        {
            bool isPointed = cell == PointedCell;
            float top = rows[cell / GridSize] + 3;
            float low = rows[cell / GridSize + 1] - 3;
            float left = cell % GridSize - 1.5f;
            float right = left + 1;
            SKPoint Corner(float column, float y, float inset) =>
                new(r.MidX + column * HalfWidth(y) * 2 / 3 + inset, y);
            using var shape = Shapes.Polygon(
                Corner(left, top, 3),
                Corner(right, top, -3),
                Corner(right, low, -3),
                Corner(left, low, 3)
            );
            canvas.Shape(
                shape,
                isPointed
                    ? Palette.Lime.Opacity(.5f)
                    : new SKColor(0xFF7A5326).Opacity((cell / GridSize + cell % GridSize) % 2 == 0 ? .17f : .1f)
            );
            canvas.Shape(shape, isPointed ? SKColors.White : SKColors.White.Opacity(.45f), isPointed ? 4 : 1.5f);
        }
        var style = TextStyles.Label.In(SKColors.White.Opacity(.85f));
        for (int row = 0; row < GridSize; row++)
        {
            float y = (rows[row] + rows[row + 1]) / 2;
            canvas.Text(lengths[row], r.MidX - HalfWidth(y) - 16, y, style, 1, shadow: true);
        }
        for (int column = 0; column < GridSize; column++)
            canvas.Text(
                LineName(column, leftHanded),
                r.MidX + (column - 1) * HalfWidth(594) * 2 / 3,
                595,
                style.In(new SKColor(0xFF6E4A22)),
                .5f
            );
    }

    /// <summary>One of the six balls on the pitch, with its number.</summary>
    sealed class PlannedBall : Node
    {
        public PlannedBall(int number)
        {
            Number = number;
            Anchor = new(0, 0);
            IgnoresInput = true;
            Bleed = 12;
        }

        public int Number { get; }
        public int Cell { get; set; }

        /// <summary>Whether the manager has placed the ball.</summary>
        public bool IsPlaced { get; set; }

        protected override void Draw(SKCanvas canvas)
        {
            canvas.Oval(W / 2 + 4, H * .92f, W * .46f, H * .16f, Palette.Night.Opacity(IsPlaced ? .35f : .15f));
            Paint(canvas, W / 2, H / 2, W, Number, IsPlaced);
        }

        public static void Paint(SKCanvas canvas, float x, float y, float size, int number, bool own)
        {
            if (own)
                Equipment.DrawBall(canvas, x, y, size);
            else
            {
                canvas.Disc(x, y, size / 2, SKColors.White.Opacity(.3f));
                canvas.Circle(x, y, size / 2, SKColors.White.Opacity(.8f), 2.5f);
            }
            canvas.Text(
                $"{number + 1}",
                x,
                y,
                TextStyles.Figure.Sized(size * .56f).Outlined(own ? new SKColor(0xFF6E0A1C) : new SKColor(0xFF6E4A22)),
                .5f
            );
        }
    }

    /// <summary>Draws a ball with its number, as on the pitch.</summary>
    public static void PaintBall(SKCanvas canvas, float x, float y, float size, int number, bool own) =>
        PlannedBall.Paint(canvas, x, y, size, number, own);

    public bool IsPlaced(int number) => balls[number].IsPlaced;
}
