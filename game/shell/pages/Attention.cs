namespace Vantrel.Game;

/// <summary>How much of the manager's attention a page needs, and so what may be told over it.</summary>
public enum Attention
{
    /// <summary>He is between two things: all that waits for him can be told.</summary>
    None,

    /// <summary>He has just come, and hasn't begun yet: a promotion, a cup or a new level can be celebrated.</summary>
    Little,

    /// <summary>He is about something, and wants to hear only what he has waited for, such as a result.</summary>
    Some,

    /// <summary>Something is live, or its time runs out: nothing may lie over it.</summary>
    All,
}
