namespace Vantrel.Core.Tests;

/// <summary>
/// Tests a new manager's first matches of 20 overs. The opponent bats first. Then the manager chases its score, and can
/// hit some balls himself by tapping at the right moment.
/// </summary>
public class ChaseMatchFlowTests
{
    static MatchViewPage CreatePage(int seed, int matchesPlayed, bool isEasy = false)
    {
        var match = TestMatch.Create([.. Enumerable.Range(0, 20).Select(over => 107 + over % 5)]);
        // the line-up lists the weakest batsmen first, but the opponent still opens with its best ones
        match.AwayTeamMatchOrder.BattingPositions =
        [
            .. Enumerable.Range(0, 11).Select(i => BattingPosition.Create(i + 1, 111 - i)),
        ];
        match.Type = Match.Chase;
        match.PlayersPerSide = 11;
        match.MaxWickets = 10;
        match.IsFirstChase = matchesPlayed == 0;
        match.HelpsManager = isEasy;
        match.FirstInningsExpectedScore = 120;
        return new()
        {
            Match = match,
            Seed = seed,
            FiveOverMatchCount = matchesPlayed,
        };
    }

    static MatchViewPage CreateFirstChase() => CreatePage(seed: 1, matchesPlayed: 0);

    static MatchViewPage CreateSecondChase(int seed, bool isEasy = false) => CreatePage(seed, matchesPlayed: 1, isEasy);

    const float OnTime = 0;
    static readonly float? never = null;

    /// <summary>Plays a whole match, tapping each of the manager's balls at the same moment.</summary>
    /// <param name="tap">How many seconds after the perfect moment to tap: negative to tap early, null not to tap at
    /// all.</param>
    static Match Play(MatchViewPage page, float? tap)
    {
        var captained = new CaptainedMatch(page);
        while (captained.TakeNextEvent() is { } step)
        {
            var decision =
                step.Runs != BallOutcome.ManagerBats ? null
                : tap is { } late ? ManagerBall.CreateAnswer(ManagerBall.SideOf(step), late)
                : ManagerBall.NoTap;
            if (step.IsBall())
            {
                captained.ResolveBall(step, decision);
                captained.ApplyEvent(step);
            }
            captained.Answer(step, decision);
        }
        Assert.True(captained.HasEnded);
        Scorecards.Check(captained.Match);
        return captained.Match;
    }

    [Fact]
    public void Opponents_innings_in_the_first_chase_is_scripted()
    {
        var opponentsInnings = Play(CreateFirstChase(), never).FirstInnings;

        Assert.Equal(65, opponentsInnings.TotalRuns);
        Assert.Equal(4, opponentsInnings.TotalWickets);
        Assert.Equal(20 * Match.BallsPerOver, opponentsInnings.TotalBalls);
    }

    [Fact]
    public void Manager_wins_the_first_chase_even_without_tapping_but_later()
    {
        var withoutTaps = Play(CreateFirstChase(), never);
        var withTaps = Play(CreateFirstChase(), OnTime);

        Assert.Equal(withoutTaps.HomeTeamId, withoutTaps.WinnerTeamId);
        Assert.Equal(1, withoutTaps.SecondInnings.TotalWickets);
        Assert.Equal(54, withoutTaps.SecondInnings.TotalBalls);
        Assert.True(withTaps.SecondInnings.TotalBalls < withoutTaps.SecondInnings.TotalBalls);
    }

    [Fact]
    public void Balls_left_to_the_batsmen_do_not_count_as_the_managers_own()
    {
        var leftToBatsmen = new CaptainedMatch(CreateSecondChase(seed: 1));
        while (leftToBatsmen.ReplayStep(new()) != null) { }
        var tapped = Play(CreateSecondChase(seed: 1), OnTime);

        Assert.Empty(leftToBatsmen.Match.RunsOfManagerBalls());
        var runsOfTappedBalls = tapped.RunsOfManagerBalls();
        Assert.True(runsOfTappedBalls.Count > 5);
        Assert.True(runsOfTappedBalls.Average() > 2);
    }

