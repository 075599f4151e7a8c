namespace Vantrel.Stage;

/// <summary>Something that has been opened above the pages, until it is closed or destroyed.</summary>
public sealed class PopUp
{
    const float Moving = .22f;

    readonly PopUps layer;
    readonly Node? focusedBefore;
    readonly Signal closed = new();
    readonly bool dark, moves;

    internal PopUp(PopUps layer, Node content, bool closable, bool dark, bool moves)
    {
        (this.layer, Content, Closable, this.dark, this.moves) = (layer, content, closable, dark, moves);
        focusedBefore = layer.Screen!.Focus.Node;
        layer.Screen.Focus.Set(null);
    }

    public Node Content { get; }

    /// <summary>Whether Escape and a tap beside it close it.</summary>
    public bool Closable { get; set; }

    /// <summary>Called when it is closed, however that comes.</summary>
    public Action? Closed { get; set; }

    public bool Open => !closed.IsSet;

    /// <summary>Waits until it is closed.</summary>
    public Wait Ended() => closed.Wait();

    internal float Darkness { get; private set { field = value; layer.Invalidate(); } }

    /// <summary>From how large it comes: dialogs from the front, bubbles out of what they belong to.</summary>
    float Far => Content is PopOver ? .6f : 1.3f;

    internal void Enter()
    {
        Content.Run(StayUntilDestroyed);
        if (!moves)
        {
            Darkness = dark ? 1 : 0;
            return;
        }
        (Content.Scale, Content.Alpha) = (Far, .5f);
        Content.ScaleTo(1, Moving, Content is PopOver ? Ease.Back : Ease.Out);
        Content.FadeTo(1, Moving);
        if (dark) Darken(1);
    }

    /// <summary>Whoever opened the content may also destroy it himself.</summary>
    async Task StayUntilDestroyed()
    {
        try
        {
            await new Signal().Wait();
        }
        finally
        {
            layer.Remove(this);
            End();
        }
    }

    public void Close()
    {
        if (!Open) return;
        Content.Untouchable = true;
        End();
        if (!moves)
        {
            Content.Destroy();
            return;
        }
        if (dark) Darken(0);
        Content.ScaleTo(Far, Moving, Ease.In);
        Content.FadeTo(.5f, Moving, Ease.In).Then(Content.Destroy);
    }

    void Darken(float to) => Content.Change("Darkness", Darkness, to, Moving, value => Darkness = value);

    void End()
    {
        if (!Open) return;
        closed.Set();
        if (layer.Screen?.Focus is { } focus && (focus.Node == null || Content.Holds(focus.Node)))
            focus.Set(focusedBefore is { Shown: true } ? focusedBefore : null, focus.ByKey);
        Closed?.Invoke();
    }
}
