namespace Vantrel.Stage;

/// <summary>A step that a node does in each frame in which it is shown.</summary>
public sealed class Frames
{
    readonly Screen? screen;

    internal Frames(Node owner, Action<float> action, bool realTime)
    {
        (Owner, Action, RealTime) = (owner, action, realTime || owner.MovesInRealTime);
        screen = owner.Screen;
        if (screen != null) screen.AddFrames(this);
        else if (owner.Destroyed) Running = false;
        else throw new InvalidOperationException($"{owner.Name} is on no screen");
    }

    internal Node Owner { get; }
    internal Action<float> Action { get; }
    internal bool RealTime { get; }

    public bool Running { get; private set; } = true;

    public void Stop()
    {
        Running = false;
        screen?.RemoveFrames(this);
    }
}

public static class FramesOfNode
{
    /// <summary>Runs with the seconds passed in each frame, until it is stopped or the node leaves the screen.</summary>
    public static Frames EachFrame(this Node node, Action<float> step, bool realTime = false) => new(node, step, realTime);
}
