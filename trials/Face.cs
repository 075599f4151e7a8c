using System.Text.RegularExpressions;
using Vantrel.Game.Tests;

namespace Vantrel.Trials;

/// <summary>Reads the texts in a part of a game, and what is chosen there.</summary>
static partial class Face
{
    /// <summary>The size of the canvas on which texts are read, and its margin. It is so high that lists are read to their end.</summary>
    const int Width = 4000, Height = 60_000, Edge = 1000;

    /// <summary>The most screens of a long list that are read.</summary>
    const int MostScreens = 6;

    [GeneratedRegex(@"\s+")] private static partial Regex Gaps { get; }

    /// <summary>Matches texts that change as time passes.</summary>
    [GeneratedRegex(@"(\d+:)+\d\d|\d+ ?(s|m|h|seconds?|minutes?)\b|[Jj]ust now|[Ss]een \d+ times?")] private static partial Regex Passing { get; }

    [GeneratedRegex(@"\d+([.,]\d+)*[KMB]?")] private static partial Regex Figures { get; }

    /// <summary>Returns all texts, in the order in which they are drawn.</summary>
    public static List<string> TextsOf(Node part)
    {
        var read = new List<string>();
        using var canvas = new SKNoDrawCanvas(Width, Height);
        canvas.Translate(Edge - part.X, Edge - part.Y);
        Reading.Draw(part.Screen!, canvas, (text, _) =>
        {
            if (Gaps.Replace(text, " ").Trim() is { Length: > 0 } words) read.Add(words);
            return true;
        }, part);
        return read;
    }

    public static string WordsOf(Node part) => string.Join(" | ", TextsOf(part));

    /// <summary>Returns all texts and choices in a game, or only those in the popup over its page. Lists are scrolled to their end.</summary>
    public static HashSet<string> Read(Seat seat)
    {
        var lines = new HashSet<string>();
        // short messages over the page are left out
        List<Node> parts = seat.Popup is { } popup ? [popup] : [seat.Game.ParentPanel, seat.Game.Surroundings];
        var lists = parts.SelectMany(part => part.All()).OfType<Scroll>().Where(list => list.Shown).ToList();
        foreach (var list in lists) seat.Screen.Guarded(list.ToStart);
        for (int i = 0; i < MostScreens; i++)
        {
            seat.Live(.1f);
            var texts = parts.SelectMany(TextsOf).ToList();
            // chats change without the manager, and the menu marks pages as new again after a restart; the page itself may contain the same texts
            var others = parts.SelectMany(part => part.All()).Where(part => part is ChatBar or DeskChat or Menu);
            foreach (string text in others.SelectMany(TextsOf)) texts.Remove(text);
            lines.UnionWith(texts);
            foreach (var control in parts.SelectMany(part => part.All()).OfType<Control>().Where(control => control.Shown))
            {
                if (ValueOf(control) is { } value) lines.Add($"{WordsOf(control)}: {value}");
                if (!control.Enabled) lines.Add($"{WordsOf(control)} is closed");
            }
            lists.RemoveAll(list => list.IsAtEnd);
            if (lists.Count == 0) break;
            foreach (var list in lists) seat.Screen.Guarded(() => list.At += .9f * Math.Min(list.W, list.H));
        }
        return [.. lines.Select(line => Passing.Replace(line, "~"))];
    }

    /// <summary>Returns all numbers in a text, as they are written.</summary>
    public static IEnumerable<string> FiguresIn(string text) => Figures.Matches(text).Select(figure => figure.Value);

    /// <summary>Returns what is chosen or set in a control, or null if nothing can be.</summary>
    public static string? ValueOf(Node node) => node switch
    {
        Tabs tabs => $"{tabs.Chosen}",
        Choices choices => $"{choices.Chosen}",
        Toggle toggle => $"{toggle.On}",
        ChoiceTile tile => $"{tile.Lit}",
        TickBox box => $"{box.On}",
        Option option => $"{option.Lit}",
        CoachCardTile card => $"{card.Chosen}",
        Dropdown field => field.Options.ElementAtOrDefault(field.Chosen) ?? "",
        LevelPicker picker => $"{picker.Chosen}",
        Slider slider => $"{slider.Value:0.##}",
        RangeSlider range => $"{range.Low:0.##}-{range.High:0.##}",
        TextEdit text => text.Text,
        ChoiceField field => field.Value,
        // in tables, the row of the manager's own club is lit
        TouchRow row and not (BoardLine or RankedRow) => $"{row.Lit}",
        _ => null,
    };
}
