namespace Vantrel.Look;

/// <summary>
/// The time that is left, counted down. It runs to a moment, so that it stays right however long it is hidden or a frame
/// takes, and also while the game stands still.
/// </summary>
public sealed class CountDownTimer(TextStyle style) : Label("", style)
{
    const int Day = 24 * 60 * 60, ShortestInDays = 3 * Day;

    int given;
    double end;
    Routine? ticking;

    /// <summary>Seconds. Setting them starts the timer anew.</summary>
    public int time_left
    {
        get => Screen is { } screen ? Math.Max(0, (int)Math.Ceiling(end - screen.Time.Real - .001)) : given;
        set
        {
            given = Math.Max(0, value);
            if (Screen != null) startCountdown();
        }
    }

    /// <summary>Shows the time that is left, if there is any. When it is the one already shown, it goes on, and no second is seen twice.</summary>
    public void Show(int time_left)
    {
        Active = time_left > 0;
        if (Active && Math.Abs(this.time_left - time_left) > 1) this.time_left = time_left;
    }

    /// <summary>Three days and more are told as days.</summary>
    public bool show_days_format { get; init; } = true;

    /// <summary>Hours and minutes only.</summary>
    public bool is_topbar_timer { get; init; }

    /// <summary>Minutes and seconds only.</summary>
    public bool is_gym_timer { get; init; }

    /// <summary>Tells the seconds that are left in a way of its own.</summary>
    public Func<int, string>? Words { get; init; }

    public Action? every_tick_callback { get; set; }

    /// <summary>Called once, a second after the last one has passed: by then the server has acted too.</summary>
    public Action? timer_complete_callback { get; set; }

    protected override void OnStart() => startCountdown();

    void startCountdown()
    {
        end = Screen!.Time.Real + given;
        ticking?.Stop();
        ticking = Run(Tick);
    }

    async Task Tick()
    {
        var time = Screen!.Time;
        for (int left = given; left >= 0;)
        {
            every_tick_callback?.Invoke();
            Text = showCountDown(left);
            int next = (InDays(left) ? left / Day * Day : left) - 1;
            await time.RealSeconds(end - next - time.Real);
            // a long frame passes over some seconds
            left = Math.Min(next, time_left);
        }
        timer_complete_callback?.Invoke();
    }

    bool InDays(int time_left) => show_days_format && time_left >= ShortestInDays;

    public string showCountDown(int time_left)
    {
        int hours = time_left / 3600, minutes = time_left / 60 % 60, seconds = time_left % 60;
        return Words?.Invoke(time_left) ?? (InDays(time_left) ? $"{time_left / Day} days"
            : is_topbar_timer ? time_left >= 60 ? $"{hours}:{minutes:00}" : $"00:{seconds:00}"
            : is_gym_timer ? $"{minutes:00}:{seconds:00}"
            : $"{hours}:{minutes:00}:{seconds:00}");
    }
}
