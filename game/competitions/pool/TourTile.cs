namespace Vantrel.Game;

/// <summary>A button that leads to the world tour, with a picture of one of its countries.</summary>
public sealed class TourTile : Pressable
{
    public TourTile()
    {
        Width = 236;
        IsCached = true;
        Bleed = Space.Shadow;
    }

    protected override FocusOutline? FocusOutline => new(Bounds, Space.Corner);

    protected override void Draw(SKCanvas canvas)
    {
        Panel.Paint(canvas, Bounds, Tone.Normal, background: DrawCountry);
        canvas.DrawText("World tour", W / 2, H - 26, TextStyles.Heading, .5f, shadow: true);
    }

    /// <summary>Draws the first country of the tour, with a shade behind the text at the bottom.</summary>
    void DrawCountry(SKCanvas canvas, SKRect r)
    {
        const float LandmarkScale = .86f;
        float horizonY = r.Height * .66f;
        Landscape.Of("India").DrawView(canvas, r, horizonY, LandmarkScale);
        var textShade = Fill.Vertical(SKColors.Transparent, SKColors.Transparent, Palette.Night.WithOpacity(.7f));
        canvas.DrawBox(r, 0, textShade);
        if (IsHovered || IsPressed)
            canvas.DrawBox(r, 0, SKColors.White.WithOpacity(.1f));
    }
}
