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
            bool hasStake = i > 0;
            int cost = hasStake ? options[i].Glintcoins : defaultFee;
            string note = hasStake ? $"Win {2 * cost} · tie {cost}" : $"Costs {Quantity.Of(cost, "Glintcoin")}";
            tiles.Add(new StakeTile(coins: i, cost, note) { Group = group });
        }
        group.SelectedIndex = chosen;
    }

    sealed class StakeTile : FramedToggle
    {
        readonly int coins;
        readonly int cost;
        readonly string note;

        /// <param name="coins">The number of coins in the picture, or 0 for a match without a stake.</param>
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
            if (coins == 0)
                canvas.DrawText("No stake", W / 2, 34, TextStyles.SmallFigure, .5f);
            else
                DrawStake(canvas);
            var noteStyle = TextStyles.SmallNote.WithColor(IsOn ? Palette.Text : Palette.Muted);
            var (fittedNote, fittedStyle) = Texts.Fit(note, noteStyle, W - 16);
            canvas.DrawText(fittedNote, W / 2, 73, fittedStyle, .5f);
        }

        void DrawStake(SKCanvas canvas)
        {
            float width = 26 + coins * 18 + Texts.MeasureWidth($"{cost}", TextStyles.Figure) + 8;
            float left = (W - width) / 2;
            for (int i = coins - 1; i >= 0; i--)
                Coins.DrawGlintcoin(canvas, left + 20 + i * 18, 34, 42);
            canvas.DrawText($"{cost}", left + 34 + coins * 18, 34, TextStyles.Figure);
        }
    }
}
