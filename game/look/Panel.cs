namespace Vantrel.Look;

public enum Tone { Normal, Well, Lit, Gold, Match }

/// <summary>A panel: a column of parts on a lighter ground with a soft top light.</summary>
public class Panel : Column
{
    public Panel()
    {
        (Padding, Gap) = (Space.Medium + 4, Space.Small);
        (Kept, Bleed, Solid) = (true, Space.Shadow, true);
    }

    public Tone Tone { get; set { field = value; Invalidate(); } }
    public float Corner { get; init; } = Space.Corner;

    /// <summary>A picture on the panel's ground, under its parts.</summary>
    public Action<SKCanvas, SKRect>? Scene { get; init; }

    protected override void Draw(SKCanvas canvas) => Paint(canvas, Box, Tone, Corner, Scene);

    public static void Paint(SKCanvas canvas, SKRect r, Tone tone, float corner = Space.Corner, Action<SKCanvas, SKRect>? scene = null)
    {
        if (tone == Tone.Well)
        {
            canvas.Box(r, corner, Palette.Well);
            canvas.Outline(r, corner, Palette.Edge.Faint(.08f), 1.5f);
            return;
        }
        canvas.Shadow(r, corner, Palette.Night.Faint(.55f), 26, 8);
        canvas.Save();
        canvas.ClipRoundRect(new SKRoundRect(r, corner), antialias: true);
        canvas.Box(r, 0, tone switch
        {
            Tone.Lit => Fill.Slant(Palette.Blue.Mix(Palette.RaisedTop, .25f), Palette.RaisedLow, Palette.PanelTop),
            Tone.Gold => Fill.Slant(Palette.Gold, Palette.GoldDeep, Palette.Bronze, Palette.Bronze.Darker(.45f)),
            Tone.Match => Fill.Slant(new SKColor(0xFF14A66B), new SKColor(0xFF0C6C66), new SKColor(0xFF0B3E63)),
            _ => Fill.Down(Palette.PanelTop, Palette.PanelLow),
        });
        if (tone == Tone.Match) Pitch(canvas, r);
        scene?.Invoke(canvas, r);
        canvas.Restore();
        if (tone == Tone.Lit) canvas.Outline(r, corner, Palette.Lime, 3);
        else canvas.Outline(r, corner, Fill.Down(SKColors.White.Faint(.3f), SKColors.White.Faint(.07f)), 2);
    }

    /// <summary>Faint lines of a ground, and light that falls on it.</summary>
    static void Pitch(SKCanvas canvas, SKRect r)
    {
        var line = SKColors.White.Faint(.14f);
        canvas.Circle(r.MidX, r.Bottom + 60, 250, line, 3);
        canvas.Circle(r.MidX, r.Bottom + 120, 460, line, 3);
        canvas.Shape("M120,-10 L300,-10 L470,420 L250,420 Z", SKColors.White.Faint(.06f));
        canvas.Shape("M560,-10 L680,-10 L420,420 L230,420 Z", SKColors.White.Faint(.05f));
    }
}

/// <summary>A panel with the club's ground in it: a place for what happens there.</summary>
public sealed class GroundPanel : Panel
{
    public bool Floodlit { get; init; } = true;

    /// <summary>Which part of the picture is seen: 0 the sky, 1 the pitch.</summary>
    public float View { get; init; } = .38f;

    /// <summary>How dark the left side is, where words stand.</summary>
    public float Shade { get; init; }

    protected override void Draw(SKCanvas canvas) => Paint(canvas, Box, Tone, Corner, (_, r) =>
    {
        float height = W * Screen.PageHeight / Screen.PageWidth;
        Stadium.Draw(canvas, new SKRect(0, 0, W, height).Moved(0, (H - height) * View), Floodlit);
        canvas.Box(r, 0, Fill.Down(Palette.Night.Faint(.1f), Palette.Night.Faint(.5f)));
        if (Shade > 0) canvas.Box(r, 0, Fill.Across(Palette.Night.Faint(Shade), Palette.Night.Faint(Shade * .8f), Palette.Night.Faint(Shade * .2f)));
        Scene?.Invoke(canvas, r);
    });
}
