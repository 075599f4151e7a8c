namespace Vantrel.Look;

/// <summary>
/// A cricket ground at night, as the background for special moments, such as the opening of a kit. It can be lit in
/// different colours.
/// </summary>
public sealed class NightBackground : WideBackground
{
    /// <summary>The height of the part of the sky that is cut off at the top, in units.</summary>
    const float CroppedSky = 150;

    public NightBackground() => BlocksPointer = true;

    /// <summary>The colours of the light and its rays. If they are null, the ground is dark.</summary>
    public (SKColor Bright, SKColor Deep)? Light
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    }

    /// <summary>The distance of the light from the top, in units. At 0 there is no light.</summary>
    public float LightY
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Redraw();
            }
        }
    } = 330;

    /// <summary>Draws the ground on the page, or the stands beside it, and then the darkness and the light.</summary>
    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        bool isPage = area.Left == 0;
        bool isLeftOfPage = area.Left < 0;
        var groundArea = area.Moved(0, -CroppedSky);
        if (isPage)
            Arena.Draw(canvas, groundArea, floodlit: true);
        else
            SideStands.Draw(canvas, groundArea, mirrored: isLeftOfPage);

        var darkness = Fill.Vertical(Palette.Background.WithOpacity(0), Palette.Background, Palette.Night);
        canvas.DrawBox(area with { Top = 420 }, darkness);
        if (Light is not { } light)
            canvas.DrawBox(area, Palette.Night.WithOpacity(.5f));
        else if (LightY > 0)
            PaintLight(canvas, W / 2, LightY, light);
    }

    /// <summary>Draws only the light and its rays.</summary>
    public static void PaintLight(SKCanvas canvas, float x, float y, (SKColor Bright, SKColor Deep) light)
    {
        Rays.Paint(canvas, x, y, length: 700, light.Deep, strength: .2f, count: 16, halfWidth: .086f);
        canvas.DrawDisc(
            x,
            y,
            300,
            Fill.Radial(light.Bright.WithOpacity(.6f), light.Deep.WithOpacity(.2f), light.Deep.WithOpacity(0))
        );
    }
}
