using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// A manager who can't sit still goes the whole road of five-over matches, from the ladder to the summary and back. On the
/// way he taps, types, drags and waits as chance has it, and program and server come and go. When he comes to his senses
/// the road must go on, and all figures must be right.
/// </summary>
public sealed class RestlessManagerTests : ClubTests
{
    const int Matches = 3, Whims = 120;

    /// <summary>Sensible steps, of a second each, that a match and its way there take at most.</summary>
    const int LongestWay = 15 * 60;

    static readonly Key[] keys = [Key.Escape, Key.Escape, Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Down];

    readonly List<string> story = [];
    Random chance = null!;
    bool serves = true;

    readonly int user_id;

    public RestlessManagerTests() => user_id = game.current_user_data!.user_id;

    Manager Manager => server.World.Managers[user_id];
    Club Club => server.World.Clubs[Manager.ClubId];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Nothing_breaks_the_road(int seed)
    {
        chance = new(seed);
        try
        {
            for (int match = 0; match < Matches; match++)
            {
                int played = Manager.FiveOvers.Matches, whims = Whims;
                for (int sensible = 0; whims > 0 || Manager.FiveOvers.Matches == played || !AtLadder(); )
                {
                    if (whims > 0 && chance.Next(3) == 0)
                    {
                        whims--;
                        FollowWhim();
                    }
                    else
                    {
                        Assert.True(whims > 0 || ++sensible < LongestWay, "It never goes on");
                        GoOn(mayPlay: whims > 0 || Manager.FiveOvers.Matches == played);
                    }
                    CheckTime();
                    CheckScore();
                }
                CheckFigures();
            }
        }
        catch (Exception fault)
        {
            Pictures.Save(Pictures.Take(play.Screen), $"/tmp/restless-{seed}.png");
            throw new InvalidOperationException($"Seed {seed}: {fault.Message}\n\nWhat he did last:\n{string.Join('\n', story.TakeLast(30))}", fault);
        }
    }

    public static TheoryData<int> Seeds => [.. Environment.GetEnvironmentVariable("SEEDS") is { } s ? Enumerable.Range(int.Parse(s.Split('-')[0]), int.Parse(s.Split('-')[1])) : Enumerable.Range(1, 3)];

    void Did(string what) => story.Add($"{game.active_panel_instance?.Template}/{game.getCurrentPageLayoutController()?.active_content_panel_instance?.Template} [{string.Join(' ', game.popup_canvas.Children.Select(c => c.Name))}]: {what}");

    void FollowWhim()
    {
        switch (chance.Next(20))
        {
            case < 9:
                var buttons = play.Screen.All().OfType<Pressable>().Where(button => button.Shown && button.OnScreen is { IsEmpty: false } place && play.Screen.Box.Contains(place.MidX, place.MidY)).ToList();
                if (buttons.Count == 0) return;
                var chosen = buttons[chance.Next(buttons.Count)];
                Did($"taps {chosen.Name} {(chosen as Button)?.Text}");
                play.Tap(chosen);
                if (chance.Next(4) == 0) play.Tap(chosen);
                break;
            case < 12:
                var key = keys[chance.Next(keys.Length)];
                Did($"presses {key}");
                play.Press(key);
                break;
            case 12:
                Did("drags");
                play.Drag(Anywhere(), Anywhere());
                break;
            case 13:
                Did("taps anywhere");
                play.Tap(Anywhere());
                break;
            case < 17:
                double seconds = Math.Pow(10, chance.NextDouble() * 2.5 - 1);
                Did($"waits {seconds:0.0}");
                play.Wait(seconds);
                break;
            case 17:
                Did("starts the program again");
                OpenGame();
                break;
            case 18:
                Did(serves ? "server stops" : "server starts");
                if (serves) server.Stop();
                else StartServer();
                serves = !serves;
                break;
            case 19:
                var time = TimeSpan.FromMinutes(chance.Next(40));
                Did($"{time} pass");
                clock.Turn(time);
                break;
        }
        play.Wait(chance.NextDouble());

        SKPoint Anywhere() => new(chance.Next(720), chance.Next(1280));
    }

