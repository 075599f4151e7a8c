/*
 * Builds a popup that explains a player's strength in one craft, from details that are worked out
 * beforehand. Build puts the picture, name, style and stars on top, then a row of figures, then
 * the wagon wheel for a batsman, and last the list of boosts. Stars, Figures and Boosts only turn
 * the details into text and nodes, and craft decides which figures appear.
 */
namespace Vantrel.Game;

/// <summary>Why a player is as strong as he is right now, and what he has done in the match. A tap closes it.</summary>
sealed class PlayerBoostPopup(Player player, Craft craft, Kit shirt, PlayerBoostPopupDetails details) : PopupView
{
    protected override Node Build()
    {
        var picture = new PlayerPicture { Width = 150, Height = 150 };
        picture.Show(player, craft, shirt);
        var (style, color) = player.StyleLook(craft);
        var panel = new Panel
        {
            Corner = Space.LargeCorner,
            Gap = Space.Medium,
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        picture,
                        new Column
                        {
                            Grow = 1,
                            Gap = Space.Small,
                            Children =
                            [
                                new Label(details.name, Letter.Title),
                                new Row { Gap = Space.Small, Children = [new Pill(style, color) { Active = style != "" }, new Label(craft == Craft.Batting ? "Batting" : "Bowling", Letter.Note)] },
                                new Row { Gap = Space.Small, Children = [new StarRow(30) { Value = details.stars }, new Label(Stars, Letter.Figure)] },
                            ],
                        },
                    ],
                },
                new Row { Gap = Space.Small, Children = [.. Figures().Select(figure => new Tile(figure.Name, figure.Value) { Grow = 1 })] },
            ],
        };
        // Boosts is an iterator that creates nodes as it runs. Running it once into an array lets
        // the length be checked without building the rows a second time.
        var boosts = Boosts().ToArray();
        if (craft == Craft.Batting) panel.Add(new WagonWheel(details.runs_scored_per_field_segment_used));
        // Without a single boost the heading is left out too, so it never stands above an empty
        // list.
        if (boosts.Length > 0)
        {
            panel.Add(new Heading("What helps, what doesn't"));
            panel.Add(new Column { Gap = 2, Children = boosts });
        }
        // The touchable wraps the whole panel, so a tap on the content closes the popup as well.
        return new Touchable { Corner = Space.LargeCorner, Pressed = Leave, Child = panel };
    }

    /// <summary>
    /// The stars in the details already include the elixir, so it is taken off before it is shown
    /// apart: 4.5 stars with an elixir of 2 read "2.5 + 2". Without an elixir the total stands
    /// alone.
    /// </summary>
    string Stars => details.elixer_boost > 0 ? $"{details.stars - details.elixer_boost:0.#} + {details.elixer_boost}" : $"{details.stars:0.#}";

    (string Name, string Value)[] Figures() => craft == Craft.Batting
        ? [("Runs", details.runs), ("4s", $"{details.fours}"), ("6s", $"{details.sixes}"), ("Strike rate", details.strike_rate)]
        : [("Runs/wickets", details.runs), ("Overs", details.overs), ("Economy", details.economy), ("Strike rate", details.strike_rate)];

    /// <summary>
    /// Yields the rows in the order they are shown: powerplay, elixir, the percentages, then the
    /// player's own traits. The powerplay and the elixir stand outside the table because their
    /// values are not percentages.
    /// </summary>
    IEnumerable<Node> Boosts()
    {
        (Icon, string, int)[] all =
        [
            (Icon.Stadium, "Match boost", details.match_boost), (Icon.TrendingUp, "Form", details.form_boost), (Icon.HeartPulse, "Fitness", details.fitness_boost),
            (Icon.Grass, "Pitch", details.pitch_boost), (Icon.AccountGroup, "Team", details.team_boost_percentage),
            (Icon.SwapHorizontal, "Left and right together", details.left_right_combo_boost), (Icon.Baseball, "New ball", details.new_ball),
        ];
        if (details.power_play != "") yield return Boost(Icon.LightningBolt, "Powerplay", details.power_play, helps: true);
        if (details.elixer_boost != 0) yield return Boost(Icon.BottleTonicPlus, "Elixir", $"{details.elixer_boost}", details.elixer_boost > 0);
        // A boost of zero has no effect and gets no row. The format has a part for each sign, so 5
        // reads "+5%" and -5 reads "-5%"; the minus must be written out there, since a separate
        // negative part drops it.
        foreach (var (icon, name, value) in all)
            if (value != 0) yield return Boost(icon, name, $"{value:+0;-0}%", value > 0);
        foreach (var trait in details.characteristics) yield return Boost(Icon.StarFourPoints, trait.property, $"{trait.value:+0;-0}%", trait.value > 0);
    }

    /// <summary>
    /// The flag helps only picks the colour of the value, lime or red; the caller has to put the
    /// sign into the text.
    /// </summary>
    static ListRow Boost(Icon icon, string name, string value, bool helps) => new()
    {
        Height = 46,
        Even = true,
        Children = [new Symbol(icon, Palette.Quiet, 26), new Label(name, Letter.Body) { Grow = 1 }, new Label(value, Letter.SmallFigure.In(helps ? Palette.Lime : Palette.Red.Lighter(.2f)))],
    };

    sealed class Tile : Column
    {
        public Tile(string name, string value)
        {
            (Padding, Gap) = (new Inset(Space.Small, Space.Small), 2);
            Children = [new Label(value, Letter.Figure) { Align = .5f }, new Label(name, Letter.Label.Sized(16)) { Align = .5f }];
        }

        protected override void Draw(SKCanvas canvas) => Panel.Paint(canvas, Box, Tone.Well, Space.SmallCorner);
    }
}
