using System.Globalization;
using Topten.RichTextKit;

namespace Vantrel.Stage;

/// <summary>Lays texts out and draws them. Laid out texts are kept, a store a thread.</summary>
public static class Texts
{
    const int Kept = 4000;
    const float Smallest = .8f, CapitalsMiddle = .358f;

    readonly record struct Wanted(string Text, TextStyle Style, float Width, int Lines, float Align, bool Markup);

    [ThreadStatic] static Dictionary<Wanted, TextBlock>? blocks;
    static readonly Fonts fonts = new();
    static readonly TextPaintOptions options = new() { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };

    /// <summary>Gets a text that is about to be drawn and its place on the canvas, and says whether to draw it.</summary>
    public delegate bool TextReader(SKCanvas canvas, string text, SKRect place);

    /// <summary>Reads along with all that this thread draws. So tests see what a person sees.</summary>
    [field: ThreadStatic] public static TextReader? Reader { get; set; }

    /// <summary>A text laid out in a width, wrapped into at most so many lines. It is only read as markup where that is asked for.</summary>
    public static TextBlock Block(string text, TextStyle style, float width = float.MaxValue, int lines = 1, float align = 0, bool markup = false)
    {
        var key = new Wanted(text, style with { Steady = false }, width, lines, align, markup);
        blocks ??= [];
        if (blocks.TryGetValue(key, out var block)) return block;
        if (blocks.Count >= Kept) blocks.Clear();
        block = new TextBlock
        {
            FontMapper = fonts,
            MaxWidth = width == float.MaxValue ? null : width,
            MaxLines = lines,
            Alignment = align switch { 0 => TextAlignment.Left, 1 => TextAlignment.Right, _ => TextAlignment.Center },
        };
        if (markup)
            foreach (var (part, look) in Markup.Parse(text, style)) block.AddText(Cased(part, look), Styled(look));
        else block.AddText(Cased(text, style), Styled(style));
        return blocks[key] = block;
    }

    /// <summary>The narrowest width in which a text needs no more lines than in this one: none of them is left with a lonely word.</summary>
    public static float EvenWidth(string text, TextStyle style, float width, int lines, bool markup)
    {
        const float exact = 8;
        var block = Block(text, style, width, lines, .5f, markup);
        if (block.Lines.Count < 2 || block.Truncated) return width;
        float tooNarrow = width / 2, even = width;
        while (even - tooNarrow > exact)
        {
            float half = (tooNarrow + even) / 2;
            var tried = Block(text, style, half, lines, .5f, markup);
            if (tried.Lines.Count > block.Lines.Count || tried.Truncated) tooNarrow = half;
            else even = half;
        }
        return even;
    }

    static string Cased(string text, TextStyle style) => style.Capitals ? text.ToUpperInvariant() : text;

    static Style Styled(TextStyle style) => new()
    {
        FontFamily = style.Face.ToString(),
        FontSize = style.Size,
        TextColor = style.Color,
        LetterSpacing = style.Spacing,
        LineHeight = 1.12f,
        HaloColor = style.Edge.Alpha == 0 && style.Narrow < 1 ? style.Color : style.Edge,
        HaloWidth = style.Edge.Alpha > 0 ? style.Size * .1f : style.Narrow < 1 ? style.Size * .02f : 0,
    };

    public static float Width(string text, TextStyle style)
    {
        if (!style.Steady) return Block(text, style).MeasuredWidth * style.Narrow;
        float width = 0;
        foreach (char letter in text) width += Cell(letter, style);
        return width;
    }

    static float Cell(char letter, TextStyle style) =>
        Block(char.IsAsciiDigit(letter) ? "0" : letter.ToString(), style).MeasuredWidth * style.Narrow;

    /// <summary>Makes a text fit a width: it first gets smaller, then ends in three dots.</summary>
    public static (string Text, TextStyle Style) Fit(string text, TextStyle style, float room)
    {
        float width = Width(text, style);
        if (text == "" || width <= room + 1) return (text, style);
        var fitted = style.Sized(style.Size * Math.Max(Smallest, room / width));
        if (Width(text, fitted) <= room + 1) return (text, fitted);
        int[] characters = StringInfo.ParseCombiningCharacters(text);
        int fits = 0, tooLong = characters.Length;
        while (tooLong - fits > 1)
        {
            int half = (fits + tooLong) / 2;
            if (Width(Cut(half), fitted) <= room + 1) fits = half;
            else tooLong = half;
        }
        return (Cut(fits), fitted);

        string Cut(int length) => text[..characters[length]].TrimEnd() + "…";
    }

    /// <summary>One line; align 0 starts at x, .5 is centred on it, 1 ends there; y is the middle of the capital letters.</summary>
    public static void Text(this SKCanvas canvas, string text, float x, float y, TextStyle style, float align = 0, bool shadow = false)
    {
        if (text == "") return;
        float width = Width(text, style), left = x - width * align;
        if (Reader?.Invoke(canvas, text, new(left, y - style.Size / 2, left + width, y + style.Size / 2)) == false) return;
        if (shadow) DrawLine(canvas, text, left, y + Math.Max(2, style.Size * .05f), style.In(SKColors.Black.Faint(.35f)) with { Edge = default });
        DrawLine(canvas, text, left, y, style);
    }

    static void DrawLine(SKCanvas canvas, string text, float left, float y, TextStyle style)
    {
        canvas.Save();
        canvas.Translate(left, y + style.Size * CapitalsMiddle);
        canvas.Skew(style.Slant, 0);
        canvas.Scale(style.Narrow, 1);
        if (style.Steady) DrawCells(canvas, text, style);
        else Draw(canvas, Block(text, style), 0);
        canvas.Restore();
    }

    static void DrawCells(SKCanvas canvas, string text, TextStyle style)
    {
        float x = 0;
        foreach (char letter in text)
        {
            float cell = Cell(letter, style) / style.Narrow;
            var block = Block(letter.ToString(), style);
            Draw(canvas, block, x + (cell - block.MeasuredWidth) / 2);
            x += cell;
        }
    }

    static void Draw(SKCanvas canvas, TextBlock block, float x)
    {
        if (block.Lines.Count > 0) block.Paint(canvas, new SKPoint(x, -block.Lines[0].BaseLine), options);
    }

    /// <summary>A text of several lines, from its top left corner.</summary>
    public static void Paint(this SKCanvas canvas, TextBlock block, float x = 0, float y = 0, TextPaintOptions? options = null)
    {
        if (Reader?.Invoke(canvas, block.ToString(), SKRect.Create(x + block.MeasuredPadding.Left, y, block.MeasuredWidth, block.MeasuredHeight)) == false) return;
        block.Paint(canvas, new SKPoint(x, y), options ?? Texts.options);
    }
}
