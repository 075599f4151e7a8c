namespace Vantrel.Look;

/// <summary>Where the manager sees how much he has of a currency. Rewards fly there, and it counts them.</summary>
public interface IPurse
{
    double Value { get; }

    /// <summary>Where rewards fly to.</summary>
    SKPoint CoinOnScreen { get; }

    /// <summary>Shows an amount at once, whatever it was counting to.</summary>
    void Show(double value);

    /// <summary>Goes on from the shown amount to another.</summary>
    /// <param name="step">How much each new figure is apart from the last; 0: it goes smoothly.</param>
    Tween CountTo(double value, float seconds = Purse.Counting, double step = 0, float delay = 0);

    /// <summary>A coin has arrived.</summary>
    void Greet();
}
