namespace Vantrel.Game;

/// <summary>What others are told of the manager's ways through the game. No answer is waited for.</summary>
public sealed partial class GameManager
{
    public void logEventOnServer(string event_type) => callURL(ApiHelper.logEventOnServer(event_type));

    /// <summary>Only the first steps of a manager are looked at this closely.</summary>
    public void logEventOnServerNewUser(string event_type)
    {
        if (current_user_data is not { manager_level: > 5 }) logEventOnServer(event_type);
    }

    /// <summary>How offers and what only members have are met.</summary>
    /// <param name="sku">What was on offer.</param>
    public void logPurchaseEventOnServer(string event_type, string sku = "") =>
        callURL(ApiHelper.logPurchaseEventOnServer(event_type, device.Identity.DeviceType, sku));

    public void markFtueStep(int ftue_step) => callURL(ApiHelper.updateUserFtueProgress(ftue_step));

    public void firebaseTracker(string event_name, string action = "") => device.Track(event_name, action);
}
