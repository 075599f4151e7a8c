namespace Vantrel.Stage;

/// <summary>Two times of one screen: the game's, which can stand still or run faster, and real time. Nothing else is asked for the time.</summary>
public sealed class Clock
{
    readonly PriorityQueue<Wait, (double Due, long Number)> game = new(), real = new();
    readonly List<Wait> nextFrame = [];
    long number;

    /// <summary>Times added up from frames miss the round figure by a hair.</summary>
    const double Grain = 1e-6;

    /// <summary>Seconds of the game's time since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds of real time since the start.</summary>
    public double Real { get; private set; }

    /// <summary>How fast the game's time runs: 0 stands still, 2 is twice as fast.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Seconds of real time until something that is waited for is due; null: nothing is.</summary>
    public double? UntilDue
    {
        get
        {
            if (nextFrame.Count > 0) return 0;
            double due = real.TryPeek(out _, out var at) ? at.Due - Real : double.MaxValue;
            if (Scale > 0 && game.TryPeek(out _, out at)) due = Math.Min(due, (at.Due - Now) / Scale);
            return due == double.MaxValue ? null : Math.Max(0, due);
        }
    }

    internal void Advance(double seconds)
    {
        Real += seconds;
        Now += seconds * Scale;
    }

    internal void Add(Wait wait, double? seconds, bool inRealTime)
    {
        if (seconds is not { } time) nextFrame.Add(wait);
        else if (inRealTime) real.Enqueue(wait, (Real + time, number++));
        else game.Enqueue(wait, (Now + time, number++));
    }

    /// <summary>Goes on with all that waited for this moment, in the order in which it is due.</summary>
    internal void Resume(Action<Action> run)
    {
        var frame = nextFrame.ToArray();
        nextFrame.Clear();
        foreach (var wait in frame) run(wait.Complete);
        Resume(game, Now, run);
        Resume(real, Real, run);
    }

    void Resume(PriorityQueue<Wait, (double Due, long Number)> queue, double now, Action<Action> run)
    {
        long last = number;
        while (queue.TryPeek(out var wait, out var at) && at.Due <= now + Grain && at.Number < last)
        {
            queue.Dequeue();
            run(wait.Complete);
        }
    }
}
