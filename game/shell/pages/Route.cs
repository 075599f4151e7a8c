namespace Vantrel.Game;

/// <summary>
/// Leads to a page or popup, and holds its arguments: <c>Game.Go(new ToPlayer(17))</c>. Each page has its own subclass,
/// which is declared beside the page's controller and described by a <see cref="PageAttribute"/>.
/// </summary>
public abstract record Route
{
    /// <summary>
    /// Whether the page that the manager leaves is removed, so that the back button doesn't lead to it.
    /// </summary>
    public bool DontAddLastPageToStack { get; init; }

    /// <summary>
    /// Whether the classic version of the page, if there is one, supports the arguments of this route.
    /// </summary>
    protected internal virtual bool SupportsClassic => true;

    /// <summary>
    /// Returns the route that actually opens for this manager. Some pages aren't open to everybody, and one name can
    /// stand for several pages.
    /// </summary>
    protected internal virtual Route Resolve(GameManager game) => this;
}

/// <summary>
/// The route to the result of a match. If the manager opens several results in a row, only the last one stays in the
/// history.
/// </summary>
public interface IMatchResultRoute
{
    /// <summary>The match's ID.</summary>
    int Id { get; }
}
