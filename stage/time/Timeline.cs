namespace Vantrel.Stage;

/// <summary>
/// Named states of a moving figure or panel, each with its own movement, and the rules by which one leads to another:
/// triggers, flags and numbers that the game sets.
/// </summary>
public sealed class Timeline(Node owner)
{
    sealed record State(float Seconds, bool Loops, Action<float> Pose, (float At, Action Call)[] Calls);

    sealed record Passage(string? From, string To, Func<bool> When, bool AtEnd);

    readonly Dictionary<string, State> states = [];
    readonly List<Passage> passages = [];
    readonly HashSet<string> triggers = [];
    readonly Dictionary<string, int> values = [];
    Frames? frames;
    float at;

    /// <summary>1 is as made, 2 twice as fast, 0 stands still.</summary>
    public float Speed { get; set; } = 1;

    public string Current { get; private set; } = "";

    /// <param name="pose">Gets the progress through the state, from 0 to 1.</param>
    /// <param name="calls">Calls at fixed moments, in seconds from the state's start.</param>
    public Timeline Add(string name, float seconds, Action<float> pose, bool loops = false, params (float At, Action Call)[] calls)
    {
        states[name] = new(seconds, loops, pose, calls);
        return this;
    }

    /// <summary>Leads on when the trigger is set; from any state if none is named.</summary>
    public Timeline On(string trigger, string to, string? from = null) => Passes(from, to, () => triggers.Remove(trigger));

    /// <summary>Leads on while the game's values allow it.</summary>
    public Timeline Passes(string? from, string to, Func<bool> when, bool atEnd = false)
    {
        passages.Add(new(from, to, when, atEnd));
        return this;
    }

    /// <summary>Leads on when the state has been played to its end.</summary>
    public Timeline Then(string from, string to) => Passes(from, to, () => true, atEnd: true);

    public void Trigger(string name)
    {
        triggers.Add(name);
        Move();
    }

    /// <summary>A number or, as 0 and 1, a flag that passages can ask for.</summary>
    public int this[string name]
    {
        get => values.GetValueOrDefault(name);
        set
        {
            values[name] = value;
            Move();
        }
    }

    public void Play(string name)
    {
        (Current, at) = (name, 0);
        states[name].Pose(0);
        if (frames is not { Running: true }) frames = owner.EachFrame(Step);
    }

    public void Stop() => frames?.Stop();

    void Step(float seconds)
    {
        if (Speed == 0) return;
        var state = states[Current];
        float before = at;
        at += seconds * Speed;
        state.Pose(state.Loops ? at / state.Seconds % 1 : Math.Min(1, at / state.Seconds));
        string played = Current;
        foreach (var (moment, call) in state.Calls)
            if (moment >= before && moment < at) call();
        if (played != Current) return;
        if (state.Loops && at >= state.Seconds) at %= state.Seconds;
        Move();
    }

    void Move()
    {
        bool ended = states.TryGetValue(Current, out var state) && at >= state.Seconds;
        foreach (var passage in passages)
        {
            if (passage.From != null && passage.From != Current || passage.AtEnd && !ended || !passage.When()) continue;
            Play(passage.To);
            return;
        }
        if (ended && state is { Loops: false }) Stop();
    }
}
