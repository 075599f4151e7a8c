namespace Vantrel.Look;

/// <summary>Short text, such as "+37", that rises from the place where something was gained, and disappears.</summary>
public sealed class RisingText : Label
{
    const float FadeInSeconds = .16f;
    const float StaySeconds = .5f;
    const float FadeOutSeconds = .34f;

    public const float TotalSeconds = FadeInSeconds + StaySeconds + FadeOutSeconds;

    RisingText(string text, TextStyle style)
        : base(text, style.Outlined(Palette.Night))
    {
        IgnoresInput = true;
        Shadow = true;
        Alpha = 0;
        Scale = .6f;
    }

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
        var above = place.Screen!.TopLayer;
        var at = place.ScreenArea;
        var style = TextStyles.SmallScore.Sized(size).In(color);
        var word = new RisingText(text, style) { Width = Texts.Width(text, style) + 8, Height = size * 1.2f };
        above.Add(word).Offset = new(
            at.MidX + offset.X - word.Width.Value / 2,
            at.MidY + offset.Y - word.Height.Value / 2
        );
        word.FadeTo(1, FadeInSeconds);
        word.ScaleTo(1, FadeInSeconds, Ease.Back);
        word.MoveTo(word.Offset - new SKPoint(0, rise), TotalSeconds);
        word.Animate(
                "Going",
                1,
                0,
                FadeOutSeconds,
                left => word.Alpha = Math.Min(word.Alpha, left),
                Ease.Linear,
                FadeInSeconds + StaySeconds
            )
            .Then(word.Destroy);
    }
}
