using System.Globalization;
using System.Text;

namespace Vantrel.Stage;

/// <summary>
/// A text to write, in one line or several. The game's look draws the ground, and calls <see cref="DrawText"/> for the
/// text with its caret.
/// </summary>
public abstract partial class TextEdit : Control
{
    readonly TextDraft draft = new();

    /// <summary>What is written. Setting it doesn't call <see cref="Changed"/>, and can't be undone by the manager.</summary>
    public string Text
    {
        get => draft.Text;
        set
        {
            if (draft.Text == value) return;
            draft.Reset(Allowed(value, int.MaxValue));
            ShowCaret();
        }
    }

    public Action<string>? Changed { get; set; }

    /// <summary>Called by Enter in a text of one line. Without it Enter presses the page's main button.</summary>
    public Action? Entered { get; set; }

    /// <summary>The most characters.</summary>
    public int Limit { get; set; } = int.MaxValue;

    /// <summary>Takes nothing but figures.</summary>
    public bool Digits { get; init; }

    /// <summary>Shows dots, and can't be copied.</summary>
    public bool Secret { get; set { field = value; ShowCaret(); } }

    /// <summary>How many lines are seen; a text of one line never wraps.</summary>
    public int Lines { get; init; } = 1;

    public void SelectAll()
    {
        draft.Select(0, Text.Length);
        ShowCaret();
    }

    protected internal override void OnText(string text)
    {
        composed = "";
        Write(text);
    }

    protected internal override void OnCompose(string text)
    {
        if (!Enabled) return;
        composed = text;
        ShowCaret();
    }

    /// <summary>Puts a text in place of what is selected, as far as it is allowed.</summary>
    void Write(string text) => Edit(() =>
    {
        text = Allowed(text, Limit - Text.Length + draft.Selected.Length);
        if (text != "") draft.Insert(text);
    });

    void Edit(Action change)
    {
        if (!Enabled) return;
        string before = Text;
        change();
        ShowCaret();
        if (Text != before) Changed?.Invoke(Text);
    }

    string Allowed(string text, int most)
    {
        var allowed = new StringBuilder();
        foreach (var letter in text.ReplaceLineEndings("\n").EnumerateRunes())
        {
            if (Digits)
            {
                if (Rune.GetUnicodeCategory(letter) == UnicodeCategory.DecimalDigitNumber) allowed.Append((int)Rune.GetNumericValue(letter));
            }
            else if (!Rune.IsControl(letter) || letter.Value == '\n' && Lines > 1) allowed.Append(letter);
            else if (letter.Value is '\n' or '\t') allowed.Append(' ');
        }
        text = allowed.ToString();
        int length = 0;
        while (length < text.Length && length + StringInfo.GetNextTextElementLength(text, length) is var next && next <= most) length = next;
        return text[..length];
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (!Focused) return false;
        switch (key)
        {
            case { Key: Key.Left or Key.Right }:
                int way = key.Key == Key.Right ^ RightToLeft ? 1 : -1;
                if (draft.Start != draft.End && !key.Shift) MoveTo(way > 0 ? draft.End : draft.Start, key);
                else MoveTo(Further(way, key), key);
                return true;
            case { Key: Key.Home or Key.End, Command: true }: MoveTo(key.Key == Key.Home ? 0 : Text.Length, key); return true;
            case { Key: Key.Home or Key.End }: MoveTo(LineEdge(key.Key == Key.End), key); return true;
            case { Key: Key.Up or Key.Down } when Lines > 1: MoveLine(key.Key == Key.Up ? -1 : 1, key.Shift); return true;
            case { Key: Key.Backspace }: Edit(() => draft.Delete(Further(-1, key))); return true;
            case { Key: Key.Delete }: Edit(() => draft.Delete(Further(1, key))); return true;
            case { Key: Key.Enter } when Lines > 1: Write("\n"); return true;
            case { Key: Key.Enter } when Entered != null: Entered(); return true;
            case { Key: Key.A, Command: true }: SelectAll(); return true;
            case { Key: Key.C, Command: true }: Copy(); return true;
            case { Key: Key.X, Command: true }: if (Copy()) Edit(() => draft.Delete(draft.Caret)); return true;
            case { Key: Key.V, Command: true }: Write(Screen!.Clipboard.Text); return true;
            case { Key: Key.Z, Command: true, Shift: false }: Edit(() => draft.Undo()); return true;
            case { Key: Key.Y or Key.Z, Command: true }: Edit(() => draft.Redo()); return true;
            // keys that write come a second time, as text
            default: return key.Key is Key.Space or Key.Other or >= Key.A;
        }
    }

    int Further(int way, KeyPress key) => key.Command ? draft.NextWord(draft.Caret, way) : draft.Next(draft.Caret, way);

    void MoveTo(int place, KeyPress key)
    {
        draft.MoveTo(place, key.Shift);
        ShowCaret();
    }

    bool Copy()
    {
        if (Secret || draft.Selected == "") return false;
        Screen!.Clipboard.Text = draft.Selected;
        return true;
    }
}
