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
            Panel.Paint(canvas, Box, Tone.Classic, Space.Corner);
            return;
        }
        canvas.Box(Box, Space.Corner, Fill.Vertical(Palette.Background.Opacity(.86f), Palette.Night.Opacity(.9f)));
        canvas.Outline(Box, Space.Corner, Fill.Vertical(SKColors.White.Opacity(.25f), SKColors.White.Opacity(.06f)), 2);
    }
}
