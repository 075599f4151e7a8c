namespace Vantrel.Look;

/// <summary>A few large letters that burst in over a picture, stay a moment and are gone.</summary>
public sealed class Shout : Node
{
    const float In = .35f, Stay = .75f, Out = .25f;

    Shout(string text, SKColor color)
    {
        (Anchor, Width, Height, Untouchable, Alpha, Scale) = (new(.5f, .42f), Screen.PageWidth, 150, true, 0, 1.8f);
        Add(new ShinyText(text, Letter.Shout, Fill.Down(color.Lighter(.7f), color.Lighter(.15f), color.Darker(.1f)), color.Darker(.7f)));
    }

    /// <summary>Ends when it is gone.</summary>
    public static Tween Over(Node place, string text, SKColor color)
    {
        var shout = place.Add(new Shout(text, color));
        shout.FadeTo(1, In);
        shout.ScaleTo(1, In, Ease.Back).Then(() => shout.ScaleTo(1.06f, Stay));
        return place.Change("Shout", In + Stay + Out, 0, In + Stay + Out, left => shout.Alpha = Math.Min(shout.Alpha, left / Out), Ease.Linear).Then(shout.Destroy);
    }
}
