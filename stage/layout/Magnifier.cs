/*
 * Puts the children it is given under one inner node, whose scale enlarges them together while its
 * layout size shrinks by the same factor.
 */
namespace Vantrel.Stage;

/// <summary>Enlarges its contents by a factor, and keeps them sharp.</summary>
public sealed class Magnifier : Node
{
    readonly Node content;

    public Magnifier(params Node[] children)
    {
        content = new() { Pivot = default, Children = children };
        Add(content);
    }

    public float Factor
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            content.Scale = value;
            foreach (var node in content.DescendantsAndSelf())
                node.ClearPictures();
            InvalidateLayout();
        }
    } = 1;

    /// <summary>
    /// At factor 2, a room of 800 by 600 is laid out as 400 by 300, which the scale brings back to
    /// full size.
    /// </summary>
    protected override void Arrange() => content.Place(0, 0, W / Factor, H / Factor);
}
