namespace Vantrel.Game;

/// <summary>
/// The dark glass under the panels beside the page, with the crowd shining through. Beside a classic page, a painted board is drawn instead.
/// </summary>
public class Glass : Column
{
    public Glass() => (Gap, Padding, Kept, Solid) = (Space.Tiny, new Inset(Space.Medium, Space.Small), true, true);

    protected override void Draw(SKCanvas canvas)
    {
        if (Board.Carries(this))
        {
            Panel.Paint(canvas, Box, Tone.Board, Space.Corner);
            return;
        }
        canvas.Box(Box, Space.Corner, Fill.Down(Palette.Ground.Faint(.86f), Palette.Night.Faint(.9f)));
        canvas.Outline(Box, Space.Corner, Fill.Down(SKColors.White.Faint(.25f), SKColors.White.Faint(.06f)), 2);
    }
}
