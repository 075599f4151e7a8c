namespace Vantrel.Game;

/// <summary>
/// How much of the manager's attention a page needs. This decides which news can be shown over the page.
/// </summary>
public enum Attention
{
    /// <summary>The manager is between two activities. All waiting news can be shown.</summary>
    None,

    /// <summary>
    /// The manager has just come to the page, and hasn't started anything yet. A promotion, a cup or a new level can be
    /// celebrated.
    /// </summary>
    Little,

    /// <summary>
    /// The manager is doing something, and can only be interrupted by news that they have been waiting for, such as a
    /// result.
    /// </summary>
    Some,

    /// <summary>The manager is following something live, or is short of time, so nothing may cover the page.</summary>
    All,
}
