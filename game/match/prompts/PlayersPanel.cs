/*
 * Asks which batsmen or which bowler come next, and answers with their ids. The three factories
 * fix title, craft and number wanted; BuildBody then makes one tile per available player, and a
 * tap runs Choose, which edits the list of chosen ids and renumbers the tiles. Once that list is
 * full, Decide in the base class reads Choice and ends the question. If the time runs out first,
 * the base class calls OnTimeUp and then Decide, so Choice has to fill the open places.
 */
namespace Vantrel.Game;

/// <summary>Who goes in, or who bowls: the manager taps the players, and the last tap decides.</summary>
sealed class PlayersPanel : PromptPanel
{
    const float TileWidth = 208;

    readonly Craft craft;
    readonly int wanted;
    readonly string title, selection_type;
    /// <summary>
    /// Order matters in both lists, because the first opener faces the first ball. Choice joins
    /// chosen, proposed and the tiles, drops repeats and cuts at wanted: with wanted 2, chosen [7]
    /// and proposed [3, 7] it answers [7, 3].
    /// </summary>
    readonly List<int> proposed, chosen = [];
    readonly List<PlayerTile> tiles = [];

    PlayersPanel(MatchClient client, MatchEvent question, string title, Craft craft, int wanted) : base(client, question)
    {
        // Prefix of the log entries, for example BOWLER_SELECTION_PLAYER_CARD_DRAGGED.
        selection_type = question.event_type;
        (this.title, this.craft, this.wanted) = (title, craft, wanted);
        proposed = Proposed.getIntList("default_player_ids");
    }

    public static PlayersPanel Openers(MatchClient client, MatchEvent question) => new(client, question, "Tap to select openers", Craft.Batting, 2);
    public static PlayersPanel NextBatsman(MatchClient client, MatchEvent question) => new(client, question, "Tap to select batsman", Craft.Batting, 1);
    public static PlayersPanel Bowler(MatchClient client, MatchEvent question) => new(client, question, "Tap to select bowler", Craft.Bowling, 1);

    protected override string Title => title;

    /// <summary>Here the clock runs in every match.</summary>
    protected override bool TakesHisTime => false;

    /// <summary>
    /// Two openers get the rule about their order; a single batsman sees the current bowler, and a
    /// bowler sees the batsman on strike, or nothing if there is none.
    /// </summary>
    protected override string Note => wanted > 1 ? "The first one faces the first ball"
        : craft == Craft.Batting ? $"Against {match.getCurrentlyBowlingPlayersMatchBowlingRecords()?.player_name}"
        : match.getOnstrikeBatsmanBattingRecord() is { } batsman ? $"To {batsman.player_name}" : "";

    /// <summary>Places that the manager hasn't filled go to those who are proposed, or else to the strongest.</summary>
    protected override Bundle Choice => Bundle.createFromOneIntList(
        "selected_player_ids", [.. chosen.Concat(proposed).Concat(tiles.Select(tile => tile.Player.id)).Distinct().Take(wanted)]);

    protected override Node[] BuildBody()
    {
        var shirt = Shirts.Of(match, craft);
        var line = new Row { Gap = Space.Small, Padding = new Inset(Space.Edge, Space.Small), Cross = Cross.Stretch };
        foreach (var (player, stars, note) in craft == Craft.Batting ? Batsmen() : Bowlers())
        {
            // The tile isn't in the list yet when the count is read, so exactly the first player
            // gets isBest. The order of the sequence therefore decides who is marked.
            var tile = new PlayerTile(player, craft, shirt, stars, note, isBest: tiles.Count == 0) { Width = TileWidth };
            tile.Pressed = () => Choose(tile);
            tiles.Add(line.Add(tile));
        }
        // The shift to the left cancels the padding of the ground, so the tiles scroll across the
        // whole page width; the row's own padding puts the first one back in line with the title.
        return [new Scroll { Across = true, Width = Screen.PageWidth, Shift = new(-Space.Edge, 0), Height = 346, Child = line }];
    }

    /// <summary>
    /// Sorted by falling bat_power, so that the first tile is the strongest batsman and Choice
    /// falls back on the strongest first. An id that is missing from the dictionary throws.
    /// </summary>
    IEnumerable<(Player, float, string)> Batsmen() => match.getNextAvailableBatsmanRecords()
        .OrderByDescending(record => record.bat_power)
        .Select(record => (match.user_player_id_model_dictionary[record.player_id], record.bat_power,
            $"Pace {record.batting_vs_seam_stars:0.#} · spin {record.batting_vs_spin_stars:0.#}"));

    IEnumerable<(Player, float, string)> Bowlers() => match.getAvailableBowlingRecords().Select(record => (
        match.user_player_id_model_dictionary[record.player_id], record.ball_power,
        record.overs_bowled == 0 ? "Fresh" : $"{record.wickets}/{record.runs_conceded} · last over"));

