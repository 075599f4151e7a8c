namespace Vantrel.Game;

/// <summary>Shows crests that rush by, until they stop with the opponent's in the middle.</summary>
sealed class CrestReel : Node
{
    const float CrestGap = 196;
    const float Size = 150;
    const float CrestsPerSecond = 6.5f;

    /// <summary>The number of crests that are drawn at the same time.</summary>
    const int VisibleCrests = 6;

    /// <summary>Below this speed, in crests per second, the crests leave no trail.</summary>
    const float MinTrailSpeed = 2;

    /// <summary>The number of faint copies of a crest that form its trail, and the distance between them.</summary>
    const int Copies = 3;
    const int TrailGap = 20;

    /// <summary>The number of different crests. They go by too fast for anybody to notice the repeats.</summary>
    const int CrestCount = 16;

    /// <summary>The key of the opponent's crest among the cached <see cref="crests"/>.</summary>
    const int OpponentCrest = -1;

    /// <summary>The cached crests and their trails, by the number of the design.</summary>
    readonly Dictionary<int, (CachedDrawing Crest, CachedDrawing Trail)> crests = [];
    FrameCallback? rushing;

    /// <summary>The place on the reel that is in the middle. There is a crest at every whole number.</summary>
    float position;
    float speed = CrestsPerSecond;

    /// <summary>The place of the opponent's crest, where the reel stops. Null while it is unknown.</summary>
    int? lastPlace;
    string opponentLogo = "";

    public CrestReel()
    {
        Width = Screen.PageWidth;
        Height = 180;
        IgnoresInput = true;
    }

    protected override void OnStart() =>
        rushing = this.EachFrame(seconds => ScrollTo(position + speed * seconds), realTime: true);

    /// <param name="logo">The crest at which the reel stops.</param>
    public Tween StopAt(string logo, float seconds)
    {
        rushing?.Stop();
        opponentLogo = logo;
        float start = position;
        // the easing starts three times as fast as it moves on average, so the crests keep their speed at first
        float end = MathF.Ceiling(start + CrestsPerSecond * seconds / 3);
        lastPlace = (int)end;
        return this.Animate(
            "At",
            seconds,
            progress =>
            {
                speed = CrestsPerSecond * (1 - progress);
                ScrollTo(start + (end - start) * progress);
            },
            Ease.Out
        );
    }

    public event Action? CrestPassed;

    void ScrollTo(float newPosition)
    {
        if (MathF.Round(newPosition) != MathF.Round(position))
            CrestPassed?.Invoke();
        position = newPosition;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        int first = (int)MathF.Floor(position) - 2;
        float trailAlpha = (speed - MinTrailSpeed) / (CrestsPerSecond - MinTrailSpeed);
        bool hasTrail = trailAlpha > 0;
        for (int place = first; place < first + VisibleCrests; place++)
        {
            float distance = place - position;
            float x = W / 2 + distance * CrestGap;
            // crests are largest and brightest in the middle
            float alpha = Math.Max(0, 1 - MathF.Abs(distance) * .32f);
            float scale = .62f + .38f * alpha;
            var (crest, trail) = GetCrest(place);
            using (canvas.Transform(x, H / 2, scale))
            {
                if (hasTrail)
                    trail.Draw(canvas, alpha * trailAlpha, rough: true);
                crest.Draw(canvas, alpha, rough: hasTrail);
            }
        }
    }

    /// <summary>Returns the crest at a place on the reel, and its trail.</summary>
    (CachedDrawing Crest, CachedDrawing Trail) GetCrest(int place)
    {
        var opponentCrest = place == lastPlace ? Sprites.Find(opponentLogo) : null;
        int number = opponentCrest != null ? OpponentCrest : place % CrestCount * 7 % Crest.Count;
        if (crests.TryGetValue(number, out var cachedCrest))
            return cachedCrest;
        crests[number] = CreateCrest(canvas =>
        {
            if (opponentCrest != null)
                opponentCrest(canvas, Drawing.SquareAround(0, 0, Size / 2));
            else
                Crest.Draw(canvas, 0, 0, Size, number);
        });
        return crests[number];
    }

    static (CachedDrawing Crest, CachedDrawing Trail) CreateCrest(Action<SKCanvas> draw)
    {
        var area = Drawing.SquareAround(0, 0, Size * .6f);
        var trailArea = area with { Right = area.Right + Copies * TrailGap };
        var crest = new CachedDrawing(area, draw);
        var trail = new CachedDrawing(trailArea, canvas =>
        {
            for (int copy = Copies; copy > 0; copy--)
                using (canvas.Transform(copy * TrailGap, 0))
                    crest.Draw(canvas, .22f);
        });
        return (crest, trail);
    }

    protected override void OnDestroy()
    {
        foreach (var (crest, trail) in crests.Values)
        {
            crest.Dispose();
            trail.Dispose();
        }
    }
}
