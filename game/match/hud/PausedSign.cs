namespace Vantrel.Game;

/// <summary>The match stands still. A tap on the ground lets it go on.</summary>
public sealed class PausedSign : Pressable
{
    protected override void Draw(SKCanvas canvas)
    {
        const float radius = 62;
        canvas.Box(Box, 0, Palette.Night.Faint(.55f));
        canvas.Disc(W / 2, H / 2 - 20, radius, Fill.Down(Palette.LimeLight, Palette.LimeDeep));
        canvas.Circle(W / 2, H / 2 - 20, radius, SKColors.White.Faint(Hovered || Marked ? 1 : .5f), 4);
        canvas.Icon(Icon.Play, W / 2, H / 2 - 20, radius * 1.5f, Palette.Ink);
        canvas.Text("Paused", W / 2, H / 2 + 78, Letter.BigTitle, .5f, shadow: true);
    }
}
