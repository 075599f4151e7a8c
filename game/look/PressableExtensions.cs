namespace Vantrel.Look;

public static class PressableExtensions
{
    /// <summary>Enables a button, or disables it and gives it a hint that explains why.</summary>
    public static void SetEnabled(this Pressable button, bool can, string whyNot)
    {
        button.Enabled = can;
        button.Tip = can || whyNot == "" ? null : () => new Hint(whyNot);
        // a disabled PressableArea has to be dimmed here, because it doesn't change its own appearance as other buttons
        // do
        if (button is PressableArea)
            button.Alpha = can ? 1 : .5f;
    }
}
