using System.Text.RegularExpressions;

namespace Vantrel.Trials;

/// <summary>
/// Collects the faults that trials find, prints each of them once, and counts how much has been checked.
/// </summary>
sealed partial class Findings
{
    readonly Dictionary<string, int> occurrences = [];
    readonly SortedDictionary<string, int> counts = [];

    [GeneratedRegex(@"\d[\d.,]*")]
    private static partial Regex Numbers { get; }

    /// <summary>Replaces all numbers, so that texts that differ only in their numbers become equal.</summary>
    public static string MaskNumbers(string text) => Numbers.Replace(text, "#");

    public void Count(string what, int by = 1)
    {
        lock (counts)
            counts[what] = counts.GetValueOrDefault(what) + by;
    }

    /// <param name="what">The fault. It is only printed once, even if it occurs again with other numbers.</param>
    /// <param name="how">The steps that reproduce the fault.</param>
    /// <returns>Whether the fault is new.</returns>
    public bool Report(string kind, string what, string how = "")
    {
        lock (counts)
        {
            string key = $"{kind}\t{MaskNumbers(what)}";
            bool isNew = !occurrences.ContainsKey(key);
            occurrences[key] = occurrences.GetValueOrDefault(key) + 1;
            if (isNew)
                Console.WriteLine($"{kind}\t{what}\t{how}".ReplaceLineEndings(" "));
            return isNew;
        }
    }

    public void PrintSummary()
    {
        string checkedThings = string.Join(", ", counts.Select(count => $"{count.Value} {count.Key}"));
        Console.WriteLine($"{occurrences.Count} findings in {checkedThings}");
        foreach (var (finding, count) in occurrences.OrderByDescending(occurrence => occurrence.Value))
            if (count > 1)
                Console.WriteLine($"{count} times {finding}");
    }
}
