/*
 * Connects the controls around the ground to the match speed, sound, sharing and popups.
 * addButtonListeners installs handlers that capture the match; speed changes go through setSpeed
 * and Pause, which keep MatchSpeed and the icons in step, and popups go through Read, which holds
 * the match.
 */
namespace Vantrel.Game;

/// <summary>What the manager can press around the ground.</summary>
public sealed partial class MatchUIController
{
    /// <summary>Of managers who are new to the game it is noted what they press in their first matches.</summary>
    const int FirstMatches = 2, FirstLevels = 3;

    /// <summary>Everything answers from now on.</summary>
    public void addButtonListeners(MatchViewPage match_data)
    {
        var match = match_data.match;
        view.Buttons.TimeScale.Pressed = () =>
        {
            // Must come first: the indicator and the log both read the new speed, so a press at 1
            // shows "2x" and logs 2X_SPEED_CLICKED.
            setSpeed(speed.match_speed == 1 ? 2 : 1);
            speedChangeIndicator();
            Log($"{speed.match_speed}X_SPEED_CLICKED");
        };
        view.Buttons.PauseButton.Pressed = () =>
        {
            // Logged before the flag flips, so the name matches the icon that was pressed.
            Log(speed.Paused ? "PLAY_BUTTON_CLICKED" : "PAUSE_BUTTON_CLICKED");
            Pause(!speed.Paused);
        };
        view.Paused.Pressed = () => Pause(false);
        view.Buttons.MuteButton.SwitchesSound(game, () => game.logEventOnServerNewUser("MUTE_SOUND_CLICKED"));
        view.Buttons.Share.Pressed = () =>
        {
            LogLevel("T20_SHARE_CLICKED");
            game.shareScreenshot("Live Match", match.getLastBallEvent() is { } ball ? Commentary.Of(match, ball) : match.getShareDescription());
        };
        view.Header.Pressed = view.Buttons.ScoreCards.Pressed = () =>
        {
            LogLevel("T20_SCORECARD_CLICKED");
            Read(new MatchBook(match, match.second_innings.started ? MatchBookPart.SecondInnings : MatchBookPart.FirstInnings));
        };
        view.Commentary.Pressed = () =>
        {
            LogLevel("T20_COMMENTARY_CLICKED");
            Read(new MatchBook(match, MatchBookPart.Commentary));
        };
        // These two add handlers where the Pressed lines replace them, so calling this method
        // twice on one view would open two popups per tap.
        view.Cards.BatsmanChosen += batsman => Explain(batsman.player_id, Craft.Batting, PlayerBoostPopupDetails.OfBatsman(match_data, batsman));
        view.Cards.BowlerChosen += bowler => Explain(bowler.player_id, Craft.Bowling, PlayerBoostPopupDetails.OfBowler(match_data, bowler));

        void Explain(int player_id, Craft craft, PlayerBoostPopupDetails details)
        {
            // An id without a player opens nothing.
            if (match.getPlayer(player_id) is { } player) Read(new PlayerBoostPopup(player, craft, Shirts.Of(match, craft), details));
        }

        void Log(string name)
        {
            // Read at each press: a count of 2 logs "2_" and the name, 3 logs nothing.
            int match_count = match_data.count_of_completed_f5_pool_matches;
            if (match_count <= FirstMatches) game.logEventOnServerNewUser($"{match_count}_{name}");
        }

        void LogLevel(string name)
        {
            // Missing user data fails the pattern too, and nothing is logged.
            if (game.current_user_data is { manager_level: <= FirstLevels }) game.logEventOnServerNewUser(name);
        }
    }

    /// <summary>The match waits until the manager has read it.</summary>
    void Read(Popup popup) => view.Run(() => speed.HoldFor(game.popup_canvas.Add(popup)));

    void Pause(bool paused)
    {
        // The flag and the overlay change together; the icon then shows what the next press will
        // do.
        speed.Paused = view.Paused.Active = paused;
        view.Buttons.PauseButton.Icon = paused ? Icon.Play : Icon.Pause;
    }

    /// <param name="match_speed">1 or 2.</param>
    public void setSpeed(float match_speed)
    {
        speed.match_speed = match_speed;
        view.Buttons.TimeScale.Icon = match_speed == 1 ? Icon.Numeric1BoxOutline : Icon.Numeric2BoxOutline;
    }

    void speedChangeIndicator()
    {
        // Clears earlier shouts so that quick presses don't pile up; the array is a copy, as
        // destroying a shout may change Children during the loop.
        foreach (var other in view.StadiumContainer.Children.OfType<Shout>().ToArray()) other.Destroy();
        Shout.Over(view.StadiumContainer, $"{speed.match_speed}x", Palette.Lime);
    }
}
