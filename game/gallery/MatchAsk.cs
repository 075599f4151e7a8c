namespace Vantrel.Game;

/// <summary>The panel that rises over the ground when the manager has to decide.</summary>
sealed class MatchAsk : Column
{
    public MatchAsk() => (Gap, Padding, Kept, Bleed, Solid) = (Space.Medium, new Inset(Space.Edge, Space.Medium + 4, Space.Edge, Space.Large), true, 50, true);

    protected override void Draw(SKCanvas canvas)
    {
        var r = new SKRect(0, 0, W, H + 40);
        canvas.Shadow(r, 32, Palette.Night.Faint(.8f), 40, -8);
        canvas.Box(r, 32, Fill.Down(Palette.PanelTop, Palette.PanelLow.Darker(.15f)));
        canvas.Outline(r.Grown(1), 32, SKColors.White.Faint(.28f), 2);
    }
}
