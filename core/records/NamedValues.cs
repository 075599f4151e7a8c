/*
 * Keeps named values in five dictionaries, one for each type, so the same key can stand once in
 * each of them. The setters fill them and the getters read them, falling back on a default from
 * the caller. The CreateFromOne methods build an object that holds a single entry, and
 * PageArguments.CreateNamedValues builds one from the lists that the server sends.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// The arguments of a page, or a decision in a match. Each getter only finds values of its own type. Setting a key
/// twice throws an <see cref="ArgumentException"/>.
/// </summary>
public sealed class NamedValues
{
    [JsonPropertyName("int_vals")]
    public readonly Dictionary<string, int> IntValues = [];

    [JsonPropertyName("string_vals")]
    public readonly Dictionary<string, string> StringValues = [];

    [JsonPropertyName("bool_vals")]
    public readonly Dictionary<string, bool> BoolValues = [];

    [JsonPropertyName("float_vals")]
    public readonly Dictionary<string, float> FloatValues = [];

    [JsonPropertyName("int_list_vals")]
    public readonly Dictionary<string, List<int>> IntListValues = [];

    public void SetInt(string key, int value) => IntValues.Add(key, value);

    public void SetString(string key, string value) => StringValues.Add(key, value);

    public void SetBool(string key, bool value) => BoolValues.Add(key, value);

    public void SetFloat(string key, float value) => FloatValues.Add(key, value);

    public void SetIntList(string key, List<int> value) => IntListValues.Add(key, value);

    /// <summary>
    /// The default only stands in for a missing key; a stored 0 comes back as 0.
    /// </summary>
    public int GetInt(string key, int defaultValue) => IntValues.GetValueOrDefault(key, defaultValue);

    public bool GetBool(string key, bool defaultValue) => BoolValues.GetValueOrDefault(key, defaultValue);

    public float GetFloat(string key, float defaultValue) => FloatValues.GetValueOrDefault(key, defaultValue);

    /// <summary>
    /// Returns the stored list itself, so a caller that changes it changes the arguments too.
    /// Without an entry or a default, the result is a new empty list that isn't stored.
    /// </summary>
    public List<int> GetIntList(string key, List<int>? defaultValue = null) =>
        IntListValues.GetValueOrDefault(key) ?? defaultValue ?? [];

    /// <summary>
    /// The attribute lets the compiler treat the result as non-null when the default is non-null. A
    /// stored empty text is returned as it is.
    /// </summary>
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public string? GetString(string key, string? defaultValue) => StringValues.GetValueOrDefault(key) ?? defaultValue;

    /// <summary>
    /// CreateFromId(7) stores 7 under "id", so GetInt("id", -1) then returns 7.
    /// </summary>
    public static NamedValues CreateFromId(int id) => CreateFromOneInt("id", id);

    /// <summary>
    /// The inner braces don't assign a new dictionary. They write through the indexer into the one
    /// that the field initializer has made, which is why this works on a readonly field.
    /// </summary>
    public static NamedValues CreateFromOneInt(string key, int value) => new() { IntValues = { [key] = value } };

    public static NamedValues CreateFromOneString(string key, string value) =>
        new() { StringValues = { [key] = value } };

    public static NamedValues CreateFromOneBool(string key, bool value) => new() { BoolValues = { [key] = value } };

    public static NamedValues CreateFromOneFloat(string key, float value) => new() { FloatValues = { [key] = value } };

    public static NamedValues CreateFromOneIntList(string key, List<int> value) =>
        new() { IntListValues = { [key] = value } };
}
