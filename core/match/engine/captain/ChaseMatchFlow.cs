namespace Vantrel.Core;

/// <summary>
/// Plays a new manager's first match of 20 overs. The opponent has already batted, and the manager's team chases. Most
/// balls are simulated, but the manager plays some of them.
/// </summary>
public sealed class ChaseMatchFlow : CaptainedMatchFlow
{
    const int Bowlers = 5;

    /// <summary>
    /// Balls arrive on a random side. To keep the sides balanced, every third ball drawn for one side arrives on the
    /// other instead.
    /// </summary>
    const int MaxToOneSide = 3;

    readonly CaptainedMatchEngine matchEngine;
    List<int> bowlers = [];
    int runsOnPreviousBall = -1;
    int ballsToLeft;
    int ballsToRight;
    int? managerSegment;

    public ChaseMatchFlow(Match match, MatchContext context)
        : base(match, context) => matchEngine = new(Dice);

    protected override IEnumerable<MatchEvent> Play()
    {
        Match.PrepareChase(Context);
        bowlers =
        [
            .. Match
                .HomeTeamPlayers.OrderByDescending(player => player.BowlingStars)
                .Take(Bowlers)
                .Select(player => player.Id),
        ];
        Match.StartChase();
        foreach (var step in PlayFromSecondInnings())
            yield return step;
    }

    protected override MatchEvent StartInnings(string lastInningsCommentary) =>
        BuildEvent(EventKind.InningsStart, 0, lastInningsCommentary);

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        if (IsManagerBatting)
            Match.BringOnOpponentBowler();
        else
            Match.BringOnBowler(bowlers[Innings.TotalBalls / 6 % bowlers.Count], []);
        var start = BuildEvent(EventKind.OverStart, 0);
        start.Over = Innings.TotalBalls / 6 + 1;
        yield return start;
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        if (Innings.TotalBalls == 0)
        {
            Match.SendInOpeners(Match.BestOpeners());
            yield return ShowBatsman(Match.Striker!, 0);
            yield return ShowBatsman(Match.NonStriker!, 0);
            yield break;
        }
        if (IsManagerBatting)
            Match.SendInBatsman(-1);
        else
            Match.SendInOpponentBatsman();
        yield return ShowBatsman(NewestBatsman, 0);
    }

    protected override IEnumerable<MatchEvent> PrepareBall(bool overStarts, bool batsmanIsNew) => [];

    protected override int DecideBall() =>
        IsManagerBatting && Match.CountManagerBalls() > 0 ? BallOutcome.ManagerBats : Simulate();

    int Simulate()
    {
        var innings = Innings;
        if (!IsManagerBatting && Match.IsFirstChase)
            return ScriptedInnings.FirstChase[innings.TotalBalls];
        return runsOnPreviousBall = matchEngine.DecideChaseBall(
            new()
            {
                PreviousBallRuns = IsManagerBatting ? -1 : runsOnPreviousBall,
                BallsBowled = innings.TotalBalls,
                IsManagerBowling = !IsManagerBatting,
                StarDifference = Match.GetStarDifference(),
                Runs = innings.TotalRuns,
                Wickets = innings.TotalWickets,
                MaxWickets = Match.MaxWickets,
                ScoreToPass = Match.GetScoreToPass(),
                BattingAggression =
                    IsManagerBatting && Match.Striker is { AggressionLevel: >= 0 and var level }
                        ? level
                        : Aggression.Neutral,
                IsFirstInnings = !IsManagerBatting,
                // the manager's batsmen always get help; the opponent's batsmen are only held back if the manager is
                // meant to win
                HelpsManager = IsManagerBatting || Match.HelpsManager,
                FirstInningsExpectedScore = IsManagerBatting ? -1 : Match.FirstInningsExpectedScore,
                IsFirstChase = Match.IsFirstChase,
            }
        );
    }

    protected override void WriteOutcome(MatchEvent ball, int outcome)
    {
        if (outcome == BallOutcome.ManagerBats)
            ball.DefaultChoice = ManagerBall.CreateQuestion(NextSide(), Dice.NextSingle());
        base.WriteOutcome(ball, outcome);
    }

    BattingSide NextSide()
    {
        if (Match.HasOnlyOffSideBalls)
            return BattingSide.Right;
        bool toLeft = Dice.Chance(.5f);
        if (toLeft && ++ballsToLeft == MaxToOneSide)
        {
            toLeft = false;
            ballsToLeft = 0;
        }
        else if (!toLeft && ++ballsToRight == MaxToOneSide)
        {
            toLeft = true;
            ballsToRight = 0;
        }
        return toLeft ? BattingSide.Left : BattingSide.Right;
    }

    public override void ResolveBall(MatchEvent ball, NamedValues? decision)
    {
        if (ball.Runs != BallOutcome.ManagerBats)
            return;
        ball.IsOwn = decision != null;
        managerSegment = decision == null ? null : SegmentOf(ball, decision);
        WriteOutcome(ball, decision == null ? Simulate() : ManagerBall.RunsOf(ball, decision));
        managerSegment = null;
    }

    /// <summary>
    /// The segment in front of the wicket into which the manager hits the ball, on the side where it arrived. 0 for a
    /// miss.
    /// </summary>
    int SegmentOf(MatchEvent ball, NamedValues tap) =>
        ManagerBall.TimingOf(ball, tap) == null ? 0
        : ManagerBall.SideOf(ball) == BattingSide.Left ? Dice.Next(2, 4)
        : Dice.Next(4, 6);

    protected override int ChooseFieldSegment(int outcome) => managerSegment ?? base.ChooseFieldSegment(outcome);
}
