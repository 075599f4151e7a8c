using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

public class FiveOverMatchFlowTests
{
    const string Toss = "TOSS_SELECTION TOSS_COIN_FLIP_ANIMATION INNING_SELECTION ";
    const string Runs = " runs( fifty| century)?";
    const string Out = " out( wicket_haul)?";

    static readonly string batting = Innings(
        "OPPONENT_BOWLER_SELECTION",
        "OPENERS_SELECTION",
        "NEXT_BATSMAN_SELECTION",
        afterWicket: " SELECT_AGGRESSION"
    );
    static readonly string bowling = Innings(
        "BOWLER_SELECTION",
        "OPPONENT_BATSMAN_SELECTION",
        "OPPONENT_BATSMAN_SELECTION",
        afterWicket: ""
    );

    static string Innings(string bowler, string openers, string batsman, string afterWicket) =>
        $"pre_innings {bowler} new_bowler {openers} new_batsman new_batsman SELECT_AGGRESSION pre_over"
        + $"({Runs}|{Out} {batsman} new_batsman{afterWicket}"
        + $"| post_over {bowler} new_bowler SELECT_AGGRESSION pre_over"
        + $"|{Out} post_over {bowler} new_bowler {batsman} new_batsman SELECT_AGGRESSION pre_over)*({Out})?";

    static readonly Regex eventOrder = new($"^{Toss}({batting} {bowling}|{bowling} {batting}) MATCH_END$");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Five_over_matches_follow_the_event_order_and_add_up(bool answersRandomly)
    {
        for (ulong seed = 0; seed < 300; seed++)
        {
            var match = TestMatch.Create(101, 102, 101, 102, 103);
            match.HasElixir = seed % 2 == 0;
            var answerDice = new Dice(seed);
            new FiveOverMatchFlow(match, (int)seed % 5, TestCaptain.CreateContext(seed)).Play(question =>
                answersRandomly ? TestCaptain.RandomAnswer(question, match, answerDice) : null
            );

            Assert.Matches(eventOrder, match.ListEventTypes());
            Scorecards.Check(match);
            Assert.True(
                match.FirstInnings.HasTakenPowerplay && match.SecondInnings.HasTakenPowerplay
                    || match.SecondInnings.TotalBalls <= 24
                    || match.FirstInnings.TotalBalls <= 24
            );
        }
    }

    [Fact]
    public void Only_the_pending_event_can_be_answered_and_only_once()
    {
        var calm = TestMatch.Create(101, 102, 101, 102, 103);
        var hectic = TestMatch.Create(101, 102, 101, 102, 103);
        new FiveOverMatchFlow(calm, 5, TestCaptain.CreateContext(8)).Play();

        var flow = new FiveOverMatchFlow(hectic, 5, TestCaptain.CreateContext(8));
        flow.Play(matchEvent =>
        {
            for (int ahead = -2; ahead <= 2; ahead++)
                flow.Answer(matchEvent.Id + ahead, null);
            return null;
        });

        Assert.Equal(calm.ListEventTypes(), hectic.ListEventTypes());
        Assert.Equal(calm.ListBallResults(), hectic.ListBallResults());
    }

    [Fact]
    public void New_managers_always_call_and_win_the_toss()
    {
        var callers = new HashSet<int>();
        for (ulong seed = 0; seed < 40; seed++)
        {
            foreach (int completed in new[] { 1, 2 })
            {
                var match = TestMatch.Create(101, 102, 101, 102, 103);
                new FiveOverMatchFlow(match, completed, TestCaptain.CreateContext(seed)).Play();
                var coin = match.Events[1].DefaultChoice;
                int caller = coin.GetInt("toss_called_by_team_id", -1);
                if (completed == 2)
                    callers.Add(caller);
                else
                    Assert.Equal((match.HomeTeamId, true), (caller, coin.GetBool("has_user_won_the_toss", false)));
            }
        }
        Assert.Equal(2, callers.Count);
    }

    [Fact]
    public void A_side_of_three_players_is_all_out_after_two_wickets()
    {
        for (ulong seed = 0; seed < 50; seed++)
        {
            var match = TestMatch.Create(101, 102, 101, 102, 103);
            match.HomeTeamPlayers.RemoveRange(3, 8);
            new FiveOverMatchFlow(match, 5, TestCaptain.CreateContext(seed)).Play(question =>
                question.EventType == "SELECT_AGGRESSION"
                    ? new() { FloatValues = { ["batsman_1_aggression"] = 4, ["batsman_2_aggression"] = 4 } }
                    : null
            );
            var innings = match.FirstInnings.IsHomeTeam ? match.FirstInnings : match.SecondInnings;
            Assert.InRange(innings.TotalWickets, 0, 2);
        }
    }

    [Fact]
    public void Managers_choice_of_players_and_powerplay_is_applied()
    {
        var match = TestMatch.Create(101, 102, 101, 102, 103);
        new FiveOverMatchFlow(match, 0, TestCaptain.CreateContext(1)).Play(question =>
            question.EventType switch
            {
                "INNING_SELECTION" => NamedValues.CreateFromOneBool("is_user_batting_first", true),
                "OPENERS_SELECTION" => NamedValues.CreateFromOneIntList("selected_player_ids", [5, 3]),
                "SELECT_AGGRESSION" when question.InningsNumber == 1 => new()
                {
                    FloatValues = { ["batsman_1_aggression"] = 4, ["batsman_2_aggression"] = 1 },
                    BoolValues = { ["has_taken_powerplay"] = true },
                },
                "BOWLER_SELECTION" => NamedValues.CreateFromOneIntList("selected_player_ids", [6]),
                _ => null,
            }
        );

        var start = match.Events.First(matchEvent => matchEvent.EventType == "pre_over");
        Assert.Equal((5, true), (start.BatsmanId, start.DefaultChoice.GetBool("has_taken_power_play", false)));
        Assert.Equal(2, match.FirstInnings.BattingScoreCard.Single(batsman => batsman.PlayerId == 3).BattingPosition);
        Assert.Equal(6, match.SecondInnings.Overs[0].BowlerId);
    }

    [Fact]
    public void Over_summary_counts_only_the_runs_of_that_over()
    {
        var match = TestMatch.Create(101, 102, 101, 102, 103);
        new FiveOverMatchFlow(match, 5, TestCaptain.CreateContext(4)).Play();

        int runs = 0;
        int overs = 0;
        foreach (var matchEvent in match.Events)
        {
            if (matchEvent.EventType == "runs")
                runs += matchEvent.Runs;
            if (matchEvent.EventType is not ("post_over" or "pre_innings"))
                continue;
            if (matchEvent.EventType == "post_over" && runs > 1 && ++overs > 0)
                Assert.StartsWith($"{runs} runs", matchEvent.Commentary);
            runs = 0;
        }
        Assert.True(overs > 4);
    }
}
