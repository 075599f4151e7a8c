/*
 * Lays out, scrolls and draws an editable text, and turns pointer positions into places in it.
 * Laid builds the text block anew from the current text on each call, and caret, hit test and size
 * start from it. The layout's x is in unsqueezed units: it is multiplied by Style.Narrow for the
 * node and divided by it on the way back, with Origin as the common corner. The draft counts chars
 * while the layout counts code points, so Points and Place convert between them. Whatever moves
 * the caret calls ShowCaret afterwards, which scrolls it into view and restarts its blinking.
 */
using Topten.RichTextKit;

namespace Vantrel.Stage;

/// <summary>Where the text stands, how it scrolls within its room, and what the mouse meets.</summary>
public abstract partial class TextEdit : ITextInput
{
    const float CaretWidth = 2.5f;
    const double Blinks = .53, DoubleClick = .35;

    string composed = "";
    SKPoint scrolled;
    /// <summary>
    /// The x that moves up and down aim for, in the layout's unsqueezed units; null when no such
    /// run of moves is going on.
    /// </summary>
    float? column;
    bool caretSeen;
    Routine? blinking;
    int clicks;
    /// <summary>
    /// So far back that the first press can't count as a second click.
    /// </summary>
    double clicked = double.MinValue;
    SKPoint clickedAt;

    /// <summary>Said in an empty field.</summary>
    public string Hint { get; set { field = value; Invalidate(); } } = "";

    protected TextStyle Style { get; init; } = new(Face.Text, 26, SKColors.White);
    protected SKColor HintColor { get; init; } = SKColors.White.Faint(.5f);
    protected SKColor CaretColor { get; init; } = SKColors.White;
    protected SKColor SelectionColor { get; init; } = SKColors.White.Faint(.3f);

    /// <summary>What the look keeps free around the text.</summary>
    protected Inset Padding { get; init; } = 16;

    /// <summary>The part of the node that is written in; a look may say something below it.</summary>
    protected virtual SKRect Ground => Box;

    SKRect Room => new(Padding.Left, Padding.Top, Ground.Right - Padding.Right, Ground.Bottom - Padding.Bottom);

    /// <summary>The text with what is being composed in it.</summary>
    string Whole => composed == "" ? Text : Text[..draft.Start] + composed + Text[draft.End..];

    int CaretInWhole => composed == "" ? draft.Caret : draft.Start + composed.Length;

    /// <summary>A last line break gives the caret a place at the end, and an empty text its height.</summary>
    TextBlock Laid(string text)
    {
        // One dot for each code point, not each char, so that points counted in the real text fit
        // the layout of the dots too.
        string seen = Secret ? new string('•', Points(text, text.Length)) : text;
        // A single line never wraps; it scrolls sideways. Otherwise the width is divided by
        // Style.Narrow because drawing squeezes it again: a room of 300 at .75 wraps at 400.
        // Style.Size is the least width, even if the padding leaves no room.
        var block = Texts.Block(seen + "\n", Style, Lines == 1 ? float.MaxValue : Math.Max(Style.Size, Room.Width / Style.Narrow), int.MaxValue);
        block.Layout();
        return block;
    }

    /// <summary>The layout counts whole code points, of which some take two places in a text.</summary>
    static int Points(string text, int place)
    {
        int points = 0;
        for (int i = 0; i < place; i++)
            if (!char.IsLowSurrogate(text[i])) points++;
        return points;
    }

    /// <summary>
    /// The reverse of Points: in a surrogate pair followed by "a", 1 point gives place 2 and 2
    /// points give 3. More points than the text has give its length.
    /// </summary>
    static int Place(string text, int points)
    {
        int place = 0;
        for (; points > 0 && place < text.Length; points--) place += char.IsHighSurrogate(text[place]) ? 2 : 1;
        return place;
    }

    CaretInfo Caret(int place) => Laid(Whole).GetCaretInfo(new CaretPosition(Points(Whole, place)));

    /// <summary>The place of the first line's corner on the node.</summary>
    SKPoint Origin
    {
        get
        {
            var room = Room;
            float down = Lines == 1 ? (room.Height - Laid("").MeasuredHeight) / 2 : 0;
            return new(room.Left - scrolled.X, room.Top + down - scrolled.Y);
        }
    }

