namespace Vantrel.Game;

/// <summary>What others are told of the manager's ways through the game. No answer is waited for.</summary>
public sealed class EventLog(GameManager game)
{
    const string PendingEvents = "pending_events_to_log";
    const int MostPending = 500, LastLevelOfClaims = 7;

    bool telling;

    /// <summary>What the server hasn't heard of yet, in its order.</summary>
    List<string> Pending => field ??= Json.TryFromJson<List<string>>(game.Preferences.GetString(PendingEvents)) ?? [];

    /// <summary>The log gets each event, however long the server is out of reach; those that wait outlast the game's end.</summary>
    /// <param name="eventType">Without names or other secrets of the manager.</param>
    public void Log(string eventType)
    {
        Pending.Add(eventType);
        if (Pending.Count > MostPending) Pending.RemoveAt(0);
        Keep();
        if (!telling) game.Run(TellEvents);
    }

    /// <summary>Whoever has logged out leaves nothing behind that is told later.</summary>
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

    /// <summary>The game may end before the server has answered: the last thing that a manager does is to leave.</summary>
    void Keep() => game.Preferences.SetString(PendingEvents, Pending.Count == 0 ? "" : Pending.EncodeToJson());

    /// <summary>Only the first steps of a manager are looked at this closely.</summary>
    public void LogNewUser(string eventType)
    {
        if (!game.Manager.IsExperienced) Log(eventType);
    }

    /// <summary>What managers take is looked at a little longer.</summary>
    public void LogClaim(string eventType)
    {
        if (game.Manager.ManagerLevel <= LastLevelOfClaims) Log(eventType);
    }

    /// <summary>How offers and what only members have are met.</summary>
    /// <param name="sku">What was on offer.</param>
    public void LogPurchase(string eventType, string sku = "") =>
        game.Server.Tell(ApiHelper.LogPurchaseEventOnServer(eventType, game.Device.Identity.DeviceType, sku));

    public void MarkFtueStep(int ftueStep) => game.Server.Tell(ApiHelper.UpdateUserFtueProgress(ftueStep));

    /// <summary>A new manager has come to a step of the way to his first league, so long after he has founded his club.</summary>
    public void LogStep(int step) =>
        Log($"TUTORIAL_STEP_{step}{(game.Preferences.ClubFoundedAt is not 0 and var founded ? $" after {game.Clock.UnixSeconds - founded} s" : "")}");
}
