namespace Vantrel.Game;

/// <summary>
/// Draws the road through a country, up to its landmark. The ten teams along it get smaller with distance.
/// </summary>
public sealed class TourRoad : Node
{
    const float HorizonY = 214;
    const float LandmarkScale = 1.1f;
    const float StepsPerStop = 12;

    static readonly (float X, float Y, float Size)[] stopPositions =
    [
        (92, 578, 1),
        (238, 594, 1),
        (388, 585, .98f),
        (532, 562, .94f),
        (622, 501, .9f),
        (490, 457, .84f),
        (344, 469, .82f),
        (192, 444, .78f),
        (246, 354, .72f),
        (402, 318, 1.1f),
    ];

    string country = "";
    Walker? walker;
    int reachedRank;

    /// <summary>
    /// Aligns the road with the bottom of the page. If the top bar gets taller, it only covers some of the sky.
    /// </summary>
    public TourRoad()
    {
        Anchor = new(0, 1);
        Width = Screen.PageWidth;
        Height = Screen.PageHeight - Space.TopBar;
        IsCached = true;
        BlocksPointer = true;
    }

    public IEnumerable<TourStop> Stops => Children.OfType<TourStop>();

    /// <summary>The rank of the team whose details are shown.</summary>
    public int ChosenRank
    {
        set
        {
            foreach (var stop in Stops)
                stop.IsHighlighted = stop.Team.Rank == value;
        }
    }

    /// <param name="shirt">The shirt of the player who walks along the road for the manager's team.</param>
    public void Show(WorldTourRouteData data, Shirt shirt)
    {
        DestroyChildren();
        country = data.CountryName;
        reachedRank = data.Teams.Where(team => !team.IsTeamLocked).Select(team => team.Rank).DefaultIfEmpty(1).Max();
        foreach (
            var team in data
                .Teams.Where(team => team.Rank >= 1 && team.Rank <= stopPositions.Length)
                .OrderByDescending(team => team.Rank)
        )
        {
            var (x, y, size) = stopPositions[team.Rank - 1];
            Add(
                new TourStop(team, size, team.Rank == stopPositions.Length ? data.GlintcoinsReward : 0)
                {
                    Shift = new(x - TourStop.StopWidth / 2, y - TourStop.StopHeight / 2),
                }
            );
        }
        walker = Add(new Walker(shirt));
        Walk();
        Invalidate();
    }

    /// <summary>Makes the player walk from the last beaten team towards the next one.</summary>
    void Walk()
    {
        const float Seconds = 1.4f;
        const float Until = .46f;
        if (reachedRank < 2)
            walker!.Stand(new(stopPositions[0].X + 62, stopPositions[0].Y + 24), 1);
        else
            this.Animate(
                "Walk",
                0,
                Until,
                Seconds,
                progress =>
                {
                    var from = stopPositions[reachedRank - 2];
                    var to = stopPositions[reachedRank - 1];
                    walker!.Walk(
                        PointOnRoad(reachedRank - 2, progress) + new SKPoint(0, 26),
                        from.Size + (to.Size - from.Size) * progress,
                        progress < Until ? progress * 8 : null
                    );
                },
                Ease.InOut,
                delay: .3f
            );
    }

    protected override void Draw(SKCanvas canvas)
    {
        Landscape.Of(country).DrawView(canvas, Box, HorizonY, LandmarkScale);
        DrawFields(canvas);
        DrawRoad(canvas, stopPositions.Length - 1, 1.3f, Palette.Night.Opacity(.22f));
        DrawRoad(canvas, stopPositions.Length - 1, 1, SKColors.White.Opacity(.28f));
        DrawRoad(canvas, reachedRank - 1, 1, new SKColor(0xFFFFF0C8));
    }

