namespace Vantrel.Game;

/// <summary>
/// Marks the controller of a page of the earlier generation. It replaces the present page while the manager has chosen the classic pages.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ClassicAttribute() : Attribute
{
    /// <param name="place">The place of the classic page, if it differs from that of the present one.</param>
    public ClassicAttribute(PagePlacement place) : this() => Placement = place;

    public PagePlacement? Placement { get; }
}
