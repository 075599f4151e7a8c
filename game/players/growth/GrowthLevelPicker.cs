namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose a skill level. The levels are drawn as stairs, and each costs more than the one below.
/// </summary>
public sealed class GrowthLevelPicker : Row
{
    const float FirstStairHeight = 96;

    Stair[] stairs = [];

    public int SelectedIndex { get; private set; }

    /// <summary>Raised with the index of the chosen level.</summary>
    public event Action<int>? Changed;

    public void Show(IReadOnlyList<TimeMachineLevel> levels)
    {
        DestroyChildren();
        stairs =
        [
            .. levels.Select(
                (level, i) => Add(new Stair(this, i, level) { Name = level.LevelName, Pressed = () => Select(i) })
            ),
        ];
        SelectedIndex = 0;
    }

    void Select(int number)
    {
        if (number == SelectedIndex || number < 0 || number >= stairs.Length)
            return;
        SelectedIndex = number;
        foreach (var stair in stairs)
            stair.Invalidate();
        Changed?.Invoke(number);
    }

    protected override SKSize Measure(float available) => new(available, 176);

    protected override void Arrange()
    {
        float wide = W / Math.Max(1, stairs.Length);
        float step = stairs.Length < 2 ? 0 : (H - FirstStairHeight) / (stairs.Length - 1);
        for (int i = 0; i < stairs.Length; i++)
        {
            float high = stairs.Length < 2 ? H : FirstStairHeight + i * step;
            stairs[i].Place(i * wide, H - high, wide, high);
        }
    }

    /// <summary>The Tab key reaches only the selected level. The arrow keys move to the others.</summary>
    protected override IEnumerable<Node> ReachableChildren => stairs.Skip(SelectedIndex).Take(1);

    protected override bool OnKey(KeyPress key)
    {
        int to = SelectedIndex + key.Horizontal;
        if (to == SelectedIndex || to < 0 || to >= stairs.Length)
            return false;
        Select(to);
        Screen!.Focus.Set(stairs[to], byKey: true);
        return true;
    }

    sealed class Stair(GrowthLevelPicker all, int number, TimeMachineLevel level) : Pressable
    {
        protected override void Draw(SKCanvas canvas)
        {
            bool chosen = all.SelectedIndex == number;
            bool below = number < all.SelectedIndex;
            var r = new SKRect(2, 0, W - 2, H);
            var color = Palette.HexToColor(SkillScale.Color(level.LevelName.Replace('_', ' ')));
            var top =
                chosen ? color.Lighter(.35f)
                : below ? color.Mix(Palette.PanelTop, .45f)
                : Palette.RaisedLow;
            canvas.Box(r, 10, Fill.Vertical(top, top.Darker(.55f)));
            canvas.Box(new SKRect(r.Left, 0, r.Right, 9), 4, SKColors.White.Opacity(chosen ? .75f : .25f));
            if (IsHovered && !chosen)
                canvas.Box(r, 10, SKColors.White.Opacity(.08f));
            if (chosen)
                canvas.Outline(r, 10, Palette.Lime, 4);
            canvas.Text(
                $"{level.Level}",
                W / 2,
                32,
                TextStyles.Figure.In(chosen || below ? Palette.Text : Palette.Muted),
                .5f
            );
            string price = $"{level.GlintcoinsRequired}";
            float wide = Texts.Width(price, TextStyles.SmallFigure.Sized(21));
            float left = (W - wide - 28) / 2;
            Coins.DrawGlintcoin(canvas, left + 12, H - 24, 25);
            canvas.Text(
                price,
                left + 28,
                H - 24,
                TextStyles.SmallFigure.Sized(21).In(chosen ? Palette.Text : Palette.Muted)
            );
        }
    }
}
