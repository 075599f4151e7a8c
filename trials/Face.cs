using System.Text.RegularExpressions;
using Vantrel.Game.Tests;

namespace Vantrel.Trials;

/// <summary>What a part of a game says, and what is chosen there.</summary>
static partial class Face
{
    /// <summary>A list is read to its end.</summary>
    const int Width = 4000, Height = 60_000, Edge = 1000;

    [GeneratedRegex(@"\s+")] private static partial Regex Gaps { get; }

    /// <summary>All texts, one after the other.</summary>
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

    /// <summary>What is chosen or set there; null where nothing can be.</summary>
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
        // in a table, the own club is lit
        TouchRow row and not (BoardLine or RankedRow) => $"{row.Lit}",
        _ => null,
    };
}
