namespace Vantrel.Game;

/// <summary>Shows crests that rush by, until they stop with the opponent's in the middle.</summary>
sealed class CrestReel : Node
{
    const float CrestGap = 196;
    const float Size = 150;
    const float CrestsPerSecond = 6.5f;

    /// <summary>Below this speed, in crests per second, the crests leave no trail.</summary>
    const float MinTrailSpeed = 2;

    /// <summary>The number of faint copies of a crest that form its trail, and the distance between them.</summary>
    const int Copies = 3;
    const int TrailGap = 20;

    /// <summary>The number of different crests. They go by too fast for anybody to notice the repeats.</summary>
    const int CrestCount = 16;

    readonly Dictionary<int, (CachedDrawing Crest, CachedDrawing Trail)> crests = [];
    FrameCallback? rushing;
    float position;
    float speed = CrestsPerSecond;
    int lastCrest = -1;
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
        float from = position;
        lastCrest = (int)MathF.Ceiling(from + CrestsPerSecond * seconds / 3);
        return this.Animate(
            "At",
            seconds,
            part =>
            {
                speed = CrestsPerSecond * (1 - part);
                ScrollTo(from + (lastCrest - from) * part);
            },
            Ease.Out
        );
    }

    public event Action? CrestPassed;

    void ScrollTo(float to)
    {
        if (MathF.Round(to) != MathF.Round(position))
            CrestPassed?.Invoke();
        position = to;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        int first = (int)MathF.Floor(position) - 2;
        float trailing = (speed - MinTrailSpeed) / (CrestsPerSecond - MinTrailSpeed);
        for (int i = first; i < first + 6; i++)
        {
            float away = i - position;
            float x = W / 2 + away * CrestGap;
            float near = Math.Max(0, 1 - MathF.Abs(away) * .32f);
            float size = Size * (.62f + .38f * near);
            var (crest, trail) = CrestOf(i);
            using (canvas.Transform(x, H / 2, size / Size))
            {
                if (trailing > 0)
                    trail.Draw(canvas, near * trailing, rough: true);
                crest.Draw(canvas, near, rough: trailing > 0);
            }
        }
    }

    /// <summary>
    /// Returns the crest at a place on the reel, and its trail. Both are cached by the number of the design, or by -1
    /// for the opponent's crest.
    /// </summary>
    (CachedDrawing Crest, CachedDrawing Trail) CrestOf(int place)
    {
        var own = place == lastCrest ? Sprites.Find(opponentLogo) : null;
        int number = own != null ? -1 : place % CrestCount * 7 % Crest.Count;
        if (crests.TryGetValue(number, out var known))
            return known;
        var area = Drawing.SquareAround(0, 0, Size * .6f);
        var crest = new CachedDrawing(area, canvas =>
        {
            if (own != null)
                own(canvas, Drawing.SquareAround(0, 0, Size / 2));
            else
                Crest.Draw(canvas, 0, 0, Size, number);
        });
        return crests[number] = (crest, new(area with { Right = area.Right + Copies * TrailGap }, canvas =>
            {
                for (int copy = Copies; copy > 0; copy--)
                    using (canvas.Transform(copy * TrailGap, 0))
                        crest.Draw(canvas, .22f);
            }));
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
