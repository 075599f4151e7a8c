/*
 * Shows the score with the batting side's logo on the left and the other side's on the right. Show
 * takes everything from the match and has to be called again after each change, as nothing here
 * watches it. Its texts depend on whether the batting side is chasing a score.
 */
namespace Vantrel.Game;

/// <summary>The score of the side that bats, and what the other side has made or has to defend.</summary>
public sealed class ScoreHeader : TopGround
{
    readonly Picture battingLogo = new("", 78) { Otherwise = "logo_0" }, bowlingLogo = new("", 56) { Otherwise = "logo_0" };
    readonly Label score = new("", Letter.BigScore) { Shadow = true }, overs = new("", Letter.SmallFigure), goal = new("", Letter.Note), other = new("", Letter.Note) { Grow = 1, Align = 1 }, otherScore = new("", Letter.Note);
    readonly Pill need = new("", Palette.Lime) { Filled = true };

    public ScoreHeader()
    {
        (Gap, Padding) = (Space.Medium, new Inset(Space.Edge, 0));
        foreach (var part in new Node[]
        {
            battingLogo,
            score,
            new Column { Grow = 1, Children = [overs, goal] },
            new Column { Grow = 1, Cross = Cross.End, Gap = Space.Tiny, Children = [need, new Row { Gap = Space.Tiny, Children = [other, otherScore] }] },
            bowlingLogo,
        }) Add(part);
    }

    public Action? Pressed { get; set; }

    protected override bool OnTap(SKPoint at)
    {
        // The tap counts as handled even while no action is set.
        Pressed?.Invoke();
        return true;
    }

    public void Show(Match match)
    {
        var innings = match.getCurrentInnings();
        // An innings with number 0 counts as the home side's, whatever its own flag says.
        bool home = innings.number == 0 || innings.is_home_team;
        (battingLogo.Source, bowlingLogo.Source) = home
            ? (match.home_team_club_logo_url, match.away_team_club_logo_url)
            : (match.away_team_club_logo_url, match.home_team_club_logo_url);
        score.Text = $"{innings.total_runs}/{innings.total_wickets}";
        overs.Text = $"{AppHelper.oversFromBalls(innings.total_balls)} overs";

        var (name, otherName) = home ? (match.home_team_name, match.away_team_name) : (match.away_team_name, match.home_team_name);
        int toPass = match.getScoreToPass(), ballsLeft = match.total_overs * 6 - innings.total_balls;
        // A negative score to pass means there is nothing to chase. To pass 150, the target reads
        // 151, and a side on 140 needs 11.
        bool chases = toPass >= 0;
        goal.Text = chases ? $"Target {toPass + 1}" : name;
        int needed = toPass + 1 - innings.total_runs;
        // The pill goes once the target is reached or no balls or wickets are left, so its text
        // never shows a need that is settled or hopeless.
        need.Active = chases && needed > 0 && ballsLeft > 0 && innings.total_wickets < match.max_number_of_wickets;
        need.Text = $"Need {needed} from {ballsLeft}";
        // In a chase the other side's name stands before its first innings score; otherwise it
        // follows a "v", and the line under the overs names the batting side.
        other.Text = chases ? otherName : $"v {otherName}";
        otherScore.Text = chases ? $"{match.first_innings.total_runs}/{match.first_innings.total_wickets}" : "";
    }
}
