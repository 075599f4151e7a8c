namespace Vantrel.Game;

/// <summary>A player who may bowl the over. Pressing the selected player again shows details about him.</summary>
sealed class BowlerTile : Toggle
{
    const float TextLeft = 108;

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
            canvas.DrawShadow(Bounds, Space.Corner, Palette.Lime.WithOpacity(.35f), blur: 14);
        var topColor = IsOn || IsHovered ? Palette.RaisedTop : Palette.PanelTop.Lighten(.06f);
        var bottomColor = IsOn ? Palette.RaisedLow : Palette.PanelLow;
        canvas.DrawBox(Bounds, Space.Corner, Fill.Vertical(topColor, bottomColor));
        if (IsOn)
            canvas.DrawOutline(Bounds, Space.Corner, Palette.Lime, width: 4);
        else
            canvas.DrawOutline(Bounds, Space.Corner, Palette.Edge, width: 1.5f);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        DrawName(canvas, 28);
        DrawStars(canvas, 58);
        DrawStyleAndFigures(canvas, 87);
        if (IsOn)
            canvas.DrawIcon(Icon.InformationOutline, W - 26, 88, 28, Palette.Lime);
    }

    void DrawName(SKCanvas canvas, float y)
    {
        var nameStyle = TextStyles.Label.WithSize(22).WithColor(Palette.Text) with { Capitals = false, Spacing = 0 };
        var (name, fittedStyle) = Texts.Fit(record.GetLastName(), nameStyle, W - TextLeft - 12);
        canvas.DrawText(name, TextLeft, y, fittedStyle);
    }

    /// <summary>Draws the player's stars and, if form and fitness change them, by how much.</summary>
    void DrawStars(SKCanvas canvas, float y)
    {
        const float NumberX = TextLeft + 28;
        string stars = $"{record.CurrentStars:0.#}";
        canvas.DrawIcon(Icon.Star, TextLeft + 11, y, 26, Fill.Vertical(Palette.GoldLight, Palette.GoldDeep));
        canvas.DrawText(stars, NumberX, y, TextStyles.SmallFigure);
        if (boost == 0)
            return;
        float boostX = NumberX + 6 + Texts.MeasureWidth(stars, TextStyles.SmallFigure);
        canvas.DrawText($"{boost:+0;-0}%", boostX, y + 1, PlayerTile.GetBoostStyle(boost).WithSize(18));
    }

    /// <summary>Draws how the player bowls and, if he has bowled in this match, his figures.</summary>
    void DrawStyleAndFigures(SKCanvas canvas, float y)
    {
        var styleStyle = TextStyles.TinyLabel;
        canvas.DrawText(style, TextLeft, y, styleStyle);
        if (record.BallsBowled == 0)
            return;
        float figuresX = TextLeft + 8 + Texts.MeasureWidth(style, styleStyle);
        canvas.DrawText(record.Figures, figuresX, y, TextStyles.SmallNote);
    }
}
