namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose a round of a cup. The rounds are drawn as steps that lead up to the trophy.
/// </summary>
public sealed class RoundPicker : Node
{
    const float TotalHeight = 232;
    const float TrophySize = 150;
    const float MinStepHeight = 92;
    const float Edge = 14;

    readonly ToggleGroup group = new();
    readonly Node steps = new();
    CupStyle cup = CupStyle.Youth;

    public RoundPicker()
    {
        Height = TotalHeight;
        Clips = true;
        ClipCorner = Space.Corner;
        Children =
        [
            new GroundPanel { PicturePosition = .5f },
            new DrawnNode((canvas, r) => cup.DrawWithGlow(canvas, r.Right - TrophySize / 2 - 8, r.MidY - 4, TrophySize))
            {
                IsCached = true,
            },
            steps,
        ];
    }

    public event Action<int>? Changed
    {
        add => group.Changed += value;
        remove => group.Changed -= value;
    }

    public int SelectedIndex => group.SelectedIndex;

    /// <summary>Selects a round as if the manager had pressed it.</summary>
    public void Select(int number) => group.Select(number);

    /// <param name="rounds">The names of the rounds. The last word of each is written large, such as the 64 in "Round
    /// of 64".</param>
    public void Show(CupStyle cup, IReadOnlyList<string> rounds)
    {
        this.cup = cup;
        steps.DestroyChildren();
        group.Clear();
        foreach (string round in rounds)
            steps.Add(new Step(round) { Name = round, Group = group });
        group.SelectedIndex = 0;
        InvalidateLayout();
    }

    protected override void Arrange()
    {
        base.Arrange();
        int count = steps.Children.Count;
        float width = (W - Edge - TrophySize - 16) / Math.Max(1, count);
        float maxHeight = H - 30;
        foreach (var (i, step) in steps.Children.Index())
        {
            float height = count < 2 ? H - 40 : MinStepHeight + (maxHeight - MinStepHeight) * i / (count - 1);
            step.Place(Edge + i * width, H - height, width, height);
        }
    }

    sealed class Step(string round) : Toggle
    {
        /// <summary>
        /// Draws a step of the stairs: its front with the name of the round, and the tread along its upper edge.
        /// </summary>
        protected override void Draw(SKCanvas canvas)
        {
            var front = IsOn
                ? Fill.Vertical(Palette.Blue, Palette.RaisedLow)
                : Fill.Vertical(Palette.PanelTop, Palette.PanelLow.Darken(.2f));
            var tread = IsOn
                ? Fill.Vertical(Palette.LimeLight, Palette.LimeDeep)
                : Fill.Vertical(Palette.Muted, Palette.Disabled);
            canvas.DrawBox(Bounds, 0, front);
            canvas.DrawBox(Bounds with { Right = 2 }, 0, Palette.Night.WithOpacity(.35f));
            canvas.DrawBox(Bounds with { Bottom = 10 }, 0, tread);
            if (!IsOn && (IsHovered || IsPressed))
                canvas.DrawBox(Bounds, 0, SKColors.White.WithOpacity(.08f));
            DrawName(canvas);
        }

        void DrawName(SKCanvas canvas)
        {
            const float FirstWordsY = 32;
            const float LastWordY = 62;
            int lastWordStart = round.LastIndexOf(' ') + 1;
            string firstWords = round[..lastWordStart].Trim();
            string lastWord = round[lastWordStart..];
            var color = IsOn ? Palette.Text : Palette.Muted;

            var smallStyle = TextStyles.TinyNote.WithColor(color);
            var (fittedFirstWords, fittedSmallStyle) = Texts.Fit(firstWords, smallStyle, W - 6);
            canvas.DrawText(fittedFirstWords, W / 2, FirstWordsY, fittedSmallStyle, .5f);
            var (fittedLastWord, fittedLargeStyle) = Texts.Fit(lastWord, TextStyles.Figure.WithColor(color), W - 8);
            canvas.DrawText(fittedLastWord, W / 2, LastWordY, fittedLargeStyle, .5f);
        }
    }
}
