/*
 * Checks the "+1 star" boost: whom it strengthens, how it halts the match, and whether it survives
 * a restart. The constructor brings each test to the point where the home side bats and the elixir
 * level is above zero, so that the boost can be tapped. `Start` can run again within a test, and
 * replaces `play` with a new game on the same preferences.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ElixirTests
{
    /// <summary>
    /// Outlives each `play`, so a second `Start` finds what the first game stored.
    /// </summary>
    readonly MemoryPreferences preferences = new();
    Play play = null!;

    public ElixirTests()
    {
        Start();
        play.Tap("Heads");
        play.Tap("Bat");
        play.Until(() => Innings.elixer_level > 0, 120);
    }

    /// <summary>Opens the match, or goes on with it.</summary>
    void Start()
    {
        var game = Games.New("http://127.0.0.1:9/", preferences);
        var page = SampleMatch.Page();
        page.match.show_elixir_in_f5 = true;
        play = new(game);
        play.Screen.Guarded(() => game.loadMatchScene(new()
        {
            int_vals = { ["id"] = page.match.id }, string_vals = { ["match_data"] = page.encodeToJSON(), ["match_simulation_type"] = "LocalCaptMode" },
        }));
        play.Until(() => Client.UnderWay);
        // Set only once the match is under way, on the client of the current `play`.
        Client.speed.match_speed = 2;
    }

    MatchClient Client => play.Match();
    MatchInning Innings => Client.match.getCurrentInnings();

    [Fact]
    public void It_makes_the_batsman_on_strike_stronger_for_the_rest_of_his_innings()
    {
        var striker = Client.match.getOnstrikeBatsmanBattingRecord()!;
        var (before, charges) = (striker.bat_power, Innings.elixer_count);
        play.Tap("+1 star");
        play.Until(() => Innings.elixer_level == 0);
        var stronger = Client.match.getCurrentlyBattingPlayersMatchBattingRecords().Single(record => record.elixer_boost == 1);
        float stars = stronger.bat_power;
        // The strike may have changed before the boost arrived, so the old power is only compared
        // if the same batsman got it.
        if (stronger == striker) Assert.Equal(before + 1, stars);
        play.See($"{stars:0.#}");
        play.DontSee("+1 star");

        int balls = Innings.total_balls;
        play.Until(() => Innings.total_balls > balls + 1, 60);
        // Power may drop by up to half a star: a batsman boosted from 6 to 7 must still have 6.5.
        // One who is out is not checked.
        Assert.True(!stronger.currently_batting || stronger.bat_power >= stars - .5f, "The stars are gone after a ball");
    }

    [Fact]
    public void The_match_stands_still_while_stars_fly_and_goes_on_as_fast_as_before()
    {
        Client.speed.match_speed = 2;
        play.Tap("+1 star");
        // The speed is 2 beforehand, so waiting for 2 alone could succeed before the match has
        // stopped.
        play.Until(() => play.Screen.Time.Scale == 0);
        play.Until(() => play.Screen.Time.Scale == 2);
    }

    [Fact]
    public void A_match_that_was_cut_off_remembers_it()
    {
        play.Tap("+1 star");
        int balls = Innings.total_balls;
        play.Until(() => Innings.elixer_level == 0 && Innings.total_balls > balls + 1, 60);
        string before = Strength();
        Start();
        Assert.Equal(before, Strength());

        // Lists those who have batted as id and boost, such as "12+1 15+0".
        string Strength() => string.Join(' ', Innings.batting_score_card.Where(record => !record.yet_to_bat).Select(record => $"{record.player_id}+{record.elixer_boost}"));
    }
}
