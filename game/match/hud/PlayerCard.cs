/*
 * Draws a card for one batsman or bowler, or an empty one. Both public Show methods pass their
 * record to the private Show, which sets the id, stars, names, picture and style and tells whether
 * there is somebody to show; only then do they add the figures of their craft. Draw paints the
 * panel and its light, DrawOver the texts, both from the fields set there. Whatever changes these
 * fields must call Invalidate, as the card is Kept.
 */
namespace Vantrel.Game;

/// <summary>A player at work: his name, his stars against whom he faces, and what he has done so far.</summary>
sealed class PlayerCard : Pressable
{
    const float Inner = 14;

    /// <summary>Lent stars are told in a figure when there are more.</summary>
    const int MostStars = 3;

    /// <summary>
    /// Stands in the lower right corner and is active only while Show finds the player in the
    /// match.
    /// </summary>
    readonly PlayerPicture picture = new(whole: true) { Width = 130, Height = 168, Anchor = new(1, 1), Shift = new(4, -4) };
    string first = "", last = "", power = "", figures = "", note = "", style = "";
    SKColor styleColor, light;
    float flash;
    int lent;
    bool isBest;

    public PlayerCard()
    {
        (Grow, Kept, Bleed, picture.Active) = (1, true, Space.Shadow, false);
        Add(picture);
    }

    /// <summary>-1: nobody is shown.</summary>
    public int PlayerId { get; private set; } = -1;

    public bool OnStrike { get; private set; }

    /// <summary>Against whom he faces.</summary>
    public float Stars { get; private set; }

    public void Flash(SKColor color)
    {
        // The colour stays in light while flash falls from 1 to 0 in half a second; Draw uses
        // flash as the opacity of the glow.
        light = color;
        this.Change("Flash", 1, 0, .5f, value =>
        {
            flash = value;
            Invalidate();
        });
    }

    public void Show(Match match, MatchBattingRecord? batsman)
    {
        OnStrike = batsman is { is_on_strike: true };
        // A missing record gives a null name and ends here, which is why the lines below may use
        // batsman without a check.
        if (!Show(match, batsman?.player_id, batsman?.player_name, batsman?.bat_power, Craft.Batting)) return;
        lent = batsman!.elixer_boost;
        (figures, note) = ($"{batsman.runs_scored}", $"off {batsman.balls_faced}");
    }

    /// <summary>
    /// Leaves lent and OnStrike untouched, since they belong to batting. A card should therefore
    /// stay with one craft, as PlayerCards keeps it.
    /// </summary>
    public void Show(Match match, MatchBowlingRecord? bowler)
    {
        if (!Show(match, bowler?.player_id, bowler?.player_name, bowler?.ball_power, Craft.Bowling)) return;
        (figures, note) = ($"{bowler!.wickets}/{bowler.runs_conceded}", $"{AppHelper.oversFromBalls(bowler.balls_bowled)} overs");
    }

    bool Show(Match match, int? id, string? name, float? stars, Craft craft)
    {
        // Comes before the early returns, so a card that has just become empty is redrawn too.
        Invalidate();
        (PlayerId, Stars) = (id ?? -1, stars ?? 0);
        var player = match.getPlayer(PlayerId);
        picture.Active = player != null;
        if (name == null) return false;

        // The last name is cut off the end by its length and the space before it trimmed: if
        // "Khan" is the last name of "Ali Khan", "Ali" is left for the line above.
        last = Player.getLastName(name);
        (first, power) = (name[..^last.Length].TrimEnd(), $"{stars:0.#}");
        isBest = match.isBestOfUser(PlayerId, bats: craft == Craft.Batting);
        if (player == null) return true;
        picture.Show(player, craft, Shirts.Of(match, craft));
        (style, styleColor) = player.StyleLook(craft);
        return true;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (flash > 0) canvas.Shadow(Box, Space.Corner, light.Faint(flash), 40);
        // An empty card is sunk whatever else holds; only a card with a player can be lit for the
        // strike.
        Panel.Paint(canvas, Box, PlayerId < 0 ? Tone.Well : OnStrike ? Tone.Lit : Tone.Normal);
        if (PlayerId >= 0 && (Hovered || Held)) canvas.Box(Box, Space.Corner, SKColors.White.Faint(.05f));
        if (Marked) canvas.Outline(Box.Grown(3), Space.Corner + 3, SKColors.White, 3);
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (PlayerId < 0) return;
        canvas.Icon(Icon.Star, Inner + 11, 28, 26, Fill.Down(Palette.GoldLight, Palette.GoldDeep));
        canvas.Text(power, Inner + 28, 28, Letter.SmallFigure);
        float after = Inner + 40 + Texts.Width(power, Letter.SmallFigure);
        // Up to three lent stars are drawn one by one, 15 apart. With five, a single star is drawn
        // and the figure 5 takes the place beside it.
        for (int i = 0; i < (lent > MostStars ? 1 : lent); i++) canvas.Icon(Icon.Star, after + i * 15, 28, 19, StarRow.Silver);
        if (lent > MostStars) canvas.Text($"{lent}", after + 11, 28, Letter.SmallNote.In(StarRow.Silver));
        if (style != "")
        {
            // The 16 are 8 of padding on each side, which is why the text ends 8 before the right
            // edge of its box.
            float width = Texts.Width(style, Letter.Label) + 16;
            canvas.Box(new SKRect(W - Inner - width, 15, W - Inner, 41), 8, styleColor.Faint(.35f));
            canvas.Text(style, W - Inner - 8, 28, Letter.Label.In(Palette.Text), 1);
        }
        var around = Palette.PanelLow.Darker(.2f);
        Line(first, 58, Letter.SmallNote.Edged(around));
        Line(last, 82, Letter.Name.Edged(around));
        if (isBest) canvas.Box(SKRect.Create(5, 52, 4, 40), 2, Palette.Gold);
        canvas.Text(figures, Inner, H - 56, Letter.SmallScore.Edged(Palette.PanelLow.Darker(.3f)), shadow: true);
        canvas.Text(note, Inner, H - 22, Letter.Note.In(Palette.Text).Edged(Palette.PanelLow.Darker(.2f)));

        // Long names are fitted to the width between the two margins before they are drawn.
        void Line(string text, float y, TextStyle style)
        {
            (text, style) = Texts.Fit(text, style, W - 2 * Inner);
            canvas.Text(text, Inner, y, style);
        }
    }
}
