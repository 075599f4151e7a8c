/*
 * Holds a commentary line and turns it into display text and colours, taking the row's colours
 * from MatchColors by event and runs, and the ball's own from fielding_class.
 */
namespace Vantrel.Core;

/// <summary>One line of the server's commentary.</summary>
public sealed class MatchCommentary
{
    public string event_type = "";
    public string commentary = "";

    /// <summary>Completed overs, a point and the ball of the over; empty for what isn't a ball.</summary>
    public string over_ball = "";
    public int runs;
    public string fielding_class = "";

    public string getCommentaryText()
    {
        // The order matters: removing a row break leaves a cell break behind, which the next step
        // turns into a space.
        commentary = commentary
            .Replace("""<table cellspacing="0" border="0"><tr><td>""", "")
            .Replace("</td></tr></table>", "")
            .Replace("</tr><tr>", "")
            .Replace("</td><td>", " ")
            .Replace("&nbsp;", " ")
            .Replace("<br/>", "\n")
            .Replace("<br />", "\n");
        // Only the returned text has its apostrophes decoded; the field keeps the entity.
        return commentary.Replace("&#039;", "'");
    }

    public string getBackgroundColor() => MatchColors.Background(event_type, runs);

    public string getTextColor() => MatchColors.Text(getBackgroundColor());

    public string getBallTextColor() => fielding_class switch
    {
        "runs_saved" => MatchColors.RunsSaved,
        "misfield" or "byes" => MatchColors.Extras,
        "dropped_catch" => MatchColors.DroppedCatch,
        _ => "",
    };
}
