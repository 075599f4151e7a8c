/*
 * Carries page arguments in one dictionary per value type. Setters add, getters fall back to the
 * caller's default, and the createFrom methods start a bundle with one entry, to which more can be
 * added. BundleData fills one through the same setters.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vantrel.Core;

/// <summary>
/// The named arguments with which a page is opened. A value is found only by the getter of its own type, and a key
/// that is set twice is refused with an <see cref="ArgumentException"/>.
/// </summary>
public sealed class Bundle
{
    public readonly Dictionary<string, int> int_vals = [];
    public readonly Dictionary<string, string> string_vals = [];
    public readonly Dictionary<string, bool> bool_vals = [];
    public readonly Dictionary<string, float> float_vals = [];
    public readonly Dictionary<string, List<int>> int_list_vals = [];

    /// <summary>
    /// Add throws only for a repeat within one type: "id" may be set once as an int and once as a
    /// string.
    /// </summary>
    public void setInt(string key, int value) => int_vals.Add(key, value);
    public void setString(string key, string value) => string_vals.Add(key, value);
    public void setBool(string key, bool value) => bool_vals.Add(key, value);
    public void setFloat(string key, float value) => float_vals.Add(key, value);
    /// <summary>
    /// The list is stored without copying, so later changes by the caller show up in the bundle.
    /// </summary>
    public void setIntList(string key, List<int> value) => int_list_vals.Add(key, value);

    public int getInt(string key, int default_value) => int_vals.GetValueOrDefault(key, default_value);
    public bool getBool(string key, bool default_value) => bool_vals.GetValueOrDefault(key, default_value);
    public float getFloat(string key, float default_value) => float_vals.GetValueOrDefault(key, default_value);
    /// <summary>
    /// An empty list made here for a missing key is not stored, so adding to it leaves the bundle
    /// unchanged.
    /// </summary>
    public List<int> getIntList(string key, List<int>? default_value = null) =>
        int_list_vals.GetValueOrDefault(key) ?? default_value ?? [];

    /// <summary>
    /// The result can be null only if the default is, which the attribute tells the compiler.
    /// </summary>
    [return: NotNullIfNotNull(nameof(default_value))]
    public string? getString(string key, string? default_value) => string_vals.GetValueOrDefault(key) ?? default_value;

    /// <summary>
    /// The page must read this with getInt and the key "id".
    /// </summary>
    public static Bundle createFromId(int id) => createFromOneInt("id", id);
    public static Bundle createFromOneInt(string key, int value) => new() { int_vals = { [key] = value } };
    public static Bundle createFromOneString(string key, string value) => new() { string_vals = { [key] = value } };
    public static Bundle createFromOneBool(string key, bool value) => new() { bool_vals = { [key] = value } };
    public static Bundle createFromOneFloat(string key, float value) => new() { float_vals = { [key] = value } };
    public static Bundle createFromOneIntList(string key, List<int> value) => new() { int_list_vals = { [key] = value } };
}
