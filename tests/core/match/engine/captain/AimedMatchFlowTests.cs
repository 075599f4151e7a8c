using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

public class AimedMatchFlowTests
{
    static readonly string batting = Innings(" BATSMAN_FIELD_SEGMENT_SELECTION");
    static readonly string bowling = Innings("");

    static string Innings(string sector) =>
        $"pre_innings BOWLER_SELECTION new_bowler OPENERS_SELECTION new_batsman new_batsman{sector} pre_over"
        + $"( runs{sector}| out NEXT_BATSMAN_SELECTION new_batsman{sector}"
        + $"|( runs| out NEXT_BATSMAN_SELECTION new_batsman) post_over BOWLER_SELECTION new_bowler{sector} pre_over)*( runs| out)";

    static readonly Regex eventOrder = new(
        $"^PLAYING_11_SELECTION TOSS_SELECTION TOSS_COIN_FLIP_ANIMATION INNING_SELECTION ({batting} {bowling}|{bowling} {batting}) MATCH_END$"
    );

    static Match Create()
    {
        var match = TestMatch.Create(101, 102, 101, 102, 103);
        match.Type = Match.Aimed;
        match.PlayersPerSide = 11;
        // player 104 isn't first in the opponent's line-up, but opens as its best batsman
        match.AwayTeamPlayers[3].BattingStars = 12;
        return match;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Aimed_matches_follow_the_event_order_and_add_up(bool answersRandomly)
    {
        for (ulong seed = 0; seed < 200; seed++)
        {
            var match = Create();
            var answerDice = new Dice(seed);
            new AimedMatchFlow(match, TestCaptain.CreateContext(seed)).Play(question =>
                answersRandomly ? TestCaptain.RandomAnswer(question, match, answerDice) : null
            );

            Assert.Matches(eventOrder, match.ListEventTypes());
            Scorecards.Check(match);
            // the event that asks for a bowler already names the batsman who faces his first ball
            var steps = match.Events.FindAll(step =>
                step.IsBall() || step.EventType == EventKind.ChooseBowler && !match.InningsOf(step).IsHomeTeam
            );
            Assert.All(steps.Zip(steps.Skip(1)).Where(pair => !pair.First.IsBall()), pair =>
                Assert.Equal(pair.First.BatsmanId, pair.Second.BatsmanId)
            );
        }
    }

    [Fact]
    public void Managers_aim_field_and_powerplay_are_applied()
    {
        var match = Create();
        new AimedMatchFlow(match, TestCaptain.CreateContext(5)).Play(question =>
            question.EventType switch
            {
                "BATSMAN_FIELD_SEGMENT_SELECTION" => new()
                {
                    IntValues = { ["selcted_sector_id"] = 4 },
                    BoolValues = { ["has_selected_powerplay"] = question.BatsmanId > 0 },
                },
                "BOWLER_SELECTION" => new()
                {
                    IntValues =
                    {
                        ["selected_player_id"] = 7,
                        ["26"] = 3,
                        ["1"] = 5,
                    },
                    IntListValues = { ["selected_pitch_grid_list"] = [8, 7, 6, 5, 4, 3] },
                },
                _ => null,
            }
        );

        var (batting, bowling) = match.FirstInnings.IsHomeTeam
            ? (match.FirstInnings, match.SecondInnings)
            : (match.SecondInnings, match.FirstInnings);
        var balls = match.Events.Where(ball =>
            ball.InningsNumber == batting.Number && ball.EventType is "runs" or "out"
        );
        Assert.All(balls.Where(ball => ball.InningsNumber == batting.Number), ball =>
            Assert.Equal(4, ball.FieldSegment)
        );
        Assert.Equal("0", batting.FirstPowerplayOver);

        var bowler = bowling.BowlingScoreCard.Single(record => record.PlayerId == 7);
        Assert.Equal([8, 7, 6, 5, 4, 3], bowler.AimedCells);
        Assert.Equal(new() { [3] = 26, [5] = 1 }, bowler.FieldPositions);
    }

    [Fact]
    public void Chosen_field_stays_for_every_over_except_in_a_powerplay()
    {
        int powerplays = 0;
        for (ulong seed = 0; seed < 50; seed++)
        {
            var match = Create();
            int[] wanted = [13, 14, 15, 16, 17, 18, 1, 2, 3];
            new AimedMatchFlow(match, TestCaptain.CreateContext(seed)).Play(step =>
            {
                var innings = match.GetCurrentInnings();
                if (innings.IsHomeTeam)
                    return null;
                if (step.EventType == "new_bowler")
                {
                    var field = match.GetFielderPositions();
                    Assert.Equal(9, field.Count);
                    Assert.DoesNotContain(step.BowlerId, field.Keys);
                    if (!innings.IsPowerplay)
                        Assert.Equal(wanted, field.Values.Order().OrderBy(position => position <= 12));
                    else
                        Assert.Equal(2, field.Values.Count(position => position > 12));
                    powerplays += innings.IsPowerplay ? 1 : 0;
                }
                return step.EventType == "BOWLER_SELECTION" && innings.TotalBalls == 0
                    ? new OverPlan(match.SelectedPlayerIds[2], [0, 0, 0, 0, 0, 0])
                    {
                        Field = match.SelectedPlayerIds.Skip(2).Zip(wanted).ToDictionary(),
                    }.ToAnswer()
                    : null;
            });
        }
        Assert.Equal(50, powerplays);
    }
}
