namespace Vantrel.Game;

/// <summary>Lets the manager choose their team's boost for a cup, for example in batting.</summary>
public sealed class BoostPicker : Grid
{
    readonly ToggleGroup group = new();

    public BoostPicker()
    {
        Columns = 2;
        Gap = Space.Medium;
    }

    /// <summary>The index of the selected boost, or -1.</summary>
    public int SelectedIndex => group.SelectedIndex;

    public event Action<int>? Changed
    {
        add => group.Changed += value;
        remove => group.Changed -= value;
    }

    /// <param name="boosts">The names of the boosts, as the server sends them.</param>
    /// <param name="helped">For each boost, the players that it helps.</param>
    public void Show(IReadOnlyList<string> boosts, IReadOnlyList<string> helped, int chosen = -1)
    {
        DestroyChildren();
        group.Clear();
        foreach (var (i, boost) in boosts.Index())
            Add(new BoostTile(boost, helped.ElementAtOrDefault(i) ?? "") { Name = boost, Group = group });
        group.SelectedIndex = chosen;
    }

    sealed class BoostTile(string boost, string helped) : Toggle
    {
        const float TileHeight = 252;
        const float GroundY = 180;
        const float CaptionHeight = 74;

        protected override SKSize Measure(float available) => new(available, TileHeight);

        protected override FocusOutline? FocusOutline => new(Box, Space.Corner);

        protected override void Draw(SKCanvas canvas)
        {
            var (color, draw) = SceneFor(boost, this.OwnShirt().Appearance());
            Panel.Paint(canvas, Box, IsOn ? Tone.Lit : Tone.Normal, Space.Corner, (_, r) =>
            {
                canvas.Disc(
                    r.MidX,
                    GroundY * .55f,
                    160,
                    Fill.Radial(color.Opacity(IsOn ? .8f : .45f), color.Opacity(0))
                );
                canvas.Oval(r.MidX, GroundY - 2, 100, 16, Palette.Night.Opacity(.3f));
                draw(canvas, r.MidX, GroundY);
                canvas.Box(
                    new SKRect(0, TileHeight - CaptionHeight, r.Right, TileHeight),
                    0,
                    Palette.Night.Opacity(.5f)
                );
                if (IsHovered || IsPressed)
                    canvas.Box(r, 0, SKColors.White.Opacity(IsPressed ? .1f : .05f));
            });
            var (shown, style) = Texts.Fit(boost, TextStyles.Name, W - 24);
            canvas.Text(shown, W / 2, TileHeight - 48, style, .5f);
            canvas.Text(helped, W / 2, TileHeight - 19, TextStyles.SmallNote.In(Palette.Text), .5f);
            if (!IsOn)
                return;
            canvas.Disc(W - 30, 30, 18, Palette.Lime);
            canvas.Icon(Icon.CheckBold, W - 30, 30, 26, Palette.Ink);
        }

        /// <summary>Returns a picture that fits the boost's name, and the colour of the glow behind it.</summary>
        static (SKColor Color, Action<SKCanvas, float, float> Draw) SceneFor(string boost, PlayerAppearance look)
        {
            bool Mentions(string word) => boost.Contains(word, StringComparison.OrdinalIgnoreCase);
            return Mentions("spin")
                    ? (Palette.Violet, (canvas, x, ground) => Athlete.Draw(canvas, x, ground, 172, look, Pose.Release))
                : Mentions("bowl") || Mentions("seam") || Mentions("pace")
                    ? (Palette.Cyan, (canvas, x, ground) => Athlete.Draw(canvas, x, ground, 164, look, Pose.Delivery))
                : Mentions("field") || Mentions("keep")
                    ? (Palette.Green, (canvas, x, ground) => Athlete.Draw(canvas, x, ground, 172, look, Pose.Catch))
                : (Palette.Gold, (canvas, x, ground) => Athlete.Draw(canvas, x, ground, 172, look, Pose.Drive));
        }
    }
}
