namespace Vantrel.Core;

/// <summary>Facts of the device and places of its files.</summary>
public static partial class AppHelper
{
    /// <summary>The machine's own identifier or, where it has none, one that is drawn once and kept.</summary>
    public static string getDeviceId(string system_id, IPreferences preferences, Dice dice)
    {
        if (system_id is not ("" or "n/a")) return system_id;
        if (!preferences.hasKey("device_id"))
        {
            var digits = Enumerable.Range(0, 32).Select(_ => $"{dice.Between(0, 16):x}");
            preferences.setString("device_id", "WEBGL_" + string.Concat(digits));
        }
        return preferences.getString("device_id");
    }

    /// <summary>What some analytics events add: how long there has been a team. Null before.</summary>
    public static Dictionary<string, int>? getUnityAnalyticsExtraAttributes(
        IPreferences preferences, TimeProvider clock) =>
        preferences.getInt("team_creation_time") is not 0 and var created
            ? new() { ["seconds_spent_in_game"] = clock.getUnixTimestamp() - created }
            : null;

    /// <summary>A file of the game's folder. Names come from servers: whatever they hold, the file stays inside.</summary>
    public static string getFileFullPath(string folder, string file_name) =>
        Path.Combine([folder, .. file_name.Split('/', '\\').Select(PlainName).Where(part => part != "")]);

    static string PlainName(string part) =>
        string.Concat(part.Trim('.', ' ').Select(sign => sign < ' ' || "<>:\"|?*".Contains(sign) ? '_' : sign));
}
