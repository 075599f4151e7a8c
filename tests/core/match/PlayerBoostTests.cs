/*
 * Checks what the boost popup shows for a batsman and a bowler, and the new ball's effect on seam
 * and spin. The constructor starts a first innings in which the manager's players bat and the
 * opponent's bowl. Tests then replace the match's events, because traits and team boosts are read
 * from the balls there.
 */
namespace Vantrel.Core.Tests;

public class PlayerBoostTests
{
    /// <summary>
    /// Six traits are more than the popup shows, so the tests can see the list cut to 3 for a
    /// batsman and 5 for a bowler.
    /// </summary>
    static readonly SkillSubDescription[] traits = [.. Enumerable.Range(1, 6).Select(i => new SkillSubDescription { property = $"Trait {i}", value = i })];

    readonly MatchViewPage page = new() { match = MatchFixture.Create(106, 105), home_team_match_boost = 3 };

    Match Match => page.match;

    /// <summary>
    /// xUnit creates a new instance for each test, so changes to the match do not reach the next
    /// one.
    /// </summary>
    public PlayerBoostTests()
    {
        Match.initializeFirstInnings(is_home_team_batting_first: true);
        Match.first_innings.started = true;
    }

    MatchEvent Ball(int batsman, int bowler, string type = "runs") => new()
    {
        event_type = type, inning = 1, batsman_id = batsman, bowler_id = bowler,
        player_characteristics = new() { batting = [.. traits], bowling = [.. traits] },
    };

    /// <summary>
    /// The short form gives seam 8 percent at the start, 6 after six balls and 0 after seven. The
    /// longer form still gives 3 after 29 balls and nothing after 30. Spin gets a negative value,
    /// and the case of the type does not matter.
    /// </summary>
    [Theory]
    [InlineData("Seam", true, 0, 8), InlineData("Seam", true, 6, 6), InlineData("Seam", true, 7, 0)]
    [InlineData("SPIN", true, 0, -4), InlineData("Spin", false, 18, -2), InlineData("Seam", false, 29, 3), InlineData("Seam", false, 30, 0)]
    public void The_new_ball_helps_seamers_for_some_overs(string type, bool is_f5, int balls, int percent) =>
        Assert.Equal(percent, new MatchInning { total_balls = balls }.getNewBallAdvantage(type, is_f5));

    [Fact]
    public void Traits_are_those_of_his_own_latest_ball_until_somebody_gets_out()
    {
        // The last ball belongs to batsman 2, so batsman 1 has to be found one ball further back.
        Match.events = [Ball(1, 106), Ball(2, 106)];
        var (batsman, bowler) = (new MatchBattingRecord { player_id = 1 }, new MatchBowlingRecord { player_id = 106 });
        Assert.Equal(["Trait 1", "Trait 2", "Trait 3"], PlayerBoostPopupDetails.OfBatsman(page, batsman).characteristics.Select(trait => trait.property));
        Assert.Equal(5, PlayerBoostPopupDetails.OfBowler(page, bowler).characteristics.Count);

        // Neither player takes part in this ball, yet its wicket empties the traits of both.
        Match.events.Add(Ball(2, 105, "out"));
        Assert.Empty(PlayerBoostPopupDetails.OfBatsman(page, batsman).characteristics);
        Assert.Empty(PlayerBoostPopupDetails.OfBowler(page, bowler).characteristics);
    }

    [Fact]
    public void Boosts_of_a_side_go_to_its_own_players()
    {
        Match.events = [Ball(1, 106), Ball(1, 106)];
        // The second ball carries no team boost. The batsman keeps his 5 from the first, while the
        // bowler's 4 is gone.
        Match.events[0].team_boost = new() { batting = new() { boost_percentage = 5 }, bowling = new() { boost_percentage = 4 } };
        var batsman = PlayerBoostPopupDetails.OfBatsman(page, new() { player_id = 1 });
        var bowler = PlayerBoostPopupDetails.OfBowler(page, new() { player_id = 106 });
        Assert.Equal((10, 0), (batsman.match_boost, bowler.match_boost));
        // the batsmen's holds until it is told otherwise
        Assert.Equal((5, 0), (batsman.team_boost_percentage, bowler.team_boost_percentage));
    }
}
