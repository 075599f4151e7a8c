namespace Vantrel.Stage;

/// <summary>Enlarges its contents by a factor, and keeps them sharp.</summary>
public sealed class Magnifier : Node
{
    readonly Node inner;

    public Magnifier(params Node[] content) => Add(inner = new() { Pivot = default, Children = content });

    public float Factor
    {
        get;
        set
        {
            if (field == value)
                return;
            inner.Scale = field = value;
            foreach (var node in inner.DescendantsAndSelf())
                node.ClearPictures();
            InvalidateLayout();
        }
    } = 1;

    protected override void Arrange() => inner.Place(0, 0, W / Factor, H / Factor);
}
