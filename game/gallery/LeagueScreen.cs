/*
 * Puts five views of an invented league behind tabs, in a deck that follows the chosen tab. The
 * overview builds its rows from standings and, on sorting, moves those same rows to new places.
 * The top players are instead filled anew in sorted order, and the all-stars and matches are
 * filled once through List. StarRow and Fixture are the rows that these lists fill, and the
 * playoffs use Fixture too.
 */
namespace Vantrel.Game;

/// <summary>The league: who stands where, who goes up and down, and who leads with bat and ball.</summary>
public sealed class LeagueScreen : KeyScreen
{
    /// <summary>
    /// The table heads and the rows share these widths, so that figures stand under their headings.
    /// </summary>
    const float Rank = 34, Badge = 44, Narrow = 46, Wide = 84;

    /// <summary>
    /// Must be in order of points, because the index gives a club its place and its coloured mark,
    /// and Points treats index 3 specially.
    /// </summary>
    static readonly (SampleClub Club, int Won, int Lost, float Rate)[] standings =
    [
        (Sample.Royals, 12, 2, 1.84f), (Sample.Tides, 11, 3, 1.32f), (Sample.Kestrels, 10, 4, .97f), (Sample.Hawks, 9, 4, .81f), (Sample.Flames, 9, 5, .44f),
        (Sample.Oaks, 7, 7, .02f), (Sample.Comets, 5, 9, -.38f), (Sample.Forge, 4, 10, -.71f), (Sample.Lanterns, 2, 12, -1.56f), (Sample.Larks, 1, 13, -2.1f),
    ];

    /// <summary>
    /// The order must match the contents added to the deck in Build, since the deck shows a view by
    /// the tab's index.
    /// </summary>
    public readonly Tabs Views = new(
        ("Overview", Icon.FormatListNumbered),
        ("Playoffs", Icon.Tournament),
        ("All-stars", Icon.StarShooting),
        ("Top players", Icon.Podium),
        ("Matches", Icon.CalendarMonth));

    readonly Deck deck = new() { Grow = 1 };
    readonly TableHead head = new(
        new("#", Rank), new("", Badge), new("Club"),
        new("W", Narrow, Sorts: true), new("L", Narrow, Sorts: true), new("Rate", Wide, Sorts: true), new("Pts", Narrow, Sorts: true));
    readonly Column table = new() { Grow = 1 };

    protected override Node Build()
    {
        // Each view is passed as a method, not as a finished node, in the order of the tabs.
        foreach (var content in new[] { Overview, Playoffs, AllStars, TopPlayers, Matches }) deck.Add(new Later(content));
        Views.Changed += deck.Show;
        return Page.Of(Bar("Division 3", "Round 15 of 18", new Purse(Currency.Glintcoins, "320")), Places(chosen: 2), Views, deck);
    }

    /// <summary>
    /// Must run just once per screen: it adds rows to the shared table and a handler to the shared
    /// head, so a second run would double both.
    /// </summary>
    Column Overview()
    {
        for (int i = 0; i < standings.Length; i++) table.Add(Standing(i));
        head.Sorted += Sort;
        return new()
        {
            Gap = Space.Medium,
            Children =
            [
                new Panel { Gap = 0, Padding = Space.Small, Grow = 1, Children = [head, table, Legend()] },
                new Row
                {
                    Gap = Space.Medium,
                    Children = [Best("Top batter", Sample.Mehra, "612", "runs", Palette.Gold), Best("Top bowler", Sample.Players[2], "27", "wickets", Palette.Cyan)],
                },
            ],
        };
    }

    /// <summary>
    /// Two points for a win. Index 3 has 13 games decided where the others have 14, and one more
    /// point lifts it to 19, between the 20 above and the 18 below.
    /// </summary>
    static int Points(int i) => standings[i].Won * 2 + (i == 3 ? 1 : 0);

    /// <summary>
    /// Indexes 0 and 1 are marked as going up, 2 and 3 as playoffs, 8 and 9 as going down, and the
    /// rest not at all. The place has to stay the first child, because Sort reads the row's index
    /// from it. The rate's format has a second section for negative numbers, so .97 becomes +0.97
    /// and -1.56 gets a true minus sign.
    /// </summary>
    static ListRow Standing(int i)
    {
        var (club, won, lost, rate) = standings[i];
        bool own = club == Sample.Hawks;
        return new()
        {
            Grow = 1,
            Lit = own,
            Even = i % 2 == 0,
            Mark = i < 2 ? Palette.Lime : i < 4 ? Palette.Cyan : i > 7 ? Palette.Red : null,
            Children =
            [
                Cell($"{i + 1}", Letter.SmallFigure, Rank),
                new CrestView(club.Crest, Badge),
                new Label(club.Name, own ? Letter.Name.In(Palette.Lime) : Letter.SmallName) { Grow = 1 },
                Cell($"{won}", Letter.SmallFigure.In(Palette.Quiet), Narrow),
                Cell($"{lost}", Letter.SmallFigure.In(Palette.Quiet), Narrow),
                Cell($"{rate:+0.00;−0.00}", Letter.SmallFigure.In(rate > 0 ? Palette.Quiet : Palette.Off), Wide),
                Cell($"{Points(i)}", Letter.Figure.In(own ? Palette.Lime : Palette.Text), Narrow),
            ],
        };
    }