    /// <summary>Draws fields and bushes, which give the landscape its depth.</summary>
    void DrawFields(SKCanvas canvas)
    {
        var land = Landscape.Of(country);
        var random = new Random(4);
        for (int i = 0; i < 8; i++)
        {
            float y = HorizonY + 26 + i * i * 9;
            float flat = 8 + i * 7;
            canvas.Oval(
                random.Next(720),
                y,
                150 + i * 30,
                flat,
                (i % 2 == 0 ? land.Ground.Lighter(.18f) : land.GroundDeep).Opacity(.22f)
            );
        }
        SKPoint[] road =
        [
            .. Enumerable.Range(0, (stopPositions.Length - 1) * 4).Select(step => PointOnRoad(step / 4, step % 4 / 4f)),
        ];
        var plants = Enumerable
            .Range(0, 70)
            .Select(_ => (Part: random.NextSingle(), X: random.NextSingle() * W))
            .Select(plant => (At: new SKPoint(plant.X, HorizonY + 16 + plant.Part * 500), plant.Part));
        foreach (var (at, part) in plants.OrderBy(plant => plant.At.Y))
        {
            float size = .42f + part * .9f;
            if (
                Array.Exists(road, spot =>
                    MathF.Abs(spot.X - at.X) < 42 + 40 * size
                    && spot.Y - 74 * size < at.Y
                    && at.Y < spot.Y + 50 + 62 * size
                )
            )
                continue;
            canvas.Oval(at.X + 6 * size, at.Y + 1, 24 * size, 5 * size, Palette.Night.Opacity(.2f));
            using (canvas.Transform(at.X, at.Y, size))
                land.Plant(canvas);
        }
    }

    /// <summary>Draws the road, which gets narrower with distance.</summary>
    static void DrawRoad(SKCanvas canvas, int to, float width, SKColor color)
    {
        const float Wide = 20;
        using var layer = new SKPaint { Color = SKColors.White.WithAlpha(color.Alpha) };
        canvas.SaveLayer(layer);
        for (int i = 0; i < to; i++)
        for (int step = 0; step < StepsPerStop; step++)
        {
            var a = PointOnRoad(i, step / StepsPerStop);
            var b = PointOnRoad(i, (step + 1) / StepsPerStop);
            float size =
                i == stopPositions.Length - 2
                    ? stopPositions[i].Size
                    : stopPositions[i].Size + (stopPositions[i + 1].Size - stopPositions[i].Size) * step / StepsPerStop;
            canvas.Line(a.X, a.Y + 24, b.X, b.Y + 24, color.WithAlpha(255), Wide * size * width);
        }
        canvas.Restore();
    }

    /// <summary>Returns a point on the smooth curve through the positions of all teams.</summary>
    static SKPoint PointOnRoad(int from, float t)
    {
        var a = PositionOf(from - 1);
        var b = PositionOf(from);
        var c = PositionOf(from + 1);
        var d = PositionOf(from + 2);
        return new(Curve(a.X, b.X, c.X, d.X), Curve(a.Y, b.Y, c.Y, d.Y));

        float Curve(float a, float b, float c, float d) =>
            .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
        static SKPoint PositionOf(int number)
        {
            var (x, y, _) = stopPositions[Math.Clamp(number, 0, stopPositions.Length - 1)];
            return new(x, y);
        }
    }
}

/// <summary>A player of the manager's team who walks along the road.</summary>
sealed class Walker(Shirt shirt) : Node
{
    const float Size = 82;

    SKPoint at;
    float size;
    float facing = 180;
    float? stride;

    public void Stand(SKPoint at, float size) => Walk(at, size, null);

    public void Walk(SKPoint at, float size, float? stride)
    {
        Invalidate(Area);
        facing =
            stride == null ? 180
            : at.X > this.at.X ? 80
            : 280;
        this.at = at;
        this.size = size;
        this.stride = stride;
        Invalidate(Area);
    }

    SKRect Area => Drawing.SquareAround(at.X, at.Y - 30, Size);

    protected override void Draw(SKCanvas canvas) =>
        GroundFigures.DrawBatsman(canvas, at.X, at.Y, Size * size, shirt.Appearance(), facing, stride);
}

/// <summary>
/// A team on the road, with its crest and the stars won against it, or with its number while it is locked.
/// </summary>
public sealed class TourStop : Pressable
{
    public const float StopWidth = 120;
    public const float StopHeight = 130;
    const float Radius = 42;
    const float StarSize = 25;

    readonly Picture crest;
    readonly float size;
    readonly int reward;
    float time;

