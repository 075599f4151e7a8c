namespace Vantrel.Game;

/// <summary>What every home has, however it looks: new managers are led to it.</summary>
public abstract class HomeView : LoadedView
{
    public readonly CupTiles Cups = new();

    /// <summary>The shortest way to a match.</summary>
    public abstract Node PlayNow { get; }

    /// <summary>What the manager is asked to do.</summary>
    public abstract Node Goals { get; }

    public abstract Node JoinLeague { get; }

    /// <summary>Leads to what is sold for a while.</summary>
    public abstract Touchable Offer { get; }

    /// <summary>The way to the gym. A menu that has it opens.</summary>
    public abstract Node ShowGym();

    /// <summary>A match of the club begins or ends any moment: what comes of it is told first.</summary>
    public abstract bool IsMatchOn { get; }
}
