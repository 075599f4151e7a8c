namespace Vantrel.Look;

/// <summary>A short text, such as "+37", that rises from the place where something has been gained, and disappears.</summary>
public sealed class RisingText : Label
{
    const float FadeInSeconds = .16f, StaySeconds = .5f, FadeOutSeconds = .34f;

    /// <summary>The duration of the animation in seconds.</summary>
    public const float TotalSeconds = FadeInSeconds + StaySeconds + FadeOutSeconds;

    RisingText(string text, TextStyle style) : base(text, style.Outlined(Palette.Night)) => (IgnoresInput, Shadow, Alpha, Scale) = (true, true, 0, .6f);

    /// <param name="aside">The offset from the centre of <paramref name="place"/> at which the text starts.</param>
    public static void ShowAt(Node place, string text, SKColor color, float size = 45, SKPoint aside = default, float high = 90)
    {
        var (above, at) = (place.Screen!.TopLayer, place.ScreenArea);
        var style = TextStyles.SmallScore.Sized(size).In(color);
        var word = new RisingText(text, style) { Width = Texts.Width(text, style) + 8, Height = size * 1.2f };
        above.Add(word).Offset = new(at.MidX + aside.X - word.Width.Value / 2, at.MidY + aside.Y - word.Height.Value / 2);
        word.FadeTo(1, FadeInSeconds);
        word.ScaleTo(1, FadeInSeconds, Ease.Back);
        word.MoveTo(word.Offset - new SKPoint(0, high), TotalSeconds);
        word.Animate("Going", 1, 0, FadeOutSeconds, left => word.Alpha = Math.Min(word.Alpha, left), Ease.Linear, FadeInSeconds + StaySeconds)
            .Then(word.Destroy);
    }
}
