/*
 * Keeps each key's value in one dictionary in memory, whichever setter wrote it last, and lets the
 * getters sort out its type.
 */
namespace Vantrel.Core;

/// <summary>Preferences that last as long as the object.</summary>
public sealed class MemoryPreferences : IPreferences
{
    readonly Dictionary<string, object> values = [];

    /// <summary>
    /// A stored float is cut toward zero, so 2.9 reads as 2; a string gives the default.
    /// </summary>
    public int getInt(string key, int default_value = 0) => values.GetValueOrDefault(key) switch
    {
        int whole => whole,
        float number => (int)number,
        _ => default_value,
    };

    public float getFloat(string key, float default_value = 0) => values.GetValueOrDefault(key) switch
    {
        int whole => whole,
        float number => number,
        _ => default_value,
    };

    /// <summary>
    /// Numbers aren't turned into text: after setInt, this returns the default although hasKey is
    /// true.
    /// </summary>
    public string getString(string key, string default_value = "") =>
        values.GetValueOrDefault(key) as string ?? default_value;

    public void setInt(string key, int value) => values[key] = value;
    public void setFloat(string key, float value) => values[key] = value;
    public void setString(string key, string value) => values[key] = value;

    public bool hasKey(string key) => values.ContainsKey(key);
    public void deleteKey(string key) => values.Remove(key);
    public void deleteAll() => values.Clear();
    public void save() { }
}