    static Label Cell(string text, TextStyle style, float width) => new(text, style) { Width = width, Align = .5f };

    /// <summary>The rows glide to their new places.</summary>
    void Sort(int column, bool down)
    {
        // A copy, because adding the rows again below changes the table's children.
        var rows = table.Children.ToArray();
        // Columns count from 0 across the whole head, so W, L and Rate are 3 to 5 and points are
        // the rest. A hundredth of the rate, at most .021 here, is too small to outweigh a point
        // and decides only between equal points.
        float Value(int i) => column switch { 3 => standings[i].Won, 4 => standings[i].Lost, 5 => standings[i].Rate, _ => Points(i) + standings[i].Rate / 100 };
        // The printed place is kept when rows move, so it still leads to the club: "4" gives index
        // 3.
        int Number(Node row) => int.Parse(((Label)row.Children[0]).Text) - 1;
        // The old positions must be noted before the rows are added again and arranged.
        var places = rows.ToDictionary(row => row, row => row.Y);
        foreach (var row in down ? rows.OrderByDescending(row => Value(Number(row))) : rows.OrderBy(row => Value(Number(row)))) table.Add(row);
        // Without arranging now, row.Y would still be the old position and the offsets below would
        // come out as zero.
        Screen!.Arrange();
        foreach (ListRow row in rows)
        {
            row.Even = row.Order % 2 == 0;
            // Old position minus new puts the row where it was, and the move to a zero offset lets
            // it glide. A row going from 0 to 100 starts at -100.
            row.Offset = new(0, places[row] - row.Y);
            row.MoveTo(default, .35f);
        }
    }

    /// <summary>
    /// The colours repeat those of the marks in Standing and must change together with them.
    /// </summary>
    static Row Legend() => new()
    {
        Height = 34,
        Gap = Space.Large,
        Along = .5f,
        Children = [Key(Palette.Lime, "Goes up"), Key(Palette.Cyan, "Playoffs"), Key(Palette.Red, "Goes down")],
    };

    static Row Key(SKColor color, string text) => new()
    {
        Gap = Space.Small,
        Children = [new Drawn((canvas, r) => canvas.Box(r, 3, color)) { Width = 6, Height = 20 }, new Label(text, Letter.SmallNote)],
    };

