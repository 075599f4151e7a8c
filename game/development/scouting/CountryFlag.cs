namespace Vantrel.Game;

/// <summary>
/// A country's flag on the scout's globe: highlighted if selected, and grey if the scout can't go there yet.
/// </summary>
sealed class CountryFlag : Pressable
{
    public const float FlagWidth = 66;
    public const float FlagHeight = 74;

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
        canvas.DrawBlurredOval(W / 2, H, 11, 4, Palette.Night.WithOpacity(.8f), 3);
        canvas.DrawLine(W / 2, H - 28, W / 2, H - 1, edgeColor, 5);
        DrawCloth(canvas, SKRect.Create(3, 2, W - 6, 44), edgeColor);
        if (Country.HasScout)
        {
            canvas.DrawDisc(W - 3, 4, 15, Palette.Night);
            canvas.DrawIcon(Icon.Binoculars, W - 3, 4, 21, Palette.Gold);
        }
    }

    SKColor GetEdgeColor()
    {
        if (IsSelected)
            return Palette.Lime;
        return Country.HasScout ? Palette.Gold : SKColors.White;
    }

    void DrawCloth(SKCanvas canvas, SKRect cloth, SKColor edgeColor)
    {
        if (IsSelected)
            canvas.DrawShadow(cloth, 9, Palette.Lime.WithOpacity(.9f), 18);
        canvas.DrawBox(cloth.Grown(3), 10, edgeColor);
        if (Country.IsUnlocked)
        {
            using var inside = canvas.ClipTo(cloth, 7);
            Flag.Draw(canvas, cloth.Left - 3, cloth.Top - 1, cloth.Width + 6, Country.Name);
        }
        else
        {
            canvas.DrawBox(cloth, 7, Rgb.Of(0x56618A));
            canvas.DrawIcon(Icon.Lock, cloth.MidX, cloth.MidY, 26, SKColors.White.WithOpacity(.8f));
        }
    }
}
