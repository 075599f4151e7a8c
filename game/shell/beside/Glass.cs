namespace Vantrel.Game;

/// <summary>
/// The background of the panels beside the page: dark glass, through which the crowd is visible. Beside a classic page,
/// it is a painted board.
/// </summary>
public class Glass : Column
{
    public Glass()
    {
        Gap = Space.Tiny;
        Padding = new Inset(Space.Medium, Space.Small);
        IsCached = true;
        BlocksPointer = true;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (ClassicPanel.IsUsedIn(this))
        {
            Panel.Paint(canvas, Bounds, Tone.Classic, Space.Corner);
            return;
        }
        var darkGlass = Fill.Vertical(Palette.Background.WithOpacity(.86f), Palette.Night.WithOpacity(.9f));
        var edge = Fill.Vertical(SKColors.White.WithOpacity(.25f), SKColors.White.WithOpacity(.06f));
        canvas.DrawBox(Bounds, Space.Corner, darkGlass);
        canvas.DrawOutline(Bounds, Space.Corner, edge, 2);
    }
}
