namespace Vantrel.Stage;

/// <summary>
/// Shows living nodes a second time above a dark layer. They can be pressed through it, and nothing else can: so a
/// tutorial lights up the very button that the manager has to press.
/// </summary>
public class Spotlight : Node
{
    readonly Node[] lit;

    public Spotlight(params Node[] lit) => this.lit = lit;

    public SKColor Shade { get; init; } = SKColors.Black.Faint(.72f);

    /// <summary>How far the light reaches over a node's edges.</summary>
    public float Around { get; init; } = 10;

    bool Lights => Array.Exists(lit, node => node.Shown);

    public override bool Modal => Lights;

    protected override void OnStart()
    {
        lit[0].Reveal();
        Alpha = 0;
        this.FadeTo(1, .25f);
        foreach (var node in lit) node.Run(GoWithout);
    }

    /// <summary>When the last of its nodes is destroyed, there is nothing left to press.</summary>
    async Task GoWithout()
    {
        try
        {
            await new Signal().Wait();
        }
        finally
        {
            if (Array.TrueForAll(lit, node => node.Destroyed)) Destroy();
        }
    }

    protected internal override IEnumerable<Node> WithinKeys => [.. lit, .. Children];

    /// <summary>The light around a node, beneath it.</summary>
    protected virtual void DrawLight(SKCanvas canvas, SKRect place) { }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 0, Shade);
        if (!World.TryInvert(out var back)) return;
        foreach (var node in lit)
        {
            if (!node.Shown) continue;
            DrawLight(canvas, back.MapRect(node.OnScreen).Grown(Around));
            canvas.Save();
            canvas.Concat(back.PreConcat(node.Parent!.World));
            node.Render(canvas);
            canvas.Restore();
        }
    }

    internal override Node? Hit(SKPoint point)
    {
        if (!Active || Destroyed) return null;
        if (base.Hit(point) is { } above) return above;
        foreach (var node in lit)
            if (node is { Shown: true, Parent: { } parent } && node.Hit(parent.FromScreen(Parent!.World.MapPoint(point))) is { } hit) return hit;
        return Lights ? this : null;
    }
}
