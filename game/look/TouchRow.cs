namespace Vantrel.Look;

/// <summary>A row of a list that can be pressed. It looks like a <see cref="ListRow"/>.</summary>
public class TouchRow : Touchable
{
    readonly ListRow row = new() { Gap = Space.Medium };

    public TouchRow() => Add(row);

    /// <summary>The contents of the row, from left to right.</summary>
    public IReadOnlyList<Node> Parts
    {
        get => row.Children;
        set
        {
            row.DestroyChildren();
            foreach (var part in value) row.Add(part);
        }
    }

    public float Gap { get => row.Gap; set => row.Gap = value; }
    public Inset Padding { get => row.Padding; set => row.Padding = value; }

    public bool Lit { get => row.Lit; set => row.Lit = value; }
    public bool Even { get => row.Even; set => row.Even = value; }
}
