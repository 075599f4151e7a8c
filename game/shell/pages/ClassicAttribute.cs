namespace Vantrel.Game;

/// <summary>A page of the earlier generation: it takes the place of today's while the manager has chosen the classic pages.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ClassicAttribute() : Attribute
{
    /// <param name="place">Where it stands, if not where today's does.</param>
    public ClassicAttribute(PagePlace place) : this() => Place = place;

    public PagePlace? Place { get; }
}
