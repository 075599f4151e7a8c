using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

public class NarratorTests
{
    /// <summary>Simulates matches with commentary, a different one for each seed from 1.</summary>
    /// <param name="battingStyle">The batting style of all players. Null leaves them as they are.</param>
    static IEnumerable<Match> SimulateMatches(int count, string? battingStyle = null)
    {
        for (int seed = 1; seed <= count; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            if (battingStyle != null)
                foreach (var player in match.HomeTeamPlayers.Concat(match.AwayTeamPlayers))
                    player.BattingStyle = battingStyle;
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext((ulong)seed), keepsEvents: true);
            yield return match;
        }
    }

    static List<MatchEvent> GetBalls(Match match) => match.Events.FindAll(step => step.IsDelivery());

    [Fact]
    public void Each_ball_of_a_match_has_its_own_commentary()
    {
        Assert.All(SimulateMatches(30), match =>
        {
            var lines = GetBalls(match).ConvertAll(ball => ball.Commentary);
            Assert.Distinct(lines);
            // no placeholders, double blanks or empty lines
            Assert.All(lines, line => Assert.DoesNotMatch("[{}]|  |^$", line));
        });
    }

    /// <summary>Fast bowlers aren't swept, and slow ones aren't hooked.</summary>
    [Fact]
    public void Batsmen_play_strokes_that_suit_the_bowling()
    {
        Assert.All(SimulateMatches(30), match =>
        {
            foreach (var ball in GetBalls(match))
            {
                bool isSpin = BowlingStyles.IsSpin(match.GetPlayer(ball.BowlerId)!.BowlingStyle);
                Assert.DoesNotMatch(isSpin ? "hooks|uppercuts" : "Swept|Paddled", ball.Commentary);
            }
        });
    }

    /// <summary>In the last overs, batsmen take more risks.</summary>
    [Fact]
    public void Batsmen_miss_some_balls_and_more_of_them_in_the_last_overs()
    {
        var dots = SimulateMatches(60)
            .SelectMany(GetBalls)
            .Where(ball => ball is { EventType: EventKind.Runs, Runs: 0, InningsNumber: 1 })
            .ToLookup(ball => ball.OverBall > 16);

        Assert.InRange(GetShareOfMisses(dots[false]), .25, .45);
        Assert.InRange(GetShareOfMisses(dots[true]), .45, .65);

        static double GetShareOfMisses(IEnumerable<MatchEvent> balls) => balls.Average(ball => ball.IsMissed ? 1 : 0);
    }

    /// <summary>After the last ball, a wicket is worth nothing any more.</summary>
    [Fact]
    public void Batsmen_neither_refuse_runs_nor_play_soft_strokes_off_the_last_ball()
    {
        var lastBalls = SimulateMatches(200)
            .Select(match => GetBalls(match).FindLast(ball => ball.InningsNumber == 1)!);

        Assert.All(lastBalls, ball =>
            Assert.DoesNotMatch("says no|sends him back|better of it|^(Eased|Pushed|Tapped|Stroked)", ball.Commentary)
        );
    }

    /// <summary>Even if a side needs only a few more runs, it wants them soon.</summary>
    [Fact]
    public void Nobody_defends_in_the_last_five_overs()
    {
        var lastBalls = SimulateMatches(60).SelectMany(GetBalls).Where(ball => ball.OverBall > 15);

        Assert.All(lastBalls, ball =>
            Assert.DoesNotMatch("^(Eased|Pushed|Tapped|Stroked|Played|Dabbed|Nudged)", ball.Commentary)
        );
    }

    /// <summary>The win matters more than how the batsmen ran, or whether the bowler can live with that.</summary>
    [Fact]
    public void Winning_run_is_celebrated_even_if_it_is_a_wide()
    {
        var winningBalls = SimulateMatches(200)
            .Where(match => match.SecondInnings.TotalRuns > match.FirstInnings.TotalRuns)
            .Select(match => GetBalls(match)[^1])
            .Where(ball => ball.Runs < 4)
            .ToList();

        Assert.Contains(winningBalls, ball => ball.EventType == EventKind.Wide);
        Assert.All(winningBalls, ball =>
        {
            Assert.Matches("(wins it|done it|home|team)!$", ball.Commentary);
            Assert.DoesNotMatch("wanted another|live with that|keeps it to one", ball.Commentary);
        });
    }

    /// <summary>With a few runs to win off the last balls, a batsman's first run means nothing.</summary>
    [Fact]
    public void In_the_last_over_only_the_match_matters()
    {
        var lastOvers = SimulateMatches(200).SelectMany(GetBalls).Where(ball => ball.OverBall > 19);

        Assert.All(lastOvers, ball =>
            Assert.DoesNotMatch("Off the mark|No duck|he's away|under way|opened his account", ball.Commentary)
        );
    }

    /// <summary>
    /// Outside the powerplay, which ends with the seventh over here, there is no mid-on. Spinners have no mid-off and no
    /// third man, either.
    /// </summary>
    [Fact]
    public void Commentary_on_club_matches_names_only_fielders_on_the_ground()
    {
        Assert.All(SimulateMatches(60), match =>
        {
            foreach (var ball in GetBalls(match).Where(ball => ball.OverBall > 8))
            {
                bool isSpin = BowlingStyles.IsSpin(match.GetPlayer(ball.BowlerId)!.BowlingStyle);
                Assert.DoesNotMatch(isSpin ? "(?i)mid-o|third man" : "(?i)mid-on", ball.Commentary);
            }
        });
    }

    /// <summary>After the last ball of an over, another bowler comes on.</summary>
    [Fact]
    public void Nobody_waits_for_a_hat_trick_between_overs()
    {
        var wickets = SimulateMatches(400).SelectMany(GetBalls).Where(ball => ball.EventType == EventKind.Out);
        var secondInARow = wickets.Where(ball => ball.Commentary.Contains("the hat-trick is on")).ToList();

        Assert.NotEmpty(secondInARow);
        Assert.All(secondInARow, ball => Assert.NotEqual(0, ball.Ball));
    }

    /// <summary>Captains have slips in the first overs at most, and the lines are used in all overs.</summary>
    [Fact]
    public void Commentary_mentions_no_slips()
    {
        var balls = SimulateMatches(60).SelectMany(GetBalls);
        Assert.All(balls, ball => Assert.DoesNotMatch(@"\bslip\b|the slips|gully", ball.Commentary));
    }

    [Fact]
    public void Commentary_of_wickets_and_boundaries_names_the_batsman()
    {
        Assert.All(SimulateMatches(30), match =>
        {
            var highlights = GetBalls(match).FindAll(ball => ball.IsWicketOrBoundary());
            Assert.NotEmpty(highlights);
            Assert.All(highlights, ball =>
            {
                var batsman = match.GetPlayer(ball.BatsmanId)!;
                Assert.Contains(Player.GetLastName(batsman.Name), ball.Commentary, StringComparison.OrdinalIgnoreCase);
            });
        });
    }

    /// <summary>
    /// Each 4 is a ball that is hit for four, and each dot one that isn't. After six balls, another bowler comes on, and
    /// the count begins again.
    /// </summary>
    [Theory]
    [InlineData("444", "Three in a row!")]
    [InlineData("44444", "Five in a row!")]
    [InlineData("4.4444", "Four in a row!")]
    [InlineData("444444" + "444", "Three in a row!")]
    public void Commentary_counts_fours_in_a_row_off_the_same_bowler(string balls, string comment)
    {
        var counts = CollectCountsAfter(balls);
        Assert.Equal([comment], counts);
    }

    /// <summary>The different counts in the commentary on the last of these balls, such as "Three in a row!".</summary>
    static IEnumerable<string> CollectCountsAfter(string balls) =>
        CollectCommentaryAfter(balls)
            .Select(line => Regex.Match(line, @"\w+ in a row!").Value)
            .Where(count => count != "")
            .Distinct();

    /// <summary>The commentary on the last of these balls, from 40 matches.</summary>
    static List<string> CollectCommentaryAfter(string balls) =>
        [.. Enumerable.Range(1, 40).Select(seed => PlayBalls(balls, (ulong)seed).Commentary)];

    /// <summary>
    /// Plays the first balls of a match in which a wheel decides how the manager's batsmen hit them. Returns the last
    /// one.
    /// </summary>
    static MatchEvent PlayBalls(string balls, ulong seed)
    {
        const int DegreesToRangeBeforeFour = 34;
        var match = TestMatch.CreateFiveOverMatch();
        var wheel = new RouletteWheel(new Dice(seed));
        var flow = new FiveOverMatchFlow(match, played: 0, TestCaptain.CreateContext(seed), wheel);
        while (true)
        {
            var step = flow.TakeNextEvent()!;
            if (step.IsBall())
            {
                wheel.AimAtFour();
                if (balls[match.FirstInnings.TotalBalls] == '.')
                    wheel.PointerAngle -= DegreesToRangeBeforeFour;
                flow.ResolveBall(step, null);
                flow.ApplyEvent(step);
                if (match.FirstInnings.TotalBalls == balls.Length)
                    return step;
            }
            bool choosesInnings = step.EventType == EventKind.ChooseInnings;
            flow.Answer(step.Id, choosesInnings ? FirstToBat.CreateAnswer(isManagerFirst: true) : null);
        }
    }

    /// <summary>The leg side is the one behind the batsman's back, so it depends on his batting hand.</summary>
    [Theory]
    [InlineData("Right-hand", new[] { 1, 2, 3 })]
    [InlineData("Left-hand", new[] { 4, 5, 6 })]
    public void Catch_on_the_leg_side_is_described_there(string battingStyle, int[] sectorsOfLegSide)
    {
        var catches = SimulateCatches(battingStyle, sectorsOfLegSide);

        Assert.DoesNotContain(catches, NamesPositionOnOffSide);
        // not every line says where the ball was caught
        Assert.True(catches.Count(NamesPositionOnLegSide) > 10);
    }

    /// <summary>The off side is the one in front of the batsman, so it depends on his batting hand.</summary>
    [Theory]
    [InlineData("Right-hand", new[] { 4, 5, 6 })]
    [InlineData("Left-hand", new[] { 1, 2, 3 })]
    public void Catch_on_the_off_side_is_described_there(string battingStyle, int[] sectorsOfOffSide)
    {
        var catches = SimulateCatches(battingStyle, sectorsOfOffSide);

        Assert.DoesNotContain(catches, NamesPositionOnLegSide);
        // not every line says where the ball was caught
        Assert.True(catches.Count(NamesPositionOnOffSide) > 10);
    }

    /// <summary>All catches in these sectors from many matches between players with the same batting style.</summary>
    static List<MatchEvent> SimulateCatches(string battingStyle, int[] sectors) =>
        [
            .. SimulateMatches(60, battingStyle)
                .SelectMany(GetBalls)
                .Where(ball => ball.ModeOfDismissal == Dismissal.Caught && sectors.Contains(ball.FieldSegment)),
        ];

    static bool NamesPositionOnLegSide(MatchEvent ball) => CommentaryEngineTests.LegSide.IsMatch(ball.Commentary);

    static bool NamesPositionOnOffSide(MatchEvent ball) => CommentaryEngineTests.OffSide.IsMatch(ball.Commentary);
}
