using System.Globalization;

namespace Vantrel.Core;

/// <summary>How numbers, money, moments and names are written.</summary>
public static partial class Format
{
    static readonly (int Value, string Digits)[] roman =
    [
        (1000, "M"), (900, "CM"), (500, "D"), (400, "CD"), (100, "C"), (90, "XC"), (50, "L"), (40, "XL"), (10, "X"),
        (9, "IX"), (5, "V"), (4, "IV"), (1, "I"),
    ];

    public static string Number(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Short: 1500 is "1.5K".</summary>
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

    /// <summary>A figure as it is shown, with a true minus: "−2.5K".</summary>
    public static string WithMinus(string figure) => figure.Replace('-', '−');

    /// <summary>What is added or taken away, in percent: "+5%", "−3%".</summary>
    public static string Change(int percent) => percent.ToString("+0;−0;0", CultureInfo.InvariantCulture) + "%";

    /// <summary>0 is empty. The Romans had no way to write numbers from 4000 on.</summary>
    public static string Roman(int number)
    {
        if (number > 3999) return $"{number}";
        string text = "";
        foreach (var (value, digits) in roman)
            for (; number >= value; number -= value) text += digits;
        return text;
    }

    /// <summary>A moment where the manager is: "18:00, Fri 14 Nov".</summary>
    public static string Moment(long unixTime) =>
        DateTimeOffset.FromUnixTimeSeconds(unixTime).ToLocalTime().ToString("HH:mm, ddd dd MMM", CultureInfo.InvariantCulture);

    /// <summary>Stands between <see cref="Facts"/>.</summary>
    public const string Between = " · ";

    /// <summary>Short facts in a line, without those that are empty: "RHB · Seam".</summary>
    public static string Facts(params IEnumerable<string> facts) => string.Join(Between, facts.Where(fact => fact != ""));

    /// <summary>What is told below each other, without what is empty.</summary>
    public static string Lines(params IEnumerable<string> lines) => string.Join('\n', lines.Where(line => line != ""));

    /// <summary>Those who belong together: "Ann, Bob and Cat".</summary>
    public static string List(IReadOnlyList<string> names) =>
        names.Count > 1 ? $"{string.Join(", ", names.SkipLast(1))} and {names[^1]}" : names.FirstOrDefault("");

    /// <summary>With a capital in front.</summary>
    public static string Capitalized(string text) => text == "" ? "" : char.ToUpperInvariant(text[0]) + text[1..];

    /// <summary>The first <paramref name="limit"/> characters, as readers count them, and "..", when the text is longer than that.</summary>
    public static string Shortened(string text, int limit)
    {
        var characters = new StringInfo(text);
        return characters.LengthInTextElements <= limit ? text : characters.SubstringByTextElements(0, Math.Max(0, limit)) + "..";
    }
}
