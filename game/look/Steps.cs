/*
 * Draws progress as a line of discs, with a kit at the right end if there is a reward. Draw works
 * all positions out anew from Done, Of and the node's size, so the setters only ask for a repaint.
 */
namespace Vantrel.Look;

/// <summary>Steps to a reward, those that are done ticked: so many wins to a kit bag.</summary>
public sealed class Steps(int done, int of, Tier? reward = null) : Node
{
    public int Done { get; set { field = value; Invalidate(); } } = done;
    public int Of { get; set { field = value; Invalidate(); } } = of;

    protected override SKSize Measure(float available) => new(available, 60);

    protected override void Draw(SKCanvas canvas)
    {
        if (Of < 1) return;
        float kit = reward == null ? 0 : H * .6f, radius = Math.Min(H * .35f, (W - kit) / Of * .42f), y = H / 2;
        // Without a reward the last disc touches the right edge: 400 wide, 60 high and 5 steps
        // give radius 21 and step 89.5, so the last centre is at 379. Max keeps a single step from
        // dividing by zero.
        float end = reward == null ? W - radius : W - H * .7f, step = reward == null ? (W - 2 * radius) / Math.Max(1, Of - 1) : (W - H * 1.3f) / Of;
        float At(int i) => radius + i * step;
        canvas.Box(new SKRect(At(0), y - 4, end, y + 4), 4, Palette.Night.Faint(.6f));
        if (Done > 0) canvas.Box(new SKRect(At(0), y - 4, At(Done - 1), y + 4), 4, Palette.Lime);
        for (int i = 0; i < Of; i++)
        {
            canvas.Disc(At(i), y, radius, i < Done ? Fill.Down(Palette.LimeLight, Palette.LimeDeep) : Palette.PanelLow.Darker(.35f));
            if (i < Done) canvas.Icon(Icon.CheckBold, At(i), y, radius * 1.3f, Palette.Ink);
            else canvas.Circle(At(i), y, radius, Palette.Off, 2.5f);
        }
        if (reward is { } tier) RewardKit.Draw(canvas, W - H * .66f, y, H * 1.32f, tier);
    }
}
