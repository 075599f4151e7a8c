namespace Vantrel.Stage;

/// <summary>Enlarges its contents by a factor, and keeps them sharp.</summary>
public sealed class Magnifier : Node
{
    readonly Node inside;

    public Magnifier(params Node[] content) => Add(inside = new() { Pivot = default, Children = content });

    public float Times
    {
        get;
        set
        {
            if (field == value) return;
            inside.Scale = field = value;
            foreach (var node in inside.All()) node.DropPictures();
            Resize();
        }
    } = 1;

    protected override void Arrange() => inside.Place(0, 0, W / Times, H / Times);
}
