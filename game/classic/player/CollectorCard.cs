/*
 * Paints the card in layers: shadow, paper, landscape, outline and the two printed lines, with the
 * player's picture as a child node. Show stores the texts, passes the player to the picture and
 * invalidates the card, which is cached. Arrange and Draw derive their positions from the same
 * border and caption sizes, so changing either constant moves the picture and the painting
 * together.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows a player on an old-fashioned collector's card: painted, with a cream border, and his name printed below.
/// </summary>
public sealed class CollectorCard : Node
{
    const float BorderWidth = 11;
    const float CaptionHeight = 52;

    static readonly SKColor printColor = new(0xFF3A2B1E);

    readonly PlayerPicture picture = new(isFullLength: true) { IsUpright = true };
    string name = "";
    string club = "";

    public CollectorCard()
    {
        IsCached = true;
        Bleed = Space.Medium;
        Children = [picture];
    }

    public void Show(Player player, string club)
    {
        name = player.GetDisplayName();
        this.club = club;
        picture.Show(player);
        // The name and club are plain strings that don't trigger a repaint themselves, so the
        // cached card would keep showing the old ones.
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(available, available * 1.48f);

    protected override void Arrange()
    {
        // larger than the painting, because pictures of players have a margin for their bats
        const float Overlap = 20;
        // On a card of 172 by 250 this gives 172 - 22 + 40 = 190 for the width and 250 - 52 - 11 +
        // 8 = 195 for the height. Placed at -9 and -11, the picture reaches beyond the card at the
        // left, right and top.
        float width = W - 2 * BorderWidth + 2 * Overlap;
        float height = H - CaptionHeight - BorderWidth + 8;
        picture.Place(BorderWidth - Overlap, BorderWidth - 22, width, height);
    }

    protected override void Draw(SKCanvas canvas)
    {
        const float Corner = 6;
        var paper = Fill.Diagonal(new SKColor(0xFFFBF2D8), Palette.Cream, new SKColor(0xFFDCC895));
        canvas.DrawShadow(Bounds, Corner, Palette.ClassicNight.WithOpacity(.8f), 18, 6);
        canvas.DrawBox(Bounds, Corner, paper);

        var painting = new SKRect(BorderWidth, BorderWidth, W - BorderWidth, H - CaptionHeight);
        DrawLandscape(canvas, painting);
        canvas.DrawOutline(painting, 0, printColor.WithOpacity(.6f), 2);
        PrintText(canvas, name, H - CaptionHeight + 21, TextStyles.Heading.WithSize(23));
        PrintText(canvas, club, H - 14, TextStyles.TinyLabel.WithSize(15));
    }

    /// <summary>Draws a morning sky, some trees and the grass on which the player stands.</summary>
    static void DrawLandscape(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        // The outer trees are wider than the space beside them and would otherwise spill over the
        // cream border.
        canvas.ClipRect(area, antialias: true);
        var sky = Fill.Vertical(new SKColor(0xFF6FA8B8), new SKColor(0xFFF2D9A0), new SKColor(0xFFF7E9C4));
        canvas.DrawBox(area, 0, sky);

        float horizon = area.Bottom - area.Height * .2f;
        var treeColor = new SKColor(0xFF6E9461).WithOpacity(.75f);
        // Each pair holds a position as a share of the width and a radius. The discs reach below
        // the horizon, so the grass has to be drawn after them to cover their lower parts.
        foreach (var (x, size) in new[] { (.08f, 34f), (.3f, 24f), (.74f, 30f), (.95f, 40f) })
            canvas.DrawDisc(area.Left + area.Width * x, horizon - size * .3f, size, treeColor);

        var grass = Fill.Vertical(new SKColor(0xFF7FB05C), new SKColor(0xFF4C8046));
        canvas.DrawBox(area with { Top = horizon }, 0, grass);
        // Ends the clipping, without which the caption below the painting would be cut off.
        canvas.Restore();
    }

    void PrintText(SKCanvas canvas, string text, float y, TextStyle style)
    {
        // Fits the text into the card's width less 16, which leaves 8 on either side once it is
        // centred.
        var (fittedText, fittedStyle) = Texts.Fit(text, style.WithColor(printColor), W - 16);
        canvas.DrawText(fittedText, W / 2, y, fittedStyle, .5f);
    }
}
