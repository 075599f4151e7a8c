namespace Vantrel.Look;

/// <summary>A popup as high as the page: what it is about and the way out stand above all else.</summary>
public sealed class Sheet : Panel
{
    public Sheet(Node heading, IconButton close, params Node[] parts)
    {
        (Corner, Gap, Height) = (Space.LargeCorner, Space.Medium, Screen.PageHeight);
        Children = [new Row { Gap = Space.Medium, Children = [heading, close] }, .. parts];
    }

    public Sheet(string title, IconButton close, params Node[] parts) : this(new Label(title, Letter.Title) { Grow = 1 }, close, parts) { }
}
