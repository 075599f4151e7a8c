namespace Vantrel.Core.Tests;

public class ChaseMatchFlowTests
{
    static MatchViewPage Page(int seed, int played, bool isEasy = false)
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
        match.IsFirstChase = played == 0;
        match.HelpsManager = isEasy;
        match.FirstInningsExpectedScore = 120;
        return new()
        {
            Match = match,
            Seed = seed,
            FiveOverMatchCount = played,
        };
    }

    /// <summary>Plays a whole match, tapping each of the manager's balls at the same moment.</summary>
    /// <param name="late">How many seconds after the perfect moment to tap: negative to tap early, null not to tap at
    /// all.</param>
    static Match Play(MatchViewPage page, float? late)
    {
        var captained = new CaptainedMatch(page);
        while (captained.TakeNextEvent() is { } step)
        {
            var decision =
                step.Runs != BallOutcome.ManagerBats ? null
                : late is { } tapped ? ManagerBall.Tap(ManagerBall.SideOf(step), tapped)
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
    public void Manager_wins_the_first_chase_even_without_tapping()
    {
        var match = Play(Page(1, played: 0), late: null);
        Assert.Equal(
            (65, 4, 120),
            (match.FirstInnings.TotalRuns, match.FirstInnings.TotalWickets, match.FirstInnings.TotalBalls)
        );
        Assert.Equal(match.HomeTeamId, match.WinnerTeamId);
        Assert.Equal((54, 1), (match.SecondInnings.TotalBalls, match.SecondInnings.TotalWickets));
        Assert.True(Play(Page(1, played: 0), late: 0).SecondInnings.TotalBalls < 54);
    }

    [Fact]
    public void Balls_left_to_the_batsmen_do_not_count_as_the_managers_own()
    {
        var captained = new CaptainedMatch(Page(1, played: 1));
        while (captained.ReplayStep(new()) != null) { }
        Assert.Empty(captained.Match.RunsOfManagerBalls());
        Assert.True(
            Play(Page(1, played: 1), late: 0).RunsOfManagerBalls() is { Count: > 5 } hit && hit.Sum() > 2 * hit.Count
        );
    }

    /// <summary>Against an easy opponent, the manager wins most matches even without tapping.</summary>
    [Theory]
    [InlineData(true, 70, 95, 98, 105, 125), InlineData(false, 15, 50, 75, 130, 150)]
    public void Managers_own_hits_decide_the_second_chase(
        bool isEasy,
        int minWins,
        int maxWins,
        int minWinsWithHits,
        int lowTarget,
        int highTarget
    )
    {
        var targets = new List<int>();
        int Won(float? late) =>
            Enumerable
                .Range(1, 100)
                .Count(seed =>
                {
                    var match = Play(Page(seed, played: 1, isEasy), late);
                    targets.Add(match.FirstInnings.TotalRuns);
                    // the manager's bowlers take wickets although the engine steers the opponent's score
                    Assert.InRange(match.FirstInnings.TotalWickets, 1, 10);
                    return match.WinnerTeamId == match.HomeTeamId;
                });
        Assert.InRange(Won(null), minWins, maxWins);
        Assert.InRange(Won(-.1f), minWinsWithHits, 100);
        Assert.InRange(targets.Average(), lowTarget, highTarget);
    }

    [Theory]
    [
        InlineData(BattingSide.Left, -.4f, null),
        InlineData(BattingSide.Left, -.3f, Timing.Early),
        InlineData(BattingSide.Left, 0, Timing.Perfect)
    ]
    [
        InlineData(BattingSide.Right, -.3f, null),
        InlineData(BattingSide.Right, .1f, Timing.Good),
        InlineData(BattingSide.Right, .2f, null)
    ]
    public void Tap_timing_decides_the_hit_and_the_wrong_side_scores_nothing(
        BattingSide side,
        float late,
        Timing? timing
    )
    {
        var ball = new MatchEvent { DefaultChoice = ManagerBall.CreateQuestion(side, luck: 1) };
        Assert.Equal(timing, ManagerBall.TimingOf(ball, ManagerBall.Tap(side, late)));
        Assert.Equal(0, ManagerBall.RunsOf(ball, ManagerBall.Tap((BattingSide)(-(int)side), late)));
    }

    [Fact]
    public void Well_timed_hits_are_mostly_fours_and_good_batsmen_score_more()
    {
        var good = Runs(lead: 4, late: 0);
        var even = Runs(lead: 0, late: 0);
        var weak = Runs(lead: -4, late: 0);
        Assert.All([good, even], runs => Assert.InRange(runs.Count(one => one == 4), 50, 65));
        Assert.InRange(good.Count(one => one == 6), 20, 35);
        Assert.InRange(good.Count(one => one < 4), 5, 20);
        Assert.True(good.Average() > even.Average() + .4 && even.Average() > weak.Average() + .4);
        Assert.True(even.Average() > Runs(lead: 0, late: .1f).Average() + 1);

        static int[] Runs(float lead, float late) =>
            [
                .. Enumerable
                    .Range(0, 100)
                    .Select(luck =>
                        ManagerBall.RunsOf(
                            new()
                            {
                                BatsmanStars = 5 + lead,
                                BowlerStars = 5,
                                DefaultChoice = ManagerBall.CreateQuestion(BattingSide.Left, luck / 100f),
                            },
                            ManagerBall.Tap(BattingSide.Left, late)
                        )
                    ),
            ];
    }
}
