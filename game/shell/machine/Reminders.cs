namespace Vantrel.Game;

/// <param name="Type">The server's name for this type of reminder. A new reminder replaces an earlier one of the same type.</param>
/// <param name="Way">The page that opens when the manager presses the notification.</param>
public sealed record Reminder(string Type, string Text, Route Way)
{
    /// <summary>Whether a reminder that is due at night waits until the morning.</summary>
    public bool CanWaitForMorning { get; init; }
}

/// <summary>
/// Shows desktop notifications while the game is open behind other windows. While the game is closed there is nothing to report, since its
/// world stands still.
/// </summary>
public sealed class Reminders(GameManager game)
{
    const string Key = "reminders_enabled";

    /// <summary>Seconds between two checks whether the world's time is paused.</summary>
    const double Step = 15;

    /// <summary>The hour at which the night is over.</summary>
    const int Morning = 8;

    /// <summary>If a reminder is scheduled again, and the time differs by fewer seconds than this, the earlier schedule is kept.</summary>
    const double SameMoment = 5;

    readonly Dictionary<string, (Reminder Reminder, double Due, Routine Waiting, string Reference)> scheduled = [];

    /// <summary>The notifications shown since the manager last used the game. They aren't repeated until the manager comes back.</summary>
    readonly HashSet<string> toldAway = [];
    double leftAt;

    public bool Enabled
    {
        get => game.Preferences.GetInt(Key, 1) == 1;
        set => game.Preferences.SetInt(Key, value ? 1 : 0);
    }

    /// <param name="seconds">The delay of the notification.</param>
    /// <param name="inWorldTime">Whether the delay is extended while the world's time is paused.</param>
    public void Schedule(Reminder reminder, double seconds, bool inWorldTime = true)
    {
        // pages that end together with the game have no screen any more
        if (game.Screen == null) return;
        double due = game.Screen.Time.Real + seconds;
        if (scheduled.TryGetValue(reminder.Type, out var same) && same.Reminder == reminder && Math.Abs(same.Due - due) < SameMoment) return;
        bool isKnown = scheduled.Remove(reminder.Type, out var former);
        former.Waiting?.Stop();
        string reference = isKnown ? former.Reference : $"{game.Clock.GetUtcNow().ToUnixTimeSeconds()}-{game.Manager.UserId}";
        long milliseconds = (long)(seconds * 1000);
        game.Server.Tell(isKnown
            ? ApiHelper.RescheduleLocalPn(reminder.Type, reference, milliseconds) : ApiHelper.ScheduleLocalPn(reminder.Type, milliseconds, reference));
        scheduled[reminder.Type] = (reminder, due, game.Run(() => Tell(reminder, reference, seconds, inWorldTime)), reference);
    }

    public void Cancel(string type)
    {
        if (!scheduled.Remove(type, out var former)) return;
        former.Waiting.Stop();
        game.Server.Tell(ApiHelper.MarkLocalPnsCancelled(former.Reference));
    }

    public void CancelAll()
    {
        foreach (string type in scheduled.Keys.ToList()) Cancel(type);
    }

    async Task Tell(Reminder reminder, string reference, double seconds, bool inWorldTime)
    {
        while (seconds > 0)
        {
            double step = Math.Min(seconds, Step);
            await game.Screen!.Time.RealSeconds(step);
            if (!inWorldTime || !await game.Screen.Result(game.Device.WorldRests())) seconds -= step;
        }
        while (reminder.CanWaitForMorning && game.Clock.GetLocalNow().Hour < Morning) await game.Screen!.Time.RealSeconds(Step);
        scheduled.Remove(reminder.Type);
        Tell(
            reminder.Text, () => game.Server.Tell(ApiHelper.MarkLocalPnClicked(reminder.Type, reference)), () => game.LeavePage(() => game.Go(reminder.Way)));
    }

    /// <summary>Shows a notification immediately. During a match, pressing it only brings the manager back to the game.</summary>
    /// <param name="followed">Called when the manager has pressed the notification, before <paramref name="lead"/>.</param>
    /// <param name="lead">Opens what the notification is about.</param>
    internal void Tell(string text, Action followed, Action lead)
    {
        if (!Enabled || HasHeard(text)) return;
        int told = game.Manager.UserId;
        game.Device.Notify("Vantrel", text, () =>
        {
            // another manager may have logged in since
            if (!game.Server.SignedIn || game.Manager.UserId != told || game.Frame == null) return;
            followed();
            game.LeavePopups(all: true);
            lead();
        });
    }

    bool HasHeard(string text)
    {
        if (leftAt != game.Screen!.UsedAt)
        {
            leftAt = game.Screen.UsedAt;
            toldAway.Clear();
        }
        return !game.Device.IsSeen() && !toldAway.Add(text);
    }
}
