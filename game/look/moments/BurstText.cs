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
    const float TotalSeconds = FadeInSeconds + StaySeconds + FadeOutSeconds;

    BurstText(string text, SKColor color, float size)
    {
        Anchor = new(.5f, .42f);
        Width = Screen.PageWidth;
        Height = size * 1.34f;
        IgnoresInput = true;
        Alpha = 0;
        Scale = 1.8f;
        var fill = Fill.Vertical(color.Lighten(.7f), color.Lighten(.15f), color.Darken(.1f));
        Add(new ShinyText(text, TextStyles.Huge.WithSize(size), fill, color.Darken(.7f)));
    }

    /// <summary>Shows the words over a node, in place of any earlier ones.</summary>
    /// <returns>A tween that ends when the text has disappeared.</returns>
    public static Tween ShowOver(Node place, string text, SKColor color, float size = 112)
    {
        foreach (var previous in place.Children.OfType<BurstText>().ToArray())
            previous.Destroy();
        var burst = place.Add(new BurstText(text, color, size));
        burst.FadeTo(1, FadeInSeconds);
        burst.ScaleTo(1, FadeInSeconds, Ease.Back).Then(() => burst.ScaleTo(1.06f, StaySeconds));
        return burst.Animate("Shout", TotalSeconds, 0, TotalSeconds, burst.FadeOut, Ease.Linear).Then(burst.Destroy);
    }

    /// <summary>Makes the text more transparent at the end of the animation.</summary>
    void FadeOut(float secondsLeft) => Alpha = Math.Min(Alpha, secondsLeft / FadeOutSeconds);
}
