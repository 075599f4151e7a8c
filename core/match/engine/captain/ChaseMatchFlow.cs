namespace Vantrel.Core;

/// <summary>
/// Plays a new manager's first match of 20 overs. The opponent has already batted, and the manager's team chases. Most
/// balls are simulated, but the manager plays some of them.
/// </summary>
public sealed class ChaseMatchFlow : CaptainedMatchFlow
{
    const int BowlerCount = 5;

    /// <summary>
    /// Balls arrive on a random side. To keep the sides balanced, every third ball drawn for one side arrives on the
    /// other instead.
    /// </summary>
    const int MaxToOneSide = 3;

    readonly CaptainedMatchEngine matchEngine;
    List<int> bowlerIds = [];
    int runsOnPreviousBall = -1;
    int drawsForLeft;
    int drawsForRight;

    /// <summary>The segment into which the manager hits the current ball; null if they don't play it.</summary>
    int? managerSegment;

    public ChaseMatchFlow(Match match, MatchContext context)
        : base(match, context) => matchEngine = new(Dice);

    protected override IEnumerable<MatchEvent> Play()
    {
        Match.PrepareChase(Context);
        var bestBowlers = Match.HomeTeamPlayers.OrderByDescending(player => player.BowlingStars).Take(BowlerCount);
        bowlerIds = [.. bestBowlers.Select(player => player.Id)];
        Match.StartChase();
        foreach (var step in PlayFromSecondInnings())
            yield return step;
    }

    protected override MatchEvent StartInnings(string lastInningsCommentary) =>
        BuildEvent(EventKind.InningsStart, 0, lastInningsCommentary);

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        int over = Innings.OverNumber;
        if (IsManagerBatting)
            Match.BringOnOpponentBowler();
        else
            Match.BringOnBowler(bowlerIds[(over - 1) % bowlerIds.Count], []);
        var start = BuildEvent(EventKind.OverStart, 0);
        start.Over = over;
        yield return start;
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        if (Innings.TotalBalls == 0)
        {
            Match.SendInOpeners(Match.ProposeOpeners());
            yield return ShowBatsman(Match.Striker!, 0);
            yield return ShowBatsman(Match.NonStriker!, 0);
            yield break;
        }
        if (IsManagerBatting)
            Match.SendInBatsman(Match.NoPlayer);
        else
            Match.SendInOpponentBatsman();
        yield return ShowBatsman(NewestBatsman, 0);
    }

    protected override IEnumerable<MatchEvent> PrepareBall(bool overStarts, bool batsmanIsNew) => [];

    protected override int DecideBall()
    {
        bool isManagersTurn = IsManagerBatting && Match.CountManagerBalls() > 0;
        return isManagersTurn ? BallOutcome.ManagerBats : SimulateBall();
    }

    int SimulateBall()
    {
        if (!IsManagerBatting && Match.IsFirstChase)
            return ScriptedInnings.FirstChase[Innings.TotalBalls];
        runsOnPreviousBall = matchEngine.DecideChaseBall(DescribeSituation());
        return runsOnPreviousBall;
    }

    BallSituation DescribeSituation()
    {
        var innings = Innings;
        bool hasChosenAggression = IsManagerBatting && Match.Striker is { AggressionLevel: >= 0 };
        return new()
        {
            // runsOnPreviousBall leaves out the balls that the manager has played themselves
            PreviousBallRuns = IsManagerBatting ? -1 : runsOnPreviousBall,
            BallsBowled = innings.TotalBalls,
            IsManagerBowling = !IsManagerBatting,
            StarDifference = Match.GetStarDifference(),
            Runs = innings.TotalRuns,
            Wickets = innings.TotalWickets,
            MaxWickets = Match.MaxWickets,
            ScoreToPass = Match.GetScoreToPass(),
            BattingAggression = hasChosenAggression ? Match.Striker!.AggressionLevel : Aggression.Neutral,
            IsFirstInnings = !IsManagerBatting,
            // the manager's batsmen always get help; the opponent's batsmen are only held back if the manager is
            // meant to win
            HelpsManager = IsManagerBatting || Match.HelpsManager,
            // the manager always bats in the second innings
            FirstInningsExpectedScore = IsManagerBatting ? -1 : Match.FirstInningsExpectedScore,
            IsFirstChase = Match.IsFirstChase,
        };
    }

    protected override void WriteOutcome(MatchEvent ball, int outcome)
    {
        if (outcome == BallOutcome.ManagerBats)
            ball.DefaultChoice = ManagerBall.CreateQuestion(DrawSide(), luck: Dice.NextSingle());
        base.WriteOutcome(ball, outcome);
    }

    /// <summary>Draws the side on which the next ball of the manager arrives.</summary>
    BattingSide DrawSide()
    {
        if (Match.HasOnlyOffSideBalls)
            return BattingSide.Right;
        if (Dice.Chance(.5f))
        {
            drawsForLeft++;
            return drawsForLeft % MaxToOneSide == 0 ? BattingSide.Right : BattingSide.Left;
        }
        drawsForRight++;
        return drawsForRight % MaxToOneSide == 0 ? BattingSide.Left : BattingSide.Right;
    }

    public override void ResolveBall(MatchEvent ball, NamedValues? decision)
    {
        if (ball.Runs != BallOutcome.ManagerBats)
            return;
        ball.IsOwn = decision != null;
        if (decision == null)
        {
            WriteOutcome(ball, SimulateBall());
            return;
        }
        managerSegment = ChooseManagerSegment(ball, decision);
        WriteOutcome(ball, ManagerBall.RunsOf(ball, decision));
        managerSegment = null;
    }

    /// <summary>
    /// The segment in front of the wicket into which the manager hits the ball, on the side where it arrived. 0 for a
    /// miss.
    /// </summary>
    int ChooseManagerSegment(MatchEvent ball, NamedValues tap)
    {
        if (ManagerBall.TimingOf(ball, tap) == null)
            return 0;
        return ManagerBall.SideOf(ball) == BattingSide.Left ? Dice.Next(2, 4) : Dice.Next(4, 6);
    }

    protected override int ChooseFieldSegment(int outcome) => managerSegment ?? base.ChooseFieldSegment(outcome);
}