    /// <summary>Against an easy opponent, the manager wins most matches even without tapping.</summary>
    [Theory]
    [InlineData(true, 70, 95, 98, 105, 125), InlineData(false, 15, 50, 75, 130, 150)]
    public void Managers_own_hits_decide_the_second_chase(
        bool isEasy,
        int minWinsWithoutTaps,
        int maxWinsWithoutTaps,
        int minWinsWithTaps,
        int minAverageTarget,
        int maxAverageTarget
    )
    {
        const float SlightlyEarly = -.1f;
        var seeds = Enumerable.Range(1, 100);

        var withoutTaps = seeds.Select(seed => Play(CreateSecondChase(seed, isEasy), never)).ToList();
        var withTaps = seeds.Select(seed => Play(CreateSecondChase(seed, isEasy), SlightlyEarly)).ToList();

        Assert.InRange(withoutTaps.Count(IsWon), minWinsWithoutTaps, maxWinsWithoutTaps);
        Assert.InRange(withTaps.Count(IsWon), minWinsWithTaps, 100);
        var opponentsInnings = withoutTaps.Concat(withTaps).Select(match => match.FirstInnings).ToList();
        Assert.InRange(opponentsInnings.Average(innings => innings.TotalRuns), minAverageTarget, maxAverageTarget);
        // the manager's bowlers take wickets although the engine steers the opponent's score
        Assert.All(opponentsInnings, innings => Assert.InRange(innings.TotalWickets, 1, 10));

        static bool IsWon(Match match) => match.WinnerTeamId == match.HomeTeamId;
    }

    [Theory]
    [InlineData(BattingSide.Left, -.4f, null)]
    [InlineData(BattingSide.Left, -.3f, Timing.Early)]
    [InlineData(BattingSide.Left, 0, Timing.Perfect)]
    [InlineData(BattingSide.Right, -.3f, null)]
    [InlineData(BattingSide.Right, .1f, Timing.Good)]
    [InlineData(BattingSide.Right, .2f, null)]
    public void Tap_timing_decides_the_hit_and_the_wrong_side_scores_nothing(
        BattingSide side,
        float secondsLate,
        Timing? timing
    )
    {
        var wrongSide = side == BattingSide.Left ? BattingSide.Right : BattingSide.Left;
        var ball = new MatchEvent { DefaultChoice = ManagerBall.CreateQuestion(side, luck: 1) };

        var tap = ManagerBall.CreateAnswer(side, secondsLate);
        var tapOnWrongSide = ManagerBall.CreateAnswer(wrongSide, secondsLate);

        Assert.Equal(timing, ManagerBall.TimingOf(ball, tap));
        Assert.Equal(0, ManagerBall.RunsOf(ball, tapOnWrongSide));
    }

    /// <summary>The runs from 100 balls that the manager hits, with luck that ranges from none to full.</summary>
    /// <param name="lead">The number of stars that the batsman has more than the bowler.</param>
    static int[] HitBalls(float lead, float tap) =>
        [
            .. Enumerable
                .Range(0, 100)
                .Select(luck =>
                {
                    var ball = new MatchEvent
                    {
                        BatsmanStars = 5 + lead,
                        BowlerStars = 5,
                        DefaultChoice = ManagerBall.CreateQuestion(BattingSide.Left, luck / 100f),
                    };
                    return ManagerBall.RunsOf(ball, ManagerBall.CreateAnswer(BattingSide.Left, tap));
                }),
        ];

    [Fact]
    public void Well_timed_hits_are_mostly_fours()
    {
        int[] goodBatsman = HitBalls(lead: 4, OnTime);
        int[] averageBatsman = HitBalls(lead: 0, OnTime);

        Assert.InRange(goodBatsman.Count(runs => runs == 4), 50, 65);
        Assert.InRange(goodBatsman.Count(runs => runs == 6), 20, 35);
        Assert.InRange(goodBatsman.Count(runs => runs < 4), 5, 20);
        Assert.InRange(averageBatsman.Count(runs => runs == 4), 50, 65);
    }

    [Fact]
    public void Good_batsmen_and_good_timing_bring_more_runs()
    {
        double goodBatsman = HitBalls(lead: 4, OnTime).Average();
        double averageBatsman = HitBalls(lead: 0, OnTime).Average();
        double weakBatsman = HitBalls(lead: -4, OnTime).Average();
        double averageBatsmanTooLate = HitBalls(lead: 0, tap: .1f).Average();

        Assert.True(goodBatsman > averageBatsman + .4);
        Assert.True(averageBatsman > weakBatsman + .4);
        Assert.True(averageBatsman > averageBatsmanTooLate + 1);
    }
}
