namespace Vantrel.Stage;

/// <summary>All that fills the screen at a time: the loader, the pages, a match.</summary>
public abstract class Scene : Node
{
    /// <summary>Work to be done before the scene can be shown, in pieces that fit between two frames.</summary>
    protected internal virtual IEnumerable<Action> Preparation => [];
}

/// <summary>Changes the scene. What must outlive a scene doesn't belong into one.</summary>
public sealed class Scenes(Node place)
{
    readonly Dictionary<string, Func<Scene>> makers = new(StringComparer.OrdinalIgnoreCase);

    public Scene? Current { get; private set; }

    /// <summary>The new scene stands, and the old one is gone; nothing of the new one has been drawn yet.</summary>
    public event Action<Scene>? Loaded;

    public void Add(string name, Func<Scene> make) => makers.Add(name, make);

    /// <summary>Ends the present scene; what lies below it is seen again.</summary>
    public void Leave()
    {
        Current?.Destroy();
        Current = null;
    }

    /// <summary>Prepares a scene while the present one goes on, and changes to it when it may.</summary>
    /// <param name="setUp">Hands the scene its arguments, before it starts.</param>
    /// <param name="held">The scene waits for <see cref="SceneLoad.Release"/> even when it is ready.</param>
    public SceneLoad Load(string name, Action<Scene>? setUp = null, bool held = false)
    {
        var scene = makers[name]();
        scene.Name = name;
        setUp?.Invoke(scene);
        var load = new SceneLoad(held);
        load.Work = place.Run(async () =>
        {
            var steps = scene.Preparation.ToArray();
            for (int i = 0; i < steps.Length; i++)
            {
                await place.Screen!.Time.NextFrame();
                steps[i]();
                load.Progress = (i + 1f) / steps.Length;
            }
            load.Progress = 1;
            await load.Released.Wait();
            Current?.Destroy();
            Current = place.Add(scene, at: 0);
            Loaded?.Invoke(scene);
        });
        return load;
    }
}

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(bool held)
    {
        if (!held) Released.Set();
    }

    internal Signal Released { get; } = new();
    internal Routine? Work { get; set; }

    /// <summary>From 0 to 1, when only the release is missing.</summary>
    public float Progress { get; internal set; }

    public void Release() => Released.Set();

    public Wait Ended() => Work!.Ended();
}
