using System.Runtime.InteropServices;

namespace Vantrel.Game;

/// <summary>Who plays here: a manager whom the server knows, or one whose club lives on this machine until it does.</summary>
public sealed partial class GameManager
{
    /// <summary>Keeps the new manager's club.</summary>
    public OffLineDataHelper offline => field ??= new(preferences, dice);

    /// <summary>None for a manager with an account. A game that starts with one goes on at the sign-up page.</summary>
    public UserOfflineData? user_offline_data => offline.getUserOfflineData();

    /// <summary>
    /// From now on the manager is signed in. The token comes to disk in the same moment in which a new manager's club
    /// leaves it: however the game ends, the next start finds one of them.
    /// </summary>
    public void rememberManager(string auth_token)
    {
        preferences.setString("auth_token", auth_token);
        device.Identity.AuthToken = auth_token;
        offline.clearUserOfflineDataFromPlayerPrefs();
    }

    /// <summary>Forgets who played here: the next start is a first start.</summary>
    public void forgetManager()
    {
        preferences.deleteAll();
        offline.clearUserOfflineDataFromPlayerPrefs();
        signOut();
    }

    /// <summary>Takes the manager's token from this machine. Without a password nothing else leads to his club.</summary>
    public void signOut()
    {
        preferences.deleteKey("auth_token");
        current_user_data = null;
        (device.Identity.AuthToken, device.Identity.UserId) = (null, -1);
    }

    /// <summary>What the server wants to know of the machine when a manager signs in or up.</summary>
    public IEnumerable<KeyValuePair<string, string>> getCommomLoginSignupData() =>
    [
        new("device_type", device.Identity.DeviceType),
        new("device_name", ""),
        new("device_id", device.Identity.DeviceId),
        new("screen_width", $"{Screen.PageWidth * Screen!.PixelScale:0}"),
        new("screen_height", $"{Screen.PageHeight * Screen!.PixelScale:0}"),
        new("android_version", RuntimeInformation.OSDescription),
    ];
}
