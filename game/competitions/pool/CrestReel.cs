namespace Vantrel.Game;

/// <summary>Crests that rush by, and come to rest with the opponent's in the middle.</summary>
sealed class CrestReel : Node
{
    const float Apart = 196, Size = 150, ASecond = 6.5f;

    /// <summary>The speed, in crests a second, below which they leave no trail.</summary>
    const float Fast = 2;

    /// <summary>The number of faint copies in a trail, and the distance from each to the next.</summary>
    const int Copies = 3, Behind = 20;

    /// <summary>The number of different crests, which repeat unnoticed, so that each is only drawn once.</summary>
    const int Different = 16;

    readonly Dictionary<int, (Stamp Crest, Stamp Trail)> crests = [];
    Frames? rushing;
    float at, speed = ASecond;
    int goal = -1;
    string found = "";

    public CrestReel() => (Width, Height, Untouchable) = (Screen.PageWidth, 180, true);

    protected override void OnStart() => rushing = this.EachFrame(seconds => Show(at + speed * seconds), realTime: true);

    /// <param name="logo">The crest at which the reel stops.</param>
    public Tween Stop(string logo, float seconds)
    {
        rushing?.Stop();
        found = logo;
        float from = at;
        goal = (int)MathF.Ceiling(from + ASecond * seconds / 3);
        return this.Animate("At", seconds, part =>
        {
            speed = ASecond * (1 - part);
            Show(from + (goal - from) * part);
        }, Ease.Out);
    }

    public event Action? Passed;

    void Show(float to)
    {
        if (MathF.Round(to) != MathF.Round(at)) Passed?.Invoke();
        at = to;
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        int first = (int)MathF.Floor(at) - 2;
        float trailing = (speed - Fast) / (ASecond - Fast);
        for (int i = first; i < first + 6; i++)
        {
            float away = i - at, x = W / 2 + away * Apart, near = Math.Max(0, 1 - MathF.Abs(away) * .32f), size = Size * (.62f + .38f * near);
            var (crest, trail) = CrestOf(i);
            using (canvas.At(x, H / 2, size / Size))
            {
                if (trailing > 0) trail.Draw(canvas, near * trailing, rough: true);
                crest.Draw(canvas, near, rough: trailing > 0);
            }
        }
    }

    /// <summary>Returns a crest and its trail. The opponent's are cached under -1, all others under their number.</summary>
    (Stamp Crest, Stamp Trail) CrestOf(int place)
    {
        var own = place == goal ? Sprites.Find(found) : null;
        int number = own != null ? -1 : place % Different * 7 % Crest.Count;
        if (crests.TryGetValue(number, out var known)) return known;
        var area = Drawing.Around(0, 0, Size * .6f);
        var crest = new Stamp(area, canvas =>
        {
            if (own != null) own(canvas, Drawing.Around(0, 0, Size / 2));
            else Crest.Draw(canvas, 0, 0, Size, number);
        });
        return crests[number] = (crest, new(area with { Right = area.Right + Copies * Behind }, canvas =>
        {
            for (int copy = Copies; copy > 0; copy--)
                using (canvas.At(copy * Behind, 0)) crest.Draw(canvas, .22f);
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
