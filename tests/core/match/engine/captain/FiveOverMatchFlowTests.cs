using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

/// <summary>Tests five-over matches in which the manager chooses players and tactics before each over.</summary>
public class FiveOverMatchFlowTests
{
    const string Toss = "TOSS_SELECTION TOSS_COIN_FLIP_ANIMATION INNING_SELECTION ";
    const string Runs = " runs( fifty| century)?";
    const string Out = " out( wicket_haul)?";

    static readonly string batting = DescribeInnings(
        "OPPONENT_BOWLER_SELECTION",
        "OPENERS_SELECTION",
        "NEXT_BATSMAN_SELECTION",
        afterWicket: " SELECT_AGGRESSION"
    );
    static readonly string bowling = DescribeInnings(
        "BOWLER_SELECTION",
        "OPPONENT_BATSMAN_SELECTION",
        "OPPONENT_BATSMAN_SELECTION",
        afterWicket: ""
    );

    /// <summary>The order of the events in an innings, as a regular expression.</summary>
    static string DescribeInnings(string bowler, string openers, string batsman, string afterWicket) =>
        $"pre_innings {bowler} new_bowler {openers} new_batsman new_batsman SELECT_AGGRESSION pre_over"
        + $"({Runs}|{Out} {batsman} new_batsman{afterWicket}"
        + $"| post_over {bowler} new_bowler SELECT_AGGRESSION pre_over"
        + $"|{Out} post_over {bowler} new_bowler {batsman} new_batsman SELECT_AGGRESSION pre_over)*({Out})?";

    static readonly Regex eventOrder = new($"^{Toss}({batting} {bowling}|{bowling} {batting}) MATCH_END$");

    /// <summary>Enough matches for the manager to be no beginner, to whom other rules apply.</summary>
    const int ManyMatches = 5;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Five_over_matches_follow_the_event_order_and_add_up(bool answersRandomly)
    {
        for (ulong seed = 0; seed < 300; seed++)
        {
            var match = TestMatch.CreateFiveOverMatch();
            match.HasElixir = seed % 2 == 0;
            int matchesPlayed = (int)seed % 5;
            var answerDice = new Dice(seed);

            new FiveOverMatchFlow(match, matchesPlayed, TestCaptain.CreateContext(seed)).Play(question =>
                answersRandomly ? TestCaptain.RandomAnswer(question, match, answerDice) : null
            );

            Assert.Matches(eventOrder, match.ListEventTypes());
            Scorecards.Check(match);

            // each side takes its powerplay in the last over at the latest, unless there is none
            bool haveBothTakenPowerplay = match.FirstInnings.HasTakenPowerplay && match.SecondInnings.HasTakenPowerplay;
            const int BallsBeforeLastOver = 4 * Match.BallsPerOver;
            bool hasShortInnings =
                match.FirstInnings.TotalBalls <= BallsBeforeLastOver
                || match.SecondInnings.TotalBalls <= BallsBeforeLastOver;
            Assert.True(haveBothTakenPowerplay || hasShortInnings);
        }
    }

    [Fact]
    public void Only_the_pending_event_can_be_answered_and_only_once()
    {
        const ulong Seed = 8;
        var answeredOnce = TestMatch.CreateFiveOverMatch();
        new FiveOverMatchFlow(answeredOnce, ManyMatches, TestCaptain.CreateContext(Seed)).Play();

        var answeredTooOften = TestMatch.CreateFiveOverMatch();
        var flow = new FiveOverMatchFlow(answeredTooOften, ManyMatches, TestCaptain.CreateContext(Seed));
        flow.Play(pendingEvent =>
        {
            for (int offset = -2; offset <= 2; offset++)
                flow.Answer(pendingEvent.Id + offset, null);
            return null;
        });

        Assert.Equal(answeredOnce.ListEventTypes(), answeredTooOften.ListEventTypes());
        Assert.Equal(answeredOnce.ListBallResults(), answeredTooOften.ListBallResults());
    }

    /// <summary>Plays matches, and returns the result of the toss in each of them.</summary>
    static IEnumerable<(bool IsCalledByManager, bool IsWonByManager)> TossCoins(int matchesPlayed)
    {
        for (ulong seed = 0; seed < 40; seed++)
        {
            var match = TestMatch.CreateFiveOverMatch();
            new FiveOverMatchFlow(match, matchesPlayed, TestCaptain.CreateContext(seed)).Play();
            var result = match.Events.Single(step => step.EventType == EventKind.CoinFlip).DefaultChoice;
            yield return (
                result.GetInt("toss_called_by_team_id", -1) == match.HomeTeamId,
                result.GetBool("has_user_won_the_toss", false)
            );
        }
    }

