namespace Vantrel.Look;

/// <summary>
/// A few words in large letters that burst onto a picture. They disappear after a moment, or when new ones replace
/// them.
/// </summary>
public sealed class BurstText : Node
{
    const float FadeInSeconds = .35f;
    const float StaySeconds = .75f;
    const float FadeOutSeconds = .25f;

    BurstText(string text, SKColor color, float size)
    {
        Anchor = new(.5f, .42f);
        Width = Screen.PageWidth;
        Height = size * 1.34f;
        IgnoresInput = true;
        Alpha = 0;
        Scale = 1.8f;
        Add(
            new ShinyText(
                text,
                TextStyles.Huge.Sized(size),
                Fill.Vertical(color.Lighter(.7f), color.Lighter(.15f), color.Darker(.1f)),
                color.Darker(.7f)
            )
        );
    }

    /// <returns>A tween that ends when the text has disappeared.</returns>
    public static Tween ShowOver(Node place, string text, SKColor color, float size = 112)
    {
        foreach (var before in place.Children.OfType<BurstText>().ToArray())
            before.Destroy();
        var shout = place.Add(new BurstText(text, color, size));
        shout.FadeTo(1, FadeInSeconds);
        shout.ScaleTo(1, FadeInSeconds, Ease.Back).Then(() => shout.ScaleTo(1.06f, StaySeconds));
        return shout
            .Animate(
                "Shout",
                FadeInSeconds + StaySeconds + FadeOutSeconds,
                0,
                FadeInSeconds + StaySeconds + FadeOutSeconds,
                left => shout.Alpha = Math.Min(shout.Alpha, left / FadeOutSeconds),
                Ease.Linear
            )
            .Then(shout.Destroy);
    }
}
