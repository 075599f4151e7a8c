namespace Vantrel.Game;

/// <summary>
/// Draws the road through a country, up to its landmark. The ten teams along it get smaller with distance.
/// </summary>
public sealed class TourRoad : Node
{
    const float HorizonY = 214;
    const float LandmarkScale = 1.1f;

    /// <summary>How far below the centres of the teams the road and the player's feet are.</summary>
    const float RoadOffset = 24;

    /// <summary>The positions of the teams, in the order of their ranks.</summary>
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

    static int LastRank => stopPositions.Length;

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
        // add the farthest team first, so that the nearer ones are drawn over it
        foreach (var team in data.Teams.OrderByDescending(team => team.Rank))
            if (team.Rank >= 1 && team.Rank <= LastRank)
                Add(CreateStop(team, team.Rank == LastRank ? data.GlintcoinsReward : 0));
        walker = Add(new Walker(shirt));
        Walk();
        Invalidate();
    }

    static TourStop CreateStop(WorldTourRouteTeam team, int reward)
    {
        var (x, y, size) = stopPositions[team.Rank - 1];
        return new(team, size, reward) { Shift = new(x - TourStop.StopWidth / 2, y - TourStop.StopHeight / 2) };
    }

    /// <summary>Makes the player walk from the last beaten team towards the next one.</summary>
    void Walk()
    {
        const float Seconds = 1.4f;

        // the player stops almost halfway, so that he doesn't cover the next team
        const float EndProgress = .46f;
        const float StepsPerStop = 8;
        bool hasBeatenTeam = reachedRank > 1;
        if (!hasBeatenTeam)
        {
            var (x, y, size) = stopPositions[0];
            walker!.Stand(new(x + 62, y + RoadOffset), size);
            return;
        }
        // the last beaten team's rank is one less than the reached one, and ranks begin with 1, but stops with 0
        int lastBeatenStop = reachedRank - 2;
        this.Animate("Walk", 0, EndProgress, Seconds, MoveWalker, Ease.InOut, delay: .3f);

        void MoveWalker(float progress)
        {
            var position = GetPointOnRoad(lastBeatenStop, progress) + new SKPoint(0, RoadOffset + 2);
            float size = GetRoadSize(lastBeatenStop, progress);
            if (progress < EndProgress)
                walker!.Walk(position, size, stride: progress * StepsPerStop);
            else
                walker!.Stand(position, size);
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        var land = Landscape.Of(country);
        land.DrawView(canvas, Bounds, HorizonY, LandmarkScale);
        // always the same seed, so that fields and plants stay where they are
        var random = new Random(4);
        DrawFields(canvas, land, random);
        DrawPlants(canvas, land, random);

        var shadow = Palette.Night.WithOpacity(.22f);
        var roadAhead = SKColors.White.WithOpacity(.28f);
        var roadTravelled = new SKColor(0xFFFFF0C8);
        DrawRoad(canvas, LastRank, 1.3f, shadow);
        DrawRoad(canvas, LastRank, 1, roadAhead);
        DrawRoad(canvas, reachedRank, 1, roadTravelled);
    }

    /// <summary>Draws fields, which get larger towards the viewer and so give the landscape its depth.</summary>
    static void DrawFields(SKCanvas canvas, Landscape land, Random random)
    {
        for (int i = 0; i < 8; i++)
        {
            var color = i % 2 == 0 ? land.Ground.Lighten(.18f) : land.GroundDeep;
            float x = random.Next(720);
            float y = HorizonY + 26 + i * i * 9;
            canvas.DrawOval(x, y, 150 + i * 30, 8 + i * 7, color.WithOpacity(.22f));
        }
    }

    /// <summary>Draws plants on both sides of the road.</summary>
    void DrawPlants(SKCanvas canvas, Landscape land, Random random)
    {
        const int PlantCount = 70;
        var plants = new List<(SKPoint Position, float Size)>();
        for (int i = 0; i < PlantCount; i++)
        {
            // from 0 at the horizon to 1 at the bottom
            float nearness = random.NextSingle();
            float x = random.NextSingle() * W;
            plants.Add((new SKPoint(x, HorizonY + 16 + nearness * 500), .42f + nearness * .9f));
        }

        var road = GetRoadPoints();
        // near plants are drawn over those behind them
        foreach (var (position, size) in plants.OrderBy(plant => plant.Position.Y))
        {
            if (Array.Exists(road, point => CoversRoad(position, size, point)))
                continue;
            canvas.DrawOval(position.X + 6 * size, position.Y + 1, 24 * size, 5 * size, Palette.Night.WithOpacity(.2f));
            using (canvas.Transform(position.X, position.Y, size))
                land.DrawPlant(canvas);
        }
    }

    /// <summary>Returns whether a plant would cover the road, or a team beside it, at a point of the road.</summary>
    static bool CoversRoad(SKPoint plant, float plantSize, SKPoint roadPoint)
    {
        bool isNearX = MathF.Abs(roadPoint.X - plant.X) < 42 + 40 * plantSize;
        bool isNearY = plant.Y > roadPoint.Y - 74 * plantSize && plant.Y < roadPoint.Y + 50 + 62 * plantSize;
        return isNearX && isNearY;
    }

    static SKPoint[] GetRoadPoints()
    {
        const int PointsPerStop = 4;
        var points = new List<SKPoint>();
        for (int stop = 0; stop < stopPositions.Length - 1; stop++)
        for (int i = 0; i < PointsPerStop; i++)
            points.Add(GetPointOnRoad(stop, (float)i / PointsPerStop));
        return [.. points];
    }

    /// <summary>Draws the road from the first team to another one. It gets narrower with distance.</summary>
    static void DrawRoad(SKCanvas canvas, int toRank, float scale, SKColor color)
    {
        const float FullWidth = 20;
        const int StepsPerStop = 12;
        // draw an opaque road into a transparent layer, because the road's pieces overlap
        using var layer = new SKPaint { Color = SKColors.White.WithAlpha(color.Alpha) };
        canvas.SaveLayer(layer);
        for (int stop = 0; stop < toRank - 1; stop++)
        for (int step = 0; step < StepsPerStop; step++)
        {
            float progress = (float)step / StepsPerStop;
            var start = GetPointOnRoad(stop, progress);
            var end = GetPointOnRoad(stop, (step + 1f) / StepsPerStop);
            float width = FullWidth * GetRoadSize(stop, progress) * scale;
            canvas.DrawLine(start.X, start.Y + RoadOffset, end.X, end.Y + RoadOffset, color.WithAlpha(255), width);
        }
        canvas.Restore();
    }

    /// <summary>Returns how large the road is on the way from a team to the next one.</summary>
    static float GetRoadSize(int stop, float progress)
    {
        float size = stopPositions[stop].Size;
        // the last team is larger than its distance suggests, but the road isn't
        bool isLastPart = stop == stopPositions.Length - 2;
        return isLastPart ? size : size + (stopPositions[stop + 1].Size - size) * progress;
    }

    /// <summary>Returns a point on the smooth curve through the positions of all teams.</summary>
    /// <param name="stop">The index of the team before the point.</param>
    /// <param name="progress">How far the point is from that team (0) to the next one (1).</param>
    static SKPoint GetPointOnRoad(int stop, float progress)
    {
        var before = GetPosition(stop - 1);
        var start = GetPosition(stop);
        var end = GetPosition(stop + 1);
        var after = GetPosition(stop + 2);
        return new(
            Interpolate(before.X, start.X, end.X, after.X, progress),
            Interpolate(before.Y, start.Y, end.Y, after.Y, progress)
        );

        static SKPoint GetPosition(int stop)
        {
            var (x, y, _) = stopPositions[Math.Clamp(stop, 0, stopPositions.Length - 1)];
            return new(x, y);
        }
    }

    /// <summary>
    /// Returns a value between <paramref name="start"/> and <paramref name="end"/> on a Catmull–Rom spline, which also
    /// passes through the values before and after them.
    /// </summary>
    static float Interpolate(float before, float start, float end, float after, float progress)
    {
        float linear = end - before;
        float quadratic = 2 * before - 5 * start + 4 * end - after;
        float cubic = 3 * start - before - 3 * end + after;
        return .5f
            * (
                2 * start + linear * progress + quadratic * progress * progress + cubic * progress * progress * progress
            );
    }
}

