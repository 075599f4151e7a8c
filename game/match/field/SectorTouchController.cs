namespace Vantrel.Game;

/// <summary>The ground's six sectors, drawn on the grass for as long as the manager can choose one by touching it.</summary>
sealed class SectorTouchController : Node
{
    readonly Ground ground;

    /// <param name="sector">The one that is chosen, counted from 1.</param>
    public SectorTouchController(Ground ground, int sector)
    {
        (this.ground, Solid, Kept, Sector) = (ground, true, true, sector);
        ground.Add(this, at: 1);
    }

    public int Sector { get; private set { field = value; Invalidate(); } }

    /// <summary>The manager has chosen another one.</summary>
    public Action<int>? Chosen { get; init; }

    protected override bool OnTap(SKPoint at)
    {
        Choose(Game.Sector.At(ground.SpotAt(at)));
        return true;
    }

    /// <summary>Goes round the ground from sector to sector.</summary>
    public void Step(int by) => Choose((Sector - 1 + by + Game.Sector.Count) % Game.Sector.Count + 1);

    void Choose(int sector)
    {
        if (sector == Sector) return;
        Sector = sector;
        Chosen?.Invoke(sector);
    }

    protected override void Draw(SKCanvas canvas)
    {
        for (int sector = 1; sector <= Game.Sector.Count; sector++)
        {
            using var part = Wedge(sector);
            if (sector == Sector) canvas.Shape(part, Palette.Lime.Faint(.3f));
            canvas.Shape(part, SKColors.White.Faint(.28f), 2);
        }
    }

    SKPath Wedge(int sector)
    {
        const int Step = 5;
        var (start, end) = Game.Sector.Of(sector);
        return Pen.Polygon([ground.At(default), .. Enumerable.Range(0, (end - start) / Step + 1).Select(i => ground.At(Game.Sector.Rope(start + i * Step)))]);
    }
}