    SKRect CaretBox
    {
        get
        {
            var (caret, origin) = (Caret(CaretInWhole).CaretRectangle, Origin);
            return SKRect.Create(origin.X + caret.Left * Style.Narrow, origin.Y + caret.Top, CaretWidth, caret.Height);
        }
    }

    public SKRect TextArea => World.MapRect(CaretBox);

    /// <summary>
    /// Compares the caret's x at both ends: in a line that reads from the right, the start lies
    /// further right.
    /// </summary>
    bool RightToLeft => Text != "" && Caret(0).CaretXCoord > Caret(Text.Length).CaretXCoord && Lines == 1;

    /// <summary>
    /// The height comes from Lines and an empty text, not from what is written, so typing doesn't
    /// change it.
    /// </summary>
    protected override SKSize Measure(float available) => new(available, Laid("").MeasuredHeight * Lines + Padding.Down);

    protected override void Arrange() => KeepCaretInRoom();

    /// <summary>
    /// With a room of 100, a text 200 wide and the caret at 130, a scroll of 0 becomes 32.5, just
    /// enough to show the caret's right edge.
    /// </summary>
    void KeepCaretInRoom()
    {
        var (room, caret, text) = (Room, Caret(CaretInWhole).CaretRectangle, Laid(Whole));
        float x = caret.Left * Style.Narrow;
        scrolled = Lines == 1
            ? new(Within(scrolled.X, x, x + CaretWidth, room.Width, Math.Max(x, text.MeasuredWidth * Style.Narrow) + CaretWidth), 0)
            : new(0, Within(scrolled.Y, caret.Top, caret.Bottom, room.Height, text.MeasuredHeight));
    }

    /// <summary>Scrolls no further than the caret needs, and not past the end of the text.</summary>
    static float Within(float at, float from, float to, float room, float all) =>
        Math.Clamp(Math.Clamp(at, to - room, Math.Max(from, to - room)), 0, Math.Max(0, all - room));

    void ShowCaret()
    {
        // Any other move of the caret ends a run of moves up and down; MoveLine sets its column
        // again after this call.
        column = null;
        if (Screen == null) return;
        KeepCaretInRoom();
        caretSeen = true;
        // Starting over keeps the caret visible for a full interval after each move. Without
        // focus, no loop is left running.
        blinking?.Stop();
        if (Focused) blinking = Run(Blink);
        Invalidate();
    }

    async Task Blink()
    {
        while (true)
        {
            await Screen!.Time.RealSeconds(Blinks);
            caretSeen = !caretSeen;
            Invalidate(CaretBox.Grown(1));
        }
    }

    protected internal override void OnFocus(bool focused)
    {
        // Unfinished composition is dropped when focus comes or goes; Text itself isn't changed by
        // that.
        composed = "";
        if (focused && Screen!.Focus.ByKey) draft.Select(0, Text.Length);
        ShowCaret();
    }

    int PlaceAt(SKPoint point)
    {
        var origin = Origin;
        return PlaceIn(Laid(Whole), (point.X - origin.X) / Style.Narrow, point.Y - origin.Y);
    }

    int PlaceIn(TextBlock text, float x, float y)
    {
        var hit = text.HitTest(x, y);
        // the end of a wrapped line is the start of the next one: what is meant is the place before its last blank
        bool wrapped = hit.ClosestCodePointIndex == text.Lines[hit.ClosestLine].End;
        // The line break that Laid adds can be hit too, so the place is held to the end of Text.
        return Math.Min(Text.Length, Place(Text, hit.ClosestCodePointIndex - (wrapped ? 1 : 0)));
    }

    int LineEdge(bool end)
    {
        var line = Laid(Text).Lines[Caret(draft.Caret).LineIndex];
        // The end is the place before the line's last code point, such as its break or the blank
        // where it wrapped.
        return Place(Text, end ? line.End - 1 : line.Start);
    }

