using System.Globalization;

namespace Vantrel.Core;

/// <summary>Numbers, money, times and cut texts.</summary>
public static partial class AppHelper
{
    static readonly (int Value, string Digits)[] roman =
    [
        (1000, "M"), (900, "CM"), (500, "D"), (400, "CD"), (100, "C"), (90, "XC"), (50, "L"), (40, "XL"), (10, "X"),
        (9, "IX"), (5, "V"), (4, "IV"), (1, "I"),
    ];

    public static string formatNumber(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Short: 1500 is "1.5K".</summary>
    public static string formatMoney(long amount)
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

    /// <summary>About how long <paramref name="time_diff"/> seconds are, in their largest unit.</summary>
    public static string getEstimatedTimeString(double time_diff)
    {
        double minutes = time_diff / 60, hours = minutes / 60, days = hours / 24;
        return days >= 1 ? $"{Math.Round(days)} Day(s)"
            : hours >= 1 ? $"{Math.Round(hours)} Hour(s)"
            : minutes >= 1 ? $"{Math.Round(minutes)} Minute(s)"
            : "Shortly";
    }

    public static long getCurrentTimeMillis(this TimeProvider clock) => clock.GetUtcNow().ToUnixTimeMilliseconds();

    public static int getUnixTimestamp(this TimeProvider clock) => (int)clock.GetUtcNow().ToUnixTimeSeconds();

    public static string getWeekDaystringFromIndex(int day_index) => $"{(DayOfWeek)day_index}";

    /// <summary>For 0 to 3999; 0 is empty.</summary>
    public static string numberToRoman(int number)
    {
        string text = "";
        foreach (var (value, digits) in roman)
            for (; number >= value; number -= value) text += digits;
        return text;
    }

    /// <summary>The value at <paramref name="x"/> on the line from (a, y1) to (b, y2), in whole numbers.</summary>
    public static int linearInterpolation(int x, int a, int b, int y1, int y2) =>
        a == b ? (y1 + y2) / 2 : y1 + (y2 - y1) * (x - a) / (b - a);

    public static string firstCharToUpper(string input) =>
        input == "" ? "" : char.ToUpperInvariant(input[0]) + input[1..];

    /// <summary>The first <paramref name="limit"/> characters and "..", when the text is longer than that.</summary>
    public static string getTruncatedString(string name, int limit) =>
        new StringInfo(name).LengthInTextElements <= limit ? name : Cut(name, limit) + "..";

    /// <summary>At most <paramref name="limit"/> characters, as readers count them.</summary>
    internal static string Cut(string text, int limit)
    {
        var characters = new StringInfo(text);
        return characters.SubstringByTextElements(0, Math.Clamp(limit, 0, characters.LengthInTextElements));
    }
}
