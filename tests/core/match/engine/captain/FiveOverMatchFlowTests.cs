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

    /// <summary>Plays matches in which the manager answers every question randomly or not at all.</summary>
    static IEnumerable<Match> PlayMatches(bool answersRandomly)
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
            yield return match;
        }
    }

    /// <summary>Finished matches, which several tests read.</summary>
    static List<Match> PlayedMatches =>
        field ??= [.. PlayMatches(answersRandomly: false), .. PlayMatches(answersRandomly: true)];

    [Fact]
    public void Events_of_a_five_over_match_come_in_a_fixed_order() =>
        Assert.All(PlayedMatches, match => Assert.Matches(eventOrder, match.ListEventTypes()));

    [Fact]
    public void Scorecards_of_a_five_over_match_add_up() =>
        Assert.All(PlayedMatches, match => Scorecards.AssertAddUp(match));

    /// <summary>In a powerplay, most fielders must stay close to the batsmen. Each side has one.</summary>
    [Fact]
    public void Each_side_takes_its_powerplay_in_the_last_over_at_the_latest()
    {
        const int Overs = 5;
        const int BallsBeforeLastOver = (Overs - 1) * Match.BallsPerOver;

        var inningsWithLastOver = PlayedMatches
            .SelectMany(match => new[] { match.FirstInnings, match.SecondInnings })
            .Where(innings => innings.TotalBalls > BallsBeforeLastOver)
            .ToList();

        Assert.NotEmpty(inningsWithLastOver);
        Assert.All(inningsWithLastOver, innings => Assert.True(innings.HasTakenPowerplay));
    }

    /// <summary>A match with a fixed seed, so that it depends only on the manager's answers.</summary>
    static FiveOverMatchFlow CreateFlow() =>
        new(TestMatch.CreateFiveOverMatch(), ManyMatches, TestCaptain.CreateContext(seed: 8));

    static Match PlayWithDefaultAnswers()
    {
        var flow = CreateFlow();
        flow.Play();
        return flow.Match;
    }

    /// <summary>Leaves the decision to the players.</summary>
    static readonly NamedValues? defaultAnswer = null;

    /// <summary>Tells the batsmen to take no risks.</summary>
    static readonly NamedValues answerThatChangesTheMatch = Tactics.CreateBattingAnswer(Aggression.UltraDefensive);

    /// <summary>The game may send an answer too late, when the match has moved on.</summary>
    [Theory]
    [InlineData(-2), InlineData(-1), InlineData(1), InlineData(2)]
    public void Answer_to_another_event_than_the_pending_one_is_ignored(int distanceFromPendingEvent)
    {
        var usualMatch = PlayWithDefaultAnswers();

        var match = PlayAnsweringOtherEvents(distanceFromPendingEvent, answerThatChangesTheMatch);

        Assert.Equal(usualMatch.ListEventTypes(), match.ListEventTypes());
        Assert.Equal(usualMatch.ListBallResults(), match.ListBallResults());
    }

    /// <summary>
    /// Plays a match with default answers. Before each of them, another answer is sent to an earlier or later event.
    /// </summary>
    static Match PlayAnsweringOtherEvents(int distanceFromPendingEvent, NamedValues answer)
    {
        var flow = CreateFlow();
        flow.Play(pendingEvent =>
        {
            flow.Answer(pendingEvent.Id + distanceFromPendingEvent, answer);
            return defaultAnswer;
        });
        return flow.Match;
    }

    /// <summary>The game may send an answer twice.</summary>
    [Fact]
    public void Second_answer_to_the_same_event_is_ignored()
    {
        var usualMatch = PlayWithDefaultAnswers();

        var match = PlayAnsweringTwice(first: defaultAnswer, second: answerThatChangesTheMatch);

        Assert.Equal(usualMatch.ListEventTypes(), match.ListEventTypes());
        Assert.Equal(usualMatch.ListBallResults(), match.ListBallResults());
    }

    static Match PlayAnsweringTwice(NamedValues? first, NamedValues? second)
    {
        var flow = CreateFlow();
        flow.Play(pendingEvent =>
        {
            flow.Answer(pendingEvent.Id, first);
            return second;
        });
        return flow.Match;
    }

    /// <summary>The tosses of 40 matches, each for a manager who has played so many matches before.</summary>
    static List<TossResult> TossCoins(int matchesPlayed)
    {
        var tosses = new List<TossResult>();
        for (ulong seed = 0; seed < 40; seed++)
        {
            var match = TestMatch.CreateFiveOverMatch();
            new FiveOverMatchFlow(match, matchesPlayed, TestCaptain.CreateContext(seed)).Play();
            var toss = match.Events.Single(step => step.EventType == EventKind.CoinFlip);
            tosses.Add(TossResult.Of(toss));
        }
        return tosses;
    }

    /// <summary>The winner of the toss decides who bats first. New managers always get this choice.</summary>
    [Theory]
    [InlineData(0), InlineData(1)]
    public void Managers_call_and_win_the_toss_in_their_first_two_matches(int matchesPlayed)
    {
        var tosses = TossCoins(matchesPlayed);

        Assert.All(tosses, toss =>
        {
            Assert.Equal(TestMatch.ManagersTeam, toss.CallerId);
            Assert.True(toss.HasCallerWon);
        });
    }

    /// <summary>Before a match, a coin is tossed, and one side calls heads or tails.</summary>
    [Fact]
    public void Either_side_may_call_the_toss_from_the_third_match_on()
    {
        var tosses = TossCoins(matchesPlayed: 2);

        var callers = tosses.Select(toss => toss.CallerId).Distinct();
        Assert.Equal([TestMatch.ManagersTeam, TestMatch.Opponent], callers.Order());
    }

    /// <summary>Batsmen always bat in pairs, so an innings ends when only one of them is left.</summary>
    [Fact]
    public void A_side_of_three_players_is_all_out_after_two_wickets()
    {
        var wicketsLost = new List<int>();
        for (ulong seed = 0; seed < 50; seed++)
        {
            var match = TestMatch.CreateFiveOverMatch();
            match.HomeTeamPlayers = match.HomeTeamPlayers[..3];
            PlayWithGreatRisks(match, seed);
            wicketsLost.Add(match.HomeInnings().TotalWickets);
        }

        Assert.Equal(2, wicketsLost.Max());
    }

    /// <summary>Plays a match in which many batsmen of the manager's side get out.</summary>
    static void PlayWithGreatRisks(Match match, ulong seed) =>
        new FiveOverMatchFlow(match, ManyMatches, TestCaptain.CreateContext(seed)).Play(question =>
            question.EventType == EventKind.ChooseAggression
                ? Tactics.CreateBattingAnswer(Aggression.UltraAggressive)
                : null
        );

    /// <summary>Plays a match in which the manager's side bats first.</summary>
    /// <param name="question">The type of event that the manager answers with <paramref name="answer"/>. All others get
    /// their default answers.</param>
    static Match PlayBattingFirst(string question, NamedValues answer)
    {
        var match = TestMatch.CreateFiveOverMatch();
        new FiveOverMatchFlow(match, ManyMatches, TestCaptain.CreateContext(1)).Play(step =>
            step.EventType == question ? answer
            : step.EventType == EventKind.ChooseInnings ? FirstToBat.CreateAnswer(isManagerFirst: true)
            : null
        );
        return match;
    }

    /// <summary>The openers are the two batsmen who begin an innings.</summary>
    [Fact]
    public void Openers_bat_in_the_order_in_which_the_manager_chose_them()
    {
        const int FirstOpener = 5;
        const int SecondOpener = 3;

        var match = PlayBattingFirst(EventKind.ChooseOpeners, PlayerChoice.CreateAnswer([FirstOpener, SecondOpener]));

        var firstBall = match.Events.First(step => step.IsBall());
        Assert.Equal(FirstOpener, firstBall.BatsmanId);
        var secondBatsman = match.FirstInnings.BattingScoreCard.Single(batsman => batsman.BattingPosition == 2);
        Assert.Equal(SecondOpener, secondBatsman.PlayerId);
    }

    /// <summary>In a powerplay, most fielders must stay close to the batsmen. The manager chooses when.</summary>
    [Fact]
    public void First_over_is_a_powerplay_if_the_manager_takes_it_then()
    {
        var match = PlayBattingFirst(
            EventKind.ChooseAggression,
            Tactics.CreateBattingAnswer(Aggression.Neutral, powerplay: true)
        );

        var firstOver = match.Events.First(step => step.EventType == EventKind.OverStart);
        Assert.True(OverStart.IsInPowerplay(firstOver));
    }

    [Fact]
    public void Bowler_chosen_by_the_manager_bowls_the_first_over()
    {
        const int Bowler = 6;

        var match = PlayBattingFirst(EventKind.ChooseBowler, PlayerChoice.CreateAnswer([Bowler]));

        // the manager's side bats in the first innings, and bowls in the second one
        Assert.Equal(Bowler, match.SecondInnings.Overs[0].BowlerId);
    }

    [Fact]
    public void Over_summary_counts_only_the_runs_of_that_over()
    {
        var match = PlayWithDefaultAnswers();

        // the summary says "single" for one run, and "maiden" for none
        var overs = ListOvers(match).FindAll(over => over.Runs > 1);

        Assert.True(overs.Count > 4); // of ten overs in a match
        Assert.All(overs, over => Assert.StartsWith($"{over.Runs} runs", over.Summary));
    }

    static List<(int Runs, string Summary)> ListOvers(Match match)
    {
        var overs = new List<(int, string)>();
        int runsInOver = 0;
        foreach (var step in match.Events)
            switch (step.EventType)
            {
                case EventKind.OverStart:
                    runsInOver = 0;
                    break;
                case EventKind.Runs:
                    runsInOver += step.Runs;
                    break;
                case EventKind.OverEnd:
                    overs.Add((runsInOver, step.Commentary));
                    break;
            }
        return overs;
    }
}
