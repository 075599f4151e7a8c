namespace Vantrel.Look;

public static class Offering
{
    /// <summary>Enables a button, or disables it and gives it a tip that tells why.</summary>
    public static void Offer(this Pressable button, bool can, string whyNot)
    {
        (button.Enabled, button.Tip) = (can, can || whyNot == "" ? null : () => new Hint(whyNot));
        // buttons show by themselves that they are disabled
        if (button is Touchable) button.Alpha = can ? 1 : .5f;
    }
}
