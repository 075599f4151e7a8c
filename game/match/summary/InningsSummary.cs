/*
 * Lays out one side's score and, if its innings is known, a line for each batsman and bowler. The
 * lines beyond the first two of each kind are kept in a list of their own, which Whole shows or
 * hides; HasMore tells whether there are any.
 */
namespace Vantrel.Game;

/// <summary>One side of a finished match: its score, and its best batsmen and bowlers.</summary>
sealed class InningsSummary : Column
{
    /// <summary>
    /// The first two in the given order are taken: nothing is sorted here, so the lists must arrive
    /// with the best in front.
    /// </summary>
    const int BestOfEach = 2;

    readonly Row[] others = [];

    /// <param name="innings">Nothing more than the score is known without it, and not even that when the match was given up.</param>
    public InningsSummary(string name, string logo, string score, string overs, MatchSummary? innings, bool ahead)
    {
        // The innings takes precedence over the score and overs that were passed in.
        if (innings != null) (score, overs) = ($"{innings.total}/{innings.wickets}", innings.overs);
        (Grow, Gap) = (1, Space.Small);
        Add(new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new Picture(logo, 88) { Otherwise = "logo_0" },
                new Column
                {
                    Grow = 1,
                    Children =
                    [
                        new Label(name, Letter.Label),
                        new Label(score == "" ? "–" : score, Letter.Score.In(ahead ? Palette.Text : Palette.Quiet)),
                        new Label(overs == "" ? "" : $"{overs} overs", Letter.Note),
                    ],
                },
            ],
        });
        // The list of further lines stays empty here, so HasMore is false and setting Whole
        // changes nothing.
        if (innings == null) return;
        Row[]
            batsmen = [.. innings.batsmen.Select(player => Line(Icon.Cricket, player, $"{player.runs_scored}{(player.is_not_out ? "*" : "")} ({player.balls_faced})"))],
            bowlers = [.. innings.bowlers.Select(player => Line(Icon.Baseball, player, $"{player.wickets}-{player.runs_conceded}"))];
        // With 5 batsmen and 3 bowlers, 3 + 1 lines land here.
        others = [.. batsmen.Skip(BestOfEach), .. bowlers.Skip(BestOfEach)];
        // Has to follow the line above, since the setter hides just the lines that are in the list
        // by then.
        Whole = false;
        Add(new Column { Children = [.. batsmen, .. bowlers] });
    }

    public bool HasMore => others.Length > 0;

    /// <summary>Shows all players, not only the best.</summary>
    public bool Whole
    {
        get;
        set
        {
            field = value;
            foreach (var line in others) line.Active = value;
        }
    }

    static Row Line(Icon icon, MatchTeamSummaryPlayer player, string figures) => new()
    {
        Height = 30,
        Gap = Space.Small,
        Children =
        [
            new Symbol(icon, Palette.Off, 20),
            new Label(player.getShortName(), Letter.Note.In(Palette.Text)) { Grow = 1 },
            new Label(figures, Letter.SmallFigure.Sized(22)),
        ],
    };
}
