/*
 * Presents one match in a desk panel, in one of three states: planned, live or none. DeskView.Show
 * passes the dashboard data to DeskMatch.Show, which keeps the match, splits it into the manager's
 * side and the opponent's, and hands each to a DeskSide. An Id of -1 stands for no match and puts
 * a text in place of the two sides. The constructors build the nodes once, and Show then updates
 * their contents and visibility.
 */
namespace Vantrel.Game;

/// <summary>Shows the next match and the time until it begins, or the current match and its score. Pressing the panel leads to the match.</summary>
public sealed class DeskMatch : Touchable
{
    readonly Label kind = new("", Letter.Label) { Grow = 1 };
    readonly CountdownTimer timer = new(Letter.SmallFigure.Counting), nextSeason = new(Letter.SmallFigure.Counting);
    readonly Paragraph words = new("", Letter.Note.In(Palette.Text)) { Lines = 3 };
    readonly DeskSide own = new(), opponent = new();

    public DeskMatch()
    {
        Corner = Space.Corner;
        Add(new Panel
        {
            Tone = Tone.Match, Gap = Space.Tiny, Padding = new Inset(Space.Medium, Space.Small),
            Children = [new Row { Height = 34, Gap = Space.Small, Children = [kind, timer] }, own, opponent, words, nextSeason],
        });
    }

    /// <summary>
    /// Starts with the Id that Show reads as no match, so the property is usable before the first
    /// data arrives.
    /// </summary>
    public Match Match { get; private set; } = new() { Id = -1 };

    public void Show(DashboardData data)
    {
        Match = data.CurrentlyPlayingMatch;
        bool isPlanned = Match.Id != -1;
        // Runs without a planned match too, so SidesOf has to return two sides even for an Id of
        // -1.
        var sides = Match.SidesOf(data.Team.Id);
        own.Show(sides.Own, Match.IsLive);
        opponent.Show(sides.Opponent, Match.IsLive);
        (own.Active, opponent.Active, words.Active) = (isPlanned, isPlanned, !isPlanned);
        kind.Text = Match.IsLive ? "Live now" : isPlanned ? Match.Title : "League";
        kind.Style = Letter.Label.In(Match.IsLive ? Palette.Lime : Palette.Text);
        words.Text = HomeDocument.WhyNoMatch(data);
        timer.Show(isPlanned && !Match.IsLive ? Match.TimeLeft : 0);
        // the text above ends with this countdown
        nextSeason.Active = !isPlanned && data.PromotionPendingTimeLeft > 0;
        nextSeason.Show(data.PromotionPendingTimeLeft);
    }
}

/// <summary>A club in the match, and its score.</summary>
sealed class DeskSide : Row
{
    readonly ClubCrest crest = new("", 40);
    readonly NameLine name = new("", Letter.SmallName) { Grow = 1, Height = 52 };
    readonly Label score = new("", Letter.Figure.Sized(30)), overs = new("", Letter.SmallNote.Sized(16));
    readonly Column figures;

    public DeskSide()
    {
        figures = new() { Cross = Cross.End, Children = [score, overs] };
        (Height, Gap, Children) = (56, Space.Small, [crest, name, figures]);
    }

    public void Show(MatchSide side, bool plays)
    {
        (crest.Source, name.Text, score.Text, overs.Text) = (side.Logo, side.Name, side.Performance, side.Overs);
        // The column holds both score and overs, so an empty Performance hides the overs too, even
        // during a live match.
        figures.Active = plays && side.Performance != "";
    }
}
