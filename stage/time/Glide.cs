namespace Vantrel.Stage;

/// <summary>
/// Brings a position to its goal, fast at first and then ever slower, whatever the frames take. It follows the hand,
/// so it moves in real time.
/// </summary>
sealed class Glide(Node owner, Action<float> set)
{
    const float Near = .5f;

    Frames? frames;
    float at, goal, rate;

    /// <summary>Where it is on its way to.</summary>
    public float? Goal => frames is { Running: true } ? goal : null;

    /// <param name="rate">Which part of the way is left after a second: e to the power of minus this.</param>
    public void To(float from, float to, float rate)
    {
        Stop();
        (at, goal, this.rate) = (from, to, rate);
        if (owner.Screen == null || MathF.Abs(to - from) < Near) set(to);
        else frames = owner.EachFrame(Step, realTime: true);
    }

    /// <summary>Goes on from a throw, and comes to rest within the bounds.</summary>
    public void Throw(float from, float speed, float lowest, float highest)
    {
        const float friction = 3.2f, firmest = 14;
        float to = Math.Clamp(from + speed / friction, lowest, highest);
        // an edge on the way is reached sooner, at the speed of the hand
        float rate = speed / (to - from);
        To(from, to, rate > 0 ? Math.Clamp(rate, friction, firmest) : firmest);
    }

    public void Stop()
    {
        frames?.Stop();
        frames = null;
    }

    void Step(float seconds)
    {
        at += (goal - at) * (1 - MathF.Exp(-rate * seconds));
        if (MathF.Abs(goal - at) < Near)
        {
            at = goal;
            Stop();
        }
        set(at);
    }
}
