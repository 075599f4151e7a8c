namespace Vantrel.Stage;

/// <summary>
/// The layer above all pages. What is shown here comes up from the page, darkens it, and keeps pointer and keys to
/// itself; what is only added lies there as it is. All of it moves in real time: it lives while the game stands still.
/// </summary>
public class PopUps : Node
{
    readonly List<PopUp> all = [];

    public PopUps() => InRealTime = true;

    /// <summary>What lies over the page while something is open.</summary>
    public SKColor Shade { get; init; } = SKColors.Black.Faint(.62f);

    /// <summary>The topmost one that is open.</summary>
    public PopUp? Top => all.FindLast(popup => popup.Open);

    public override bool Modal => Top != null;

    /// <param name="closable">Escape and a tap beside it close it.</param>
    /// <param name="dark">The page below is darkened.</param>
    /// <param name="moves">It comes and goes with the movement that all popups share.</param>
    public PopUp Show(Node content, bool closable = true, bool dark = true, bool moves = true)
    {
        if (Parent!.Children[^1] != this) Order = Parent.Children.Count - 1;
        var popup = new PopUp(this, Add(content), closable, dark, moves);
        all.Add(popup);
        popup.Enter();
        return popup;
    }

    /// <summary>Shows a short message that goes by itself and is in nobody's way.</summary>
    public Routine Tell(Node message, double seconds)
    {
        const float away = 70, moving = .25f;
        Add(message);
        return message.Run(async () =>
        {
            (message.Offset, message.Alpha) = (new(0, -away), 0);
            message.FadeTo(1, moving);
            message.MoveTo(new SKPoint(), moving, Ease.Back);
            await message.Screen!.Time.RealSeconds(seconds);
            message.MoveTo(new SKPoint(0, -away), moving, Ease.In);
            await message.FadeTo(0, moving, Ease.In).Ended();
            message.Destroy();
        });
    }

    internal void Remove(PopUp popup) => all.Remove(popup);

    protected override void OnStart() => Screen!.PopUps = this;

    protected override void Arrange()
    {
        foreach (var child in Present)
            if (child is PopOver bubble) bubble.FindPlace(this);
            else PlaceFree(child);
    }

    PopUp? Of(Node child) => all.Find(popup => popup.Content == child);

    protected override void DrawChildren(SKCanvas canvas)
    {
        foreach (var child in Children)
        {
            if (Of(child) is { Darkness: > 0 } popup) canvas.Box(Box, 0, Shade.Faint(Shade.Alpha / 255f * popup.Darkness));
            child.Render(canvas);
        }
    }

    internal override Node? Hit(SKPoint point)
    {
        if (!Active) return null;
        for (int i = Children.Count - 1; i >= 0; i--)
        {
            if (Children[i].Hit(point) is { } hit) return hit;
            if (Of(Children[i]) is { Open: true }) return this;
        }
        return null;
    }

    /// <summary>What lies above the topmost popup can be reached too.</summary>
    protected internal override IEnumerable<Node> WithinKeys => Top is { } top ? Children.Skip(top.Content.Order) : Children;

    protected internal override bool OnTap(SKPoint at)
    {
        if (Hit(at) != this) return false;
        if (Top is { Closable: true } top) top.Close();
        return true;
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape || Top is not { Closable: true } top) return false;
        top.Close();
        return true;
    }
}
