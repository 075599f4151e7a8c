using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// The arguments of a page, as the server sends them with a link to the page. Preferences are sent in the same form.
/// </summary>
[StoredAs("BundleData")]
public sealed class PageArguments : ResponsePart
{
    [JsonPropertyName("int_vals")]
    public List<IntKeyValuePair> IntValues = [];

    [JsonPropertyName("string_vals")]
    public List<StringKeyValuePair> StringValues = [];

    [JsonPropertyName("bool_vals")]
    public List<BoolKeyValuePair> BoolValues = [];

    /// <param name="arguments">Values of type <see cref="int"/>, <see cref="bool"/> or <see cref="string"/>.</param>
    public static PageArguments Of(params ReadOnlySpan<(string Key, object Value)> arguments)
    {
        var data = new PageArguments();
        foreach (var (key, value) in arguments)
            if (value is int number)
                data.IntValues.Add(IntKeyValuePair.Create(key, number));
            else if (value is bool flag)
                data.BoolValues.Add(new() { Key = key, Value = flag });
            else
                data.StringValues.Add(new() { Key = key, Value = (string)value });
        return data;
    }

    /// <summary>Creates the arguments for a page that only takes an ID.</summary>
    public static PageArguments OfId(int id) => Of(("id", id));

    /// <exception cref="ArgumentException">The server has sent a key twice.</exception>
    public static NamedValues CreateNamedValues(PageArguments arguments)
    {
        var values = new NamedValues();
        foreach (var pair in arguments.IntValues)
            values.SetInt(pair.Key, pair.Value);
        foreach (var pair in arguments.StringValues)
            values.SetString(pair.Key, pair.Value);
        foreach (var pair in arguments.BoolValues)
            values.SetBool(pair.Key, pair.Value);
        return values;
    }
}
