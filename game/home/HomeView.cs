namespace Vantrel.Game;

/// <summary>
/// The base class for all layouts of the home page. Its abstract members are the controls that new managers are guided
/// to.
/// </summary>
public abstract class HomeView : LoadedView
{
    public readonly CupTiles Cups = new();

    /// <summary>The control that leads most directly to a match.</summary>
    public abstract Node PlayNow { get; }

    /// <summary>The control that leads to the manager's goals.</summary>
    public abstract Node Goals { get; }

    public abstract Node JoinLeague { get; }

    /// <summary>Opens the limited-time offers.</summary>
    public abstract PressableArea Offer { get; }

    /// <summary>Returns the control that leads to the gym. If it is in a menu, opens the menu.</summary>
    public abstract Node ShowGym();

    /// <summary>
    /// Whether one of the club's matches is about to start, or a league match is about to end. If so, other news waits.
    /// </summary>
    public abstract bool IsMatchUrgent { get; }
}
