namespace Vantrel.Game;

/// <summary>What others are told of the manager's ways through the game. No answer is waited for.</summary>
public sealed partial class GameManager
{
    const string PendingEvents = "pending_events_to_log";
    const int MostPending = 500;

    bool telling;

    /// <summary>What the server hasn't heard of yet, in its order.</summary>
    List<string> pending => field ??= Json.tryFromJSON<List<string>>(preferences.getString(PendingEvents)) ?? [];

    /// <summary>The log gets each event, however long the server is out of reach; those that wait outlast the game's end.</summary>
    /// <param name="event_type">Without names or other secrets of the manager.</param>
    public void logEventOnServer(string event_type)
    {
        pending.Add(event_type);
        if (pending.Count > MostPending) pending.RemoveAt(0);
        if (!telling) Run(tellEvents);
    }

    async Task tellEvents()
    {
        telling = true;
        bool heard = true;
        while (heard && pending.Count > 0)
        {
            string event_type = pending[0];
            heard = (await Screen!.Result(Send(ApiHelper.logEventOnServer(event_type)))).Status != 0;
            if (heard) pending.Remove(event_type);
        }
        telling = false;
        preferences.setString(PendingEvents, heard ? "" : pending.encodeToJSON());
    }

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
