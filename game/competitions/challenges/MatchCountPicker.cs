/*
 * Keeps a choice between 1 and MaxValue and shows it as filled balls, with rings for the places
 * after it. Input arrives at the nested Balls control, whose Choose assigns the picker's Value;
 * that setter clamps, requests a redraw and updates the note. Changed follows from such input
 * only, not from a new MaxValue.
 */
namespace Vantrel.Game;

/// <summary>Lets the manager choose how many matches to play in a row. Each match is drawn as a ball.</summary>
public sealed class MatchCountPicker : CaptionedInput
{
    const int MaxMatches = ClubRules.BlitzesPerDay;

    readonly Balls balls;

    public MatchCountPicker()
        : base("Matches")
    {
        balls = new(this);
        Add(balls);
    }

    /// <summary>
    /// The maximum number of matches that can be played now. If the old maximum was selected, the new one is selected
    /// instead.
    /// </summary>
    public int MaxValue
    {
        get;
        set
        {
            // Worked out before field is overwritten, as it needs the old maximum. Value is
            // assigned last because its setter clamps against the new one: 4 of 4 becomes 5 when
            // the maximum rises to 5, while 2 of 4 stays 2.
            int wanted = Value == field ? value : Value;
            field = value;
            Value = wanted;
        }
    } = MaxMatches;

    /// <summary>
    /// The initialiser fills the backing field without running the setter, which uses balls and so
    /// can't run before the constructor has created it.
    /// </summary>
    public int Value
    {
        get;
        private set
        {
            field = Math.Clamp(value, 1, MaxValue);
            balls.Invalidate();
            Note.Text = field == 1 ? "One match" : $"{field} matches in a row";
        }
    } = MaxMatches;

    public event Action? Changed;

    sealed class Balls(MatchCountPicker picker) : Control
    {
        protected override SKSize Measure(float available) => new(available, 84);

        protected override bool OnTap(SKPoint at)
        {
            ChooseAt(at.X);
            return true;
        }

        protected override bool CanDrag(SKPoint moved) => MathF.Abs(moved.X) > MathF.Abs(moved.Y);

        protected override void OnDrag(SKPoint at, SKPoint by) => ChooseAt(at.X);

        protected override bool OnKey(KeyPress key)
        {
            if (key.Horizontal == 0)
                return false;
            // At either end Choose changes nothing, but the key still counts as handled.
            Choose(picker.Value + key.Horizontal);
            return true;
        }

        /// <summary>
        /// Divides the width into the same equal parts as Draw, so a point on a ball yields its
        /// number. A drag beyond the edges gives numbers out of range, which Choose clamps.
        /// </summary>
        void ChooseAt(float x) => Choose((int)(x / W * MaxMatches) + 1);

        void Choose(int value)
        {
            if (Math.Clamp(value, 1, picker.MaxValue) == picker.Value)
                return;
            picker.Value = value;
            picker.Changed?.Invoke();
        }

        protected override void Draw(SKCanvas canvas)
        {
            Panel.Paint(canvas, Bounds, Tone.Well, Space.SmallCorner);
            float step = W / MaxMatches;
            // Runs to MaxMatches rather than MaxValue, so the places keep their positions whatever
            // the current maximum is.
            for (int i = 0; i < MaxMatches; i++)
            {
                float x = (i + .5f) * step;
                TextStyle style;
                if (i < picker.Value)
                {
                    Equipment.DrawBall(canvas, x, H / 2, 50);
                    style = TextStyles.SmallFigure.WithColor(Palette.Text).WithOutline(new SKColor(0xFF6E0A1C));
                }
                else
                {
                    canvas.DrawRing(x, H / 2, 22, Palette.Disabled.WithOpacity(.6f), 2.5f);
                    style = TextStyles.SmallFigure.WithColor(Palette.Disabled);
                }
                canvas.DrawText($"{i + 1}", x, H / 2, style, .5f);
            }
        }
    }
}