    void Choose(PlayerTile tile)
    {
        // Remove returns true for a player who was already chosen, so a second tap takes him back
        // and logs nothing.
        if (!chosen.Remove(tile.Player.id))
        {
            chosen.Add(tile.Player.id);
            Log("DRAGGED");
            Log("DROPPED");
        }
        // IndexOf gives -1 for a player who isn't chosen, which becomes 0; the others get their
        // place, counted from 1.
        foreach (var each in tiles) each.Chosen = chosen.IndexOf(each.Player.id) + 1;
        if (chosen.Count == wanted) Decide();
    }

    protected override void OnTimeUp() => Log("AUTOSELECTED");

    void Log(string what) => Client.logDecision($"{selection_type}_PLAYER_CARD_{what}");
}

/// <summary>A player to choose: his picture, his stars in this match, and what speaks for him.</summary>
sealed class PlayerTile : Pressable
{
    readonly Craft craft;
    readonly float stars;
    readonly string note;
    readonly bool isBest;

    public PlayerTile(Player player, Craft craft, Kit shirt, float stars, string note, bool isBest)
    {
        (Player, this.craft, this.stars, this.note, this.isBest) = (player, craft, stars, note, isBest);
        (Name, Kept, Bleed) = (player.name, true, Space.Medium);
        var picture = new PlayerPicture { Width = 172, Height = 150, Anchor = new(.5f, 0), Shift = new(0, 18) };
        picture.Show(player, craft, shirt);
        Add(picture);
    }

    public Player Player { get; }

    /// <summary>1 for the first that was chosen; 0: he isn't.</summary>
    public int Chosen { get; set { field = value; Invalidate(); } }

    protected override void Draw(SKCanvas canvas)
    {
        bool on = Chosen > 0;
        if (on) canvas.Shadow(Box, Space.Corner, Palette.Lime.Faint(.4f), 16);
        canvas.Box(Box, Space.Corner, Fill.Down(on || Hovered ? Palette.RaisedTop : Palette.PanelTop.Lighter(.06f), on ? Palette.RaisedLow : Palette.PanelLow));
        // Marked wins over chosen, and chosen over strongest, in the colour; the width follows the
        // same order, with one value for marked and chosen.
        canvas.Outline(Box, Space.Corner, Marked ? SKColors.White : on ? Palette.Lime : isBest ? Palette.Gold : Palette.Edge, on || Marked ? 4 : isBest ? 2.5f : 1.5f);
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        float middle = W / 2;
        if (isBest) Badge(canvas, middle, 18, "Strongest", Palette.Gold);
        string last = Player.getLastName(Player.name);
        // Cuts the last name off the end: "John Smith" without its last five characters leaves
        // "John". The last name must not be longer than the full name, or the range throws.
        var (shown, style) = Texts.Fit(Player.name[..^last.Length].TrimEnd(), Letter.SmallNote, W - 24);
        canvas.Text(shown, middle, 190, style, .5f);
        (shown, style) = Texts.Fit(last, Letter.Name, W - 24);
        canvas.Text(shown, middle, 216, style, .5f);

        string power = $"{stars:0.#}";
        // Star and figure are centred as one group, with 34 kept for the star. A figure 30 wide
        // makes 64: the group starts 32 left of the middle, and the text 2 right of it.
        float width = 34 + Texts.Width(power, Letter.Figure);
        canvas.Icon(Icon.Star, middle - width / 2 + 14, 254, 32, Fill.Down(Palette.GoldLight, Palette.GoldDeep));
        canvas.Text(power, middle - width / 2 + 34, 254, Letter.Figure);

        var (way, color) = Player.StyleLook(craft);
        float start = 14;
        if (way != "")
        {
            // The text has 9 on either side. A label 42 wide makes a pill of 60, so the note
            // starts at 82 instead of 14 and is fitted into what remains.
            float pill = Texts.Width(way, Letter.Label) + 18;
            canvas.Box(new SKRect(start, H - 42, start + pill, H - 14), 9, color.Faint(.35f));
            canvas.Text(way, start + 9, H - 28, Letter.Label.In(Palette.Text));
            start += pill + 8;
        }
        (shown, style) = Texts.Fit(note, Letter.SmallNote, W - start - 10);
        canvas.Text(shown, start, H - 28, style);
        if (Chosen > 0) Badge(canvas, W - 22, 18, $"{Chosen}", Palette.Lime);
    }

    static void Badge(SKCanvas canvas, float x, float y, string text, SKColor color)
    {
        // Never narrower than 32, so that a single digit still sits in a round badge.
        float half = Math.Max(16, Texts.Width(text, Letter.Label) / 2 + 10);
        canvas.Box(new SKRect(x - half, y - 15, x + half, y + 15), 15, color);
        canvas.Text(text, x, y, Letter.Label.In(Palette.Ink), .5f);
    }
}
