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

    /// <summary>Finished matches, which several tests read.</summary>
    static List<Match> PlayedMatches =>
        field ??= [.. PlayMatches(answersRandomly: false), .. PlayMatches(answersRandomly: true)];

    [Fact]
    public void Events_of_an_aimed_match_come_in_a_fixed_order() =>
        Assert.All(PlayedMatches, match => Assert.Matches(eventOrder, match.ListEventTypes()));

    [Fact]
    public void Scorecards_of_an_aimed_match_add_up() =>
        Assert.All(PlayedMatches, match => Scorecards.AssertAddUp(match));

    /// <summary>The manager chooses a bowler for each over, and sees against whom he will bowl first.</summary>
    [Fact]
    public void Managers_see_who_faces_the_first_ball_when_they_choose_a_bowler()
    {
        var bowlerChoices = PlayedMatches.SelectMany(ListBowlerChoices).ToList();

        Assert.NotEmpty(bowlerChoices);
        Assert.All(bowlerChoices, choice => Assert.Equal(choice.BatsmanOfFirstBall, choice.ShownBatsman));
    }

    /// <summary>
    /// The batsman whom the manager sees before each over that the side bowls, and the one who faces its first ball.
    /// </summary>
    static IEnumerable<(int ShownBatsman, int BatsmanOfFirstBall)> ListBowlerChoices(Match match)
    {
        int inningsOfOpponent = match.AwayInnings().Number;
        var steps = match.Events.FindAll(step => step.InningsNumber == inningsOfOpponent);
        foreach (var (i, question) in steps.Index())
            if (question.EventType == EventKind.ChooseBowler)
                yield return (question.BatsmanId, steps.Skip(i).First(step => step.IsBall()).BatsmanId);
    }

    /// <summary>Plays a match.</summary>
    /// <param name="question">The type of event that the manager answers with <paramref name="answer"/>, whenever it
    /// comes. All others get their default answers.</param>
    static Match PlayMatch(string question, NamedValues answer)
    {
        var match = CreateMatch();
        new AimedMatchFlow(match, TestCaptain.CreateContext(5)).Play(step =>
            step.EventType == question ? answer : null
        );
        return match;
    }

    [Fact]
    public void Batsmen_hit_every_ball_into_the_sector_that_the_manager_chooses()
    {
        const int Sector = 4;

        var match = PlayMatch(EventKind.ChooseShot, new Shot(Sector, TakesPowerplay: false).ToAnswer());

        int inningsOfManager = match.HomeInnings().Number;
        var balls = match.Events.FindAll(step => step.IsBall() && step.InningsNumber == inningsOfManager);
        Assert.NotEmpty(balls);
        Assert.All(balls, ball => Assert.Equal(Sector, ball.FieldSegment));
    }

    /// <summary>Managers choose where their bowlers' balls bounce, so the commentary mustn't claim anything else.</summary>
    [Fact]
    public void Commentary_leaves_open_where_an_aimed_ball_was_bowled()
    {
        var balls = PlayedMatches.SelectMany(match => match.Events).Where(step => step.IsBall());

        Assert.All(balls, ball =>
            Assert.DoesNotMatch(
                "(?i)it short|short from|goes full|full from|yorker|bouncer|width|onto",
                ball.Commentary
            )
        );
    }

    /// <summary>In a powerplay, most fielders must stay close to the batsmen. The manager chooses when.</summary>
    [Fact]
    public void First_over_is_a_powerplay_if_the_manager_takes_it_with_the_first_shot()
    {
        var match = PlayMatch(EventKind.ChooseShot, new Shot(Sector: 0, TakesPowerplay: true).ToAnswer());

        int firstPowerplayOver = int.Parse(match.HomeInnings().FirstPowerplayOver);
        Assert.Equal(0, firstPowerplayOver); // counted from 0
    }

    /// <summary>An over has six balls. The pitch is divided into nine cells, from 0 to 8.</summary>
    [Fact]
    public void Bowler_aims_each_ball_at_the_cell_that_the_manager_chooses()
    {
        const int Bowler = 7;
        List<int> cells = [8, 7, 6, 5, 4, 3];

        var match = PlayMatch(EventKind.ChooseBowler, new OverPlan(Bowler, cells).ToAnswer());

        Assert.Equal(cells, FindBowler(match, Bowler).AimedCells);
    }

    /// <summary>The positions on the field are numbered from 1 to 26.</summary>
    [Fact]
    public void Fielders_take_the_positions_that_the_manager_chooses()
    {
        const int Bowler = 7;
        const int Fielder = 3;
        const int OtherFielder = 5;
        var field = new Dictionary<int, int> { [Fielder] = 26, [OtherFielder] = 1 };

        var match = PlayMatch(EventKind.ChooseBowler, ChooseField(Bowler, field));

        Assert.Equal(field, FindBowler(match, Bowler).FieldPositions);
    }

    /// <summary>The manager's answer before an over. All its balls are aimed at the same cell of the pitch.</summary>
    static NamedValues ChooseField(int bowler, Dictionary<int, int> field) =>
        new OverPlan(bowler, Cells: [0, 0, 0, 0, 0, 0]) { Field = field }.ToAnswer();

    static MatchBowlingRecord FindBowler(Match match, int id) =>
        match.AwayInnings().BowlingScoreCard.Single(record => record.PlayerId == id);

    const int LastPositionInCircle = 12;
    static readonly int[] sixFieldersOutsideCircle = [1, 2, 3, 13, 14, 15, 16, 17, 18];

    [Fact]
    public void Field_chosen_for_the_first_over_stays_in_later_overs()
    {
        var overs = PlayMatchesWithField(sixFieldersOutsideCircle);

        var usualOvers = overs.FindAll(over => !over.IsPowerplay);
        Assert.NotEmpty(usualOvers);
        Assert.All(usualOvers, over => Assert.Equal(sixFieldersOutsideCircle, over.Positions));
    }

    /// <summary>In a powerplay, only two of the nine fielders may stand outside a circle around the batsmen.</summary>
    [Fact]
    public void Fielders_move_into_the_circle_for_a_powerplay()
    {
        var overs = PlayMatchesWithField(sixFieldersOutsideCircle);

        var powerplays = overs.FindAll(over => over.IsPowerplay);
        Assert.Equal(MatchesWithField, powerplays.Count);
        Assert.All(powerplays, over =>
        {
            Assert.Equal(7, over.Positions.Count(position => position <= LastPositionInCircle));
            Assert.Equal(2, over.Positions.Count(position => position > LastPositionInCircle));
        });
    }

    const int MatchesWithField = 50;

    /// <summary>The overs that the manager's side bowls in 50 matches.</summary>
    static List<(bool IsPowerplay, int[] Positions)> PlayMatchesWithField(int[] positions) =>
        [.. Enumerable.Range(0, MatchesWithField).SelectMany(seed => PlayWithField(positions, (ulong)seed))];

    /// <summary>
    /// Plays a match in which the manager chooses the field for the first over that the side bowls. Returns the
    /// positions of the fielders in all its overs.
    /// </summary>
    static List<(bool IsPowerplay, int[] Positions)> PlayWithField(int[] positions, ulong seed)
    {
        var overs = new List<(bool, int[])>();
        var match = CreateMatch();
        new AimedMatchFlow(match, TestCaptain.CreateContext(seed)).Play(step =>
        {
            var innings = match.GetCurrentInnings();
            if (innings.IsHomeTeam)
                return null;
            if (step.EventType == EventKind.NewBowler)
            {
                var field = match.GetFielderPositions();
                Assert.DoesNotContain(step.BowlerId, field.Keys);
                overs.Add((innings.IsPowerplay, [.. field.Values.Order()]));
            }
            bool isFirstOver = innings.TotalBalls == 0;
            return step.EventType == EventKind.ChooseBowler && isFirstOver ? ChooseFieldForFirstOver() : null;
        });
        return overs;

        NamedValues ChooseFieldForFirstOver()
        {
            // the first two players are the wicket-keeper and the bowler
            int bowler = match.SelectedPlayerIds[2];
            var fielders = match.SelectedPlayerIds.Skip(2);
            return ChooseField(bowler, fielders.Zip(positions).ToDictionary());
        }
    }
}
