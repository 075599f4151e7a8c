namespace Vantrel.Stage;

/// <summary>
/// Counts whole seconds down to a deadline, so that it never drifts. In real time, unless the game's own time is what
/// runs out.
/// </summary>
public class Countdown(TextStyle style, Func<int, string> format) : Label("", style)
{
    const double Grain = 1e-3;

    Routine? counting;
    double deadline, given;

    public bool InGameTime { get; init; }

    /// <summary>Called with the seconds that are left, each time that they change.</summary>
    public Action<int>? Ticked { get; set; }

    /// <summary>Called once, when the time is up.</summary>
    public Action? Over { get; set; }

    double Now => InGameTime ? Screen!.Time.Now : Screen!.Time.Real;

    /// <summary>Seconds until the deadline.</summary>
    public double Left => Screen == null ? 0 : Math.Max(0, deadline - Now);

    /// <summary>A countdown that isn't on the screen yet begins when it gets there.</summary>
    public void Start(double seconds)
    {
        given = seconds;
        if (Screen == null) return;
        Stop();
        deadline = Now + seconds;
        counting = Run(Count);
    }

    protected override void OnStart()
    {
        if (given > 0) Start(given);
    }

    public void Stop() => counting?.Stop();

    async Task Count()
    {
        for (int seconds = -1; seconds != 0;)
        {
            seconds = (int)Math.Ceiling(Left - Grain);
            Text = format(seconds);
            Ticked?.Invoke(seconds);
            double wait = Left - seconds + 1;
            if (seconds > 0) await (InGameTime ? Screen!.Time.Seconds(wait) : Screen!.Time.RealSeconds(wait));
        }
        Over?.Invoke();
    }
}
