namespace Vantrel.Look;

/// <summary>Short text, such as "+37", that rises from the place where something was gained, and disappears.</summary>
public sealed class RisingText : Label
{
    const float FadeInSeconds = .16f;
    const float StaySeconds = .5f;
    const float FadeOutSeconds = .34f;

    public const float TotalSeconds = FadeInSeconds + StaySeconds + FadeOutSeconds;

    RisingText(string text, TextStyle style)
        : base(text, style.WithOutline(Palette.Night))
    {
        IgnoresInput = true;
        Shadow = true;
        Alpha = 0;
        Scale = .6f;
    }

    /// <summary>Shows a text over a node. It rises, fades, and is then destroyed.</summary>
    /// <param name="offset">Where the text starts, as an offset from the centre of <paramref name="place"/>.</param>
    public static void ShowAt(
        Node place,
        string text,
        SKColor color,
        float size = 45,
        SKPoint offset = default,
        float rise = 90
    )
    {
        var area = place.ScreenArea;
        var style = TextStyles.SmallScore.WithSize(size).WithColor(color);
        float width = Texts.MeasureWidth(text, style) + 8;
        float height = size * 1.2f;
        var label = new RisingText(text, style) { Width = width, Height = height };
        place.Screen!.TopLayer.Add(label);
        label.Offset = new(area.MidX + offset.X - width / 2, area.MidY + offset.Y - height / 2);
        label.RiseAndFade(rise);
    }

    void RiseAndFade(float rise)
    {
        this.FadeTo(1, FadeInSeconds);
        this.ScaleTo(1, FadeInSeconds, Ease.Back);
        this.MoveTo(Offset - new SKPoint(0, rise), TotalSeconds);
        this.Animate("Going", 1, 0, FadeOutSeconds, FadeOut, Ease.Linear, delay: FadeInSeconds + StaySeconds)
            .Then(Destroy);
    }

    void FadeOut(float visiblePart) => Alpha = Math.Min(Alpha, visiblePart);
}
