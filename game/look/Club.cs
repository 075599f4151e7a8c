using System.Numerics;

namespace Vantrel.Look;

/// <summary>A club's shirt: how it is cut, its colour and its trim.</summary>
public sealed record Kit(JerseyPattern Pattern, SKColor Main, SKColor Trim)
{
    static readonly SKColor[] skins = [new(0xFFB97A52), new(0xFFF0B48C), new(0xFF8A5637)];

    /// <summary>The same shirt with its colours exchanged.</summary>
    public Kit Turned => new(Pattern, Trim, Main);

    /// <summary>Whether players in these shirts can be taken for one another from afar.</summary>
    public bool Resembles(Kit other) => Vector3.Distance(Seen(Main), Seen(other.Main)) < 100;

    static Vector3 Seen(SKColor color) => new(color.Red, color.Green, color.Blue);

    public void Draw(SKCanvas canvas, float x, float y, float size, string number = "") => Jersey.Draw(canvas, x, y, size, this, number);

    /// <summary>How the club's players look when they are seen from the side or from above.</summary>
    public PlayerLook Figure(int skin = 0) => new(Main, Trim, Main.Darker(.28f), skins[skin % skins.Length]);
}

/// <summary>A club's badge in a layout.</summary>
public sealed class CrestView(int crest, float size) : Node
{
    public int Crest { get; set { field = value; Invalidate(); } } = crest;

    protected override SKSize Measure(float available) => new(size, size);

    protected override void Draw(SKCanvas canvas) => Look.Crest.Draw(canvas, W / 2, H / 2, size, Crest);
}

/// <summary>A player's shirt in a layout.</summary>
public sealed class JerseyView(Kit kit, float size, string number = "") : Node
{
    public Kit Kit { get; set { field = value; Invalidate(); } } = kit;
    public string Number { get; set { field = value; Invalidate(); } } = number;

    /// <summary>The colour of the number, where the club has chosen one.</summary>
    public SKColor? Ink { get; set { field = value; Invalidate(); } }

    protected override SKSize Measure(float available) => new(size, size * .94f);

    protected override void Draw(SKCanvas canvas) => Jersey.Draw(canvas, W / 2, H / 2, size, Kit, Number, Ink);
}
