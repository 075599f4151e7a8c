namespace Vantrel.Game;

/// <summary>
/// The way to a page or popup, with all that is given to it: <c>Game.Go(new ToPlayer(17))</c>. It stands beside the page's
/// controller, and <see cref="PageAttribute"/> above it says once what the page is.
/// </summary>
public abstract record Way
{
    /// <summary>The page that is left is gone for good: nothing leads back to it.</summary>
    public bool DontAddLastPageToStack { get; init; }

    /// <summary>Whether the classic page, where there is one, can do what this way asks for.</summary>
    protected internal virtual bool HasClassic => true;

    /// <summary>Where it leads this manager: some pages aren't for everybody, and some names mean several pages.</summary>
    protected internal virtual Way For(GameManager game) => this;
}

/// <summary>Leads to what has become of a match. Whoever looks at one after the other doesn't go back through all of them.</summary>
public interface IToResult
{
    /// <summary>The match's.</summary>
    int Id { get; }
}
