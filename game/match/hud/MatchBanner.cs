/*
 * Lays out a picture, a heading and an optional note in a row at the foot of its container, with
 * room for one more node at the end. Come and Go animate Offset and Alpha, while Draw paints the
 * panel; MatchUIController.Tell shows it through Passing.
 */
namespace Vantrel.Game;

/// <summary>A word in passing at the foot of the ground: who comes in, what an over has brought.</summary>
sealed class MatchBanner : Passing
{
    const float Moving = .28f;

    /// <param name="picture">Stands before the words.</param>
    public MatchBanner(Node picture, string title, string note, float seconds, Node? aside = null)
    {
        (Seconds, Anchor, Width, Height, Shift) = (seconds, new(.5f, 1), 500, 96, new(0, -Space.Small));
        (Kept, Bleed) = (true, Space.Shadow);
        var words = new Column { Grow = 1, Gap = 2, Children = [new Label(title, Letter.Heading), new Label(note, Letter.Note.In(Palette.Text)) { Active = note != "" }] };
        var line = Add(new Row { Gap = Space.Medium, Padding = new Inset(Space.Medium, Space.Small), Children = [picture, words] });
        if (aside != null) line.Add(aside);
    }

    protected override float Seconds { get; }

    /// <summary>
    /// The start state, 120 to the left and transparent, must be set before the tweens, which run
    /// from it to rest at zero offset.
    /// </summary>
    protected override void Come()
    {
        (Offset, Alpha) = (new(-120, 0), 0);
        this.FadeTo(1, Moving);
        this.MoveTo(new SKPoint(), Moving, Ease.Back);
    }

    /// <summary>
    /// Leaves rightwards, the way it was heading. Both tweens last Moving, so the returned fade
    /// ends with the move.
    /// </summary>
    protected override Tween Go()
    {
        this.MoveTo(new SKPoint(120, 0), Moving, Ease.In);
        return this.FadeTo(0, Moving, Ease.In);
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(Box, Space.Corner, Palette.Night.Faint(.7f), 22, 6);
        canvas.Box(Box, Space.Corner, Fill.Across(Palette.RaisedTop, Palette.PanelTop, Palette.PanelLow));
        canvas.Outline(Box, Space.Corner, SKColors.White.Faint(.3f), 2);
    }
}
