namespace Vantrel.Game;

/// <summary>
/// A country's flag on the scout's globe: highlighted if selected, and grey if the scout can't go there yet.
/// </summary>
sealed class CountryFlag : Pressable
{
    public const float FlagWidth = 66;
    public const float FlagHeight = 74;

    static readonly SKColor lockedColor = Rgb.Of(0x56618A);

    public CountryFlag(YouthScoutCountry country)
    {
        Country = country;
        Name = country.Name;
        IsCached = true;
        Bleed = Space.Medium;
        Pivot = new(.5f, 1);
        // the size is fixed, because the cached picture is reused while the globe turns and scales it
        Width = FlagWidth;
        Height = FlagHeight;
    }

    public YouthScoutCountry Country { get; }

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    protected override FocusOutline? FocusOutline => new(SKRect.Create(0, 0, W, 48), 10);

    protected override void Draw(SKCanvas canvas)
    {
        var edgeColor = GetEdgeColor();
        DrawPole(canvas, edgeColor);
        DrawCloth(canvas, SKRect.Create(3, 2, W - 6, 44), edgeColor);
        if (Country.HasScout)
            DrawScoutBadge(canvas, W - 3, 4);
    }

    /// <summary>Draws the lower part of the pole, and its shadow on the globe.</summary>
    void DrawPole(SKCanvas canvas, SKColor color)
    {
        const float VisibleHeight = 28;
        canvas.DrawBlurredOval(W / 2, H, 11, 4, Palette.Night.WithOpacity(.8f), 3);
        canvas.DrawLine(W / 2, H - VisibleHeight, W / 2, H - 1, color, 5);
    }

    static void DrawScoutBadge(SKCanvas canvas, float x, float y)
    {
        canvas.DrawDisc(x, y, 15, Palette.Night);
        canvas.DrawIcon(Icon.Binoculars, x, y, 21, Palette.Gold);
    }

    SKColor GetEdgeColor()
    {
        if (IsSelected)
            return Palette.Lime;
        return Country.HasScout ? Palette.Gold : SKColors.White;
    }

    void DrawCloth(SKCanvas canvas, SKRect cloth, SKColor edgeColor)
    {
        const float Corner = 7;
        const float EdgeWidth = 3;
        if (IsSelected)
            canvas.DrawShadow(cloth, Corner + 2, Palette.Lime.WithOpacity(.9f), 18);
        canvas.DrawBox(cloth.Grown(EdgeWidth), Corner + EdgeWidth, edgeColor);
        if (Country.IsUnlocked)
        {
            // the flag is slightly larger than the cloth, so that it fills the corners
            using var inside = canvas.ClipTo(cloth, Corner);
            Flag.Draw(canvas, cloth.Left - 3, cloth.Top - 1, cloth.Width + 6, Country.Name);
        }
        else
        {
            canvas.DrawBox(cloth, Corner, lockedColor);
            canvas.DrawIcon(Icon.Lock, cloth.MidX, cloth.MidY, 26, SKColors.White.WithOpacity(.8f));
        }
    }
}
