using System.Collections.Concurrent;

namespace Vantrel.Stage;

/// <summary>
/// The root of all that is seen, 720 x 1280 units whatever the window, with its own time, pointer and focus.
/// It knows no window: tests turn its clock by hand and render it into a picture.
/// </summary>
public sealed class Screen : Node
{
    public const float PageWidth = 720, PageHeight = 1280;

    readonly List<SKRect> touched = [];
    readonly List<Frames> frames = [];
    readonly ConcurrentQueue<Action> arrived = new();
    readonly Queue<Action> soon = new();
    readonly SynchronizationContext context;
    bool awaitsArrange = true;

    public Screen()
    {
        (Screen, W, H) = (this, PageWidth, PageHeight);
        Time = new Clock();
        Tweens = new Tweens(Time);
        Pointer = new Pointer(this);
        Focus = new Focus(this);
        context = new ScreenContext(this);
    }

    public Clock Time { get; }
    public Tweens Tweens { get; }
    public Pointer Pointer { get; }
    public Focus Focus { get; }

    /// <summary>The layer above all pages: the game's, or one of the screen's own.</summary>
    public TopLayer Above { get => field is { Destroyed: false } ? field : field = Add(new TopLayer()); internal set; }

    /// <summary>What the window lends: none in tests.</summary>
    public Clipboard Clipboard { get; set; } = new();

    /// <summary>An error in a routine or in a handler; whoever runs the screen logs it or fails.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Escape, when nothing on the screen has used it.</summary>
    public event Action? Back;

    /// <summary>Device pixels a unit.</summary>
    public float PixelScale
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var node in All()) node.DropPictures();
        }
    } = 1;

    /// <summary>Off to measure what drawing costs without kept pictures.</summary>
    public bool KeepsPictures { get; set; } = true;

    /// <summary>The number of the frame that is being drawn, or was last.</summary>
    internal int Frame { get; private set; }

    /// <summary>Where kept pictures are drawn: the window may hand in one on the graphics card.</summary>
    public Func<SKImageInfo, SKSurface> NewSurface { get; set; } = info => SKSurface.Create(info);

    /// <summary>Whether the next frame would differ, or something moves.</summary>
    public bool Busy => touched.Count > 0 || awaitsArrange || soon.Count > 0 || !arrived.IsEmpty || Tweens.Any || frames.Exists(step => step.Owner.Shown && (step.RealTime || Time.Scale > 0));

    /// <summary>A picture of what is seen, or of the part of it that a node covers.</summary>
    public SKImage Capture(Node? part = null)
    {
        var area = SKRect.Intersect(part is { Shown: true } ? part.OnScreen : Box, Box);
        if (area.IsEmpty) area = Box;
        using var surface = NewSurface(new((int)MathF.Ceiling(area.Width * PixelScale), (int)MathF.Ceiling(area.Height * PixelScale)));
        surface.Canvas.Scale(PixelScale);
        surface.Canvas.Translate(-area.Left, -area.Top);
        Render(surface.Canvas);
        var picture = surface.Snapshot();
        if (!picture.IsTextureBacked) return picture;
        // off the graphics card, where other threads can read it
        using (picture) return picture.ToRasterImage();
    }

    /// <summary>Hands an action over from another thread; it runs at the start of the next frame.</summary>
    public void Post(Action action)
    {
        arrived.Enqueue(action);
        Woken?.Invoke();
    }

    /// <summary>Puts an action off until just before the next picture is drawn, when the code that runs now is done.</summary>
    public void Soon(Action action)
    {
        soon.Enqueue(action);
        Woken?.Invoke();
    }

    /// <summary>Called from any thread when a frame is needed.</summary>
    public Action? Woken { get; set; }

    /// <summary>One frame: what arrived, what was waited for, what moves, and the layout.</summary>
    public void Step(float seconds) => Guarded(() =>
    {
        Time.Advance(seconds);
        for (int left = arrived.Count; left > 0 && arrived.TryDequeue(out var action); left--) Try(action);
        Time.Resume(Try);
        Tweens.Step(Try);
        foreach (var step in frames.ToArray())
            if (step.Running && step.Owner.Shown) Try(() => step.Action(step.RealTime ? seconds : seconds * Time.Scale));
        while (soon.TryDequeue(out var action)) Try(action);
        Arrange();
    });

    /// <summary>Runs code of the game's outside a frame, as frames do: on its own context, errors reported.</summary>
    public void Guarded(Action action)
    {
        var before = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(context);
        try
        {
            Try(action);
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(before);
        }
    }

    void Try(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Fail(error);
        }
    }

    internal void Fail(Exception error)
    {
        if (Failed == null) throw new InvalidOperationException("An error that nobody listens for", error);
        Failed(error);
    }

    internal void GoBack() => Back?.Invoke();

    /// <summary>Something has been pressed: the game answers with a sound.</summary>
    public event Action<Pressable>? SomethingPressed;

    /// <summary>What is being pressed, while its action runs.</summary>
    public Pressable? PressedNow { get; private set; }

    /// <summary>When something was last pressed, on the real clock of the screen.</summary>
    public double PressedAt { get; private set; }

    internal void Press(Pressable pressed)
    {
        PressedAt = Time.Real;
        SomethingPressed?.Invoke(pressed);
        var outer = PressedNow;
        PressedNow = pressed;
        try
        {
            pressed.Pressed?.Invoke();
        }
        finally
        {
            PressedNow = outer;
        }
    }

    internal void AddFrames(Frames step)
    {
        frames.Add(step);
        Woken?.Invoke();
    }

    internal void RemoveFrames(Frames step) => frames.Remove(step);

    internal void Forget(Node node)
    {
        foreach (var step in frames.FindAll(step => step.Owner == node)) step.Stop();
        Tweens.Forget(node);
        Pointer.Forget(node);
        Focus.Forget(node);
    }

    internal void AwaitArrange()
    {
        if (awaitsArrange) return;
        awaitsArrange = true;
        Woken?.Invoke();
    }

    /// <summary>Lays out what has changed; the next frame does it by itself.</summary>
    public new void Arrange()
    {
        // Placing a node can build others, which have to be placed too.
        for (int round = 0; awaitsArrange && round < 4; round++)
        {
            awaitsArrange = false;
            Place(0, 0, PageWidth, PageHeight);
        }
    }

    internal void Touch(SKRect area)
    {
        if (!area.IntersectsWith(Box)) return;
        area.Intersect(Box);
        for (int i = touched.Count - 1; i >= 0; i--)
        {
            if (!touched[i].IntersectsWithInclusive(area)) continue;
            area.Union(touched[i]);
            touched.RemoveAt(i);
            i = touched.Count;
        }
        touched.Add(area);
        Woken?.Invoke();
    }

    /// <summary>The areas that have to be drawn again; they count as drawn from now on.</summary>
    public SKRect[] TakeTouched()
    {
        Frame++;
        var areas = touched.ToArray();
        touched.Clear();
        return areas;
    }

    sealed class ScreenContext(Screen screen) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => screen.Post(() => callback(state));
        public override SynchronizationContext CreateCopy() => this;
    }
}

/// <summary>Text that programs hand to one another.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
