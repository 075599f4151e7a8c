namespace Vantrel.Game;

/// <summary>A page of the earlier generation: it takes the place of today's while the manager has chosen the classic pages.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ClassicAttribute : Attribute
{
    /// <summary>It stands in the frame, where today's may be a popup.</summary>
    public bool IsFramed { get; init; }
}
