/*
 * Holds the counts of a run chase and shows them above a ground full of players, while a subclass
 * supplies the lowest panel through Ask. Build writes the first score, places the players and then
 * lays the nodes out from top to bottom. A subclass calls Play with an outcome: it plays the ball,
 * adds it to the counts, rewrites the labels and opens the summary once the chase is over.
 */
namespace Vantrel.Game;

/// <summary>What every moment of a match shares: the score above, the ground, and a panel for what is asked of the manager.</summary>
public abstract class MatchScreen : KeyScreen
{
    const int BallsAnOver = 6, Balls = 30, Target = 64;

    static readonly string[] field = ["Slip", "Point", "Cover", "Mid off", "Mid on", "Midwicket", "Square leg", "Fine leg", "Long on"];

    readonly Label score = new("", Letter.BigScore) { Shadow = true }, overs = new("", Letter.SmallFigure);
    readonly Pill need = new("", Palette.Lime) { Filled = true };
    readonly OverBalls over = new() { Height = 52 };
    /// <summary>
    /// Has to agree with balls below: 22 balls are 3 overs and 4 balls, so four outcomes stand here
    /// at the start.
    /// </summary>
    readonly List<string> thisOver = ["1", "4", "0", "6"];
    int runs = 38, wickets = 2, balls = 22;

    protected readonly Ground Ground = new() { Grow = 1 };

    protected abstract Node Ask();

    protected override Node Build()
    {
        TellScore();
        SetField();
        return new Node { Children = [new Backdrop(), new Column { Children = [Score(), over, Ground, Ask()] }] };
    }

    Node Score() => new TopGround
    {
        Height = 108,
        Gap = Space.Medium,
        Padding = new Inset(Space.Edge, 0),
        Children =
        [
            new CrestView(Sample.Hawks.Crest, 78),
            score,
            new Column { Grow = 1, Children = [overs, new Label($"Target {Target}", Letter.Note)] },
            new Column { Cross = Cross.End, Gap = Space.Tiny, Children = [need, new Label("Flames 63/5", Letter.Note)] },
            new CrestView(Sample.Flames.Crest, 56),
        ],
    };

    void SetField()
    {
        PlayerLook Fielder(int number) => Sample.Flames.Kit.Figure(number);
        Ground.Add("Keeper", GroundRole.Keeper, Fielder(1), Ground.Keeper);
        Ground.Add("Bowler", GroundRole.Bowler, Fielder(2), Ground.Bowler);
        foreach (var (i, name) in field.Index()) Ground.Add(name, GroundRole.Fielder, Fielder(i), Ground.Places[name]);
        // Comes before the batsmen are added, so this loop names the keeper, the bowler and the
        // fielders but not them.
        foreach (var person in Ground.Persons) person.Named = true;
        Ground.Add("Mehra", GroundRole.Batsman, Sample.Hawks.Kit.Figure(), Ground.Striker);
        Ground.Add("Sen", GroundRole.Batsman, Sample.Hawks.Kit.Figure(2), Ground.NonStriker);
    }

    /// <summary>Plays a ball with this outcome on the ground, and counts it.</summary>
    protected async Task Play(string outcome)
    {
        await new SampleBall(Ground, outcome).Play();
        // A full over is cleared by the ball after it, not by its sixth, so that it stays in view
        // until then.
        if (thisOver.Count == BallsAnOver) thisOver.Clear();
        thisOver.Add(outcome);
        balls++;
        // Any outcome but W has to be a whole number, or int.Parse throws.
        if (outcome == "W") wickets++;
        else runs += int.Parse(outcome);
        TellScore();
        if (runs < Target && balls < Balls && wickets < 10) return;
        await Screen!.Time.Seconds(1);
        Open("summary");
    }

    void TellScore()
    {
        over.Show(thisOver);
        score.Text = $"{runs}/{wickets}";
        overs.Text = $"{balls / BallsAnOver}.{balls % BallsAnOver} overs";
        // A six at 62 runs makes 68, and Max shows the -4 still needed as 0.
        need.Text = $"Need {Math.Max(0, Target - runs)} from {Balls - balls}";
    }
}
