namespace Vantrel.Game;

/// <summary>A player who may bowl the over. Pressing the selected player again shows details about him.</summary>
sealed class BowlerTile : Toggle
{
    readonly MatchBowlingRecord record;
    readonly int boost;
    readonly string style;

    /// <param name="boost">How much form and fitness change the player's stars, in percent.</param>
    public BowlerTile(Player player, Shirt shirt, MatchBowlingRecord record, int boost)
    {
        this.record = record;
        this.boost = boost;
        style = player.GetBowlingStyleShortForm();
        Name = player.Name;
        Width = 236;
        IsCached = true;
        Bleed = Space.Medium;
        var picture = new PlayerPicture
        {
            Width = 84,
            Height = 92,
            Anchor = new(0, .5f),
            Shift = new(12, 0),
        };
        picture.Show(player, Discipline.Bowling, shirt);
        Add(picture);
    }

    /// <summary>Called when the manager presses the selected player again.</summary>
    public required Action PressedAgain { get; init; }

    public override void Press()
    {
        if (IsOn)
            PressedAgain();
        else
            base.Press();
    }

    /// <summary>
    /// Lets the arrow keys move the focus without selecting a bowler, since that would reset the plan of the over.
    /// </summary>
    protected override bool OnKey(KeyPress key) => PromptPanel.MoveFocusInRow(this, key) || base.OnKey(key);

    protected override void Draw(SKCanvas canvas)
    {
        if (IsOn)
            canvas.Shadow(Box, Space.Corner, Palette.Lime.Opacity(.35f), 14);
        canvas.Box(
            Box,
            Space.Corner,
            Fill.Vertical(
                IsOn || IsHovered ? Palette.RaisedTop : Palette.PanelTop.Lighter(.06f),
                IsOn ? Palette.RaisedLow : Palette.PanelLow
            )
        );
        canvas.Outline(Box, Space.Corner, IsOn ? Palette.Lime : Palette.Edge, IsOn ? 4 : 1.5f);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        const float Left = 108;
        var small = TextStyles.Label.Sized(17);
        var (last, fitted) = Texts.Fit(
            record.GetLastName(),
            TextStyles.Label.Sized(22).In(Palette.Text) with
            {
                Capitals = false,
                Spacing = 0,
            },
            W - Left - 12
        );
        canvas.Text(last, Left, 28, fitted);
        canvas.Icon(Icon.Star, Left + 11, 58, 26, Fill.Vertical(Palette.GoldLight, Palette.GoldDeep));
        string power = $"{record.CurrentStars:0.#}";
        canvas.Text(power, Left + 28, 58, TextStyles.SmallFigure);
        if (boost != 0)
            canvas.Text(
                $"{boost:+0;-0}%",
                Left + 34 + Texts.Width(power, TextStyles.SmallFigure),
                59,
                PlayerTile.StyleOf(boost).Sized(18)
            );
        canvas.Text(style, Left, 87, small);
        if (record.BallsBowled > 0)
            canvas.Text(record.Figures, Left + 8 + Texts.Width(style, small), 87, TextStyles.SmallNote);
        if (IsOn)
            canvas.Icon(Icon.InformationOutline, W - 26, 88, 28, Palette.Lime);
    }
}