    /// <summary>Goes up or down, and keeps to the column where it began.</summary>
    void MoveLine(int by, bool select)
    {
        var (text, caret) = (Laid(Text), Caret(draft.Caret));
        float x = column ?? caret.CaretXCoord;
        int line = caret.LineIndex + by;
        // Above the first line it goes to the start of the text, below the last to its end.
        // Otherwise it aims at half the line's height, clear of the neighbouring lines.
        draft.MoveTo(line < 0 ? 0 : line >= text.Lines.Count ? Text.Length : PlaceIn(text, x, text.Lines[line].YCoord + text.Lines[line].Height / 2), select);
        ShowCaret();
        // Must come after ShowCaret, which clears it. So a move from a long line across a short
        // one returns to the old x.
        column = x;
    }

    protected internal override void OnPress(SKPoint at)
    {
        base.OnPress(at);
        if (!Enabled) return;
        double now = Screen!.Time.Real;
        // A press soon after the last one and close to it adds to the run: the second selects a
        // word, later ones everything. In a secret text the second already selects everything, so
        // word bounds don't show.
        clicks = now - clicked < DoubleClick && (at - clickedAt).Length < 12 ? clicks + 1 : 1;
        (clicked, clickedAt) = (now, at);
        if (clicks == 1) draft.MoveTo(PlaceAt(at));
        else if (clicks == 2 && !Secret) draft.SelectWord(PlaceAt(at));
        else draft.Select(0, Text.Length);
        ShowCaret();
    }

    protected internal override bool OnTap(SKPoint at) => true;

    /// <summary>
    /// A single line takes only drags that go more sideways than up or down.
    /// </summary>
    protected internal override bool TakesDrag(SKPoint moved) => Enabled && (Lines > 1 || Math.Abs(moved.X) > Math.Abs(moved.Y));

    protected internal override void OnDrag(SKPoint at, SKPoint by)
    {
        draft.MoveTo(PlaceAt(at), select: true);
        ShowCaret();
    }

    protected internal override bool OnWheel(float lines)
    {
        float farthest = Lines == 1 ? 0 : Math.Max(0, Laid(Whole).MeasuredHeight - Room.Height);
        float to = Math.Clamp(scrolled.Y - lines * 2 * Style.Size, 0, farthest);
        // Nothing moves at either end, nor on a single line, where the farthest is 0. The caret
        // may be scrolled out of view here; the next ShowCaret or Arrange brings it back.
        if (to == scrolled.Y) return false;
        scrolled = new(0, to);
        Invalidate();
        return true;
    }

    protected void DrawText(SKCanvas canvas)
    {
        var (origin, whole) = (Origin, Whole);
        canvas.Save();
        // Clipped before the canvas is moved and squeezed, while Room's units still hold.
        // Underline and caret come after Restore, since their boxes already include the origin and
        // Style.Narrow.
        canvas.ClipRect(Room.Grown(CaretWidth));
        canvas.Translate(origin.X, origin.Y);
        canvas.Scale(Style.Narrow, 1);
        if (whole == "") canvas.Paint(Texts.Block(Hint, Style.In(HintColor), Room.Width / Style.Narrow, Lines));
        else canvas.Paint(Laid(whole), options: Options());
        canvas.Restore();
        if (composed != "") Underline(canvas, origin);
        if (Focused && caretSeen && Enabled) canvas.Box(CaretBox, 1, CaretColor);
    }

    TextPaintOptions Options()
    {
        var options = new TextPaintOptions { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };
        // The draft's places belong to Text, which is what gets drawn only while nothing is being
        // composed.
        if (Focused && composed == "" && draft.Start != draft.End)
            (options.Selection, options.SelectionColor) = (new TextRange(Points(Text, draft.Start), Points(Text, draft.End)), SelectionColor);
        return options;
    }

    void Underline(SKCanvas canvas, SKPoint origin)
    {
        // The composed text is put in at draft.Start, so that place is the same in Whole as in
        // Text.
        var (from, to) = (Caret(draft.Start).CaretRectangle, Caret(CaretInWhole).CaretRectangle);
        canvas.Box(new SKRect(origin.X + from.Left * Style.Narrow, origin.Y + to.Bottom, origin.X + to.Left * Style.Narrow, origin.Y + to.Bottom + 2), 1, CaretColor);
    }
}
