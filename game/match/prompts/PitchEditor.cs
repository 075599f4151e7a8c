namespace Vantrel.Game;

/// <summary>
/// Shows the pitch as the bowler sees it, divided into nine cells by the length of a ball and its side of the stumps.
/// The six balls of an over lie where they are to bounce. The picture is as wide as a page, and its lower edge is
/// nearest to the viewer.
/// </summary>
sealed class PitchEditor : Control
{
    const int GridSize = 3;
    const int MiddleCell = 4;
    const float PitchHeight = 620;
    const float FlightSeconds = .32f;

    static readonly string[] lengths = ["Full", "Good length", "Short"];

    /// <summary>The y-coordinates of the lines that separate the three lengths, from far to near.</summary>
    static readonly float[] rowEdges = [180, 268, 390, 570];

    /// <summary>The y-coordinates of the stumps, and of the far end of the pitch behind them.</summary>
    const float StumpsY = 150;
    const float FarEndY = 136;

    readonly PlayerAppearance batsman,
        keeper;
    readonly bool isLeftHanded;
    readonly PlannedBall[] balls =
    [
        .. Enumerable.Range(0, Match.BallsPerOver).Select(number => new PlannedBall(number)),
    ];
    readonly DrawnNode grid;
    readonly Particles dust = new(40, (canvas, in piece) =>
        canvas.DrawDisc(
            piece.Position.X,
            piece.Position.Y,
            piece.Size * (.5f + .5f * piece.LifeLeft),
            new SKColor(0xFFE6C790).WithOpacity(.6f * piece.LifeLeft)
        )
    )
    {
        Gravity = 120,
        Drag = .9f,
        IgnoresInput = true,
    };
    int? pointedCell;

    /// <summary>The cell that the arrow keys have reached.</summary>
    int cursorCell = MiddleCell;

