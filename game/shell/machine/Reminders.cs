namespace Vantrel.Game;

/// <param name="Type">What servers call it. A later reminder of the same type takes the place of an earlier one.</param>
/// <param name="Way">Where the manager gets by pressing the notice.</param>
public sealed record Reminder(string Type, string Text, Way Way)
{
    /// <summary>The manager isn't told at night, but in the morning.</summary>
    public bool CanWaitForMorning { get; init; }
}

/// <summary>
/// What the manager is told on his desktop while the game is open behind other windows. When the game is closed, its world
/// stands still, so there is nothing to be told then.
/// </summary>
public sealed class Reminders(GameManager game)
{
    const string Key = "reminders_enabled";

    /// <summary>Seconds after which it is asked whether the world has gone on.</summary>
    const double Step = 15;

    /// <summary>The hour at which the night is over.</summary>
    const int Morning = 8;

    /// <summary>Seconds by which a reminder may be asked for once more, and stays as it is.</summary>
    const double SameMoment = 5;

    readonly Dictionary<string, (Reminder Reminder, double Due, Routine Waiting, string Reference)> scheduled = [];

    /// <summary>What he has been told in another window since he last used the game. Until he comes back he isn't told the same again.</summary>
    readonly HashSet<string> toldAway = [];
    double leftAt;

    public bool Enabled
    {
        get => game.Preferences.GetInt(Key, 1) == 1;
        set => game.Preferences.SetInt(Key, value ? 1 : 0);
    }

    /// <param name="seconds">Until the manager is told.</param>
    /// <param name="inWorldTime">They count only while the world goes on.</param>
    public void Schedule(Reminder reminder, double seconds, bool inWorldTime = true)
    {
        // a page that ends with the game reminds of nothing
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

    /// <summary>Tells something at once. Nobody is taken away from a match: there, pressing the notice only brings him back to the game.</summary>
    /// <param name="followed">The manager has pressed the notice, and is led on.</param>
    /// <param name="lead">Leads to what it is about.</param>
    internal void Tell(string text, Action followed, Action lead)
    {
        if (!Enabled || HasHeard(text)) return;
        int told = game.Manager.UserId;
        game.Device.Notify("Vantrel", text, () =>
        {
            // somebody else may play by now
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
