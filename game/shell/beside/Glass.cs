namespace Vantrel.Game;

/// <summary>
/// The dark glass under the panels beside the page, with the crowd shining through. Beside a classic page, a painted board is drawn instead.
/// </summary>
public class Glass : Column
{
    public Glass() => (Gap, Padding, IsCached, BlocksPointer) = (Space.Tiny, new Inset(Space.Medium, Space.Small), true, true);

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
