namespace Vantrel.Look;

/// <summary>A display of how much the manager has of a currency. Rewards fly to it, and it counts them.</summary>
public interface IPurse
{
    double Value { get; }

    /// <summary>The point on the screen to which rewards fly.</summary>
    SKPoint CoinOnScreen { get; }

    /// <summary>Shows an amount at once, and stops counting.</summary>
    void Show(double value);

    /// <summary>Counts from the shown amount to another one.</summary>
    /// <param name="step">The difference between two amounts that are shown while counting, or 0 to count smoothly.</param>
    Tween CountTo(double value, float seconds = Purse.CountSeconds, double step = 0, float delay = 0);

    /// <summary>Called when a coin has arrived.</summary>
    void OnCoinArrived();
}
