namespace Vantrel.Game;

/// <summary>A player whom the manager can select, with the figures that help to decide.</summary>
/// <param name="Boost">How much form, fitness and pitch change the player's stars, in percent.</param>
/// <param name="Cause">The icon for the main cause of the boost: form, fitness or pitch.</param>
/// <param name="Strength">Only used to compare the player with other candidates.</param>
sealed record Candidate(Player Player, float Stars, int Boost, Icon Cause, float Strength, string Note);

/// <summary>
/// A button that selects a player. It shows the player's stars, how much they are boosted in this match, and a note.
/// </summary>
sealed class PlayerTile : Pressable
{
    readonly Candidate candidate;
    readonly Discipline discipline;

    public PlayerTile(Candidate candidate, Discipline discipline, Shirt shirt, bool isBest)
    {
        this.candidate = candidate;
        this.discipline = discipline;
        IsBest = isBest;
        Name = Player.Name;
        IsCached = true;
        Bleed = Space.Medium;
        var picture = new PlayerPicture
        {
            Width = 172,
            Height = 150,
            Anchor = new(.5f, 0),
            Shift = new(0, 18),
        };
        picture.Show(Player, discipline, shirt);
        Add(picture);
    }

    public Player Player => candidate.Player;
    public bool IsBest { get; }

    /// <summary>The player's place in the order of selection, from 1. 0 if he isn't selected.</summary>
    public int SelectionOrder
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    /// <summary>Whether the player is picked automatically if the time runs out.</summary>
    public bool IsDefaultChoice { get; set; }

    public void AnimateSelection()
    {
        Scale = .9f;
        this.ScaleTo(1, .2f, Ease.Back);
        Sparks.BurstFrom(this, Palette.LimeLight, 16, 420);
    }

    public static TextStyle StyleOf(int boost) =>
        TextStyles.SmallNote.In(boost > 0 ? Palette.Lime : Palette.Red.Lighter(.15f));

    protected override FocusOutline? FocusOutline => new(Box, Space.Corner);

    /// <summary>Lets the arrow keys move the focus. Otherwise, they would only scroll the row of tiles.</summary>
    protected override bool OnKey(KeyPress key) =>
        PromptPanel.MoveFocusInRow(this, key) || PromptPanel.ShowFocusFirst(this, key) || base.OnKey(key);

    protected override void Draw(SKCanvas canvas)
    {
        bool on = SelectionOrder > 0;
        if (on)
            canvas.Shadow(Box, Space.Corner, Palette.Lime.Opacity(.4f), 16);
        canvas.Box(
            Box,
            Space.Corner,
            Fill.Vertical(
                on || IsHovered ? Palette.RaisedTop : Palette.PanelTop.Lighter(.06f),
                on ? Palette.RaisedLow : Palette.PanelLow
            )
        );
        canvas.Outline(
            Box,
            Space.Corner,
            on ? Palette.Lime
                : IsDefaultChoice ? Palette.Gold
                : Palette.Edge,
            on ? 4
                : IsDefaultChoice ? 2.5f
                : 1.5f
        );
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        float middle = W / 2;
        if (IsBest)
            Badge.Draw(canvas, middle, 18, "Strongest", Palette.Gold);
        string last = Player.GetLastName(Player.Name);
        var (shown, style) = Texts.Fit(Player.Name[..^last.Length].TrimEnd(), TextStyles.SmallNote, W - 24);
        canvas.Text(shown, middle, 190, style, .5f);
        (shown, style) = Texts.Fit(last, TextStyles.Name, W - 24);
        canvas.Text(shown, middle, 216, style, .5f);

        string power = $"{candidate.Stars:0.#}";
        string more = candidate.Boost == 0 ? "" : $"{candidate.Boost:+0;-0}%";
        float after = 34 + Texts.Width(power, TextStyles.Figure);
        float left = middle - (more == "" ? after : after + 32 + Texts.Width(more, TextStyles.SmallNote)) / 2;
        canvas.Icon(Icon.Star, left + 14, 254, 32, Fill.Vertical(Palette.GoldLight, Palette.GoldDeep));
        canvas.Text(power, left + 34, 254, TextStyles.Figure);
        if (more != "")
            canvas.Icon(candidate.Cause, left + after + 18, 256, 20, StyleOf(candidate.Boost).Color);
        canvas.Text(more, left + after + 32, 256, StyleOf(candidate.Boost));

        var (styleName, color) = Player.PlayingStyle(discipline);
        float start = 14;
        if (styleName != "")
        {
            float pill = Texts.Width(styleName, TextStyles.Label) + 18;
            canvas.Box(new SKRect(start, H - 42, start + pill, H - 14), 9, color.Opacity(.35f));
            canvas.Text(styleName, start + 9, H - 28, TextStyles.Label.In(Palette.Text));
            start += pill + 8;
        }
        (shown, style) = Texts.Fit(candidate.Note, TextStyles.SmallNote, W - start - 10);
        canvas.Text(shown, start, H - 28, style);
        if (SelectionOrder > 0)
            Badge.Draw(canvas, W - 22, 18, $"{SelectionOrder}", Palette.Lime);
    }
}
