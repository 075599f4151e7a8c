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
    static readonly float? withoutTap = null;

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

    /// <summary>The opponent's innings is scripted in a manager's first match of this kind.</summary>
    [Fact]
    public void Every_new_manager_chases_65_runs_first()
    {
        var opponentsInnings = Play(CreateFirstChase(), withoutTap).FirstInnings;

        Assert.Equal(65, opponentsInnings.TotalRuns);
        Assert.Equal(4, opponentsInnings.TotalWickets);
        Assert.Equal(20 * Match.BallsPerOver, opponentsInnings.TotalBalls);
    }

    const int BallsOfFirstChaseWithoutTaps = 54;

    /// <summary>
    /// Managers can hit some balls themselves by tapping at the right moment, but don't have to. The match always has
    /// the same seed here, so its wickets and balls are known.
    /// </summary>
    [Fact]
    public void Manager_wins_the_first_chase_even_without_tapping()
    {
        var match = Play(CreateFirstChase(), withoutTap);

        Assert.Equal(match.HomeTeamId, match.WinnerTeamId);
        Assert.Equal(1, match.SecondInnings.TotalWickets);
        Assert.Equal(BallsOfFirstChaseWithoutTaps, match.SecondInnings.TotalBalls);
    }

    /// <summary>Managers can hit some balls themselves by tapping at the right moment.</summary>
    [Fact]
    public void Manager_wins_the_first_chase_sooner_by_tapping()
    {
        var match = Play(CreateFirstChase(), OnTime);

        Assert.True(match.SecondInnings.TotalBalls < BallsOfFirstChaseWithoutTaps);
    }

    /// <summary>A manager who doesn't answer at all has left the match, and the batsmen play alone.</summary>
    [Fact]
    public void Balls_left_to_the_batsmen_do_not_count_as_the_managers_own()
    {
        var withoutAnswers = new CaptainedMatch(CreateSecondChase(seed: 1));
        var noAnswer = new MatchAnswer();

        while (withoutAnswers.ReplayStep(noAnswer) != null) { }

        Assert.True(withoutAnswers.HasEnded);
        Assert.Empty(withoutAnswers.Match.RunsOfManagerBalls());
    }

    /// <summary>
    /// Managers can hit some balls of an innings themselves by tapping at the right moment. If they do, each of these
    /// balls brings more than two runs on average.
    /// </summary>
    [Fact]
    public void Balls_hit_by_the_manager_are_counted_separately_and_bring_many_runs()
    {
        const int EnoughForAnAverage = 6;
        var match = Play(CreateSecondChase(seed: 1), OnTime);

        var runsOfManager = match.RunsOfManagerBalls();

        Assert.True(runsOfManager.Count >= EnoughForAnAverage);
        Assert.True(runsOfManager.Average() > 2);
    }

    const int SecondChases = 100;
    const float SlightlyEarly = -.1f;

    static List<Match> PlaySecondChases(bool isEasy, float? tap) =>
        [.. Enumerable.Range(1, SecondChases).Select(seed => Play(CreateSecondChase(seed, isEasy), tap))];

    // matches in which the manager never taps, which several tests read
    static List<Match> EasyChasesWithoutTaps => field ??= PlaySecondChases(isEasy: true, withoutTap);
    static List<Match> UsualChasesWithoutTaps => field ??= PlaySecondChases(isEasy: false, withoutTap);

    static int CountWins(List<Match> matches) => matches.Count(match => match.WinnerTeamId == match.HomeTeamId);

    /// <summary>
    /// Some new managers get an easy second match. Counts the wins in 100 matches. If the manager taps, then a tenth of
    /// a second too early.
    /// </summary>
    [Fact]
    public void Easy_second_chase_is_usually_won_even_without_tapping()
    {
        int winsWithoutTaps = CountWins(EasyChasesWithoutTaps);
        int winsWithTaps = CountWins(PlaySecondChases(isEasy: true, SlightlyEarly));

        Assert.InRange(winsWithoutTaps, 70, 95);
        Assert.InRange(winsWithTaps, 98, SecondChases);
    }

    /// <summary>
    /// New managers who don't get an easy second match lose at least half of such matches unless they tap, and win at
    /// least three quarters if they do, even a tenth of a second too early.
    /// </summary>
    [Fact]
    public void Usual_second_chase_is_won_by_tapping()
    {
        int winsWithoutTaps = CountWins(UsualChasesWithoutTaps);
        int winsWithTaps = CountWins(PlaySecondChases(isEasy: false, SlightlyEarly));

        // of 100 matches
        Assert.InRange(winsWithoutTaps, 15, SecondChases / 2);
        Assert.InRange(winsWithTaps, SecondChases * 3 / 4, SecondChases);
    }

    /// <summary>In a chase, the manager's side bats second, and has to pass the opponent's score.</summary>
    [Fact]
    public void Manager_chases_fewer_runs_in_an_easy_match_than_in_a_usual_one()
    {
        Assert.InRange(GetAverageTarget(EasyChasesWithoutTaps), 105, 125);
        Assert.InRange(GetAverageTarget(UsualChasesWithoutTaps), 130, 150);

        static double GetAverageTarget(List<Match> matches) => matches.Average(match => match.FirstInnings.TotalRuns);
    }

    /// <summary>The engine steers the opponent's score, but mustn't make the manager's bowlers harmless.</summary>
    [Fact]
    public void Managers_bowlers_take_wickets_in_every_second_chase() =>
        Assert.All([.. EasyChasesWithoutTaps, .. UsualChasesWithoutTaps], match =>
            Assert.InRange(match.FirstInnings.TotalWickets, 1, 10)
        );

    /// <summary>Balls on the right can't be hit as early as those on the left.</summary>
    [Theory]
    [InlineData(BattingSide.Left, -.4f, null)]
    [InlineData(BattingSide.Left, -.3f, Timing.Early)]
    [InlineData(BattingSide.Left, 0, Timing.Perfect)]
    [InlineData(BattingSide.Right, -.3f, null)]
    [InlineData(BattingSide.Right, .1f, Timing.Good)]
    [InlineData(BattingSide.Right, .2f, null)]
    public void Tap_misses_the_ball_if_it_comes_too_early_or_too_late(
        BattingSide side,
        float secondsLate,
        Timing? timing
    )
    {
        var ball = new MatchEvent { DefaultChoice = ManagerBall.CreateQuestion(side, luck: 1) };
        var tap = ManagerBall.CreateAnswer(side, secondsLate);
        Assert.Equal(timing, ManagerBall.TimingOf(ball, tap));
    }

    /// <summary>Managers hit a ball by tapping on the side to which it comes.</summary>
    [Theory]
    [InlineData(BattingSide.Left, BattingSide.Right)]
    [InlineData(BattingSide.Right, BattingSide.Left)]
    public void Tap_on_the_wrong_side_scores_nothing(BattingSide sideOfBall, BattingSide sideOfTap)
    {
        var ball = new MatchEvent { DefaultChoice = ManagerBall.CreateQuestion(sideOfBall, luck: 1) };
        var tap = ManagerBall.CreateAnswer(sideOfTap, OnTime);
        Assert.Equal(0, ManagerBall.RunsOf(ball, tap));
    }

    /// <summary>The runs from 100 balls that the manager hits, with luck that ranges from none to full.</summary>
    /// <param name="starLead">The number of stars that the batsman has more than the bowler.</param>
    static int[] HitBalls(float starLead, float tap) =>
        [
            .. Enumerable
                .Range(0, 100)
                .Select(luck =>
                {
                    var ball = new MatchEvent
                    {
                        BatsmanStars = 5 + starLead,
                        BowlerStars = 5,
                        DefaultChoice = ManagerBall.CreateQuestion(BattingSide.Left, luck / 100f),
                    };
                    return ManagerBall.RunsOf(ball, ManagerBall.CreateAnswer(BattingSide.Left, tap));
                }),
        ];

    /// <summary>Out of 100 balls, all of them hit on time. They differ only in the batsman's luck.</summary>
    [Fact]
    public void Well_timed_hits_are_mostly_fours()
    {
        int[] goodBatsman = HitBalls(starLead: 4, OnTime);
        int[] averageBatsman = HitBalls(starLead: 0, OnTime);

        Assert.InRange(goodBatsman.Count(runs => runs == 4), 50, 65);
        Assert.InRange(goodBatsman.Count(runs => runs == 6), 20, 35);
        Assert.InRange(goodBatsman.Count(runs => runs < 4), 5, 20);
        Assert.InRange(averageBatsman.Count(runs => runs == 4), 50, 65);
    }

    /// <summary>A good batsman has four stars more than the bowler, and a weak one four stars fewer.</summary>
    [Fact]
    public void Good_batsmen_and_good_timing_bring_more_runs()
    {
        double goodBatsman = HitBalls(starLead: 4, OnTime).Average();
        double averageBatsman = HitBalls(starLead: 0, OnTime).Average();
        double weakBatsman = HitBalls(starLead: -4, OnTime).Average();
        double averageBatsmanTooLate = HitBalls(starLead: 0, tap: .1f).Average();

        Assert.True(goodBatsman > averageBatsman + .4);
        Assert.True(averageBatsman > weakBatsman + .4);
        Assert.True(averageBatsman > averageBatsmanTooLate + 1);
    }
}
