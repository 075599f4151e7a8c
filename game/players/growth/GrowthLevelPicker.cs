/*
 * Shows skill levels as a row of stairs, of which one is selected by a press or an arrow key. Both
 * ways go through Select, which refuses invalid or unchanged indexes, redraws the stairs and
 * raises Changed. The stairs keep no state of their own about the selection: they compare their
 * index with the picker's SelectedIndex whenever they draw.
 */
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

    /// <summary>
    /// Replaces the stairs and selects the first without raising Changed, so a caller that depends
    /// on the selection has to update itself afterwards.
    /// </summary>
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

    void Select(int index)
    {
        if (!CanSelect(index))
            return;
        SelectedIndex = index;
        // A stair's colours depend on whether it is below, at or above the selection, so one
        // change can affect several stairs.
        foreach (var stair in stairs)
            stair.Invalidate();
        Changed?.Invoke(index);
    }

    bool CanSelect(int index) => index != SelectedIndex && index >= 0 && index < stairs.Length;

    protected override SKSize Measure(float available) => new(available, 176);

    protected override void Arrange()
    {
        // A single stair fills the whole area. The general formula would divide by zero here.
        if (stairs.Length == 1)
        {
            stairs[0].Place(0, 0, W, H);
            return;
        }
        float width = W / stairs.Length;
        // The last stair reaches the full height. With H = 176 and five levels the step is (176 -
        // 96) / 4 = 20, which gives heights of 96, 116, 136, 156 and 176.
        float step = (H - FirstStairHeight) / (stairs.Length - 1);
        for (int i = 0; i < stairs.Length; i++)
        {
            float height = FirstStairHeight + i * step;
            stairs[i].Place(i * width, H - height, width, height);
        }
    }

    /// <summary>The Tab key reaches only the selected level. The arrow keys move to the others.</summary>
    protected override IEnumerable<Node> ReachableChildren => stairs.Skip(SelectedIndex).Take(1);

    protected override bool OnKey(KeyPress key)
    {
        int newIndex = SelectedIndex + key.Horizontal;
        // A key without horizontal movement leaves the index as it was, so it is refused here too,
        // as is a step past either end.
        if (!CanSelect(newIndex))
            return false;
        Select(newIndex);
        // The focus has to follow the selection, because ReachableChildren offers just the
        // selected stair.
        Screen!.Focus.Set(stairs[newIndex], byKey: true);
        return true;
    }

    sealed class Stair(GrowthLevelPicker picker, int index, TimeMachineLevel level) : Pressable
    {
        const float Corner = 10;

        bool IsSelected => index == picker.SelectedIndex;
        bool IsBelowSelected => index < picker.SelectedIndex;

        protected override void Draw(SKCanvas canvas)
        {
            const float EdgeHeight = 9;
            var area = new SKRect(2, 0, W - 2, H);
            var color = GetColor();
            canvas.DrawBox(area, Corner, Fill.Vertical(color, color.Darken(.55f)));
            var upperEdge = area with { Bottom = EdgeHeight };
            canvas.DrawBox(upperEdge, 4, SKColors.White.WithOpacity(IsSelected ? .75f : .25f));
            if (IsSelected)
                canvas.DrawOutline(area, Corner, Palette.Lime, width: 4);
            else if (IsHovered)
                canvas.DrawBox(area, Corner, SKColors.White.WithOpacity(.08f));

            var levelColor = IsSelected || IsBelowSelected ? Palette.Text : Palette.Muted;
            canvas.DrawText($"{level.Level}", W / 2, 32, TextStyles.Figure.WithColor(levelColor), .5f);
            DrawPrice(canvas);
        }

        SKColor GetColor()
        {
            var levelColor = Palette.HexToColor(SkillScale.GetColor(level.LevelName.Replace('_', ' ')));
            if (IsSelected)
                return levelColor.Lighten(.35f);
            // Stairs below the selection keep a muted form of their level's colour, and those
            // above it stay neutral, so the climb is visible.
            return IsBelowSelected ? levelColor.Mix(Palette.PanelTop, .45f) : Palette.RaisedLow;
        }

        /// <summary>Draws a Glintcoin and the price, together in the middle of the lower edge.</summary>
        void DrawPrice(SKCanvas canvas)
        {
            const float CoinSize = 25;
            const float TextStart = 28;
            string price = $"{level.GlintcoinsRequired}";
            var style = TextStyles.SmallFigure.WithSize(21).WithColor(IsSelected ? Palette.Text : Palette.Muted);
            // Centres coin and text as one block. With W = 120 and a price 40 wide, left is (120 -
            // 40 - 28) / 2 = 26, and the text runs from 54 to 94, which leaves 26 on the right as
            // well.
            float left = (W - Texts.MeasureWidth(price, style) - TextStart) / 2;
            float y = H - 24;
            Coins.DrawGlintcoin(canvas, left + 12, y, CoinSize);
            canvas.DrawText(price, left + TextStart, y, style);
        }
    }
}
