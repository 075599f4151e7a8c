namespace Vantrel.Game;

/// <summary>
/// Reports to the analytics server what managers do in the game. Callers don't wait for the responses.
/// </summary>
public sealed class EventLog(GameManager game)
{
    const string PendingEvents = "pending_events_to_log";
    const int MaxPending = 500;
    const int LastLevelWithClaims = 7;

    /// <summary>The status of a request to which the server hasn't responded.</summary>
    const int NoResponse = 0;

    bool isSending;

    /// <summary>The events that the server hasn't received yet, oldest first.</summary>
    List<string> Pending => field ??= Json.TryFromJson<List<string>>(game.Preferences.GetString(PendingEvents)) ?? [];

    /// <summary>
    /// Logs an event. While the server can't be reached, events are stored, even across restarts, and sent later. If
    /// there are more than <see cref="MaxPending"/>, the oldest are dropped.
    /// </summary>
    /// <param name="eventType">The event's name, which must not contain personal data about the manager.</param>
    public void Log(string eventType)
    {
        Pending.Add(eventType);
        if (Pending.Count > MaxPending)
            Pending.RemoveAt(0);
        SavePending();
        if (!isSending)
            game.Run(SendPending);
    }

    /// <summary>Discards the pending events when the manager logs out, so that none is sent afterwards.</summary>
    internal void DiscardPending() => Pending.Clear();

    async Task SendPending()
    {
        isSending = true;
        bool isReachable = true;
        while (Pending.Count > 0)
        {
            string eventType = Pending[0];
            var answer = await game.Screen!.WaitFor(game.Server.Send(ApiHelper.LogEventOnServer(eventType)));
            isReachable = answer.Status != NoResponse;
            if (!isReachable)
                break;
            Pending.Remove(eventType);
            SavePending();
        }
        isSending = false;
        if (isReachable)
            await game.DeviceReport.SendPending();
    }

    /// <summary>
    /// Stores the pending events at once, because the game may be closed before the server has responded.
    /// </summary>
    void SavePending() => game.Preferences.SetString(PendingEvents, Pending.Count == 0 ? "" : Pending.EncodeToJson());

    /// <summary>Logs an event only for new managers, whose first steps are tracked more closely.</summary>
    public void LogForNewManager(string eventType)
    {
        if (!game.Manager.IsExperienced)
            Log(eventType);
    }

    /// <summary>
    /// Logs that a new manager has claimed a reward. Claims are logged up to a higher manager level than other first
    /// steps.
    /// </summary>
    public void LogClaim(string eventType)
    {
        if (game.Manager.ManagerLevel <= LastLevelWithClaims)
            Log(eventType);
    }

    /// <summary>Logs how managers respond to offers and to features for members.</summary>
    /// <param name="sku">The ID of the product on offer, or empty if there is none.</param>
    public void LogSalesEvent(string eventType, string sku = "") =>
        game.Server.SendAndForget(ApiHelper.LogPurchaseEventOnServer(eventType, game.Device.Identity.DeviceType, sku));

    public void LogTutorialStep(int step) => game.Server.SendAndForget(ApiHelper.UpdateTutorialProgress(step));

    /// <summary>
    /// Logs that a new manager has reached a step on the way to the first league, with the seconds since they founded
    /// their club.
    /// </summary>
    public void LogStep(int step)
    {
        long foundedAt = game.Preferences.ClubFoundedAt;
        bool hasClub = foundedAt != 0;
        string time = hasClub ? $" after {game.Clock.UnixSeconds - foundedAt} s" : "";
        Log($"TUTORIAL_STEP_{step}{time}");
    }
}
