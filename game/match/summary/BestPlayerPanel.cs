/*
 * Finds the chosen player's batting and bowling in the match summary and shows the stronger of the
 * two in large figures. Of looks him up by name and returns null if neither side lists him;
 * otherwise it calls the constructor, which weighs runs against wickets and lays out the shirt,
 * the name and the figures.
 */
namespace Vantrel.Game;

/// <summary>The man of the match, with what he has done.</summary>
sealed class BestPlayerPanel : Panel
{
    public BestPlayerPanel(string name, MatchTeamSummaryPlayer batting, MatchTeamSummaryPlayer bowling, string team, Kit kit)
    {
        (Tone, Padding) = (Tone.Gold, new Inset(Space.Medium, Space.Small));
        string runs = batting.runs_scored + (batting.is_not_out ? "*" : ""), balls = Quantity.Of(batting.balls_faced, "ball");
        string wickets = $"{bowling.wickets}-{bowling.runs_conceded}";
        // Wickets are converted into runs to compare the two. A tie counts as batting, so a player
        // with no runs and no wickets is shown as a batsman.
        bool bats = batting.runs_scored >= MatchReport.RunsThatAWicketIsWorth * bowling.wickets;
        // The weaker discipline gets the small line, such as "and 2 wickets for 18" beside a large
        // 45*. If it brought nothing, the team's name stands there.
        string aside = bats
            ? bowling.wickets > 0 ? $"and {Quantity.Of(bowling.wickets, "wicket")} for {bowling.runs_conceded}" : team
            : batting.runs_scored > 0 ? $"and {runs} off {balls}" : team;
        Add(new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new JerseyView(kit, 116),
                new Column
                {
                    Grow = 1,
                    Gap = Space.Tiny,
                    Children =
                    [
                        new Label("Player of the match", Letter.Label.In(Palette.Ink)),
                        new Label(name, Letter.Title) { Shadow = true },
                        new Label(aside, Letter.Note.In(Palette.Text)),
                    ],
                },
                new Column
                {
                    Cross = Cross.End,
                    Children =
                    [
                        new Label(bats ? runs : wickets, Letter.BigScore) { Shadow = true },
                        new Label(bats ? $"off {balls}" : "wickets for runs", Letter.Note.In(Palette.Text)),
                    ],
                },
            ],
        });
    }

    /// <summary>The panel for who was chosen; null when nobody was, or nothing is known of him.</summary>
    public static BestPlayerPanel? Of(MatchSummeryData summary)
    {
        string name = summary.match.mom_name;
        foreach (var side in summary.match_summary)
        {
            // A player may have only batted or only bowled; an empty record then stands in for the
            // other half, so the constructor needs no null checks.
            var (batting, bowling) = (Find(side.batsmen), Find(side.bowlers));
            if (batting == null && bowling == null) continue;
            return new(name, batting ?? new(), bowling ?? new(), side.team_name, Shirts.Of(summary.match, home: side.team_id == summary.match.home_team_id));
        }
        return null;

        // The name is the only link to the player, and it has to match exactly, capitals included.
        MatchTeamSummaryPlayer? Find(List<MatchTeamSummaryPlayer> players) => players.Find(player => player.player_name == name);
    }
}
