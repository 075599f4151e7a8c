using System.Globalization;

namespace Vantrel.Stage;

/// <summary>A text that is being written: its caret, what is selected, and the way back. No place lies inside a character, however many parts it is made of.</summary>
public sealed class TextDraft
{
    const int Steps = 200;

    readonly record struct State(string Text, int Anchor, int Caret);

    readonly List<State> before = [], after = [];
    State now = new("", 0, 0);

    /// <summary>Where the caret stands after letters that were typed one after the other: they are undone together.</summary>
    int typedTo = -1;

    public string Text => now.Text;
    public int Caret => now.Caret;

    public int Start => Math.Min(now.Anchor, now.Caret);
    public int End => Math.Max(now.Anchor, now.Caret);
    public string Selected => Text[Start..End];

    /// <summary>Begins anew, with nothing to undo.</summary>
    public void Reset(string text)
    {
        now = new(text, text.Length, text.Length);
        typedTo = -1;
        before.Clear();
        after.Clear();
    }

    /// <summary>Puts the caret somewhere; with <paramref name="select"/>, all from where it was before is selected.</summary>
    public void MoveTo(int place, bool select = false)
    {
        place = Math.Clamp(place, 0, Text.Length);
        now = now with { Caret = place, Anchor = select ? now.Anchor : place };
        typedTo = -1;
    }

    public void Select(int from, int to) => now = now with { Anchor = from, Caret = to };

    /// <summary>Replaces what is selected.</summary>
    public void Insert(string text)
    {
        bool goesOn = Start == End && Start == typedTo && !text.Any(char.IsWhiteSpace);
        if (!goesOn) Remember();
        int end = Start + text.Length;
        now = new(Text[..Start] + text + Text[End..], end, end);
        typedTo = end;
    }

    /// <summary>Removes what is selected or, if nothing is, all up to a place.</summary>
    public void Delete(int to)
    {
        int from = Start == End ? Math.Min(Caret, to) : Start, end = Start == End ? Math.Max(Caret, to) : End;
        if (from == end) return;
        Remember();
        now = new(Text.Remove(from, end - from), from, from);
        typedTo = -1;
    }

    void Remember()
    {
        before.Add(now);
        if (before.Count > Steps) before.RemoveAt(0);
        after.Clear();
    }

    public bool Undo() => Step(before, after);

    public bool Redo() => Step(after, before);

    bool Step(List<State> from, List<State> to)
    {
        if (from.Count == 0) return false;
        to.Add(now);
        now = from[^1];
        from.RemoveAt(from.Count - 1);
        typedTo = -1;
        return true;
    }

    /// <summary>The place one character further, or one back.</summary>
    public int Next(int place, int way)
    {
        if (way > 0) return place + (place < Text.Length ? StringInfo.GetNextTextElementLength(Text, place) : 0);
        int before = 0;
        for (int at = 0; at < place; at += StringInfo.GetNextTextElementLength(Text, at)) before = at;
        return before;
    }

    /// <summary>The start of the next word, or of the one before.</summary>
    public int NextWord(int place, int way)
    {
        if (way > 0)
        {
            int kind = KindAt(place);
            while (place < Text.Length && KindAt(place) == kind) place = Next(place, 1);
            while (place < Text.Length && KindAt(place) == 0) place = Next(place, 1);
            return place;
        }
        while (place > 0 && KindAt(Next(place, -1)) == 0) place = Next(place, -1);
        int last = KindAt(Next(place, -1));
        while (place > 0 && KindAt(Next(place, -1)) == last) place = Next(place, -1);
        return place;
    }

    public void SelectWord(int place)
    {
        if (Text == "") return;
        int from = Math.Min(place, Next(Text.Length, -1)), kind = KindAt(from), to = from;
        while (from > 0 && KindAt(Next(from, -1)) == kind) from = Next(from, -1);
        while (to < Text.Length && KindAt(to) == kind) to = Next(to, 1);
        Select(from, to);
    }

    /// <summary>What belongs together in a word: 0 blanks, 1 letters and figures of any script, 2 the rest.</summary>
    int KindAt(int place) => place >= Text.Length ? -1 : CharUnicodeInfo.GetUnicodeCategory(Text, place) switch
    {
        UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.Control => 0,
        <= UnicodeCategory.OtherNumber or UnicodeCategory.ConnectorPunctuation => 1,
        _ => 2,
    };
}
