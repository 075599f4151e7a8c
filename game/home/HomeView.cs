namespace Vantrel.Game;

/// <summary>The base class for all layouts of the home page, with the parts to which new managers are guided.</summary>
public abstract class HomeView : LoadedView
{
    public readonly CupTiles Cups = new();

    /// <summary>The part that leads to a match most directly.</summary>
    public abstract Node PlayNow { get; }

    /// <summary>The part that leads to the manager's goals.</summary>
    public abstract Node Goals { get; }

    public abstract Node JoinLeague { get; }

    /// <summary>Opens the limited-time offers.</summary>
    public abstract PressableArea Offer { get; }

    /// <summary>Returns the part that leads to the gym. If it is in a menu, the menu opens.</summary>
    public abstract Node ShowGym();

    /// <summary>Whether a match of the club is about to begin, or a league match to end. Other news waits in that case.</summary>
    public abstract bool IsMatchOn { get; }
}
