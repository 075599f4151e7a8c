/*
 * Lays out the latest text, the mark of its ball and two run rates in one row. Say replaces text
 * and mark together and slides them in, while ShowRates sets the rates separately and without
 * animation. The ball's picture is painted from the fields mark and moment, which Say fills.
 */
namespace Vantrel.Game;

/// <summary>The last words about the match, beside what came of the ball, and how fast the runs come.</summary>
public sealed class CommentaryStrip : Touchable
{
    const float Radius = 25, Slide = .22f;

    readonly Drawn ball;
    readonly Paragraph words = new("", Letter.Body) { Lines = 3 };
    readonly Rate current = new("Run rate"), required = new("Needed");
    readonly Row said;
    /// <summary>
    /// Has no text, not even an empty one, until the first call of Say. It isn't drawn before then,
    /// because the ball starts inactive.
    /// </summary>
    BallMark mark;
    string moment = "";

    public CommentaryStrip()
    {
        (Corner, Kept) = (Space.Corner, true);
        ball = new((canvas, r) =>
        {
            // The disc spans 2 to 52 of the picture's height of 78, which leaves room below for
            // the over and ball.
            mark.Draw(canvas, r.MidX, Radius + 2, Radius);
            canvas.Text(moment, r.MidX, r.Bottom - 9, Letter.Label, .5f);
        }) { Width = 2 * Radius, Height = 2 * Radius + 28, Active = false };
        said = new() { Grow = 1, Gap = Space.Medium, Children = [ball, new Column { Grow = 1, Child = words }] };
        Add(new Row
        {
            Padding = new Inset(Space.Medium, Space.Small),
            Gap = Space.Medium,
            Children = [said, new Column { Width = 84, Gap = 2, Children = [current, required] }],
        });
    }

    /// <param name="step">A ball is shown with its mark.</param>
    public void Say(string text, MatchEvent step)
    {
        words.Text = text;
        // Other steps set the mark below too, but it stays hidden.
        ball.Active = step.IsDelivery();
        (mark, moment) = (BallMark.Of(step), $"{step.over}.{step.ball}");
        (said.Alpha, said.Offset) = (0, new(0, 24));
        said.FadeTo(1, Slide);
        said.MoveTo(new SKPoint(), Slide);
    }

    /// <param name="required">Empty: there is nothing to chase, or no ball left.</param>
    public void ShowRates(string current, string required) => (this.current.Value, this.required.Value) = (current, required);

    protected override void Draw(SKCanvas canvas) => Panel.Paint(canvas, Box, Tone.Well);

    sealed class Rate : Column
    {
        readonly Label figure = new("", Letter.SmallFigure.Sized(22)) { Align = 1 };

        public Rate(string name)
        {
            Active = false;
            Children = [new Label(name, Letter.Label.Sized(15)) { Align = 1 }, figure];
        }

        /// <summary>
        /// An empty value hides the whole column, name included, and a later one brings it back.
        /// </summary>
        public string Value { set => (figure.Text, Active) = (value, value != ""); }
    }
}
