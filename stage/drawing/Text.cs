using System.Buffers.Binary;
using System.Reflection;
using Topten.RichTextKit;

namespace Vantrel.Stage;

public enum Face { Text, TextMedium, TextBold, Figures, FiguresItalic }

/// <summary>How a text looks. Styles are named once, in Look/Letter.cs.</summary>
public readonly record struct TextStyle(Face Face, float Size, SKColor Color, float Spacing = 0, bool Capitals = false, SKColor Edge = default)
{
    /// <summary>The sporty faces are Inter, drawn narrower, a little bolder and, in italics, slanted.</summary>
    public float Narrow => Face is Face.Figures or Face.FiguresItalic ? .77f : 1;
    public float Slant => Face == Face.FiguresItalic ? -.2f : 0;

    public TextStyle In(SKColor color) => this with { Color = color };
    public TextStyle Sized(float size) => this with { Size = size };

    /// <summary>With a dark or light line around the letters, for text on a lively ground.</summary>
    public TextStyle Edged(SKColor color) => this with { Edge = color };
}

/// <summary>The game's fonts, found by face; letters that they lack come from the system's.</summary>
sealed class Fonts : FontMapper
{
    static readonly Dictionary<Face, SKTypeface> faces = [];
    static readonly Assembly package = Assembly.Load(Read(typeof(Fonts).Assembly, "Inter"));

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        Enum.TryParse<Face>(style.FontFamily, out var face) ? Get(face) : base.TypefaceFromStyle(style, ignoreFontVariants);

    static SKTypeface Get(Face face) => faces.TryGetValue(face, out var typeface) ? typeface : faces[face] = face switch
    {
        Face.Text => Inter("Regular"),
        Face.TextMedium => Inter("Medium"),
        Face.TextBold => Inter("SemiBold"),
        _ => Inter("Bold"),
    };

    /// <summary>The package keeps its files in one resource: the length of an index, the index, then the files.</summary>
    static SKTypeface Inter(string weight)
    {
        var all = Read(package, "!AvaloniaResources");
        int head = BinaryPrimitives.ReadInt32LittleEndian(all);
        using var index = new BinaryReader(new MemoryStream(all, 4, head));
        index.ReadInt32();
        for (int files = index.ReadInt32(); files > 0; files--)
        {
            var (path, at, size) = (index.ReadString(), index.ReadInt32(), index.ReadInt32());
            if (path == $"/Assets/Inter-{weight}.ttf")
                return SKTypeface.FromStream(new MemoryStream(all, 4 + head + at, size));
        }
        throw new FileNotFoundException(weight);
    }

    static byte[] Read(Assembly assembly, string resource)
    {
        using var stream = assembly.GetManifestResourceStream(resource)!;
        var all = new byte[stream.Length];
        stream.ReadExactly(all);
        return all;
    }
}

public static class Texts
{
    static readonly Dictionary<(string, TextStyle, float, int, float), TextBlock> blocks = [];
    static readonly FontMapper fonts = new Fonts();

    /// <summary>A text laid out in a width, wrapped into at most so many lines.</summary>
    public static TextBlock Block(string text, TextStyle style, float width = float.MaxValue, int lines = 1, float align = 0)
    {
        if (blocks.TryGetValue((text, style, width, lines, align), out var block)) return block;
        block = new TextBlock
        {
            FontMapper = fonts,
            MaxWidth = width == float.MaxValue ? null : width,
            MaxLines = lines,
            Alignment = align switch { 0 => TextAlignment.Left, 1 => TextAlignment.Right, _ => TextAlignment.Center },
        };
        block.AddText(style.Capitals ? text.ToUpperInvariant() : text, new Style
        {
            FontFamily = style.Face.ToString(),
            FontSize = style.Size,
            TextColor = style.Color,
            LetterSpacing = style.Spacing,
            LineHeight = 1.12f,
            HaloColor = style.Edge.Alpha == 0 && style.Narrow < 1 ? style.Color : style.Edge,
            HaloWidth = style.Edge.Alpha > 0 ? style.Size * .1f : style.Narrow < 1 ? style.Size * .02f : 0,
        });
        return blocks[(text, style, width, lines, align)] = block;
    }

    public static float Width(string text, TextStyle style) => Block(text, style).MeasuredWidth * style.Narrow;

    const float Smallest = .8f;

    /// <summary>Makes a text fit a width: it first gets smaller, then ends in three dots.</summary>
    public static (string Text, TextStyle Style) Fit(string text, TextStyle style, float room)
    {
        float width = Width(text, style);
        if (width <= room + 1) return (text, style);
        var fitted = style.Sized(style.Size * Math.Max(Smallest, room / width));
        while (text.Length > 1 && Width(text, fitted) > room + 1)
            text = text.TrimEnd('…')[..^1].TrimEnd() + "…";
        return (text, fitted);
    }

    /// <summary>One line; align 0 starts at x, .5 is centred on it, 1 ends there; y is the middle of the capital letters.</summary>
    public static void Text(this SKCanvas canvas, string text, float x, float y, TextStyle style, float align = 0, bool shadow = false)
    {
        if (shadow) canvas.Text(text, x, y + Math.Max(2, style.Size * .05f), style.In(SKColors.Black.Faint(.35f)) with { Edge = default }, align);
        var block = Block(text, style);
        if (block.Lines.Count == 0) return;
        canvas.Save();
        canvas.Translate(x - Width(text, style) * align, y + style.Size * .358f);
        canvas.Skew(style.Slant, 0);
        canvas.Scale(style.Narrow, 1);
        block.Paint(canvas, new SKPoint(0, -block.Lines[0].BaseLine), new TextPaintOptions { Edging = SKFontEdging.Antialias });
        canvas.Restore();
    }
}
