using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

/// <summary>
/// Tests matches in which the manager aims every ball: at a sector of the field when batting, and at a cell of the
/// pitch when bowling.
/// </summary>
public class AimedMatchFlowTests
{
    static readonly string batting = DescribeInnings(" BATSMAN_FIELD_SEGMENT_SELECTION");
    static readonly string bowling = DescribeInnings("");

    /// <summary>The order of the events in an innings, as a regular expression.</summary>
    /// <param name="shot">The question to the manager before each ball.</param>
    static string DescribeInnings(string shot) =>
        $"pre_innings BOWLER_SELECTION new_bowler OPENERS_SELECTION new_batsman new_batsman{shot} pre_over"
        + $"( runs{shot}| out NEXT_BATSMAN_SELECTION new_batsman{shot}"
        + $"|( runs| out NEXT_BATSMAN_SELECTION new_batsman) post_over BOWLER_SELECTION new_bowler{shot} pre_over)*( runs| out)";

    static readonly Regex eventOrder = new(
        $"^PLAYING_11_SELECTION TOSS_SELECTION TOSS_COIN_FLIP_ANIMATION INNING_SELECTION ({batting} {bowling}|{bowling} {batting}) MATCH_END$"
    );

    static Match CreateMatch()
    {
        var match = TestMatch.CreateFiveOverMatch();
        match.Type = Match.Aimed;
        match.PlayersPerSide = 11;
        // player 104 isn't first in the opponent's line-up, but opens as its best batsman
        match.AwayTeamPlayers[3].BattingStars = 12;
        return match;
    }

    /// <summary>Plays matches in which the manager answers every question randomly or not at all.</summary>
    static IEnumerable<Match> PlayMatches(bool answersRandomly)
    {
        for (ulong seed = 0; seed < 200; seed++)
        {
            var match = CreateMatch();
            var answerDice = new Dice(seed);
            new AimedMatchFlow(match, TestCaptain.CreateContext(seed)).Play(question =>
                answersRandomly ? TestCaptain.RandomAnswer(question, match, answerDice) : null
            );
            yield return match;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Aimed_matches_follow_the_event_order_and_add_up(bool answersRandomly) =>
        Assert.All(PlayMatches(answersRandomly), match =>
        {
            Assert.Matches(eventOrder, match.ListEventTypes());
            Scorecards.Check(match);
        });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Managers_see_who_faces_the_first_ball_when_they_choose_a_bowler(bool answersRandomly) =>
        Assert.All(PlayMatches(answersRandomly), match =>
        {
            var questionsAndBalls = match.Events.FindAll(step => step.IsBall() || IsManagersChoiceOfBowler(step));
            var questions = questionsAndBalls.Index().Where(step => !step.Item.IsBall()).ToList();
            Assert.NotEmpty(questions);
            Assert.All(questions, question =>
            {
                var firstBall = questionsAndBalls[question.Index + 1];
                Assert.Equal(firstBall.BatsmanId, question.Item.BatsmanId);
            });

            bool IsManagersChoiceOfBowler(MatchEvent step) =>
                step.EventType == EventKind.ChooseBowler && !match.InningsOf(step).IsHomeTeam;
        });

    [Fact]
    public void Batsmen_hit_into_the_chosen_sector_and_take_the_chosen_powerplay()
    {
        const int Sector = 4;
        var match = CreateMatch();

        new AimedMatchFlow(match, TestCaptain.CreateContext(5)).Play(question =>
            question.EventType == "BATSMAN_FIELD_SEGMENT_SELECTION"
                ? new()
                {
                    IntValues = { ["selcted_sector_id"] = Sector },
                    BoolValues = { ["has_selected_powerplay"] = true },
                }
                : null
        );

        var innings = match.HomeInnings();
        var balls = match.Events.FindAll(step => step.IsBall() && step.InningsNumber == innings.Number);
        Assert.NotEmpty(balls);
        Assert.All(balls, ball => Assert.Equal(Sector, ball.FieldSegment));
        Assert.Equal("0", innings.FirstPowerplayOver);
    }

    [Fact]
    public void Chosen_bowler_has_the_chosen_field_and_pitch_cells()
    {
        const int Bowler = 7;
        List<int> cells = [8, 7, 6, 5, 4, 3];
        var match = CreateMatch();

        new AimedMatchFlow(match, TestCaptain.CreateContext(5)).Play(question =>
            question.EventType == "BOWLER_SELECTION"
                ? new()
                {
                    // player 3 stands at position 26, and player 5 at position 1
                    IntValues =
                    {
                        ["selected_player_id"] = Bowler,
                        ["26"] = 3,
                        ["1"] = 5,
                    },
                    IntListValues = { ["selected_pitch_grid_list"] = cells },
                }
                : null
        );

        var innings = match.AwayInnings();
        var bowler = innings.BowlingScoreCard.Single(record => record.PlayerId == Bowler);
        Assert.Equal(cells, bowler.AimedCells);
        Assert.Equal(new() { [3] = 26, [5] = 1 }, bowler.FieldPositions);
    }

    [Fact]
    public void Chosen_field_stays_for_every_over_except_in_a_powerplay()
    {
        const int Matches = 50;
        const int LastPositionInCircle = 12;
        int[] chosenPositions = [1, 2, 3, 13, 14, 15, 16, 17, 18];
        int powerplayOvers = 0;
        for (ulong seed = 0; seed < Matches; seed++)
        {
            var match = CreateMatch();
            new AimedMatchFlow(match, TestCaptain.CreateContext(seed)).Play(step =>
            {
                var innings = match.GetCurrentInnings();
                if (innings.IsHomeTeam)
                    return null;
                if (step.EventType == "new_bowler")
                    CheckField(match, step.BowlerId);
                bool isFirstOver = innings.TotalBalls == 0;
                return step.EventType == "BOWLER_SELECTION" && isFirstOver ? ChooseField(match) : null;
            });
        }
        // one in each match
        Assert.Equal(Matches, powerplayOvers);

        // the first two players are the wicket-keeper and the bowler
        NamedValues ChooseField(Match match) =>
            new OverPlan(match.SelectedPlayerIds[2], [0, 0, 0, 0, 0, 0])
            {
                Field = match.SelectedPlayerIds.Skip(2).Zip(chosenPositions).ToDictionary(),
            }.ToAnswer();

        void CheckField(Match match, int bowlerId)
        {
            var positionsOfPlayers = match.GetFielderPositions();
            Assert.Equal(9, positionsOfPlayers.Count);
            Assert.DoesNotContain(bowlerId, positionsOfPlayers.Keys);
            if (match.GetCurrentInnings().IsPowerplay)
            {
                powerplayOvers++;
                Assert.Equal(2, positionsOfPlayers.Values.Count(position => position > LastPositionInCircle));
            }
            else
                Assert.Equal(chosenPositions, positionsOfPlayers.Values.Order());
        }
    }
}
