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

    /// <param name="options">The stakes in ascending order. The first one stands for a match without a stake.</param>
    /// <param name="defaultFee">The price in Glintcoins of a match without a stake.</param>
    public void Show(IReadOnlyList<ChallengeStakeChoice> options, int defaultFee)
    {
        // as many tiles as fit beside each other
        const int MaxTiles = 3;
        int chosen = Math.Clamp(SelectedIndex, 0, Math.Max(0, options.Count - 1));
        tiles.DestroyChildren();
        group.Clear();
        for (int i = 0; i < Math.Min(MaxTiles, options.Count); i++)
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
            const float CoinSize = 42;
            const float CoinSpacing = 18;
            const float Y = 34;
            float textOffset = 34 + coins * CoinSpacing;
            float width = textOffset + Texts.MeasureWidth($"{cost}", TextStyles.Figure);
            float left = (W - width) / 2;
            // the rightmost coin comes first, so that the others lie on top of it
            for (int i = coins - 1; i >= 0; i--)
                Coins.DrawGlintcoin(canvas, left + 20 + i * CoinSpacing, Y, CoinSize);
            canvas.DrawText($"{cost}", left + textOffset, Y, TextStyles.Figure);
        }
    }
}
