/*
 * Builds a picker above a scrolling list of match rows. The picker filters nothing here:
 * PlayerFiguresLoader listens to KindPicker.Changed, picks the league or the other performances by
 * ShowsLeagueMatches, and calls Show again with that list. Show then fills one row per performance
 * and wires its press to the caller's action.
 */
namespace Vantrel.Game;

/// <summary>
/// Lists a player's matches, with the opponent, the result and the player's performance. Pressing a match opens it.
/// </summary>
public sealed class PlayerMatchList : Column
{
    readonly Rows<PerformanceRow> rows = new()
    {
        Gap = Space.Small,
        WhenEmpty = new EmptyList("No matches like this on record."),
    };

    public PlayerMatchList()
    {
        Gap = Space.Medium;
        Add(KindPicker);
        Add(new ScrollView { Grow = 1, Child = rows });
    }

    /// <summary>Switches between league matches and all others.</summary>
    public SegmentedControl KindPicker { get; } = new("League matches", "Cups and friendlies");

    /// <summary>
    /// Index 0 is the first label given to KindPicker, so the order of the labels there must match
    /// this test.
    /// </summary>
    public bool ShowsLeagueMatches => KindPicker.SelectedIndex == 0;

    /// <summary>
    /// Expects performances that already fit the picker's choice. The loader sets keepPlace when it
    /// reloads the same season, but not when the kind changes.
    /// </summary>
    public void Show(
        IEnumerable<MatchPerformance> performances,
        int ownTeamId,
        Action<Match> open,
        bool keepPlace = false
    ) =>
        rows.Show(
            performances,
            (row, performance) =>
            {
                row.Show(performance, ownTeamId);
                // Only a match with a positive ID can be opened. Assigning null otherwise also
                // clears an action left from an earlier fill.
                row.Pressed = performance.Match.Id > 0 ? () => open(performance.Match) : null;
            },
            keepPlace
        );

    /// <summary>
    /// The controls are created once, and Show only overwrites their contents, so whatever depends
    /// on the match has to be set there each time.
    /// </summary>
    sealed class PerformanceRow : PressableArea
    {
        readonly Panel panel = new()
        {
            Padding = new Inset(Space.Medium, Space.Small),
            Height = 112,
            Justify = .5f,
        };
        readonly ClubCrest crest = new("", 68);
        readonly Label opponent = new("", TextStyles.Name);
        readonly Label score = new("", TextStyles.Note);
        readonly Label kind = new("", TextStyles.SmallNote);
        readonly Pill result = new("", Palette.Lime) { Filled = true };
        readonly MatchFigures batting = new(Discipline.Batting);
        readonly MatchFigures bowling = new(Discipline.Bowling);

        public PerformanceRow()
        {
            Corner = Space.Corner;
            var description = new Column
            {
                Grow = 1,
                Gap = 2,
                Children = [opponent, new Row { Gap = Space.Small, Children = [result, score] }, kind],
            };
            panel.Add(new Row { Gap = Space.Medium, Children = [crest, description, batting, bowling] });
            Add(panel);
        }

        public void Show(MatchPerformance performance, int ownTeamId)
        {
            var match = performance.Match;
            var (own, other) = performance.SidesOf(ownTeamId);
            crest.Source = other.Logo;
            opponent.Text = other.Name;
            score.Text = $"{own.ScoreWithOvers} : {other.ScoreWithOvers}";
            kind.Text = match.KindName;
            kind.Active = !match.IsLeagueMatch;
            // A winner ID of 0 switches the pill off, whatever text and color the next statement
            // gives it.
            result.Active = match.WinnerTeamId != 0;
            (result.Text, result.Color) = GetResultStyle(match.WinnerTeamId, own.TeamId);
            batting.Show(performance);
            bowling.Show(performance);
        }

        /// <summary>
        /// With own team 7, winner 7 gives "Won", Match.NoTeam gives "Tied" and winner 9 gives
        /// "Lost".
        /// </summary>
        static (string Text, SKColor Color) GetResultStyle(int winnerId, int ownTeamId)
        {
            if (winnerId == ownTeamId)
                return ("Won", Palette.Lime);
            return winnerId == Match.NoTeam ? ("Tied", Palette.Muted) : ("Lost", Palette.Red);
        }
    }
}
