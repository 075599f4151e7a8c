namespace Vantrel.Game;

/// <summary>Lets the manager choose how many matches to play in a row. Each match is drawn as a ball.</summary>
public sealed class MatchCountPicker : CaptionedInput
{
    const int MaxMatches = ClubRules.BlitzesPerDay;

    readonly Balls balls;

    public MatchCountPicker()
        : base("Matches") => Add(balls = new(this));

    /// <summary>
    /// The maximum number of matches that can be played now. If the old maximum was selected, the new one is selected
    /// instead.
    /// </summary>
    public int MaxValue
    {
        get;
        set
        {
            bool wantsAll = Value == field;
            field = value;
            Value = wantsAll ? value : Value;
        }
    } = MaxMatches;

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
            Choose((int)(at.X / W * MaxMatches) + 1);
            return true;
        }

        protected override bool CanDrag(SKPoint moved) => MathF.Abs(moved.X) > MathF.Abs(moved.Y);

        protected override void OnDrag(SKPoint at, SKPoint by) => Choose((int)(at.X / W * MaxMatches) + 1);

        protected override bool OnKey(KeyPress key)
        {
            int by = key.Horizontal;
            if (by == 0)
                return false;
            Choose(picker.Value + by);
            return true;
        }

        void Choose(int value)
        {
            if (Math.Clamp(value, 1, picker.MaxValue) == picker.Value)
                return;
            picker.Value = value;
            picker.Changed?.Invoke();
        }

        protected override void Draw(SKCanvas canvas)
        {
            Panel.Paint(canvas, Box, Tone.Well, Space.SmallCorner);
            float step = W / MaxMatches;
            for (int i = 0; i < MaxMatches; i++)
            {
                float x = (i + .5f) * step;
                if (i < picker.Value)
                    Equipment.DrawBall(canvas, x, H / 2, 50);
                else
                    canvas.Circle(x, H / 2, 22, Palette.Disabled.Opacity(.6f), 2.5f);
                canvas.Text(
                    $"{i + 1}",
                    x,
                    H / 2,
                    TextStyles
                        .SmallFigure.Outlined(i < picker.Value ? new SKColor(0xFF6E0A1C) : default)
                        .In(i < picker.Value ? Palette.Text : Palette.Disabled),
                    .5f
                );
            }
        }
    }
}
