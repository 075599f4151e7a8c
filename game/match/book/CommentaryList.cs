/*
 * Turns the match's events into rows once, in the constructor and in the order of the events, so
 * an event added later needs a new list to appear.
 */
namespace Vantrel.Game;

/// <summary>All that was said of a match, the last words at the end.</summary>
sealed class CommentaryList : Column
{
    /// <summary>
    /// Half the side of the square kept for a ball's mark: 22 gives 44 by 44.
    /// </summary>
    const float Ball = 22;

    public CommentaryList(Match match)
    {
        Gap = Space.Tiny;
        foreach (var step in match.events)
            if (Commentary.Of(match, step) is { Length: > 0 } text) Add(Line(step, text));
        // Counts rows, not events, so the message also appears when there are events but none of
        // them has any text.
        if (Children.Count == 0) Add(new EmptyList("The match is about to begin."));
    }

    static Row Line(MatchEvent step, string text)
    {
        // Other events get a shaded row with only the text, without over number or mark.
        if (!step.IsDelivery()) return new Chapter { Child = new Paragraph(text, Letter.SmallName) { Grow = 1 } };
        var mark = BallMark.Of(step);
        return new Row
        {
            Gap = Space.Medium,
            Padding = new Inset(Space.Medium, Space.Tiny),
            Children =
            [
                new Label($"{step.over}.{step.ball}", Letter.Label) { Width = 40 },
                new Drawn((canvas, r) => mark.Draw(canvas, r.MidX, r.MidY, Ball)) { Width = 2 * Ball, Height = 2 * Ball },
                new Paragraph(text, Letter.Body) { Grow = 1 },
            ],
        };
    }

    /// <summary>An over begins or ends, somebody has reached something.</summary>
    sealed class Chapter : Row
    {
        public Chapter() => Padding = new Inset(Space.Medium, Space.Small);

        protected override void Draw(SKCanvas canvas) => canvas.Box(Box, Space.SmallCorner, SKColors.White.Faint(.08f));
    }
}
