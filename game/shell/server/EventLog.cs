namespace Vantrel.Game;

/// <summary>Reports to the analytics server what managers do in the game. Callers don't wait for the responses.</summary>
public sealed class EventLog(GameManager game)
{
    const string PendingEvents = "pending_events_to_log";
    const int MostPending = 500, LastLevelOfClaims = 7;

    bool telling;

    /// <summary>The events that the server hasn't received yet, oldest first.</summary>
    List<string> Pending => field ??= Json.TryFromJson<List<string>>(game.Preferences.GetString(PendingEvents)) ?? [];

    /// <summary>
    /// Logs an event. While the server can't be reached, events are stored, even across restarts, and sent later. Beyond <see cref="MostPending"/>
    /// the oldest are dropped.
    /// </summary>
    /// <param name="eventType">The event's name, which must not contain personal data of the manager.</param>
    public void Log(string eventType)
    {
        Pending.Add(eventType);
        if (Pending.Count > MostPending) Pending.RemoveAt(0);
        Keep();
        if (!telling) game.Run(TellEvents);
    }

    /// <summary>Discards the pending events when the manager logs out, so that none is sent afterwards.</summary>
    internal void Forget() => Pending.Clear();

    async Task TellEvents()
    {
        telling = true;
        bool heard = true;
        while (Pending.Count > 0)
        {
            string eventType = Pending[0];
            heard = (await game.Screen!.Result(game.Server.Send(ApiHelper.LogEventOnServer(eventType)))).Status != 0;
            if (!heard) break;
            Pending.Remove(eventType);
            Keep();
        }
        telling = false;
        if (heard) await game.DeviceReport.CatchUp();
    }

    /// <summary>Stores the pending events at once, because the game may be closed before the server has responded.</summary>
    void Keep() => game.Preferences.SetString(PendingEvents, Pending.Count == 0 ? "" : Pending.EncodeToJson());

    /// <summary>Logs an event only for new managers, whose first steps are tracked more closely.</summary>
    public void LogNewUser(string eventType)
    {
        if (!game.Manager.IsExperienced) Log(eventType);
    }

    /// <summary>Logs the claim of a reward. Claims are tracked a few levels longer than other first steps.</summary>
    public void LogClaim(string eventType)
    {
        if (game.Manager.ManagerLevel <= LastLevelOfClaims) Log(eventType);
    }

    /// <summary>Logs how managers respond to offers and to features for members.</summary>
    /// <param name="sku">The ID of the product on offer, or empty if there is none.</param>
    public void LogPurchase(string eventType, string sku = "") =>
        game.Server.Tell(ApiHelper.LogPurchaseEventOnServer(eventType, game.Device.Identity.DeviceType, sku));

    public void MarkFtueStep(int ftueStep) => game.Server.Tell(ApiHelper.UpdateUserFtueProgress(ftueStep));

    /// <summary>Logs that a new manager has reached a step on the way to the first league, with the seconds since they founded their club.</summary>
    public void LogStep(int step) =>
        Log($"TUTORIAL_STEP_{step}{(game.Preferences.ClubFoundedAt is not 0 and var founded ? $" after {game.Clock.UnixSeconds - founded} s" : "")}");
}