    public PitchEditor(PlayerAppearance batsman, PlayerAppearance keeper, bool isLeftHanded)
    {
        this.batsman = batsman;
        this.keeper = keeper;
        this.isLeftHanded = isLeftHanded;
        Width = Screen.PageWidth;
        Height = PitchHeight;
        Clips = true;
        grid = new(DrawGrid) { IgnoresInput = true };
        Children = [new DrawnNode(DrawScene) { IsCached = true, IgnoresInput = true }, grid, .. balls, dust];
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
            PointedCell = pointedCell;
        }
    } = 0;

    /// <summary>The number of the first ball that the manager hasn't placed, or null if there is none.</summary>
    public int? FirstUnplacedBall => Array.Find(balls, ball => !ball.IsPlaced)?.Number;

    /// <summary>
    /// The cell that the manager is pointing at. Null if there is none, or if no ball is left to place.
    /// </summary>
    public int? PointedCell
    {
        get => pointedCell;
        private set
        {
            if (NextBall == null)
                value = null;
            if (pointedCell == value)
                return;
            pointedCell = value;
            grid.Invalidate();
            PointedCellChanged?.Invoke();
        }
    }

    public Action? PointedCellChanged { get; set; }

    /// <summary>Called with the cell in which the manager wants the next ball to bounce.</summary>
    public Action<int>? CellChosen { get; set; }

    static int GetRow(int cell) => cell / GridSize;

    static int GetColumn(int cell) => cell % GridSize;

    /// <summary>The name of a cell, such as "Good length, outside off".</summary>
    public string GetCellName(int cell) => GetCellName(cell, isLeftHanded);

    public static string GetCellName(int cell, bool isLeftHanded) =>
        $"{lengths[GetRow(cell)]}, {GetColumnName(GetColumn(cell), isLeftHanded)}";

    static string GetColumnName(int column, bool isLeftHanded)
    {
        int columnForRightHander = isLeftHanded ? GridSize - 1 - column : column;
        return columnForRightHander switch
        {
            0 => "outside off",
            1 => "on the stumps",
            _ => "on the pads",
        };
    }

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

    public bool IsPlaced(int number) => balls[number].IsPlaced;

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
        AnimateFlight(ball);
    }

    /// <summary>Makes a ball fly from the lower right to its place, where it bounces.</summary>
    void AnimateFlight(PlannedBall ball)
    {
        float radius = ball.Width!.Value / 2;
        float x = ball.Shift.X + radius;
        float y = ball.Shift.Y + radius;
        float startX = W / 2 + 60;
        float startY = H + 60;
        ball.Scale = 2.2f;
        ball.ScaleTo(1, FlightSeconds, Ease.In);
        ball.Animate("Flight", from: 1, to: 0, FlightSeconds, MoveBall, Ease.Linear)
            .Then(() =>
            {
                dust.Burst(new(x, y + 14), count: 14, speed: 170, spread: 150, size: 7, life: .6f);
                AnimateBounce(ball);
            });

        void MoveBall(float distanceLeft)
        {
            float rise = 260 * distanceLeft * (1 - distanceLeft);
            ball.Offset = new((startX - x) * distanceLeft, (startY - y) * distanceLeft - rise);
        }
    }

    static void AnimateBounce(PlannedBall ball) =>
        ball.Animate(
            "Hop",
            from: 0,
            to: 1,
            seconds: .22f,
            progress => ball.Offset = new(0, -60 * progress * (1 - progress)),
            Ease.Linear
        );

    /// <summary>Half the width of the pitch, which looks wider the nearer it is.</summary>
    static float GetHalfWidth(float y) => 96 + (y - StumpsY) * .36f;

    static float GetColumnWidth(float y) => GetHalfWidth(y) * 2 / 3;

    static SKPoint GetCenter(int cell)
    {
        int row = GetRow(cell);
        float y = (rowEdges[row] + rowEdges[row + 1]) / 2;
        return new(Screen.PageWidth / 2 + (GetColumn(cell) - 1) * GetColumnWidth(y), y);
    }

    void ArrangeBalls()
    {
        foreach (var group in balls.GroupBy(ball => ball.Cell))
            ArrangeCell(group.Key, [.. group]);
    }

    /// <summary>Arranges the balls in a cell: up to two side by side, and more of them in two lines.</summary>
    static void ArrangeCell(int cell, PlannedBall[] ballsInCell)
    {
        int count = ballsInCell.Length;
        bool hasTwoLines = count > 2;
        int ballsPerLine = hasTwoLines ? (count + 1) / 2 : count;

        // nearer balls are larger. If they don't fit side by side, they overlap
        var center = GetCenter(cell);
        float size = 42 + 15 * GetRow(cell);
        float cellWidth = GetColumnWidth(center.Y) - 8;
        float distance = Math.Min(size + 4, (cellWidth - size) / Math.Max(1, ballsPerLine - 1));
        float lineDistance = size * .86f;
        for (int i = 0; i < count; i++)
        {
            var (line, place) = Math.DivRem(i, ballsPerLine);
            int ballsInLine = Math.Min(ballsPerLine, count - line * ballsPerLine);
            float x = center.X + (place - (ballsInLine - 1) / 2f) * distance;
            float y = hasTwoLines ? center.Y + (line - .5f) * lineDistance : center.Y;
            ballsInCell[i].PlaceAt(x, y, size);
        }
    }

    /// <summary>
    /// Returns the cell at a point, or null if there is none. Points a little beside the pitch count as well.
    /// </summary>
    int? FindCell(SKPoint point)
    {
        const float MaxDistance = 1.25f;
        bool isBeyondGrid = point.Y < rowEdges[0] || point.Y >= rowEdges[^1];
        // the distance from the middle of the pitch: -1 at its left edge, and 1 at its right edge
        float distance = (point.X - W / 2) / GetHalfWidth(point.Y);
        if (isBeyondGrid || MathF.Abs(distance) > MaxDistance)
            return null;
        int row = Array.FindIndex(rowEdges, edge => point.Y < edge) - 1;
        int column = distance switch
        {
            < -1 / 3f => 0,
            < 1 / 3f => 1,
            _ => 2,
        };
        return row * GridSize + column;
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

    protected override void OnMove(SKPoint at) => PointedCell = FindCell(at);

    protected override bool OnTap(SKPoint at)
    {
        if (FindCell(at) is { } cell)
        {
            cursorCell = cell;
            CellChosen?.Invoke(cell);
        }
        return true;
    }

    /// <summary>
    /// If the arrow keys have selected a cell, Enter places a ball there, as the space key does. Otherwise, Enter
    /// presses the main button.
    /// </summary>
    protected override bool OnKey(KeyPress key)
    {
        if (!IsFocused || LeavesPitch(key))
            return false;
        bool placesBall = key.Key == Key.Enter && ShowsFocus && PointedCell != null;
        return HandleKey(placesBall ? key with { Key = Key.Space } : key);
    }

    /// <summary>Whether an arrow key leads from the pitch to the controls below it.</summary>
    public bool LeavesPitch(KeyPress arrow) => arrow.Vertical > 0 && GetRow(cursorCell) == GridSize - 1;

    /// <summary>Lets the arrow keys move from cell to cell, and the space key place a ball.</summary>
    public bool HandleKey(KeyPress key)
    {
        if (key.Key == Key.Space)
        {
            CellChosen?.Invoke(cursorCell);
            return true;
        }
        if (!key.IsArrow)
            return false;
        // at the edges, the cursor stays where it is. Keys that leave the pitch don't get here: see LeavesPitch
        int column = Math.Clamp(GetColumn(cursorCell) + key.Horizontal, 0, GridSize - 1);
        int row = Math.Clamp(GetRow(cursorCell) + key.Vertical, 0, GridSize - 1);
        cursorCell = row * GridSize + column;
        PointedCell = cursorCell;
        return true;
    }

    /// <summary>
    /// Draws the stadium and the ground, with the batsman beside the stumps and the keeper behind them.
    /// </summary>
    void DrawScene(SKCanvas canvas, SKRect area)
    {
        // only a strip of the stadium is visible above the grass
        var stadium = new SKRect(0, -494, 720, 786);
        Arena.Draw(canvas, stadium, floodlit: true, pitch: false);
        DrawGrass(canvas, area);
        DrawPitch(canvas, area);

        // the batsman stands on one side of the stumps, and the keeper a little to the other
        float x = area.MidX;
        int batsmanSide = isLeftHanded ? -1 : 1;
        GroundFigures.DrawKeeper(canvas, x - batsmanSide * 30, StumpsY - 20, 78, keeper, facing: 180);
        Equipment.DrawStumps(canvas, x, StumpsY, 58);
        float batsmanX = x + batsmanSide * 42;
        GroundFigures.DrawBatsman(canvas, batsmanX, StumpsY + 22, 108, batsman, facing: 180, leftHanded: isLeftHanded);
    }

    /// <summary>Draws the grass below the stadium, with mown stripes that get wider towards the viewer.</summary>
    static void DrawGrass(SKCanvas canvas, SKRect area)
    {
        const float FarStripeWidth = 46;
        const float NearStripeWidth = 150;
        var grass = area with { Top = 118 };
        canvas.DrawBox(
            grass,
            0,
            Fill.Vertical(new SKColor(0xFF3FA25A), new SKColor(0xFF1E7A48), new SKColor(0xFF135438))
        );
        // every second stripe is lighter
        for (int stripe = -9; stripe < 10; stripe += 2)
            canvas.FillPolygon(
                SKColors.White.WithOpacity(.06f),
                new(grass.MidX + stripe * FarStripeWidth, grass.Top),
                new(grass.MidX + (stripe + 1) * FarStripeWidth, grass.Top),
                new(grass.MidX + (stripe + 1) * NearStripeWidth, grass.Bottom),
                new(grass.MidX + stripe * NearStripeWidth, grass.Bottom)
            );
    }

    /// <summary>Draws the pitch, which gets wider towards the viewer, with its shadow and its white lines.</summary>
    static void DrawPitch(SKCanvas canvas, SKRect area)
    {
        float x = area.MidX;
        float bottom = area.Bottom;
        float farHalfWidth = GetHalfWidth(FarEndY);
        float nearHalfWidth = GetHalfWidth(bottom);
        canvas.FillPolygon(
            Palette.Night.WithOpacity(.25f),
            new(x - farHalfWidth - 4, FarEndY + 4),
            new(x + farHalfWidth + 12, FarEndY + 4),
            new(x + nearHalfWidth + 20, bottom),
            new(x - nearHalfWidth - 6, bottom)
        );
        canvas.FillPolygon(
            Fill.Vertical(new SKColor(0xFFD9BE88), new SKColor(0xFFE9D0A0), new SKColor(0xFFF2DDB2)),
            new(x - farHalfWidth, FarEndY),
            new(x + farHalfWidth, FarEndY),
            new(x + nearHalfWidth, bottom),
            new(x - nearHalfWidth, bottom)
        );

        DrawCreases(canvas, x);
    }

    /// <summary>
    /// Draws the white lines at the batsman's end: the popping crease reaches beyond the pitch, and the bowling crease,
    /// on which the stumps stand, doesn't.
    /// </summary>
    static void DrawCreases(SKCanvas canvas, float x)
    {
        float poppingHalfWidth = GetHalfWidth(168) + 26;
        float bowlingHalfWidth = GetHalfWidth(148) - 6;
        canvas.DrawBox(new SKRect(x - poppingHalfWidth, 166, x + poppingHalfWidth, 170), 0, SKColors.White);
        canvas.DrawBox(new SKRect(x - bowlingHalfWidth, 146, x + bowlingHalfWidth, 149), 0, SKColors.White);
    }

    /// <summary>Draws the cells, the names of the lengths to their left, and those of the columns below them.</summary>
    void DrawGrid(SKCanvas canvas, SKRect area)
    {
        const float ColumnNamesY = 595;
        for (int cell = 0; cell < GridSize * GridSize; cell++)
            DrawCell(canvas, area.MidX, cell);
        var rowStyle = TextStyles.Label.WithColor(SKColors.White.WithOpacity(.85f));
        for (int row = 0; row < GridSize; row++)
        {
            float y = (rowEdges[row] + rowEdges[row + 1]) / 2;
            canvas.DrawText(lengths[row], area.MidX - GetHalfWidth(y) - 16, y, rowStyle, 1, shadow: true);
        }
        var columnStyle = TextStyles.Label.WithColor(new SKColor(0xFF6E4A22));
        for (int column = 0; column < GridSize; column++)
        {
            float x = area.MidX + (column - 1) * GetColumnWidth(ColumnNamesY - 1);
            canvas.DrawText(GetColumnName(column, isLeftHanded), x, ColumnNamesY, columnStyle, .5f);
        }
    }

    /// <summary>Draws a cell, a little smaller than it is, so that there is a gap between the cells.</summary>
    void DrawCell(SKCanvas canvas, float middleX, int cell)
    {
        const float Inset = 3;
        int row = GetRow(cell);
        int column = GetColumn(cell);
        float top = rowEdges[row] + Inset;
        float bottom = rowEdges[row + 1] - Inset;
        // the edges of the cell, as a number of columns to the right of the middle
        float left = column - 1.5f;
        float right = left + 1;
        using var shape = Shapes.CreatePolygon(
            new(middleX + left * GetColumnWidth(top) + Inset, top),
            new(middleX + right * GetColumnWidth(top) - Inset, top),
            new(middleX + right * GetColumnWidth(bottom) - Inset, bottom),
            new(middleX + left * GetColumnWidth(bottom) + Inset, bottom)
        );
        if (cell == PointedCell)
        {
            canvas.DrawShape(shape, Palette.Lime.WithOpacity(.5f));
            canvas.DrawShape(shape, SKColors.White, stroke: 4);
            return;
        }
        // dark and light cells alternate as on a chessboard
        bool isDark = (row + column) % 2 == 0;
        canvas.DrawShape(shape, new SKColor(0xFF7A5326).WithOpacity(isDark ? .17f : .1f));
        canvas.DrawShape(shape, SKColors.White.WithOpacity(.45f), stroke: 1.5f);
    }

    /// <summary>Draws a ball with its number. It is pale until the manager has placed it.</summary>
    public static void DrawBall(SKCanvas canvas, float x, float y, float size, int number, bool isPlaced)
    {
        if (isPlaced)
            Equipment.DrawBall(canvas, x, y, size);
        else
        {
            canvas.DrawDisc(x, y, size / 2, SKColors.White.WithOpacity(.3f));
            canvas.DrawRing(x, y, size / 2, SKColors.White.WithOpacity(.8f), width: 2.5f);
        }
        var outline = isPlaced ? new SKColor(0xFF6E0A1C) : new SKColor(0xFF6E4A22);
        canvas.DrawText($"{number + 1}", x, y, TextStyles.Figure.WithSize(size * .56f).WithOutline(outline), .5f);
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

        /// <summary>Moves the middle of the ball to a point on the pitch.</summary>
        public void PlaceAt(float x, float y, float size)
        {
            Width = size;
            Height = size;
            Shift = new(x - size / 2, y - size / 2);
            Invalidate();
        }

        protected override void Draw(SKCanvas canvas)
        {
            canvas.DrawOval(W / 2 + 4, H * .92f, W * .46f, H * .16f, Palette.Night.WithOpacity(IsPlaced ? .35f : .15f));
            DrawBall(canvas, W / 2, H / 2, W, Number, IsPlaced);
        }
    }
}
