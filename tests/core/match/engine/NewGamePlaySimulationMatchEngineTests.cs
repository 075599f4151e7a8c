/*
 * Checks how the engine decides a ball from the stars of batsman and bowler and from dice. Duel
 * builds a match with one of each, whose strengths are known. LoadedDice then supplies chosen
 * draws, so that each threshold can be tested from both sides. The remaining tests look at the
 * stars the engine stores and at a chase with level scores.
 */
namespace Vantrel.Core.Tests;

public class NewGamePlaySimulationMatchEngineTests
{
    const int Wicket = BallOutcome.Wicket;

    /// <summary>Five stars against seam meet four and a half, in the middle of the pitch: 8 to 4.</summary>
    static (Match match, MatchBattingRecord batsman, MatchBowlingRecord bowler) Duel()
    {
        // The bowler is fast, so the 5.9 against seam counts and not the 1 against spin. Fractions
        // are dropped: 5.9 counts as 5, and the bowler's 4.5 as 4.
        var batsman = new MatchBattingRecord
        {
            player_id = 1, currently_batting = true, is_on_strike = true,
            batting_vs_seam_stars = 5.9f, batting_vs_spin_stars = 1, form_boost = 7, fitness_boost = -7,
        };
        var bowler = new MatchBowlingRecord
        {
            player_id = 101, currently_bowling = true, ball_power = 4.5f, bowling_style_full_name = "Right-arm fast",
            batsman_selected_sectors_list = [3, 1], selected_pitch_positions_list = [4, 4, 4, 4, 4, 4],
        };
        var innings = new MatchInning { number = 1, started = true, batting_score_card = [batsman], bowling_score_card = [bowler] };
        return (new Match { first_innings = innings, max_number_of_wickets = 10 }, batsman, bowler);
    }

    // 4 stars ahead: a wicket below 4, a boundary below 22; fielders stop below 30
    [Theory]
    [InlineData(Wicket, 3)]
    [InlineData(6, 4, 21, 70)]
    [InlineData(4, 4, 21, 69, 30, 30)]
    [InlineData(0, 4, 21, 0, 29, 29)]
    [InlineData(1, 4, 21, 0, 29, 30)]
    [InlineData(1, 4, 21, 0, 30, 29, 19)]
    [InlineData(2, 4, 21, 0, 30, 29, 79)]
    [InlineData(3, 4, 21, 0, 30, 29, 80)]
    [InlineData(0, 4, 22, 39)]
    [InlineData(1, 4, 22, 40, 30)]
    [InlineData(0, 4, 22, 40, 29)]
    [InlineData(2, 4, 22, 80, 30, 30)]
    [InlineData(1, 4, 22, 80, 30, 29)]
    public void Stars_then_fielders_decide(int outcome, params int[] draws)
    {
        // For 4, 21, 69, 30, 30: 4 is no wicket, 21 goes for the boundary, 69 is short of the 70
        // for a six, and both fielders miss, which makes four. For 4, 22, 80, 30, 29: there is no
        // boundary, 80 tries for two, and the second fielder saves one of them.
        var dice = new LoadedDice(draws);
        Assert.Equal(outcome, new NewGamePlaySimulationMatchEngine(dice).getEventOutCome(Duel().match));
        // Draws left over would mean that the engine reached the outcome by a shorter way than the
        // case describes.
        Assert.True(dice.AreUsedUp);
    }

    [Fact]
    public void Boosts_count_in_part_and_a_bowler_keeps_his_stars()
    {
        var (match, batsman, bowler) = Duel();
        var engine = new NewGamePlaySimulationMatchEngine(new Dice(1));
        // Several balls show that the bat power is worked out anew each time; boosts that piled up
        // would take it beyond 8.
        for (int ball = 0; ball < 3; ball++) engine.getEventOutCome(match);
        Assert.Equal((8, 4.5f), (batsman.bat_power, bowler.ball_power));

        batsman.form_boost = 27;
        match.first_innings.powerplay_start = true;
        engine.getEventOutCome(match);
        // A form boost of 27 and the powerplay together add just two stars.
        Assert.Equal(10, batsman.bat_power);
    }

    [Fact]
    public void A_chase_never_ends_level()
    {
        var (match, _, _) = Duel();
        // The prepared innings holds both players, so it has to become the second one before a new
        // first innings takes its place.
        match.second_innings = match.first_innings;
        match.second_innings.number = 2;
        match.second_innings.total_runs = 40;
        match.second_innings.total_wickets = 9;
        match.first_innings = new() { number = 1, total_runs = 40 };
        // A draw of 1 would be the tenth wicket at 40 all, and so a tie. The engine turns it into
        // a single that wins the match.
        Assert.Equal(1, new NewGamePlaySimulationMatchEngine(new LoadedDice(1)).getEventOutCome(match));
    }
}
