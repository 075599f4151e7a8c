namespace Vantrel.Stage;

public enum Face { Text, TextMedium, TextBold, Figures, FiguresItalic }

/// <summary>How a text looks. The game names its styles once, in its look.</summary>
public readonly record struct TextStyle(Face Face, float Size, SKColor Color, float Spacing = 0, bool Capitals = false, SKColor Edge = default, bool Steady = false)
{
    /// <summary>The sporty faces are Inter, drawn narrower, a little bolder and, in italics, slanted.</summary>
    internal float Narrow => Face is Face.Figures or Face.FiguresItalic ? .77f : 1;
    internal float Slant => Face == Face.FiguresItalic ? -.2f : 0;

    public TextStyle In(SKColor color) => this with { Color = color };
    public TextStyle Sized(float size) => this with { Size = size };

    /// <summary>With a dark or light line around the letters, for text on a lively ground.</summary>
    public TextStyle Edged(SKColor color) => this with { Edge = color };

    /// <summary>All figures take the same width, so that a running count doesn't shake.</summary>
    public TextStyle Counting => this with { Steady = true };
}
