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

    static MatchViewPage CreateFirstMatch() => CreatePage(seed: 1, matchesPlayed: 0);

    static MatchViewPage CreateSecondMatch(int seed, bool isEasy = false) => CreatePage(seed, matchesPlayed: 1, isEasy);

    const float OnTime = 0;
    static readonly float? withoutTap = null;

    /// <summary>Plays a whole match, tapping each of the manager's balls at the same moment.</summary>
    /// <param name="tap">How many seconds after the perfect moment to tap: negative to tap early, null not to tap at
    /// all.</param>
    static Match Play(MatchViewPage page, float? tap = null)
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
        Scorecards.AssertAddUp(captained.Match);
        return captained.Match;
    }

    /// <summary>The opponent bats first, and its innings is scripted in a manager's first match of this kind.</summary>
    [Fact]
    public void Every_new_manager_chases_65_runs_first()
    {
        var match = Play(CreateFirstMatch());

        var opponentsInnings = match.FirstInnings;
        Assert.Equal(65, opponentsInnings.TotalRuns);
        Assert.Equal(4, opponentsInnings.TotalWickets);
        Assert.Equal(20 * Match.BallsPerOver, opponentsInnings.TotalBalls);
    }

    /// <summary>
    /// Managers can hit some balls themselves by tapping at the right moment, but don't have to.
    /// </summary>
    [Fact]
    public void Manager_wins_the_first_match_even_without_tapping()
    {
        var match = Play(CreateFirstMatch(), withoutTap);
        Assert.Equal(TestMatch.ManagersTeam, match.WinnerTeamId);
    }

    /// <summary>The manager's innings is scripted, too, apart from the balls that the manager hits.</summary>
    [Fact]
    public void First_match_is_won_after_nine_overs_for_one_wicket_without_tapping()
    {
        var match = Play(CreateFirstMatch(), withoutTap);

        Assert.Equal(9 * Match.BallsPerOver, match.SecondInnings.TotalBalls);
        Assert.Equal(1, match.SecondInnings.TotalWickets);
    }

    /// <summary>Managers can hit some balls themselves by tapping at the right moment.</summary>
    [Fact]
    public void Manager_wins_the_first_match_sooner_by_tapping()
    {
        var matchWithTaps = Play(CreateFirstMatch(), OnTime);
        var matchWithoutTaps = Play(CreateFirstMatch(), withoutTap);

        Assert.True(matchWithTaps.SecondInnings.TotalBalls < matchWithoutTaps.SecondInnings.TotalBalls);
    }

    /// <summary>Managers can hit some balls themselves, or leave the match to the batsmen.</summary>
    [Fact]
    public void Balls_count_as_the_managers_own_only_if_the_manager_plays_them()
    {
        var matchOfManager = Play(CreateSecondMatch(seed: 1), OnTime);
        var matchOfBatsmen = PlayWithoutManager(CreateSecondMatch(seed: 1));

        Assert.NotEmpty(matchOfManager.RunsOfManagerBalls());
        Assert.Empty(matchOfBatsmen.RunsOfManagerBalls());
    }

    static Match PlayWithoutManager(MatchViewPage page)
    {
        var captained = new CaptainedMatch(page);
        var noAnswer = new MatchAnswer();
        while (captained.ReplayStep(noAnswer) != null) { }
        Assert.True(captained.HasEnded);
        return captained.Match;
    }

    /// <summary>Managers can hit some balls of an innings themselves by tapping at the right moment.</summary>
    [Fact]
    public void Balls_hit_by_the_manager_bring_more_than_two_runs_on_average()
    {
        var matches = Enumerable.Range(1, 20).Select(seed => Play(CreateSecondMatch(seed), OnTime));

        var runsOfManager = matches.SelectMany(match => match.RunsOfManagerBalls()).ToList();

        Assert.True(runsOfManager.Count > 100);
        Assert.True(runsOfManager.Average() > 2);
    }

    const float SlightlyEarly = -.1f;

    static readonly Dictionary<(bool IsEasy, float? Tap), List<Match>> playedMatches = [];

    /// <summary>
    /// Returns 100 matches of managers who have played one match before. They are kept, because several tests read
    /// them.
    /// </summary>
    static List<Match> PlaySeeds1To100(bool isEasy, float? tap = null)
    {
        if (!playedMatches.TryGetValue((isEasy, tap), out var matches))
        {
            matches = [.. Enumerable.Range(1, 100).Select(seed => Play(CreateSecondMatch(seed, isEasy), tap))];
            playedMatches[(isEasy, tap)] = matches;
        }
        return matches;
    }

    static int CountWins(List<Match> matches) => matches.Count(match => match.WinnerTeamId == TestMatch.ManagersTeam);

    /// <summary>
    /// Managers can hit some balls by tapping at the right moment, but an easy match is won without that.
    /// </summary>
    [Fact]
    public void Easy_match_is_usually_won_even_without_tapping()
    {
        int winsWithoutTaps = CountWins(PlaySeeds1To100(isEasy: true, tap: withoutTap));
        int winsWithTaps = CountWins(PlaySeeds1To100(isEasy: true, tap: SlightlyEarly));

        Assert.InRange(winsWithoutTaps, 70, 95);
        Assert.InRange(winsWithTaps, 98, 100);
    }

    /// <summary>
    /// Managers can hit some balls by tapping at the right moment, which most matches need to be won.
    /// </summary>
    [Fact]
    public void Usual_match_is_won_by_tapping()
    {
        int winsWithoutTaps = CountWins(PlaySeeds1To100(isEasy: false, tap: withoutTap));
        int winsWithTaps = CountWins(PlaySeeds1To100(isEasy: false, tap: SlightlyEarly));

        Assert.InRange(winsWithoutTaps, 15, 50); // hard, but not hopeless
        Assert.InRange(winsWithTaps, 75, 100);
    }

    /// <summary>The opponent bats first, and should score about 115 runs in an easy match, but 140 in others.</summary>
    [Theory]
    [InlineData(true, 115)]
    [InlineData(false, 140)]
    public void Manager_chases_fewer_runs_in_an_easy_match(bool isEasy, double usualRunsOfOpponent)
    {
        double runsOfOpponent = PlaySeeds1To100(isEasy).Average(match => match.FirstInnings.TotalRuns);
        Assert.Equal(usualRunsOfOpponent, runsOfOpponent, tolerance: 10);
    }

    /// <summary>The engine steers the opponent's score, but mustn't make the manager's bowlers harmless.</summary>
    [Fact]
    public void Managers_bowlers_take_wickets_in_every_match()
    {
        Match[] matches = [.. PlaySeeds1To100(isEasy: true), .. PlaySeeds1To100(isEasy: false)];

        Assert.All(matches, match => Assert.InRange(match.FirstInnings.TotalWickets, 1, 10));
    }

    /// <summary>A ball that the manager can hit by tapping on the side to which it comes.</summary>
    static MatchEvent CreateBall(BattingSide side, float luck = 1) =>
        new() { DefaultChoice = ManagerBall.CreateQuestion(side, luck) };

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
        var ball = CreateBall(side);
        var tap = ManagerBall.CreateAnswer(side, secondsLate);
        Assert.Equal(timing, ManagerBall.TimingOf(ball, tap));
    }

    /// <summary>Managers hit a ball by tapping on the side to which it comes.</summary>
    [Theory]
    [InlineData(BattingSide.Left, BattingSide.Right)]
    [InlineData(BattingSide.Right, BattingSide.Left)]
    public void Tap_on_the_wrong_side_scores_nothing(BattingSide sideOfBall, BattingSide sideOfTap)
    {
        var ball = CreateBall(sideOfBall);
        var tap = ManagerBall.CreateAnswer(sideOfTap, OnTime);
        Assert.Equal(0, ManagerBall.RunsOf(ball, tap));
    }

    /// <summary>The runs from 100 balls that the manager hits, with luck that ranges from none to full.</summary>
    /// <param name="starLead">The number of stars that the batsman has more than the bowler.</param>
    static int[] Hit100Balls(float starLead, float tap) =>
        [
            .. Enumerable
                .Range(0, 100)
                .Select(luck =>
                {
                    var ball = CreateBall(BattingSide.Left, luck / 100f);
                    ball.BatsmanStars = 5 + starLead;
                    ball.BowlerStars = 5;
                    return ManagerBall.RunsOf(ball, ManagerBall.CreateAnswer(BattingSide.Left, tap));
                }),
        ];

    /// <summary>A batsman hits as far as his luck allows, which here ranges from none to full.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void More_than_half_of_the_well_timed_hits_are_fours(float starLead)
    {
        int[] runsOfHits = Hit100Balls(starLead, OnTime);
        Assert.InRange(runsOfHits.Count(runs => runs == 4), 50, 65);
    }

    [Fact]
    public void Good_batsman_hits_a_quarter_of_the_well_timed_balls_for_six()
    {
        int[] runsOfHits = Hit100Balls(starLead: 4, OnTime);

        Assert.InRange(runsOfHits.Count(runs => runs == 6), 20, 35);
        Assert.InRange(runsOfHits.Count(runs => runs < 4), 5, 20);
    }

    /// <summary>A good batsman has four stars more than the bowler, and a weak one four stars fewer.</summary>
    [Fact]
    public void Good_batsmen_bring_more_runs()
    {
        const double NoticeableDifference = .4;

        double goodBatsman = Hit100Balls(starLead: 4, OnTime).Average();
        double averageBatsman = Hit100Balls(starLead: 0, OnTime).Average();
        double weakBatsman = Hit100Balls(starLead: -4, OnTime).Average();

        Assert.True(goodBatsman > averageBatsman + NoticeableDifference);
        Assert.True(averageBatsman > weakBatsman + NoticeableDifference);
    }

    /// <summary>Managers hit a ball by tapping. A tenth of a second after the perfect moment is late.</summary>
    [Fact]
    public void Good_timing_brings_at_least_one_run_more_for_each_ball()
    {
        double runsOnTime = Hit100Balls(starLead: 0, OnTime).Average();
        double runsTooLate = Hit100Balls(starLead: 0, tap: .1f).Average();

        Assert.True(runsOnTime > runsTooLate + 1);
    }
}
