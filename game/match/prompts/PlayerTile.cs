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

    bool IsSelected => SelectionOrder > 0;

    /// <summary>Whether the player is picked automatically if the time runs out.</summary>
    public bool IsDefaultChoice { get; set; }

    public void AnimateSelection()
    {
        Scale = .9f;
        this.ScaleTo(1, .2f, Ease.Back);
        Sparks.BurstFrom(this, Palette.LimeLight, 16, 420);
    }

    public static TextStyle GetBoostStyle(int boost) =>
        TextStyles.SmallNote.WithColor(boost > 0 ? Palette.Lime : Palette.Red.Lighten(.15f));

    protected override FocusOutline? FocusOutline => new(Bounds, Space.Corner);

    /// <summary>Lets the arrow keys move the focus. Otherwise, they would only scroll the row of tiles.</summary>
    protected override bool OnKey(KeyPress key) =>
        PromptPanel.MoveFocusInRow(this, key) || PromptPanel.ShowFocusFirst(this, key) || base.OnKey(key);

    protected override void Draw(SKCanvas canvas)
    {
        if (IsSelected)
            canvas.DrawShadow(Bounds, Space.Corner, Palette.Lime.WithOpacity(.4f), blur: 16);
        var topColor = IsSelected || IsHovered ? Palette.RaisedTop : Palette.PanelTop.Lighten(.06f);
        var bottomColor = IsSelected ? Palette.RaisedLow : Palette.PanelLow;
        canvas.DrawBox(Bounds, Space.Corner, Fill.Vertical(topColor, bottomColor));
        if (IsSelected)
            canvas.DrawOutline(Bounds, Space.Corner, Palette.Lime, width: 4);
        else if (IsDefaultChoice)
            canvas.DrawOutline(Bounds, Space.Corner, Palette.Gold, width: 2.5f);
        else
            canvas.DrawOutline(Bounds, Space.Corner, Palette.Edge, width: 1.5f);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        if (IsBest)
            Badge.Draw(canvas, W / 2, 18, "Strongest", Palette.Gold);
        DrawName(canvas);
        DrawStars(canvas);
        DrawStyleAndNote(canvas);
        if (IsSelected)
            Badge.Draw(canvas, W - 22, 18, $"{SelectionOrder}", Palette.Lime);
    }

    void DrawName(SKCanvas canvas)
    {
        string lastName = Player.GetLastName(Player.Name);
        string firstName = Player.Name[..^lastName.Length].TrimEnd();
        DrawLine(firstName, 190, TextStyles.SmallNote);
        DrawLine(lastName, 216, TextStyles.Name);

        void DrawLine(string text, float y, TextStyle style)
        {
            var (fittedText, fittedStyle) = Texts.Fit(text, style, W - 24);
            canvas.DrawText(fittedText, W / 2, y, fittedStyle, .5f);
        }
    }

    /// <summary>Draws the stars and, if there is one, the boost with its cause. Together, they are centred.</summary>
    void DrawStars(SKCanvas canvas)
    {
        const float StarsY = 254;
        const float BoostY = StarsY + 2;
        // the space for an icon, before its number
        const float StarWidth = 34;
        const float CauseWidth = 32;
        string stars = $"{candidate.Stars:0.#}";
        string boost = candidate.Boost == 0 ? "" : $"{candidate.Boost:+0;-0}%";
        float starsWidth = StarWidth + Texts.MeasureWidth(stars, TextStyles.Figure);
        float boostWidth = boost == "" ? 0 : CauseWidth + Texts.MeasureWidth(boost, TextStyles.SmallNote);

        float left = W / 2 - (starsWidth + boostWidth) / 2;
        canvas.DrawIcon(Icon.Star, left + 14, StarsY, 32, Fill.Vertical(Palette.GoldLight, Palette.GoldDeep));
        canvas.DrawText(stars, left + StarWidth, StarsY, TextStyles.Figure);
        if (boost == "")
            return;

        float boostLeft = left + starsWidth;
        var boostStyle = GetBoostStyle(candidate.Boost);
        canvas.DrawIcon(candidate.Cause, boostLeft + 18, BoostY, 20, boostStyle.Color);
        canvas.DrawText(boost, boostLeft + CauseWidth, BoostY, boostStyle);
    }

    /// <summary>Draws the last line: how the player bats or bowls, in a coloured box, and the note beside it.</summary>
    void DrawStyleAndNote(SKCanvas canvas)
    {
        const float Left = 14;
        const float BoxPadding = 9;
        float y = H - 28;
        float noteLeft = Left;
        var (playingStyle, color) = Player.GetPlayingStyle(discipline);
        if (playingStyle != "")
        {
            float boxWidth = Texts.MeasureWidth(playingStyle, TextStyles.Label) + 2 * BoxPadding;
            canvas.DrawBox(new SKRect(Left, y - 14, Left + boxWidth, y + 14), 9, color.WithOpacity(.35f));
            canvas.DrawText(playingStyle, Left + BoxPadding, y, TextStyles.Label.WithColor(Palette.Text));
            noteLeft = Left + boxWidth + 8;
        }
        var (note, noteStyle) = Texts.Fit(candidate.Note, TextStyles.SmallNote, W - noteLeft - 10);
        canvas.DrawText(note, noteLeft, y, noteStyle);
    }
}
