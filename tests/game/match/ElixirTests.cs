using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ElixirTests
{
    readonly Play play;

    public ElixirTests()
    {
        var page = SampleMatch.Page();
        page.match.show_elixir_in_f5 = true;
        play = new(new SampleMatch(roulette: false) { Data = page });
        play.Tap("Heads");
        play.Tap("Bat");
        play.Until(() => Innings.elixer_level > 0, 120);
    }

    MatchClient Client => (MatchClient)play.Screen.FindDeep<MatchView>()!.Controller!;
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
        if (stronger == striker) Assert.Equal(before + 1, stars);
        play.See($"{stars:0.#}");
        play.DontSee("+1 star");

        int balls = Innings.total_balls;
        play.Until(() => Innings.total_balls > balls + 1, 60);
        Assert.True(!stronger.currently_batting || stronger.bat_power >= stars - .5f, "The stars are gone after a ball");
    }

    [Fact]
    public void The_match_stands_still_while_stars_fly_and_goes_on_as_fast_as_before()
    {
        Client.speed.match_speed = 2;
        play.Tap("+1 star");
        play.Until(() => play.Screen.Time.Scale == 0);
        play.Until(() => play.Screen.Time.Scale == 2);
    }
}
