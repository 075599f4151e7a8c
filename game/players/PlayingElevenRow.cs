namespace Vantrel.Game;

/// <summary>A player who can be taken into the line-up. Pressing the row takes him or lets him go.</summary>
public sealed class PlayingElevenRow : Touchable
{
    const float Tick = 40;

    readonly PlayerLine line = new() { Grow = 1, Short = true };
    readonly ListRow row = new() { Height = 124, Gap = Space.Medium };
    bool selected;

    public PlayingElevenRow()
    {
        Info = new(Icon.InformationVariant, 52) { Name = nameof(Info), TouchReach = Space.Small };
        foreach (var part in new Node[] { new Drawn(DrawTick) { Width = Tick, Height = Tick }, line, Info }) row.Add(part);
        Add(row);
    }

    /// <summary>Shows all about him.</summary>
    public IconButton Info { get; }

    /// <param name="inForm">His stars as form and fitness leave them.</param>
    public void Show(Player player, bool selected, Craft? craft, bool inForm)
    {
        this.selected = row.Lit = selected;
        line.Show(player, craft, inForm);
        row.Invalidate();
    }

    void DrawTick(SKCanvas canvas, SKRect r)
    {
        canvas.Disc(r.MidX, r.MidY, Tick / 2, selected ? Fill.Down(Palette.LimeLight, Palette.LimeDeep) : Palette.Night.Faint(.5f));
        if (selected) canvas.Icon(Icon.CheckBold, r.MidX, r.MidY, Tick * .65f, Palette.Ink);
        else canvas.Circle(r.MidX, r.MidY, Tick / 2, Palette.Off, 2.5f);
    }
}
