using System.Text.RegularExpressions;
using Vantrel.Game.Tests;

namespace Vantrel.Trials;

/// <summary>Reads the text in a part of the screen, and the values selected in its controls.</summary>
static partial class ScreenReader
{
    /// <summary>
    /// Text is read from a canvas of this size, tall enough for long lists, with a margin at the top and on the left.
    /// </summary>
    const int Width = 4000;
    const int Height = 60_000;
    const int Margin = 1000;

    /// <summary>The maximum number of screens to read from a long list.</summary>
    const int MaxScreens = 6;

    [GeneratedRegex(@"\s+")]
    private static partial Regex Whitespace { get; }

    /// <summary>Matches text that changes as time passes.</summary>
    [GeneratedRegex(@"(\d+:)+\d\d|\d+ ?(s|m|h|seconds?|minutes?)\b|[Jj]ust now|[Ss]een \d+ times?")]
    private static partial Regex TimeTexts { get; }

    [GeneratedRegex(@"\d+([.,]\d+)*[KMB]?")]
    private static partial Regex Numbers { get; }

    /// <summary>Returns all text, in the order in which it is drawn.</summary>
    public static List<string> TextsOf(Node part)
    {
        var texts = new List<string>();
        using var canvas = new SKNoDrawCanvas(Width, Height);
        canvas.Translate(Margin - part.X, Margin - part.Y);
        ScreenText.DrawAndRead(
            part.Screen!,
            canvas,
            (text, _) =>
            {
                string trimmedText = Whitespace.Replace(text, " ").Trim();
                if (trimmedText != "")
                    texts.Add(trimmedText);
                return true;
            },
            part
        );
        return texts;
    }

    public static string JoinedTextsOf(Node part) => string.Join(" | ", TextsOf(part));

    /// <summary>
    /// Returns all text and choices in a game, or only those in the popup over its page. Lists are scrolled to the end.
    /// </summary>
    public static HashSet<string> ReadGame(Seat seat)
    {
        var lines = new HashSet<string>();
        // short messages over the page are left out
        List<Node> parts = seat.Popup is { } popup ? [popup] : [seat.Game.ParentPanel, seat.Game.SidePanels];
        var lists = parts
            .SelectMany(part => part.DescendantsAndSelf())
            .OfType<ScrollView>()
            .Where(list => list.IsVisible)
            .ToList();
        foreach (var list in lists)
            seat.Screen.RunGuarded(list.ScrollToStart);
        for (int i = 0; i < MaxScreens; i++)
        {
            seat.Advance(.1f);
            lines.UnionWith(ReadTexts(parts));
            lines.UnionWith(ReadControls(parts));
            lists.RemoveAll(list => list.IsAtEnd);
            if (lists.Count == 0)
                break;
            foreach (var list in lists)
                seat.Screen.RunGuarded(() => list.ScrollOffset += .9f * Math.Min(list.W, list.H));
        }
        return [.. lines.Select(line => TimeTexts.Replace(line, "~"))];
    }

    /// <summary>
    /// Leaves out chats, which change without the manager, and the menu, which marks pages as new again after a restart.
    /// </summary>
    static List<string> ReadTexts(List<Node> parts)
    {
        var texts = parts.SelectMany(TextsOf).ToList();
        var ignoredParts = parts
            .SelectMany(part => part.DescendantsAndSelf())
            .Where(part => part is ChatBar or OverviewChat or Menu);
        // each of their texts is removed only once, because the page itself may contain the same text
        foreach (string text in ignoredParts.SelectMany(TextsOf))
            texts.Remove(text);
        return texts;
    }

    /// <summary>Describes the values of all controls, and which of them are disabled.</summary>
    static List<string> ReadControls(List<Node> parts)
    {
        var lines = new List<string>();
        foreach (var control in parts.SelectMany(part => part.DescendantsAndSelf()).OfType<Control>())
        {
            if (!control.IsVisible)
                continue;
            string? value = ValueOf(control);
            if (value != null)
                lines.Add($"{JoinedTextsOf(control)}: {value}");
            if (!control.Enabled)
                lines.Add($"{JoinedTextsOf(control)} is disabled");
        }
        return lines;
    }

    /// <summary>Returns all numbers in the text, with their original formatting.</summary>
    public static IEnumerable<string> NumbersIn(string text) => Numbers.Matches(text).Select(figure => figure.Value);

    /// <summary>Returns what is selected or entered in a control, or null if it has no such value.</summary>
    public static string? ValueOf(Node node) =>
        node switch
        {
            Tabs tabs => $"{tabs.SelectedIndex}",
            TilePicker choices => $"{choices.SelectedIndex}",
            Toggle toggle => $"{toggle.IsOn}",
            SelectableTile tile => $"{tile.IsSelected}",
            CheckBox box => $"{box.IsChecked}",
            DropdownItem option => $"{option.IsSelected}",
            CoachCardTile card => $"{card.IsSelected}",
            Dropdown field => field.Options.ElementAtOrDefault(field.SelectedIndex) ?? "",
            LevelPicker picker => $"{picker.SelectedIndex}",
            Slider slider => $"{slider.Value:0.##}",
            RangeSlider range => $"{range.Low:0.##}-{range.High:0.##}",
            TextEdit text => text.Text,
            FieldButton field => field.Value,
            // highlighting shows that a row is selected, except in these two kinds of tables, where it marks the
            // manager's own club
            PressableRow row and not (ClassicRow or RankingRow) => $"{row.IsHighlighted}",
            _ => null,
        };
}