/// <summary>A player of the manager's team who walks along the road.</summary>
sealed class Walker(Shirt shirt) : Node
{
    const float Size = 82;

    // directions in degrees: 0 is towards the viewer, 90 to the right
    const float Right = 80;
    const float Away = 180;
    const float Left = 280;

    SKPoint position;
    float size;
    float facing = Away;
    float? stride;

    public void Stand(SKPoint position, float size) => Move(position, size, Away, stride: null);

    public void Walk(SKPoint position, float size, float stride) =>
        Move(position, size, position.X > this.position.X ? Right : Left, stride);

    void Move(SKPoint position, float size, float facing, float? stride)
    {
        Invalidate(Area);
        this.position = position;
        this.size = size;
        this.facing = facing;
        this.stride = stride;
        Invalidate(Area);
    }

    SKRect Area => Drawing.SquareAround(position.X, position.Y - 30, Size);

    protected override void Draw(SKCanvas canvas) =>
        GroundFigures.DrawBatsman(
            canvas,
            position.X,
            position.Y,
            Size * size,
            shirt.CreateAppearance(),
            facing,
            stride
        );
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
        this.size = IsNext ? size * 1.16f : size;
        this.reward = reward;
        Name = $"Team_{team.Rank}";
        Anchor = new(0, 0);
        Width = StopWidth;
        Height = StopHeight;
        IsCached = true;
        Bleed = Space.Large;
        float crestSize = 70 * this.size;
        crest = Add(
            new ClubCrest(team.ClubLogoUrl, crestSize)
            {
                Anchor = new(0, 0),
                Shift = new((StopWidth - crestSize) / 2, StopHeight / 2 - crestSize / 2 - 4),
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

    /// <summary>Makes the crest bounce, once a second.</summary>
    void AnimateCrest(float seconds)
    {
        const float BounceHeight = 5;
        time += seconds;
        crest.Offset = new(0, -BounceHeight * MathF.Abs(MathF.Sin(time * MathF.PI)));
    }

    protected override FocusOutline? FocusOutline => new(Bounds, W / 2);

    protected override void Draw(SKCanvas canvas)
    {
        float x = W / 2;
        float y = H / 2 - 4;
        if (Team.IsTeamLocked && reward > 0)
            DrawTrophy(canvas, x, y);
        else
            DrawMedal(canvas, x, y);
    }

    static void DrawTrophy(SKCanvas canvas, float x, float y)
    {
        var glow = Fill.Radial(
            Palette.GoldLight.WithOpacity(.95f),
            Palette.Gold.WithOpacity(.3f),
            Palette.Gold.WithOpacity(0)
        );
        canvas.DrawDisc(x, y, 92, glow);
        Trophy.Draw(canvas, x, y - 18, 124, "world_cup");
    }

    /// <summary>Draws the disc behind the crest, or with the number of a locked team.</summary>
    void DrawMedal(SKCanvas canvas, float x, float y)
    {
        float radius = Radius * size;
        float rimRadius = radius + 4;
        float faceRadius = radius - 1;
        var groundShadow = Palette.Night.WithOpacity(.35f);
        canvas.DrawOval(x, y + radius * .86f, radius * 1.1f, radius * .36f, groundShadow);
        if (IsNext)
            DrawGlow(canvas, x, y, radius * 1.9f);

        // the lower edge shows how thick the medal is
        canvas.DrawDisc(x, y + 4, rimRadius, Palette.Night.Mix(Palette.PanelLow, .4f));
        canvas.DrawDisc(x, y, rimRadius, GetRimFill());
        var faceFill = Team.IsTeamLocked
            ? Fill.Vertical(Palette.PanelTop, Palette.PanelLow)
            : Fill.Vertical(Palette.Dusk, Palette.Background);
        canvas.DrawDisc(x, y, faceRadius, faceFill);
        if (IsHovered)
            canvas.DrawDisc(x, y, faceRadius, SKColors.White.WithOpacity(.1f));
        if (Team.IsTeamLocked)
            canvas.DrawText($"{Team.Rank}", x, y, TextStyles.Figure.WithSize(32 * size).WithColor(Palette.Muted), .5f);
    }

    static void DrawGlow(SKCanvas canvas, float x, float y, float radius)
    {
        var glow = Fill.Radial(
            Palette.Lime.WithOpacity(.75f),
            Palette.Lime.WithOpacity(.2f),
            Palette.Lime.WithOpacity(0)
        );
        canvas.DrawDisc(x, y, radius, glow);
    }

    Fill GetRimFill()
    {
        if (Team.IsTeamLocked)
            return Palette.PanelLow;
        if (IsHighlighted || IsNext)
            return Fill.Vertical(Palette.LimeLight, Palette.LimeDeep);
        return Fill.Vertical(SKColors.White, Palette.Muted);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        float x = W / 2;
        float y = H / 2 - 4 + Radius * size + 8;
        bool isBeaten = !Team.IsTeamLocked && !IsNext;
        if (reward > 0 && Team.Stars == 0)
            DrawReward(canvas, x, y);
        else if (isBeaten)
            DrawStars(canvas, x, y);
    }

    void DrawReward(SKCanvas canvas, float x, float y)
    {
        var r = new SKRect(x - 42, y - 8, x + 42, y + 26);
        canvas.DrawBox(r, 17, Palette.Night.WithOpacity(.85f));
        canvas.DrawOutline(r, 17, Palette.Edge, 1.5f);
        Coins.DrawGlintcoin(canvas, r.Left + 20, r.MidY, 30);
        canvas.DrawText($"{reward}", r.Left + 38, r.MidY, TextStyles.SmallFigure.WithSize(23));
    }

    /// <summary>Draws three stars, and fills those that have been won.</summary>
    void DrawStars(SKCanvas canvas, float x, float y)
    {
        float starSize = StarSize * size;
        for (int i = 0; i < 3; i++)
        {
            float starX = x + (i - 1) * starSize;
            float starY = y + (i == 1 ? 6 : 1);
            WonStar.Draw(canvas, starX, starY, starSize * 1.15f, won: i < Team.Stars);
        }
    }
}
