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
        canvas.DrawBox(Bounds, 0, Palette.Night.WithOpacity(.55f));
        canvas.DrawDisc(W / 2, ButtonY, Radius, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
        canvas.DrawRing(W / 2, ButtonY, Radius, SKColors.White.WithOpacity(IsHovered ? 1 : .5f), width: 4);
        canvas.DrawIcon(Icon.Play, W / 2, ButtonY, Radius * 1.5f, Palette.Ink);

        // use a dark background, since a celebration that was paused may be visible behind the text
        var textBox = SKRect.Create(W / 2 - 100, H / 2 + 52, 200, 54);
        canvas.DrawBox(textBox, textBox.Height / 2, Palette.Night.WithOpacity(.85f));
        canvas.DrawText("Paused", W / 2, H / 2 + 78, TextStyles.BigTitle, .5f, shadow: true);
    }
}
