namespace Vantrel.Game;

/// <param name="Type">The server's name for this type of reminder. A new reminder replaces an earlier one of the same
/// type.</param>
/// <param name="Route">The page that opens when the manager presses the notification.</param>
public sealed record Reminder(string Type, string Text, Route Route)
{
    /// <summary>Whether a reminder that is due at night waits until the morning.</summary>
    public bool CanWaitForMorning { get; init; }
}

/// <summary>
/// Shows desktop notifications while the game is open behind other windows. While the game is closed, there is nothing
/// to report, since its world stands still.
/// </summary>
public sealed class Reminders(GameManager game)
{
    const string EnabledKey = "reminders_enabled";

    /// <summary>How often, in seconds, to check whether the world's time is paused.</summary>
    const double CheckInterval = 15;

    /// <summary>The hour of the day at which reminders that were due at night are shown.</summary>
    const int MorningHour = 8;

    /// <summary>Seconds by which a reminder's time must change before it is scheduled again.</summary>
    const double ToleranceSeconds = 5;

    /// <summary>The reminders that haven't been shown yet, by their type.</summary>
    readonly Dictionary<string, ScheduledReminder> scheduled = [];

    /// <summary>
    /// The notifications shown since the manager last used the game. They aren't repeated until the manager comes back.
    /// </summary>
    readonly HashSet<string> shownWhileAway = [];
    double awaySince;

    public bool AreEnabled
    {
        get => game.Preferences.GetInt(EnabledKey, 1) == 1;
        set => game.Preferences.SetInt(EnabledKey, value ? 1 : 0);
    }

    /// <param name="seconds">The delay before the notification.</param>
    /// <param name="inWorldTime">Whether the delay is extended while the world's time is paused.</param>
    public void Schedule(Reminder reminder, double seconds, bool inWorldTime = true)
    {
        // pages may still call this while the game is closing, when the screen is already gone
        if (game.Screen == null)
            return;
        double dueAt = game.Screen.Time.Real + seconds;
        var earlier = scheduled.GetValueOrDefault(reminder.Type);
        bool isUnchanged = earlier?.Reminder == reminder && Math.Abs(earlier.DueAt - dueAt) < ToleranceSeconds;
        if (isUnchanged)
            return;
        earlier?.Countdown.Stop();
        string reference = earlier?.Reference ?? CreateReference();
        ReportToServer(reminder.Type, reference, seconds, isNew: earlier == null);
        var countdown = game.Run(() => ShowWhenDue(reminder, reference, seconds, inWorldTime));
        // without a delay, the reminder has already been shown
        if (countdown.IsRunning)
            scheduled[reminder.Type] = new(reminder, dueAt, countdown, reference);
    }

    /// <param name="isNew">Whether the server doesn't know the reference yet.</param>
    void ReportToServer(string type, string reference, double seconds, bool isNew)
    {
        long milliseconds = (long)(seconds * 1000);
        var request = isNew
            ? ApiHelper.ScheduleReminder(type, milliseconds, reference)
            : ApiHelper.RescheduleReminder(type, reference, milliseconds);
        game.Server.SendAndForget(request);
    }

    /// <summary>Creates the reference by which the server knows a reminder.</summary>
    string CreateReference() => $"{game.Clock.GetUtcNow().ToUnixTimeSeconds()}-{game.Manager.UserId}";

    public void Cancel(string type)
    {
        if (!scheduled.Remove(type, out var cancelled))
            return;
        cancelled.Countdown.Stop();
        game.Server.SendAndForget(ApiHelper.CancelReminder(cancelled.Reference));
    }

    public void CancelAll()
    {
        foreach (string type in scheduled.Keys.ToList())
            Cancel(type);
    }

    async Task ShowWhenDue(Reminder reminder, string reference, double seconds, bool inWorldTime)
    {
        while (seconds > 0)
        {
            double step = Math.Min(seconds, CheckInterval);
            await game.Screen!.Time.RealSeconds(step);
            bool isPaused = inWorldTime && await game.Screen.WaitFor(game.Device.IsWorldPaused());
            if (!isPaused)
                seconds -= step;
        }
        while (reminder.CanWaitForMorning && game.Clock.GetLocalNow().Hour < MorningHour)
            await game.Screen!.Time.RealSeconds(CheckInterval);
        scheduled.Remove(reminder.Type);
        ShowNow(
            reminder.Text,
            () => game.Server.SendAndForget(ApiHelper.MarkReminderClicked(reminder.Type, reference)),
            () => game.ConfirmLeaving(() => game.Go(reminder.Route))
        );
    }

    /// <summary>
    /// Shows a notification immediately. During a match, pressing it only brings the manager back to the game.
    /// </summary>
    /// <param name="pressed">Called when the manager presses the notification, before
    /// <paramref name="openPage"/>.</param>
    /// <param name="openPage">Opens what the notification is about.</param>
    internal void ShowNow(string text, Action pressed, Action openPage)
    {
        if (!AreEnabled)
            return;
        bool isNew = TryMarkShown(text);
        if (!isNew)
            return;
        int userId = game.Manager.UserId;
        game.Device.Notify("Vantrel", text, () =>
        {
            // another manager may have logged in since the notification was shown
            bool isSameManager = game.Server.IsSignedIn && game.Manager.UserId == userId;
            if (!isSameManager || game.Frame == null)
                return;
            pressed();
            game.ClosePopups(all: true);
            openPage();
        });
    }

    /// <summary>
    /// Remembers that a notification is shown. Returns false if it has already been shown since the manager last used
    /// the game.
    /// </summary>
    bool TryMarkShown(string text)
    {
        if (awaySince != game.Screen!.LastInputAt)
        {
            awaySince = game.Screen.LastInputAt;
            shownWhileAway.Clear();
        }
        return game.Device.IsWindowFocused() || shownWhileAway.Add(text);
    }

    /// <param name="DueAt">When the notification is shown, on the screen's real-time clock.</param>
    /// <param name="Countdown">Waits for that moment.</param>
    /// <param name="Reference">Identifies the reminder to the server.</param>
    sealed record ScheduledReminder(Reminder Reminder, double DueAt, Routine Countdown, string Reference);
}
