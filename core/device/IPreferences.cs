namespace Vantrel.Core;

/// <summary>What the game remembers from one run to the next, by key.</summary>
public interface IPreferences
{
    int getInt(string key, int default_value = 0);
    float getFloat(string key, float default_value = 0);
    string getString(string key, string default_value = "");

    void setInt(string key, int value);
    void setFloat(string key, float value);
    void setString(string key, string value);

    bool hasKey(string key);
    void deleteKey(string key);
    void deleteAll();

    /// <summary>Returns when all that was set is on disk.</summary>
    void save();
}
