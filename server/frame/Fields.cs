using System.Globalization;
using Microsoft.Extensions.Primitives;

namespace Vantrel.Server;

/// <summary>
/// What a request brings along by name, in its address or in its form. Whatever is missing or broken reads as nothing:
/// an empty text, 0, false.
/// </summary>
sealed class Fields(IEnumerable<KeyValuePair<string, StringValues>> fields)
{
    readonly Dictionary<string, StringValues> values = new(fields);

    public string this[string key] => values.TryGetValue(key, out var found) && found is [{ } first, ..] ? first : "";

    public bool Has(string key) => values.ContainsKey(key);

    public int Number(string key) => (int)Math.Clamp(LongNumber(key), int.MinValue, int.MaxValue);

    public long LongNumber(string key) => long.TryParse(this[key], CultureInfo.InvariantCulture, out long number) ? number : 0;

    public bool Flag(string key) => this[key] is "1" or "true" or "True";

    /// <summary>The numbers that stand under one name again and again.</summary>
    public List<int> Numbers(string key) =>
        [.. values.GetValueOrDefault(key).Select(text => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0)];

    /// <summary>The entries of a group: "squad[7]" stands under "7" in the group "squad".</summary>
    public Dictionary<string, string> Group(string name) => values
        .Where(field => field.Key.StartsWith(name + "[", StringComparison.Ordinal) && field.Key.EndsWith(']'))
        .ToDictionary(field => field.Key[(name.Length + 1)..^1], field => this[field.Key]);

    /// <summary>A value as one of the types that the arguments of an <see cref="Address"/> have.</summary>
    internal T Read<T>(string key) => (T)(object)(
        typeof(T) == typeof(string) ? this[key]
        : typeof(T) == typeof(int) ? Number(key)
        : typeof(T) == typeof(long) ? LongNumber(key)
        : typeof(T) == typeof(bool) ? Flag(key)
        : typeof(T) == typeof(List<int>) ? (key.EndsWith("[0]") ? [.. Group(key[..^3]).Values.Select(int.Parse)] : Numbers(key))
        : throw new NotSupportedException($"An operation can't take a {typeof(T).Name}: read it from the query"));
}
