/*
 * Shows the final result with one summary for each team and waits for Continue. BuildBody takes
 * both summaries from a single MatchReport and lays each out through Side, which uses Best for the
 * leading players. There is nothing to choose, so the answer is an empty bundle.
 */
namespace Vantrel.Game;

/// <summary>The match is over: who has won, by how much, and the best of both sides.</summary>
sealed class ResultPanel(MatchClient client, MatchEvent end) : PromptPanel(client, end)
{
    public readonly Button Continue = new("Continue") { Icon = Icon.ArrowRight, Height = Space.MainButton };

    /// <summary>
    /// Any outcome other than a win or a tie for the home team reads as a defeat.
    /// </summary>
    protected override string Title => match.OutcomeFor(match.home_team_id) switch
    {
        MatchOutcome.Won => "Victory!",
        MatchOutcome.Tied => "A tie!",
        _ => "Defeat",
    };

    protected override string Note => match.result_message;
    /// <summary>
    /// Without a limit, Ask starts no countdown, and only the button ends the panel.
    /// </summary>
    protected override int? TimeAllowed => null;
    /// <summary>
    /// Empty but not null, since the base class takes a null decision for an open question.
    /// </summary>
    protected override Bundle Choice => new();

    protected override Node[] BuildBody()
    {
        Continue.Pressed = Decide;
        var report = new MatchReport(match);
        return [Side(report.Summary(of_home_team: true), match.home_team_club_logo_url), Side(report.Summary(of_home_team: false), match.away_team_club_logo_url), Continue];
    }

    /// <summary>
    /// Take(1) shows the first batsman and the first bowler in the order of the summary; a side
    /// without any simply has no such line.
    /// </summary>
    static Panel Side(MatchSummary side, string logo) => new()
    {
        Tone = Tone.Well,
        Child = new Row
        {
            Gap = Space.Medium,
            Height = 92,
            Children =
            [
                new Picture(logo, 76) { Otherwise = "logo_0" },
                new Column
                {
                    Width = 190,
                    Children = [new Label(side.team_name, Letter.Label), new Label($"{side.total}/{side.wickets}", Letter.Score), new Label($"{side.overs} overs", Letter.Note)],
                },
                new Column
                {
                    Grow = 1,
                    Gap = Space.Tiny,
                    Children =
                    [
                        .. side.batsmen.Take(1).Select(batsman => Best(batsman.player_name, $"{batsman.runs_scored} ({batsman.balls_faced})")),
                        .. side.bowlers.Take(1).Select(bowler => Best(bowler.player_name, $"{bowler.wickets}/{bowler.runs_conceded}")),
                    ],
                },
            ],
        },
    };

    /// <summary>
    /// The name grows to fill the row, which pushes the figures to its right end.
    /// </summary>
    static Row Best(string name, string figures) => new() { Gap = Space.Small, Children = [new Label(name, Letter.SmallName) { Grow = 1 }, new Label(figures, Letter.SmallFigure)] };
}
