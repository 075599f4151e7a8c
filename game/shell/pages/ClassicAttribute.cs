namespace Vantrel.Game;

/// <summary>
/// Marks the controller of the old version of a page. It replaces the new version if the manager has chosen the classic pages.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ClassicAttribute() : Attribute
{
    /// <param name="place">The placement of the classic page, if it differs from that of the modern one.</param>
    public ClassicAttribute(PagePlacement place) : this() => Placement = place;

    public PagePlacement? Placement { get; }
}