    static Panel Best(string title, SamplePlayer player, string figure, string unit, SKColor color) => new()
    {
        Grow = 1,
        Padding = Space.Medium,
        Children =
        [
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new JerseyView(player.Club.Kit, 104, $"{player.Number}"),
                    new Column
                    {
                        Grow = 1,
                        Gap = 2,
                        Children =
                        [
                            new Label(title, Letter.Label.In(color)),
                            new Label(player.Name, Letter.SmallName),
                            new Row
                            {
                                Gap = Space.Small,
                                Cross = Cross.End,
                                Children = [new Label(figure, Letter.SmallScore), new Label(unit, Letter.Note) { Shift = new(0, -7) }],
                            },
                        ],
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// The semi-finals pair first with fourth and second with third in standings. They are written
    /// out here, so a change there has to be repeated.
    /// </summary>
    static Column Playoffs() => new()
    {
        Gap = Space.Medium,
        Children =
        [
            new Heading("Semi-finals", "In 2 days"),
            Duel(Sample.Royals, Sample.Hawks, "Fri 18:00"),
            Duel(Sample.Tides, Sample.Kestrels, "Fri 20:00"),
            new Heading("Final", "The winner goes up too"),
            new GroundPanel
            {
                Grow = 1,
                Cross = Cross.Center,
                Along = .5f,
                Gap = Space.Medium,
                Children =
                [
                    new Drawn((canvas, r) => Trophy.Draw(canvas, r.MidX, r.MidY, r.Height, "challenger_cup")) { Width = 230, Height = 230 },
                    new Label("Division 3 shield", Letter.Title) { Shadow = true },
                    new Label("Sunday, 18:00", Letter.Note.In(Palette.Text)),
                ],
            },
        ],
    };

    /// <summary>
    /// The panel is lit if the player's club, Hawks, is on either side.
    /// </summary>
    static Panel Duel(SampleClub home, SampleClub away, string middle) => new()
    {
        Tone = home == Sample.Hawks || away == Sample.Hawks ? Tone.Lit : Tone.Normal,
        Children = [new Fixture { Height = 96 }.Show(home, away, middle)],
    };

    /// <summary>
    /// Passing one figure makes StarRow hide its second one.
    /// </summary>
    static Panel AllStars() => List<StarRow>(rows => rows.Show([.. Sample.Players.Take(11)], (row, player, i) => row.Fill(player, i, $"{player.Rating}")));

    static Panel TopPlayers()
    {
        var runs = new TableHead(new("#", Rank), new("", 64), new("Player"), new("Runs", Wide, Sorts: true), new("Wkts", Wide, Sorts: true));
        var rows = new Rows<StarRow>();
        void Sort(int column, bool down)
        {
            int Value(SamplePlayer player) => column == 3 ? player.Runs : player.Wickets;
            SamplePlayer[] players = [.. Sample.Players.OrderBy(player => down ? -Value(player) : Value(player))];
            rows.Show(players, (row, player, i) => row.Fill(player, i, $"{player.Runs}", $"{player.Wickets}"));
        }
        runs.Sorted += Sort;
        // This sort comes after the handler is attached, because the handler is what fills the
        // rows for the first time too. Places are numbered anew with each sort, unlike in the
        // overview.
        runs.Sort(3);
        return new() { Gap = 0, Padding = Space.Small, Children = [runs, new Scroll { Grow = 1, Child = rows }] };
    }

    static Panel Matches()
    {
        string[] scores = ["142/6 – 139/8", "98/10 – 99/3", "Tomorrow 18:00", "164/4 – 151/9", "In 3 days"];
        int count = Sample.Clubs.Length;
        // The opponent is 1 to count - 1 clubs further on, so a club never meets itself. With ten
        // clubs, i = 8 pairs 8 with 7, and i = 9 pairs 9 with 0. There must be at least two clubs,
        // or the inner remainder would divide by zero.
        return List<Fixture>(rows => rows.Show([.. Enumerable.Range(0, 45)], (row, i) =>
            row.Show(Sample.Clubs[i % count], Sample.Clubs[(i + 1 + i % (count - 1)) % count], scores[i % scores.Length])));
    }

    static Panel List<T>(Action<Rows<T>> fill) where T : Node, new()
    {
        var rows = new Rows<T>();
        fill(rows);
        return new() { Gap = 0, Padding = Space.Small, Children = [new Scroll { Grow = 1, Child = rows }] };
    }

    sealed class StarRow : ListRow
    {
        readonly Label place = new("", Letter.SmallFigure) { Width = Rank, Align = .5f }, name = new("", Letter.Name);
        readonly JerseyView jersey = new(Sample.Hawks.Kit, 64);
        readonly Pill role = new("", Palette.Gold);
        readonly Label[] figures = [new("", Letter.Figure) { Width = Wide, Align = .5f }, new("", Letter.Figure) { Width = Wide, Align = .5f }];

        public StarRow()
        {
            Height = 88;
            Children = [place, jersey, new Column { Grow = 1, Gap = 2, Cross = Cross.Start, Children = [name, role] }, .. figures];
        }

        /// <summary>
        /// Sets everything that depends on the player, because sorting can fill the same row again
        /// with another one.
        /// </summary>
        public void Fill(SamplePlayer player, int number, params string[] values)
        {
            (Even, Lit) = (number % 2 == 0, player.Club == Sample.Hawks);
            (place.Text, name.Text) = ($"{number + 1}", player.Name);
            (jersey.Kit, jersey.Number) = (player.Club.Kit, $"{player.Number}");
            (_, role.Text, role.Color) = player.Role.Look();
            // A figure without a value is emptied and switched off, and one with a value is
            // switched on again. Values beyond the second are ignored.
            for (int i = 0; i < figures.Length; i++) (figures[i].Text, figures[i].Active) = i < values.Length ? (values[i], true) : ("", false);
        }
    }

    sealed class Fixture : ListRow
    {
        readonly CrestView home = new(0, 56), away = new(0, 56);
        readonly Label homeName = new("", Letter.SmallName) { Grow = 1 }, awayName = new("", Letter.SmallName) { Grow = 1, Align = 1 };
        readonly Label middle = new("", Letter.SmallFigure) { Width = 170, Align = .5f };

        public Fixture()
        {
            Height = 80;
            Children = [home, homeName, middle, awayName, away];
        }

        /// <summary>
        /// Returns the row itself, so that Duel can create and fill it in one expression.
        /// </summary>
        public Fixture Show(SampleClub home, SampleClub away, string middle)
        {
            (this.home.Crest, homeName.Text, this.middle.Text) = (home.Crest, home.Short, middle);
            (this.away.Crest, awayName.Text) = (away.Crest, away.Short);
            return this;
        }
    }
}
