namespace Vantrel.Game;

/// <summary>Covers the ground while the match is paused. A tap resumes the match.</summary>
public sealed class PauseOverlay : Pressable
{
    const float Radius = 62;

    public PauseOverlay() => IsDefault = true;

    float ButtonY => H / 2 - 20;

    protected override FocusOutline? FocusOutline => new(Drawing.SquareAround(W / 2, ButtonY, Radius), Radius);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 0, Palette.Night.Opacity(.55f));
        canvas.Disc(W / 2, ButtonY, Radius, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
        canvas.Circle(W / 2, ButtonY, Radius, SKColors.White.Opacity(IsHovered ? 1 : .5f), 4);
        canvas.Icon(Icon.Play, W / 2, ButtonY, Radius * 1.5f, Palette.Ink);
        // use a dark background, since a celebration that was paused may be visible behind the text
        canvas.Box(W / 2 - 100, H / 2 + 52, 200, 54, 27, Palette.Night.Opacity(.85f));
        canvas.Text("Paused", W / 2, H / 2 + 78, TextStyles.BigTitle, .5f, shadow: true);
    }
}
