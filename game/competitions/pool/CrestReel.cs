namespace Vantrel.Game;

/// <summary>Crests that rush by, and come to rest with the right one in the middle.</summary>
sealed class CrestReel : Node
{
    const float Apart = 196, Size = 150, ASecond = 6.5f;

    readonly Dictionary<int, Stamp> crests = [];
    Frames? rushing;
    float at, speed = ASecond;
    int goal = -1;
    string found = "";

    public CrestReel() => (Width, Height, Untouchable) = (Screen.PageWidth, 180, true);

    protected override void OnStart() => rushing = this.EachFrame(seconds => Show(at + speed * seconds), realTime: true);

    /// <param name="logo">The picture of the crest that stays.</param>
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
        for (int i = first; i < first + 6; i++)
        {
            float away = i - at, x = W / 2 + away * Apart, near = Math.Max(0, 1 - MathF.Abs(away) * .32f), size = Size * (.62f + .38f * near);
            // fast ones leave a trail
            for (int copy = speed > 2 ? 3 : 0; copy >= 0; copy--)
                using (canvas.At(x + copy * speed * 3, H / 2, size / Size)) CrestOf(i).Draw(canvas, near * (copy == 0 ? 1 : .22f), rough: speed > 2);
        }
    }

    /// <summary>That of the opponent who has been found has a number below all others.</summary>
    Stamp CrestOf(int place)
    {
        var crest = place == goal ? Sprites.Find(found) : null;
        int number = crest != null ? -1 : place * 7 % Crest.Count;
        if (crests.TryGetValue(number, out var known)) return known;
        return crests[number] = new(Drawing.Around(0, 0, Size * .6f), canvas =>
        {
            if (crest != null) crest(canvas, Drawing.Around(0, 0, Size / 2));
            else Crest.Draw(canvas, 0, 0, Size, number);
        });
    }

    protected override void OnDestroy()
    {
        foreach (var crest in crests.Values) crest.Dispose();
    }
}
