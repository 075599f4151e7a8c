/*
 * Plays five-over matches with random input from a seeded generator and checks that the program
 * and the server stay in agreement. Each pass of the loop in PlayOne either spends a whim or takes
 * a sensible step through GoOn, and then runs CheckTime and CheckScores. Whims are limited per
 * match, so in the end only sensible steps remain, and these must lead back to the ladder.
 * CheckPurses then compares the money before the next match begins. The serves flag has to mirror
 * whether the server runs, so only TurnServer changes it.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// A manager who can't sit still goes the whole road of five-over matches, from the ladder to the summary and back. He
/// taps, drags and waits as chance has it, and program and server come and go. Whenever he comes to his senses, the road
/// has to go on.
/// </summary>
public sealed class RestlessManagerTests : ClubTests
{
    /// <summary>
    /// Whims is the allowance of each match, not of the whole test. One pass in three spends one,
    /// so 60 last for about 180 passes.
    /// </summary>
    const int Matches = 3, Whims = 60;

    /// <summary>Seconds of sense that bring a match to its end.</summary>
    const int LongestMatch = 15 * 60;

    /// <summary>
    /// Escape is listed twice, which gives it two chances in seven.
    /// </summary>
    static readonly Key[] keys = [Key.Escape, Key.Escape, Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Down];

    readonly List<string> story = [];
    Random chance = new();
    bool serves = true;

    F5LadderView? Ladder => game.getCurrentPageLayoutController()?.active_content_panel_instance?.Page as F5LadderView;

    /// <summary>
    /// The ladder can be open before its opponent has loaded, so the page alone isn't enough.
    /// </summary>
    bool AtLadder => Above == null && Ladder?.MainOpponent != null;

    /// <summary>What keeps the manager from the page or the match below it.</summary>
    Node? Above => game.popup_canvas.Children.LastOrDefault(above => above is { Modal: true, Untouchable: false });

    [Theory]
    [InlineData(1), InlineData(2), InlineData(3)]
    public void Whatever_he_does_the_road_goes_on_and_the_figures_are_right(int seed)
    {
        chance = new(seed);
        try
        {
            for (int match = 0; match < Matches; match++)
            {
                PlayOne();
                CheckPurses();
            }
        }
        catch (Exception fault)
        {
            throw new InvalidOperationException($"{fault.Message}\n\nWhat he did last:\n{string.Join('\n', story.TakeLast(20))}", fault);
        }
    }

    void PlayOne()
    {
        // The match counts as played once the manager's total differs from this number, even if
        // that happens while whims are left.
        int played = Manager.FiveOvers.Matches, whims = Whims;
        for (int seconds = 0; whims > 0 || !serves || Manager.FiveOvers.Matches == played || !AtLadder;)
        {
            if (whims > 0 && chance.Next(3) == 0)
            {
                whims--;
                FollowWhim();
            }
            else
            {
                // Counts only the passes after the last whim. The first 900 may go on, and the
                // next one fails.
                if (whims == 0) Assert.True(seconds++ < LongestMatch, "It never goes on");
                // The loop can't end while the server is down, so it returns at once when the
                // whims are spent, and by a chance of one in twenty before that.
                if (!serves && (whims == 0 || chance.Next(20) == 0)) TurnServer();
                // Once the whims are spent and a match has been counted, he stops pressing Play.
                // Otherwise he would leave the ladder again and the loop wouldn't end.
                GoOn(wantsToPlay: whims > 0 || Manager.FiveOvers.Matches == played);
            }
            CheckTime();
            CheckScores();
        }
    }

    void FollowWhim()
    {
        switch (chance.Next(20))
        {
            case < 9:
                var buttons = play.Screen.All().OfType<Pressable>().Where(button => button.Shown && play.Screen.Box.Contains(button.OnScreen)).ToList();
                // The whim is spent even if there is nothing to tap.
                if (buttons.Count == 0) break;
                var button = buttons[chance.Next(buttons.Count)];
                Tell($"taps {button.Name}");
                play.Tap(button);
                if (chance.Next(4) == 0) play.Tap(button);
                break;
            case < 12:
                var key = keys[chance.Next(keys.Length)];
                Tell($"presses {key}");
                play.Press(key);
                break;
            case 12:
                Tell("drags");
                play.Drag(Anywhere(), Anywhere());
                break;
            case 13:
                Tell("taps anywhere");
                play.Tap(Anywhere());
                break;
            case < 17:
                // Spreads the waits evenly over magnitudes, from 0.1 to about 32 seconds. A draw
                // of 0.5 gives 10^0.25, or about 1.8 seconds.
                double seconds = Math.Pow(10, chance.NextDouble() * 2.5 - 1);
                Tell($"waits {seconds:0.0} s");
                play.Wait(seconds);
                break;
            case 17:
                Tell("starts the program again");
                OpenGame();
                break;
            case 18:
                TurnServer();
                break;
            default:
                int minutes = chance.Next(40);
                Tell($"comes back {minutes} minutes later");
                clock.Turn(TimeSpan.FromMinutes(minutes));
                break;
        }
        play.Wait(chance.NextDouble());

        SKPoint Anywhere() => new(chance.Next((int)play.Screen.W), chance.Next((int)play.Screen.H));
    }

    /// <summary>
    /// Call this before the deed, because it records the page and the popup as they are at that
    /// moment.
    /// </summary>
    void Tell(string deed) => story.Add($"{game.active_panel_instance?.Template}, {Above?.Name ?? "nothing"} above it: {deed}");

    void TurnServer()
    {
        Tell(serves ? "the server goes" : "the server comes back");
        if (serves) server.Stop();
        else StartServer();
        serves = !serves;
    }

    /// <summary>A second in which he does what anybody would do who wants to play.</summary>
    void GoOn(bool wantsToPlay)
    {
        // The summary comes first because the next branch would accept it too, and close it by
        // chance.
        if (Above is MatchSummaryView summary) Press(summary.CollectButton.Shown ? summary.CollectButton : summary.PlayMoreButton);
        else if (Above is { } above)
        {
            // Choosing by chance means that a popup which ignores one way gets the other in a
            // later pass.
            if (chance.Next(2) == 0) play.Press(Key.Escape);
            else Press(above.All().OfType<Button>().LastOrDefault(button => button.Shown));
        }
        else if (game.match is { } match)
        {
            if (match.speed.Paused) Press(((MatchView)match.Page).Buttons.PauseButton);
            else if (play.Screen.FindDeep<WheelPanel>() is { } wheel) Press(wheel.Wheel.Spin);
            else play.Decide();
        }
        else if (Ladder is not { } ladder) play.Screen.Guarded(() => { if (game.getCurrentPageLayoutController() != null) game.gotoF5PoolNewPage(); });
        else if (ladder.MainOpponent == null) Press(ladder.FindDeep<Button>(button => button.Shown && button.Text == "Try again"));
        else if (wantsToPlay) Press(ladder.MainOpponent.Play);
        play.Wait(1);
        AwaitAnswers();

        void Press(Pressable? button) => play.Screen.Guarded(() => button?.Press());
    }

    void CheckTime()
    {
        // Time runs normally without a match and stands still under a popup during play. Otherwise
        // it may need a moment to resume, hence the wait instead of an assertion.
        if (game.match is not { } match) Assert.Equal(1, play.Screen.Time.Scale);
        else if (match.UnderWay && Above is PopupView) Assert.Equal(0, play.Screen.Time.Scale);
        else if (Above == null && !match.speed.Paused) play.Until(() => play.Screen.Time.Scale > 0);
    }

    /// <summary>The ground, the summary above it, and the server tell the same.</summary>
    void CheckScores()
    {
        if (game.match is not { } client || Above is not MatchSummaryView) return;
        var match = client.match;
        var booked = server.World.FiveOvers[client.match_id];
        Assert.Equal(match.winner_team_id, booked.WinnerId);
        string[] scores = [.. new[] { match.first_innings, match.second_innings }.Select(innings => $"{innings.total_runs}/{innings.total_wickets}")];
        Assert.Equal(scores, booked.Innings.Select(innings => $"{innings.total}/{innings.wickets}"));
        // Each score must appear as a text of its own. Equal scores merge in the set, so one text
        // is enough for both.
        Assert.Superset(scores.ToHashSet(), Reading.Of(play.Screen).Select(text => text.Text).ToHashSet());
    }

    /// <summary>The header shows what the server has, and no match has been paid twice.</summary>
    void CheckPurses()
    {
        play.Screen.Guarded(() => game.gotoF5PoolNewPage());
        play.Until(() => Ladder?.MainOpponent != null);
        play.Wait(1);
        var frame = game.getCurrentPageLayoutController()!;
        var world = server.World;
        Assert.Equal((world.Clubs[Manager.ClubId].Money, Manager.Glintcoins), (frame.purseOf(Currency.Money).Value, frame.purseOf(Currency.Glintcoins).Value));
        // A match worth 500 that was paid twice would give 500 on the left and 1000 on the right.
        Assert.Equal(
            world.FiveOvers.Where(match => match.IsPaid).Sum(match => match.Money),
            world.Payments.Where(payment => payment.Category == Bank.FiveOvers && payment.Description.StartsWith("Won against")).Sum(payment => payment.Amount));
    }
}
