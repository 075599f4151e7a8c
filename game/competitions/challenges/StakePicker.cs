namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose how many Glintcoins to stake on a match, and shows what a win or a tie pays.
/// </summary>
public sealed class StakePicker : CaptionedInput
{
    readonly ToggleRow tiles = new() { Gap = Space.Small };
    readonly ToggleGroup group = new();

    public StakePicker()
        : base("Stake") => Add(tiles);

    public int SelectedIndex => group.SelectedIndex;

    /// <param name="options">The stakes in ascending order. Only the first three are shown.</param>
    /// <param name="defaultFee">The price in Glintcoins of a match without a stake.</param>
    public void Show(IReadOnlyList<ChallengeStakeChoice> options, int defaultFee)
    {
        int chosen = Math.Clamp(SelectedIndex, 0, Math.Max(0, options.Count - 1));
        tiles.DestroyChildren();
        group.Clear();
        for (int i = 0; i < Math.Min(3, options.Count); i++)
        {
            int cost = i == 0 ? defaultFee : options[i].Glintcoins;
            tiles.Add(
                new StakeTile(
                    i,
                    cost,
                    i == 0 ? $"Costs {Quantity.Of(cost, "Glintcoin")}" : $"Win {2 * cost} · tie {cost}"
                )
                {
                    Group = group,
                }
            );
        }
        group.SelectedIndex = chosen;
    }

    sealed class StakeTile : FramedToggle
    {
        readonly int coins,
            cost;
        readonly string note;

        public StakeTile(int coins, int cost, string note)
        {
            this.coins = coins;
            this.cost = cost;
            this.note = note;
            Name = $"Stake{coins}";
            Grow = 1;
            Height = 92;
            Bleed = Space.Small;
        }

        protected override void Draw(SKCanvas canvas)
        {
            DrawFrame(canvas);
            float wide = 26 + coins * 18 + Texts.Width($"{cost}", TextStyles.Figure) + 8;
            float left = (W - wide) / 2;
            for (int i = coins - 1; i >= 0; i--)
                Coins.DrawGlintcoin(canvas, left + 20 + i * 18, 34, 42);
            if (coins == 0)
                canvas.Text("No stake", W / 2, 34, TextStyles.SmallFigure, .5f);
            else
                canvas.Text($"{cost}", left + 34 + coins * 18, 34, TextStyles.Figure);
            var (shown, style) = Texts.Fit(note, TextStyles.SmallNote.In(IsOn ? Palette.Text : Palette.Muted), W - 16);
            canvas.Text(shown, W / 2, 73, style, .5f);
        }
    }
}
