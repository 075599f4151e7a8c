/*
 * Turns taps, drags and keys on a row of balls into a number of matches from 1 to Most. The nested
 * Balls control stores no number itself: its handlers go through Choose, which sets Value and then
 * raises Changed. Setting Most can alter Value too but raises no event, so whoever sets it has to
 * read Value again.
 */
namespace Vantrel.Game;

/// <summary>Lets the manager choose how many matches to play in a row, each drawn as a ball.</summary>
public sealed class MatchCount : Captioned
{
    const int Places = ClubRules.BlitzesOfADay;

    readonly Balls balls;

    public MatchCount() : base("Matches") => Add(balls = new(this));

    /// <summary>The number of matches that can be played now. If all were selected, all are selected again when it changes.</summary>
    public int Most
    {
        get;
        set
        {
            // Compared while field still holds the old limit. With 3 of 5 selected, a limit of 2
            // gives 2 through the clamp in Value; with 4 of 4, a limit of 5 gives 5.
            bool wantsAll = Value == field;
            field = value;
            Value = wantsAll ? value : Value;
        }
    } = Places;

    public int Value
    {
        get;
        private set
        {
            // Most has to be at least 1, as Math.Clamp throws if its upper bound is below the
            // lower one.
            field = Math.Clamp(value, 1, Most);
            balls.Invalidate();
            Note.Text = field == 1 ? "One match" : $"{field} matches at once";
        }
    } = Places;

    public event Action? Changed;

    sealed class Balls(MatchCount count) : Control
    {
        protected override SKSize Measure(float available) => new(available, 84);

        protected override bool OnTap(SKPoint at)
        {
            // The middle of the third ball gives 2.5, cut to 2, plus 1: 3. The right edge gives
            // Places + 1, which Choose clamps.
            Choose((int)(at.X / W * Places) + 1);
            return true;
        }

        protected override bool TakesDrag(SKPoint moved) => MathF.Abs(moved.X) > MathF.Abs(moved.Y);

        protected override void OnDrag(SKPoint at, SKPoint by) => Choose((int)(at.X / W * Places) + 1);

        protected override bool OnKey(KeyPress key)
        {
            int by = key.Across;
            if (by == 0) return false;
            Choose(count.Value + by);
            return true;
        }

        void Choose(int value)
        {
            // Compares the clamped number, so a drag within the selected ball, or past the limit
            // once that is reached, raises nothing.
            if (Math.Clamp(value, 1, count.Most) == count.Value) return;
            count.Value = value;
            count.Changed?.Invoke();
        }

        protected override void Draw(SKCanvas canvas)
        {
            Panel.Paint(canvas, Box, Tone.Well, Space.SmallCorner);
            float step = W / Places;
            for (int i = 0; i < Places; i++)
            {
                float x = (i + .5f) * step;
                if (i < count.Value) Equipment.Ball(canvas, x, H / 2, 50);
                else canvas.Circle(x, H / 2, 22, Palette.Off.Faint(.6f), 2.5f);
                canvas.Text(
                    $"{i + 1}", x, H / 2,
                    Letter.SmallFigure.Edged(i < count.Value ? new SKColor(0xFF6E0A1C) : default).In(i < count.Value ? Palette.Text : Palette.Off), .5f);
            }
        }
    }
}
