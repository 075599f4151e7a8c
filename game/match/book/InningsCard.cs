/*
 * Builds the scorecard of one innings in its constructor, as text that isn't refreshed afterwards.
 * Head gives the side's score and run rate; below it come the batsmen, the fall of wickets if
 * there is any, and the bowlers. Both tables make their rows with Line, which takes its widths
 * from the same array as the table's heading. An innings that hasn't started yields only a notice.
 */
namespace Vantrel.Game;

/// <summary>The scorecard of an innings: who has made how many runs, how he got out, and who has bowled how well.</summary>
sealed class InningsCard : Column
{
    /// <summary>
    /// Each table has four narrow columns and a wide one, 4 × 50 + 78 = 278 besides any gaps, so
    /// the figures of batsmen and bowlers take equal room. The name grows into what is left.
    /// </summary>
    const float Narrow = 50, Wide = 78;

    static readonly TableColumn[] batting = [new("Batter"), new("R", Narrow), new("B", Narrow), new("4s", Narrow), new("6s", Narrow), new("SR", Wide)];
    static readonly TableColumn[] bowling = [new("Bowler"), new("O", Narrow), new("R", Narrow), new("W", Narrow), new("Wd", Narrow), new("Econ", Wide)];

    public InningsCard(Match match, MatchInning innings)
    {
        Gap = Space.Small;
        if (!innings.started)
        {
            Add(new EmptyList("This innings hasn't begun yet."));
            return;
        }
        Add(Head(match, innings));

        Add(new TableHead(batting));
        // Counts on through both tables: after 11 batsmen, numbered 0 to 10, the first bowler is
        // row 11 and not Even.
        int row = 0;
        foreach (var batsman in innings.batting_score_card.Where(record => !record.yet_to_bat))
            Add(Line(
                row++, batsman.displayName(innings.captain_id, innings.wicket_keeper_id), batsman.mode_of_dismissal is { Length: > 0 } way ? way : "not out", batsman.bat_power,
                batsman.currently_batting, batting, $"{batsman.runs_scored}", $"{batsman.balls_faced}", $"{batsman.fours}", $"{batsman.sixes}",
                AppHelper.formatStrikeRate(batsman.runs_scored, batsman.balls_faced)));
        if (innings.fall_of_wickets.Count > 0)
            Add(new Paragraph($"Fall of wickets: {string.Join(" · ", innings.fall_of_wickets)}", Letter.Note) { Lines = 6 });

        // Wides are asked for too, so that the table also appears when total_balls is still 0 but
        // a wide has been counted.
        if (innings.total_balls == 0 && innings.wides == 0) return;
        Add(new Node { Height = Space.Small });
        Add(new TableHead(bowling));
        // The filter comes before DistinctBy, which keeps the first record of each player_id: the
        // other way round, a record without balls could hide a later one with balls.
        foreach (var bowler in innings.bowling_score_card.Where(record => record.balls_bowled > 0).DistinctBy(record => record.player_id))
            Add(Line(
                row++, bowler.player_name, bowler.getBowlingStyleShortForm(), bowler.ball_power, bowler.currently_bowling, bowling,
                AppHelper.oversFromBalls(bowler.balls_bowled), $"{bowler.runs_conceded}", $"{bowler.wickets}", $"{bowler.wides}",
                AppHelper.formatEconomyString(bowler.balls_bowled, bowler.runs_conceded)));
    }

    /// <summary>
    /// The rate appears only once there are runs, so 0 runs from 5 balls reads "No run yet".
    /// </summary>
    static ListRow Head(Match match, MatchInning innings) => new()
    {
        Height = 126,
        Lit = true,
        Gap = Space.Medium,
        Children =
        [
            new Picture(innings.is_home_team ? match.home_team_club_logo_url : match.away_team_club_logo_url, 76) { Otherwise = "logo_0" },
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Label(innings.batting_team_name, Letter.Heading),
                    new Label(innings.total_runs > 0 ? $"{AppHelper.calculateCurrentRunRate(innings.total_runs, innings.total_balls)} an over" : "No run yet", Letter.Note.In(Palette.Text)),
                ],
            },
            new Column
            {
                Cross = Cross.End,
                Children =
                [
                    new Label($"{innings.total_runs}/{innings.total_wickets}", Letter.Score),
                    new Label($"{AppHelper.oversFromBalls(innings.total_balls)} overs", Letter.Note.In(Palette.Text)),
                ],
            },
        ],
    };

    /// <summary>Who plays at the moment is lit.</summary>
    static ListRow Line(int number, string name, string note, float stars, bool plays, TableColumn[] columns, params string[] figures)
    {
        var row = new ListRow { Height = 66, Even = number % 2 == 0, Mark = plays ? Palette.Lime : null };
        row.Add(new Column
        {
            Grow = 1,
            Children =
            [
                new Label(name, Letter.SmallName),
                new Row
                {
                    Gap = 4,
                    Children = [new Symbol(Icon.Star, Palette.Gold, 19), new Label($"{Math.Max(0, stars):0.#}", Letter.SmallNote.In(Palette.Text)), new Node { Width = 4 }, new Label(note, Letter.SmallNote) { Grow = 1 }],
                },
            ],
        });
        // Figures find their width by position, so they must come in the order of the columns.
        // columns[0] is the name, hence i + 1: a batsman's runs, at i = 0, get the width of
        // columns[1].
        for (int i = 0; i < figures.Length; i++)
            row.Add(new Label(figures[i], i == 0 ? Letter.Figure.Sized(28) : Letter.SmallFigure.Sized(23).In(Palette.Quiet)) { Width = columns[i + 1].Width, Align = .5f });
        return row;
    }
}
