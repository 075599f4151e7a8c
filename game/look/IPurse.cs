namespace Vantrel.Look;

/// <summary>Shows how much of a currency the manager has. Rewards fly to it, and it counts up as they arrive.</summary>
public interface IPurse
{
    double Value { get; }

    /// <summary>The point on the screen that rewards fly to.</summary>
    SKPoint CoinOnScreen { get; }

    /// <summary>Shows an amount immediately, and stops the counting animation, if there is one.</summary>
    void Show(double value);

    /// <summary>Counts from the shown amount to a new one.</summary>
    /// <param name="step">The amount to count by at a time, or 0 to count smoothly.</param>
    Tween CountTo(double value, float seconds = Purse.CountSeconds, double step = 0, float delay = 0);

    void OnCoinArrived();
}
