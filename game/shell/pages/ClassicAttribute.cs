namespace Vantrel.Game;

/// <summary>
/// Marks the controller of a page's classic version, which replaces the modern one if the manager has chosen the
/// classic pages.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ClassicAttribute() : Attribute
{
    /// <param name="place">The placement of the classic page, if it differs from that of the modern one.</param>
    public ClassicAttribute(PagePlacement place)
        : this() => Placement = place;

    public PagePlacement? Placement { get; }
}
