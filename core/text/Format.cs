using System.Globalization;

namespace Vantrel.Core;

/// <summary>Formats numbers, money, times and names for display.</summary>
public static partial class Format
{
    static readonly (int Value, string Digits)[] roman =
    [
        (1000, "M"),
        (900, "CM"),
        (500, "D"),
        (400, "CD"),
        (100, "C"),
        (90, "XC"),
        (50, "L"),
        (40, "XL"),
        (10, "X"),
        (9, "IX"),
        (5, "V"),
        (4, "IV"),
        (1, "I"),
    ];

    public static string Number(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Abbreviates large amounts: 1500 becomes "1.5K".</summary>
    public static string Money(long amount)
    {
        decimal size = Math.Abs((decimal)amount);
        string format = size switch
        {
            <= 1000 => "0",
            < 1_000_000 => "0,.#K",
            <= 1_000_000_000 => "0,,.#M",
            _ => "0,,,.#B",
        };
        return (amount < 0 ? "-" : "") + size.ToString(format, CultureInfo.InvariantCulture);
    }

    /// <summary>Replaces the hyphen of a formatted number with a true minus sign: "−2.5K".</summary>
    public static string WithMinus(string figure) => figure.Replace('-', '−');

    /// <summary>A percentage with its sign: "+5%", "−3%".</summary>
    public static string SignedPercent(int percent) => percent.ToString("+0;−0;0", CultureInfo.InvariantCulture) + "%";

    /// <summary>
    /// The number in Roman numerals; empty for 0. Numbers above 3999 can't be written that way and keep their ordinary
    /// digits.
    /// </summary>
    public static string Roman(int number)
    {
        if (number > 3999)
            return $"{number}";
        string text = "";
        foreach (var (value, digits) in roman)
        {
            while (number >= value)
            {
                text += digits;
                number -= value;
            }
        }
        return text;
    }

    /// <summary>A Unix time in the machine's time zone: "18:00, Fri 14 Nov".</summary>
    public static string TimeAndDate(long unixTime) =>
        DateTimeOffset
            .FromUnixTimeSeconds(unixTime)
            .ToLocalTime()
            .ToString("HH:mm, ddd dd MMM", CultureInfo.InvariantCulture);

    /// <summary>Separates the facts that <see cref="Facts"/> joins.</summary>
    public const string FactSeparator = " · ";

    /// <summary>Joins short facts in one line, without the empty ones: "RHB · Seam".</summary>
    public static string Facts(params IEnumerable<string> facts) =>
        string.Join(FactSeparator, facts.Where(fact => fact != ""));

    /// <summary>Joins lines, without the empty ones.</summary>
    public static string Lines(params IEnumerable<string> lines) => string.Join('\n', lines.Where(line => line != ""));

    /// <summary>Joins names: "Ann, Bob and Cat".</summary>
    public static string List(IReadOnlyList<string> names) =>
        names.Count > 1 ? $"{string.Join(", ", names.SkipLast(1))} and {names[^1]}" : names.FirstOrDefault("");

    /// <summary>The text with its first letter in upper case.</summary>
    public static string Capitalized(string text) => text == "" ? "" : char.ToUpperInvariant(text[0]) + text[1..];

    /// <summary>
    /// Cuts longer text after <paramref name="limit"/> characters, as readers count them (grapheme clusters), and
    /// appends "..".
    /// </summary>
    public static string Shortened(string text, int limit)
    {
        var characters = new StringInfo(text);
        return characters.LengthInTextElements <= limit
            ? text
            : characters.SubstringByTextElements(0, Math.Max(0, limit)) + "..";
    }
}