    /// <param name="reward">The Glintcoins for beating the team if it is the country's last; otherwise 0.</param>
    public TourStop(WorldTourRouteTeam team, float size, int reward)
    {
        Team = team;
        this.reward = reward;
        Name = $"Team_{team.Rank}";
        Anchor = new(0, 0);
        Width = StopWidth;
        Height = StopHeight;
        IsCached = true;
        Bleed = Space.Large;
        this.size = size *= IsNext ? 1.16f : 1;
        float picture = 70 * size;
        crest = Add(
            new ClubCrest(team.ClubLogoUrl, picture)
            {
                Anchor = new(0, 0),
                Shift = new((StopWidth - picture) / 2, StopHeight / 2 - picture / 2 - 4),
                Active = !team.IsTeamLocked,
            }
        );
    }

    public WorldTourRouteTeam Team { get; }

    public bool IsHighlighted
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    /// <summary>Whether this is the team to beat next.</summary>
    public bool IsNext => Team is { IsTeamLocked: false, Stars: < 1 };

    protected override void OnStart()
    {
        if (IsNext)
            this.AnimateDecoration(AnimateCrest);
    }

    void AnimateCrest(float seconds)
    {
        time += seconds;
        crest.Offset = new(0, -5 * MathF.Abs(MathF.Sin(time * MathF.PI)));
    }

    protected override FocusOutline? FocusOutline => new(Box, W / 2);

    protected override void Draw(SKCanvas canvas)
    {
        float x = W / 2;
        float y = H / 2 - 4;
        float radius = Radius * size;
        if (Team.IsTeamLocked && reward > 0)
        {
            canvas.Disc(
                x,
                y,
                92,
                Fill.Radial(Palette.GoldLight.Opacity(.95f), Palette.Gold.Opacity(.3f), Palette.Gold.Opacity(0))
            );
            Trophy.Draw(canvas, x, y - 18, 124, "world_cup");
            return;
        }
        canvas.Oval(x, y + radius * .86f, radius * 1.1f, radius * .36f, Palette.Night.Opacity(.35f));
        if (IsNext)
            canvas.Disc(
                x,
                y,
                radius * 1.9f,
                Fill.Radial(Palette.Lime.Opacity(.75f), Palette.Lime.Opacity(.2f), Palette.Lime.Opacity(0))
            );
        canvas.Disc(x, y + 4, radius + 4, Palette.Night.Mix(Palette.PanelLow, .4f));
        canvas.Disc(
            x,
            y,
            radius + 4,
            Team.IsTeamLocked ? Palette.PanelLow
                : IsHighlighted || IsNext ? Fill.Vertical(Palette.LimeLight, Palette.LimeDeep)
                : Fill.Vertical(SKColors.White, Palette.Muted)
        );
        canvas.Disc(
            x,
            y,
            radius - 1,
            Team.IsTeamLocked
                ? Fill.Vertical(Palette.PanelTop, Palette.PanelLow)
                : Fill.Vertical(Palette.Dusk, Palette.Background)
        );
        if (IsHovered)
            canvas.Disc(x, y, radius - 1, SKColors.White.Opacity(.1f));
        if (Team.IsTeamLocked)
            canvas.Text($"{Team.Rank}", x, y, TextStyles.Figure.Sized(32 * size).In(Palette.Muted), .5f);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        float x = W / 2;
        float y = H / 2 - 4 + Radius * size + 8;
        if (reward > 0 && Team.Stars == 0)
        {
            var r = new SKRect(x - 42, y - 8, x + 42, y + 26);
            canvas.Box(r, 17, Palette.Night.Opacity(.85f));
            canvas.Outline(r, 17, Palette.Edge, 1.5f);
            Coins.DrawGlintcoin(canvas, r.Left + 20, r.MidY, 30);
            canvas.Text($"{reward}", r.Left + 38, r.MidY, TextStyles.SmallFigure.Sized(23));
        }
        else if (!Team.IsTeamLocked && !IsNext)
            for (int i = 0; i < 3; i++)
                WonStar.Draw(
                    canvas,
                    x + (i - 1) * StarSize * size,
                    y + (i == 1 ? 6 : 1),
                    StarSize * size * 1.15f,
                    i < Team.Stars
                );
    }
}
