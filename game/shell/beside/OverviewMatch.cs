/*
 * Turns the dashboard data into a panel with two faces: the two clubs under a header with a timer,
 * or a text with an optional countdown when no match is planned. OverviewPanel.Show calls
 * OverviewMatch.Show, which passes each club on to an OverviewMatchSide. Both faces are children
 * of the same panel from construction on, and every call sets their Active flags again, so the
 * panel can change face in either direction.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows the next match and the time until it starts, or the current match and its score. Pressing the panel opens the
/// match.
/// </summary>
public sealed class OverviewMatch : PressableArea
{
    readonly Label title = new("", TextStyles.Label) { Grow = 1 };
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.FixedDigits);
    readonly CountdownTimer nextSeason = new(TextStyles.SmallFigure.FixedDigits);
    readonly Paragraph noMatchText = new("", TextStyles.Note.WithColor(Palette.Text)) { MaxLines = 3 };
    readonly OverviewMatchSide own = new();
    readonly OverviewMatchSide opponent = new();

    public OverviewMatch()
    {
        Corner = Space.Corner;
        var header = new Row
        {
            Height = 34,
            Gap = Space.Small,
            Children = [title, timer],
        };
        Add(
            new Panel
            {
                Tone = Tone.Match,
                Gap = Space.Tiny,
                Padding = new Inset(Space.Medium, Space.Small),
                Children = [header, own, opponent, noMatchText, nextSeason],
            }
        );
    }

    public Match Match { get; private set; } = new() { Id = -1 };

    public void Show(DashboardData data)
    {
        Match = data.CurrentOrNextMatch;
        bool isPlanned = Match.Id != -1;
        // Match must be assigned before this call, because GetTitle reads the property and
        // receives only the flag.
        title.Text = GetTitle(isPlanned);
        title.Style = TextStyles.Label.WithColor(Match.IsLive ? Palette.Lime : Palette.Text);
        // With a TimeLeft of 90, a planned match passes 90, while a live match or an Id of -1
        // passes 0.
        timer.Show(isPlanned && !Match.IsLive ? Match.TimeLeft : 0);

        var sides = Match.SidesOf(data.Team.Id);
        own.Show(sides.Own, Match.IsLive);
        opponent.Show(sides.Opponent, Match.IsLive);
        own.Active = isPlanned;
        opponent.Active = isPlanned;

        // between two matches, a text takes the place of the clubs, with a countdown to the event that it announces
        noMatchText.Text = HomeDocument.GetNoMatchText(data);
        noMatchText.Active = !isPlanned;
        // Without a match and with a NoMatchTimeLeft of 0, the text stands alone.
        nextSeason.Active = !isPlanned && data.NoMatchTimeLeft > 0;
        nextSeason.Show(data.NoMatchTimeLeft);
    }

    string GetTitle(bool isPlanned)
    {
        // Being live is tested first, so a live match shows this text instead of its own title.
        if (Match.IsLive)
            return "Live now";
        return isPlanned ? Match.Title : "League";
    }
}

/// <summary>A club in the match, and its score.</summary>
sealed class OverviewMatchSide : Row
{
    readonly ClubCrest crest = new("", 40);
    readonly NameLine name = new("", TextStyles.SmallName) { Grow = 1, Height = 52 };
    readonly Label score = new("", TextStyles.Figure.WithSize(30));
    readonly Label overs = new("", TextStyles.TinyNote);
    readonly Column scores;

    public OverviewMatchSide()
    {
        scores = new() { Align = Align.End, Children = [score, overs] };
        Height = 56;
        Gap = Space.Small;
        Children = [crest, name, scores];
    }

    public void Show(MatchSide side, bool isLive)
    {
        crest.Source = side.Logo;
        name.Text = side.Name;
        score.Text = side.RawScore;
        overs.Text = side.Overs;
        // A score that arrives before the match is live stays hidden, and so do the overs, which
        // share the column.
        scores.Active = isLive && side.RawScore != "";
    }
}
