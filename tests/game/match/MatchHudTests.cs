/*
 * Runs a sample match on a screen and checks what the page says and which presses hold up play.
 * The test framework creates a new instance for each test, so each one gets its own match, already
 * under way when the constructor returns. The tests then tap buttons or texts, and judge the
 * outcome by the screen, the ball count or the clock.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>What is told around the ground, and what can be pressed there.</summary>
public class MatchHudTests
{
    readonly Play play = new(new SampleMatch(roulette: false));
    readonly MatchView view;

    public MatchHudTests()
    {
        view = play.Screen.FindDeep<MatchView>()!;
        play.Until(() => Innings.total_balls > 0, 120);
    }

    MatchClient Client => play.Match();
    /// <summary>
    /// Looked up again at each use, so a wait that polls it sees the current innings.
    /// </summary>
    MatchInning Innings => Client.match.getCurrentInnings();

    [Fact]
    public void Nothing_is_said_of_the_last_over_while_the_next_one_runs()
    {
        play.Until(() => Innings.total_balls == 6, 120);
        play.See("off this over");
        // Six balls complete the first over, whose summary may stay until the newest event is the
        // pre_over of the next.
        play.Until(() => Client.match.events[^1].event_type == "pre_over", 30);
        play.Until(() => play.Says("to bowl"));
        Assert.False(play.Says("off this over"));
        play.Until(() => Innings.total_balls == 7, 30);
        // Seven balls are one over of six and one ball more, hence over 2.
        play.See("Over 2 of 5");
    }

    [Fact]
    public void The_match_waits_while_its_cards_are_read()
    {
        play.Tap(view.Buttons.ScoreCards);
        play.See("Batter");
        play.See(Innings.batting_score_card.Find(batsman => batsman.currently_batting)!.player_name);
        // Counted with the cards already open, so that a ball bowled before then can't fail the
        // comparison.
        int balls = Innings.total_balls;
        play.Tap("Commentary");
        play.See("to bowl");
        play.Tap("Graphs");
        play.See("Partnerships");
        play.Wait(20);
        Assert.Equal(balls, Innings.total_balls);

        play.Press(Key.Escape);
        play.Until(() => Innings.total_balls > balls, 30);
        play.Tap(view.Commentary);
        play.See(Commentary.Of(Client.match, Client.match.getLastBallEvent()!));
    }

    [Fact]
    public void Who_is_asked_whether_he_gives_up_misses_nothing()
    {
        play.Tap(view.Buttons.ExitButton);
        play.See("Are you sure");
        int balls = Innings.total_balls;
        play.Wait(20);
        Assert.Equal(balls, Innings.total_balls);
        play.Tap("No");
        play.Until(() => Innings.total_balls > balls, 30);
    }

    [Fact]
    public void A_players_card_tells_why_he_is_strong()
    {
        play.Tap(Client.match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.getLastName());
        play.See("Economy");
        play.See("New ball");
        play.Press(Key.Escape);
        play.DontSee("Economy");
    }

    [Fact]
    public void Pause_stops_everything_and_a_tap_on_the_ground_goes_on_at_the_chosen_speed()
    {
        play.Tap(view.Buttons.PauseButton);
        play.Tap(view.Buttons.TimeScale);
        // Choosing a speed during the pause leaves the scale at 0. The choice only shows, as 2,
        // after the pause ends.
        Assert.Equal(0, play.Screen.Time.Scale);
        play.Tap("Paused");
        play.DontSee("Paused");
        play.Until(() => play.Screen.Time.Scale == 2);
    }

    [Fact]
    public void Sound_comes_back_as_loud_as_it_was()
    {
        var game = GameManager.Of(view)!;
        // Neither silent nor full, so unmuting to a fixed volume of 1 would fail.
        game.music_volume = .4f;
        play.Tap(view.Buttons.MuteButton);
        Assert.Equal(0, game.music_volume);
        play.Tap(view.Buttons.MuteButton);
        Assert.Equal(.4f, game.music_volume);
    }

    [Fact]
    public void A_tap_ends_a_celebration()
    {
        play.Until(() => view.StadiumContainer.FindDeep<MomentBand>() != null, 240);
        var band = view.StadiumContainer.FindDeep<MomentBand>()!;
        play.Wait(.4);
        play.Tap(band);
        play.Wait(.25);
        // Checks the band that was tapped, because a new search could find a later one.
        Assert.True(band.Destroyed);
    }
}
