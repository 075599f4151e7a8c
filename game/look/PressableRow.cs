namespace Vantrel.Look;

/// <summary>A row of a list that can be pressed. It looks like a <see cref="ListRow"/>.</summary>
public class PressableRow : PressableArea
{
    readonly ListRow row = new() { Gap = Space.Medium };

    public PressableRow() => Add(row);

    /// <summary>The contents of the row, from left to right.</summary>
    public IReadOnlyList<Node> Contents
    {
        get => row.Children;
        set
        {
            row.DestroyChildren();
            foreach (var part in value)
                row.Add(part);
        }
    }

    public float Gap
    {
        get => row.Gap;
        set => row.Gap = value;
    }
    public Inset Padding
    {
        get => row.Padding;
        set => row.Padding = value;
    }

    public bool IsHighlighted
    {
        get => row.IsHighlighted;
        set => row.IsHighlighted = value;
    }
    public bool IsEven
    {
        get => row.IsEven;
        set => row.IsEven = value;
    }
}
