namespace Vantrel.Core;

/// <summary>
/// A random ID that identifies this installation of the game to the server. It is created once and stored.
/// </summary>
public static class DeviceId
{
    const string Key = "device_id";

    public static string GetOrCreate(IPreferences preferences, Dice dice)
    {
        if (!preferences.HasKey(Key))
        {
            var digits = Enumerable.Range(0, 32).Select(_ => $"{dice.Next(0, 16):x}");
            preferences.SetString(Key, "WEBGL_" + string.Concat(digits));
        }
        return preferences.GetString(Key);
    }
}
