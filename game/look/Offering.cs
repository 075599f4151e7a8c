namespace Vantrel.Look;

public static class Offering
{
    /// <summary>What can't be done now looks so, and tells why when it is pressed or the mouse rests there.</summary>
    public static void Offer(this Pressable button, bool can, string whyNot)
    {
        (button.Enabled, button.Tip) = (can, can || whyNot == "" ? null : () => new Hint(whyNot));
        // a button has a look of its own for that
        if (button is Touchable) button.Alpha = can ? 1 : .5f;
    }
}
