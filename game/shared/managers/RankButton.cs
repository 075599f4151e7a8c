namespace Vantrel.Game;

/// <summary>A button that shows a rank, and opens the ranking when pressed.</summary>
public sealed class RankButton : Pressable
{
    public RankButton() => TouchReach = Space.Medium;

    public string Text { get; set { if (field != value) { field = value; Refit(); } } } = "";

    protected override SKSize Measure(float available) => new(Texts.Width(Text, Letter.Label.In(Palette.Text)) + 56, 40);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 12, SKColors.White.Faint(Held ? .4f : Hovered ? .32f : .24f));
        canvas.Outline(Box, 12, SKColors.White.Faint(.25f), 1.5f);
        canvas.Icon(Icon.Podium, 22, H / 2, 24, Palette.Text);
        canvas.Text(Text, 40, H / 2, Letter.Label.In(Palette.Text));
    }
}
