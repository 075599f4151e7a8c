namespace Vantrel.Look;

/// <summary>Steps to a reward, those that are done ticked: so many wins to a kit bag.</summary>
public sealed class Steps(int done, int of, Tier reward) : Node
{
    public int Done { get; set { field = value; Invalidate(); } } = done;

    protected override SKSize Measure(float available) => new(available, 60);

    protected override void Draw(SKCanvas canvas)
    {
        float radius = H * .35f, y = H / 2, step = (W - H * 1.3f) / of;
        float At(int i) => radius + i * step;
        canvas.Box(new SKRect(At(0), y - 4, W - H * .7f, y + 4), 4, Palette.Night.Faint(.6f));
        if (Done > 0) canvas.Box(new SKRect(At(0), y - 4, At(Done - 1), y + 4), 4, Palette.Lime);
        for (int i = 0; i < of; i++)
        {
            canvas.Disc(At(i), y, radius, i < Done ? Fill.Down(Palette.LimeLight, Palette.LimeDeep) : Palette.PanelLow.Darker(.35f));
            if (i < Done) canvas.Icon(Icon.CheckBold, At(i), y, radius * 1.3f, Palette.Ink);
            else canvas.Circle(At(i), y, radius, Palette.Off, 2.5f);
        }
        RewardKit.Draw(canvas, W - H * .66f, y, H * 1.32f, reward);
    }
}