    bool AtLadder() => serves && Open() == null && Ladder?.MainOpponent is { Play.Shown: true } && play.Screen.Time.Scale == 1;

    F5LadderView? Ladder => game.getCurrentPageLayoutController()?.active_content_panel_instance?.Page as F5LadderView;

    /// <summary>What lies above the pages and keeps the manager from them.</summary>
    Node? Open() => game.popup_canvas.Children.LastOrDefault(above => above is { Modal: true, Untouchable: false });

    /// <summary>What anybody would do who wants to play.</summary>
    void GoOn(bool mayPlay)
    {
        if (!serves)
        {
            StartServer();
            serves = true;
        }
        if (Open() is { } above)
        {
            var button = above.All().OfType<Button>().Where(button => button.Shown && button.Enabled && !button.Locked).ToList();
            if (above is MatchSummaryView summary) Press(summary.CollectButton.Shown ? summary.CollectButton : summary.PlayMoreButton);
            else if (button.Count > 0 && chance.Next(2) == 0) Press(button[^1]);
            else play.Press(Key.Escape);
        }
        else if (game.match is { } match)
        {
            if (match.UnderWay)
            {
                if (match.speed.Paused) ((MatchView)match.Page).Buttons.PauseButton.Press();
                match.speed.match_speed = 2;
            }
            if (play.Screen.FindDeep<WheelPanel>() is { } wheel) Press(wheel.Wheel.Spin);
            else play.Decide();
        }
        else if (game.getCurrentPageLayoutController() is { } frame)
        {
            if (Ladder is not { } ladder) play.Screen.Guarded(() => game.gotoF5PoolNewPage());
            else if (ladder.MainOpponent is { } opponent)
            {
                if (mayPlay) Press(opponent.Play);
            }
            else if (ladder.FindDeep<Button>(button => button.Shown && button.Text is "Try again" or "Rejoin") is { } again) Press(again);
        }
        Thread.Sleep(1);
        play.Wait(1);

        void Press(Pressable button)
        {
            Did($"sensibly presses {(button as Button)?.Text}");
            play.Screen.Guarded(button.Press);
        }
    }

    /// <summary>The match on the ground, the summary above it, and the server's books.</summary>
    void CheckScore()
    {
        if (game.match is not { } client || Open() is not MatchSummaryView summary) return;
        var booked = server.World.FiveOvers.Find(client.match_id);
        if (booked is not { Innings: [var first, var second] }) return;
        var match = client.match;
        Assert.Equal(
            (match.first_innings.total_runs, match.first_innings.total_wickets, match.second_innings.total_runs, match.second_innings.total_wickets, match.winner_team_id),
            (first.total, first.wickets, second.total, second.wickets, booked.WinnerId));
        string[] said = [.. Reading.Of(play.Screen).Select(text => text.Text)];
        Assert.Contains($"{first.total}/{first.wickets}", said);
        Assert.Contains($"{second.total}/{second.wickets}", said);
    }

    void CheckTime()
    {
        float scale = play.Screen.Time.Scale;
        if (game.match == null) Assert.True(scale == 1, $"Time runs at {scale} on a page");
        else if (game.match.UnderWay && Open() is Vantrel.Stage.Popup) Assert.True(scale == 0, "The match goes on behind a popup");
        else if (Open() == null && !game.match.speed.Paused) play.Until(() => play.Screen.Time.Scale > 0 || game.match == null || Open() != null);
    }

    void CheckFigures()
    {
        play.Screen.Guarded(() => game.gotoF5PoolNewPage());
        for (int i = 0; i < 20 && !AtLadder(); i++) GoOn(mayPlay: false);
        play.Wait(2);
        var frame = game.getCurrentPageLayoutController()!;
        Assert.Equal((Club.Money, Manager.Glintcoins), ((long)frame.purseOf(Currency.Money).Value, (int)frame.purseOf(Currency.Glintcoins).Value));
        var matches = server.World.FiveOvers.ToList();
        Assert.Equal(matches.Where(match => match.IsPaid && match.Money > 0).Sum(match => match.Money), server.World.Payments.Where(payment => payment.Category == Bank.FiveOvers && payment.Description.StartsWith("Won against")).Sum(payment => payment.Amount));
    }
}
