namespace Vantrel.Game;

/// <summary>Lets the manager choose their team's boost for a cup, for example in batting.</summary>
public sealed class BoostPicker : Grid
{
    /// <summary>The <see cref="SelectedIndex"/> while no boost is selected.</summary>
    public const int NoBoost = -1;

    readonly ToggleGroup group = new();

    public BoostPicker()
    {
        Columns = 2;
        Gap = Space.Medium;
    }

    public int SelectedIndex => group.SelectedIndex;

    public event Action<int>? Changed
    {
        add => group.Changed += value;
        remove => group.Changed -= value;
    }

    /// <param name="boosts">The names of the boosts, as the server sends them.</param>
    /// <param name="helped">For each boost, the players that it helps.</param>
    public void Show(IReadOnlyList<string> boosts, IReadOnlyList<string> helped, int selectedIndex)
    {
        DestroyChildren();
        group.Clear();
        foreach (var (i, boost) in boosts.Index())
            Add(new BoostTile(boost, helped.ElementAtOrDefault(i) ?? "") { Name = boost, Group = group });
        group.SelectedIndex = selectedIndex;
    }

    sealed class BoostTile(string boost, string helped) : Toggle
    {
        const float TileHeight = 252;
        const float GroundY = 180;
        const float CaptionHeight = 74;

        protected override SKSize Measure(float available) => new(available, TileHeight);

        protected override FocusOutline? FocusOutline => new(Bounds, Space.Corner);

        protected override void Draw(SKCanvas canvas)
        {
            Panel.Paint(canvas, Bounds, IsOn ? Tone.Lit : Tone.Normal, Space.Corner, DrawPicture);
            DrawCaption(canvas);
            if (IsOn)
                DrawCheckMark(canvas, W - 30, 30);
        }

        /// <summary>Writes the name of the boost, and below it the players that it helps.</summary>
        void DrawCaption(SKCanvas canvas)
        {
            const float NameY = TileHeight - 48;
            const float HelpedY = TileHeight - 19;
            var (fittedName, nameStyle) = Texts.Fit(boost, TextStyles.Name, W - 24);
            canvas.DrawText(fittedName, W / 2, NameY, nameStyle, .5f);
            canvas.DrawText(helped, W / 2, HelpedY, TextStyles.SmallNote.WithColor(Palette.Text), .5f);
        }

        static void DrawCheckMark(SKCanvas canvas, float x, float y)
        {
            canvas.DrawDisc(x, y, 18, Palette.Lime);
            canvas.DrawIcon(Icon.CheckBold, x, y, 26, Palette.Ink);
        }

        /// <summary>Draws a player in a pose that fits the boost, and a dark strip for the caption.</summary>
        void DrawPicture(SKCanvas canvas, SKRect r)
        {
            const float GlowRadius = 160;
            var (pose, playerHeight, glowColor) = GetPicture();
            var glow = Fill.Radial(glowColor.WithOpacity(IsOn ? .8f : .45f), glowColor.WithOpacity(0));
            canvas.DrawDisc(r.MidX, GroundY * .55f, GlowRadius, glow);
            var playerShadow = Palette.Night.WithOpacity(.3f);
            canvas.DrawOval(r.MidX, GroundY - 2, 100, 16, playerShadow);
            Athlete.Draw(canvas, r.MidX, GroundY, playerHeight, this.GetOwnShirt().CreateAppearance(), pose);

            var captionStrip = new SKRect(0, TileHeight - CaptionHeight, r.Right, TileHeight);
            canvas.DrawBox(captionStrip, 0, Palette.Night.WithOpacity(.5f));
            if (IsHovered || IsPressed)
                canvas.DrawBox(r, 0, SKColors.White.WithOpacity(IsPressed ? .1f : .05f));
        }

        /// <summary>Returns how the player is drawn. The server only sends the name of the boost, which says what it
        /// improves.</summary>
        (Pose Pose, float Height, SKColor GlowColor) GetPicture()
        {
            if (Mentions("spin"))
                return (Pose.Release, 172, Palette.Violet);
            if (Mentions("bowl") || Mentions("seam") || Mentions("pace"))
                return (Pose.Delivery, 164, Palette.Cyan);
            if (Mentions("field") || Mentions("keep"))
                return (Pose.Catch, 172, Palette.Green);
            return (Pose.Drive, 172, Palette.Gold);

            bool Mentions(string word) => boost.Contains(word, StringComparison.OrdinalIgnoreCase);
        }
    }
}
