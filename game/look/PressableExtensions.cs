namespace Vantrel.Look;

public static class PressableExtensions
{
    /// <summary>Enables a button, or disables it and gives it a tip that explains why.</summary>
    public static void SetEnabled(this Pressable button, bool can, string whyNot)
    {
        (button.Enabled, button.Tip) = (can, can || whyNot == "" ? null : () => new Hint(whyNot));
        // unlike other buttons, a PressableArea doesn't look different by itself when it is disabled
        if (button is PressableArea) button.Alpha = can ? 1 : .5f;
    }
}
