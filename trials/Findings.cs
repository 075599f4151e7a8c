using System.Text.RegularExpressions;

namespace Vantrel.Trials;

/// <summary>What isn't as it should be, each told once, and how much was looked at.</summary>
sealed partial class Findings
{
    readonly Dictionary<string, int> times = [];
    readonly SortedDictionary<string, int> counts = [];

    [GeneratedRegex(@"\d[\d.,]*")] private static partial Regex Figures { get; }

    /// <summary>The same, whatever its numbers are.</summary>
    public static string Plain(string text) => Figures.Replace(text, "#");

    public void Count(string what, int by = 1)
    {
        lock (counts) counts[what] = counts.GetValueOrDefault(what) + by;
    }

    /// <param name="what">Told once, whatever its numbers are.</param>
    /// <param name="how">By which steps it comes about.</param>
    /// <returns>Whether it is new.</returns>
    public bool Tell(string kind, string what, string how = "")
    {
        lock (counts)
        {
            string key = $"{kind}\t{Plain(what)}";
            times[key] = times.GetValueOrDefault(key) + 1;
            if (times[key] == 1) Console.WriteLine($"{kind}\t{what}\t{how}".ReplaceLineEndings(" "));
            return times[key] == 1;
        }
    }

    public void Sum()
    {
        Console.WriteLine($"{times.Count} findings in {string.Join(", ", counts.Select(count => $"{count.Value} {count.Key}"))}");
        foreach (var (what, often) in times.Where(one => one.Value > 1).OrderByDescending(one => one.Value)) Console.WriteLine($"{often} times {what}");
    }
}