    [Fact]
    public void New_managers_always_call_and_win_the_toss() => Assert.All(TossCoins(matchesPlayed: 1), toss =>
        {
            Assert.True(toss.IsCalledByManager);
            Assert.True(toss.IsWonByManager);
        });

    [Fact]
    public void Either_side_may_call_the_toss_from_the_third_match_on()
    {
        var tosses = TossCoins(matchesPlayed: 2).ToList();
        Assert.Contains(tosses, toss => toss.IsCalledByManager);
        Assert.Contains(tosses, toss => !toss.IsCalledByManager);
    }

    [Fact]
    public void A_side_of_three_players_is_all_out_after_two_wickets()
    {
        const int Players = 3;
        var wickets = new List<int>();
        for (ulong seed = 0; seed < 50; seed++)
        {
            var match = TestMatch.CreateFiveOverMatch();
            match.HomeTeamPlayers.RemoveRange(Players, match.HomeTeamPlayers.Count - Players);
            new FiveOverMatchFlow(match, ManyMatches, TestCaptain.CreateContext(seed)).Play(question =>
                question.EventType == "SELECT_AGGRESSION"
                    ? new()
                    {
                        FloatValues =
                        {
                            ["batsman_1_aggression"] = Aggression.UltraAggressive,
                            ["batsman_2_aggression"] = Aggression.UltraAggressive,
                        },
                    }
                    : null
            );
            var innings = match.HomeInnings();
            wickets.Add(innings.TotalWickets);
        }
        Assert.Equal(2, wickets.Max());
    }

    [Fact]
    public void Managers_choice_of_players_and_powerplay_is_applied()
    {
        const int FirstOpener = 5;
        const int SecondOpener = 3;
        const int Bowler = 6;
        var match = TestMatch.CreateFiveOverMatch();

        new FiveOverMatchFlow(match, 0, TestCaptain.CreateContext(1)).Play(question =>
            question.EventType switch
            {
                "INNING_SELECTION" => NamedValues.CreateFromOneBool("is_user_batting_first", true),
                "OPENERS_SELECTION" => NamedValues.CreateFromOneIntList(
                    "selected_player_ids",
                    [FirstOpener, SecondOpener]
                ),
                "SELECT_AGGRESSION" when question.InningsNumber == 1 => new()
                {
                    FloatValues = { ["batsman_1_aggression"] = 4, ["batsman_2_aggression"] = 1 },
                    BoolValues = { ["has_taken_powerplay"] = true },
                },
                "BOWLER_SELECTION" => NamedValues.CreateFromOneIntList("selected_player_ids", [Bowler]),
                _ => null,
            }
        );

        var firstOver = match.Events.First(step => step.EventType == EventKind.OverStart);
        Assert.Equal(FirstOpener, firstOver.BatsmanId);
        Assert.True(firstOver.DefaultChoice.GetBool("has_taken_power_play", false));
        var secondOpener = match.FirstInnings.BattingScoreCard.Single(batsman => batsman.PlayerId == SecondOpener);
        Assert.Equal(2, secondOpener.BattingPosition);
        Assert.Equal(Bowler, match.SecondInnings.Overs[0].BowlerId);
    }

    [Fact]
    public void Over_summary_counts_only_the_runs_of_that_over()
    {
        var match = TestMatch.CreateFiveOverMatch();
        new FiveOverMatchFlow(match, ManyMatches, TestCaptain.CreateContext(4)).Play();

        int runsInOver = 0;
        int checkedOvers = 0;
        foreach (var step in match.Events)
        {
            if (step.EventType == EventKind.Runs)
                runsInOver += step.Runs;
            // the summary of an over with fewer runs has other words
            if (step.EventType == EventKind.OverEnd && runsInOver > 1)
            {
                Assert.StartsWith($"{runsInOver} runs", step.Commentary);
                checkedOvers++;
            }
            if (step.EventType is EventKind.OverEnd or EventKind.InningsStart)
                runsInOver = 0;
        }
        Assert.True(checkedOvers > 4);
    }
}
