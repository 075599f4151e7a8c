namespace Vantrel.Game;

/// <summary>
/// A picture by its name, such as "logo_11", or by its address on a server. Until it has come, and when it can't be
/// had, something drawn stands in its place.
/// </summary>
public sealed class Picture : Node
{
    readonly float? size;
    Sprites.Sprite? drawing;
    SKImage? image;
    Routine? loading;

    /// <param name="size">Its height and width; without it the picture takes the room that it is given.</param>
    public Picture(string source = "", float? size = null) => (Source, this.size, Kept, Bleed) = (source, size, true, Space.Tiny);

    public string Source { get; set { if (field != value) { field = value; Load(); } } } = "";

    /// <summary>Under this name the picture is kept on the machine, and then no longer asked for.</summary>
    public string FileName { get; init; } = "";

    /// <summary>The sprite that stands in.</summary>
    public string Otherwise { get; init; } = "";

    protected override SKSize Measure(float available) => new(size ?? available, size ?? available);

    protected override void OnStart() => Load();

    protected override void OnDestroy() => image?.Dispose();

    void Load()
    {
        if (Screen == null) return;
        loading?.Stop();
        image?.Dispose();
        image = null;
        Invalidate();
        var game = GameManager.Of(this);
        drawing = Sprites.Find(game?.BuiltIn(Source) ?? Source);
        if (drawing != null) return;
        drawing = Sprites.Find(Otherwise);
        if (game != null && Source != "") loading = Run(() => Fetch(game));
    }

    async Task Fetch(GameManager game)
    {
        image = await game.downloadTexture(Source, FileName);
        if (image == null) return;
        (Alpha, Scale) = (0, .45f);
        this.FadeTo(1, .27f);
        this.ScaleTo(1.2f, .33f).Then(() => this.ScaleTo(1, .18f));
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        float side = Math.Min(W, H);
        var area = SKRect.Create((W - side) / 2, (H - side) / 2, side, side);
        if (image != null) canvas.DrawImage(image, Fitted(image), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        else if (drawing != null) drawing(canvas, area);
        else Panel.Paint(canvas, area, Tone.Well, side * .15f);
    }

    SKRect Fitted(SKImage image)
    {
        float scale = Math.Min(W / image.Width, H / image.Height), width = image.Width * scale, height = image.Height * scale;
        return SKRect.Create((W - width) / 2, (H - height) / 2, width, height);
    }
}
