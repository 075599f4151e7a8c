using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Plays five-over matches, from the ladder to the summary and back, with random taps, drags, keys and pauses in
/// between. The program and the server are restarted at random too. Whatever has happened, sensible input must still
/// lead to the next match.
/// </summary>
public sealed class MatchMonkeyTests : ClubTests
{
    const int MatchCount = 3;

    /// <summary>The number of random actions during each match. Sensible ones come in between.</summary>
    const int RandomActionCount = 60;

    /// <summary>The maximum duration of a match, in seconds, once all input is sensible.</summary>
    const int MaxMatchSeconds = 15 * 60;

    static readonly Key[] keys = [Key.Escape, Key.Escape, Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Down];

    readonly List<string> actionLog = [];
    Random random = new();

    FiveOverLadderView? Ladder => Game.Frame?.Content?.RootView as FiveOverLadderView;

    bool IsAtLadder => TopPopup == null && Ladder?.MainOpponent != null;

    /// <summary>The topmost popup that blocks the page or the match below it. Null if there is none.</summary>
    Node? TopPopup => Game.PopupLayer.Children.LastOrDefault(above => above is { Modal: true, IgnoresInput: false });

    /// <summary>
    /// Whatever the manager presses during a match, it must end with the right score, and be paid once.
    /// </summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3)]
    public void Matches_continue_with_correct_scores_and_payments_after_random_input(int seed)
    {
        random = new(seed);
        LogActionsOfFailure(() =>
        {
            for (int match = 0; match < MatchCount; match++)
            {
                PlayMatchWithRandomTapsAndKeys(afterEachAction: AssertScoresAreAsStored);
                AssertBalancesAreAsStored();
                AssertEachMatchIsPaidOnce();
            }
        });
    }

    /// <summary>Runs a part of the test. If it fails, the error also tells which input came before.</summary>
    void LogActionsOfFailure(Action part)
    {
        try
        {
            part();
        }
        catch (Exception fault)
        {
            string lastActions = string.Join('\n', actionLog.TakeLast(20));
            throw new InvalidOperationException($"{fault.Message}\n\nThe last actions:\n{lastActions}", fault);
        }
    }

    /// <summary>
    /// Plays a match with random input, and then with sensible input until the result is in and the ladder offers the
    /// next opponent.
    /// </summary>
    void PlayMatchWithRandomTapsAndKeys(Action afterEachAction)
    {
        int matchesBefore = Manager.FiveOvers.Matches;
        ActRandomlyAndSensibly(afterEachAction);

        if (!IsServerRunning)
            ToggleServer();
        for (int seconds = 0; !HasMatchCounted() || !IsAtLadder; seconds++)
        {
            if (seconds > MaxMatchSeconds)
                Driver.Fail("Sensible input doesn't lead to the next match");
            ActSensibly(wantsToPlay: !HasMatchCounted());
            CheckTime();
            afterEachAction();
        }

        bool HasMatchCounted() => Manager.FiveOvers.Matches > matchesBefore;
    }

    void ActRandomlyAndSensibly(Action afterEachAction)
    {
        for (int randomActions = 0; randomActions < RandomActionCount; )
        {
            if (random.Next(3) == 0)
            {
                ActRandomly();
                randomActions++;
            }
            else
            {
                if (!IsServerRunning && random.Next(20) == 0)
                    ToggleServer();
                ActSensibly(wantsToPlay: true);
            }
            CheckTime();
            afterEachAction();
        }
    }

    void ActRandomly()
    {
        Driver.MaxPendingSeconds = random.NextDouble();
        switch (random.Next(20))
        {
            case < 9:
                TapAnyButton();
                break;
            case < 12:
                var key = keys[random.Next(keys.Length)];
                LogAction($"presses {key}");
                Driver.Press(key);
                break;
            case 12:
                LogAction("drags");
                Driver.Drag(PickSpot(), PickSpot());
                break;
            case 13:
                LogAction("taps anywhere");
                Driver.Tap(PickSpot());
                break;
            case < 17:
                // short waits are as frequent as long ones, from a tenth of a second to half a minute
                double seconds = Math.Pow(10, random.NextDouble() * 2.5 - 1);
                LogAction($"waits {seconds:0.0} s");
                Driver.Wait(seconds);
                break;
            case 17:
                LogAction("restarts the game");
                RestartGame();
                break;
            case 18:
                ToggleServer();
                break;
            default:
                int minutes = random.Next(40);
                LogAction($"comes back {minutes} minutes later");
                Clock.Advance(TimeSpan.FromMinutes(minutes));
                break;
        }
        Driver.Wait(random.NextDouble());
    }

    void TapAnyButton()
    {
        var buttons = Driver
            .Screen.DescendantsAndSelf()
            .OfType<Pressable>()
            .Where(button => button.IsVisible && Driver.Screen.Bounds.Contains(button.ScreenArea))
            .ToList();
        if (buttons.Count == 0)
            return;
        var button = buttons[random.Next(buttons.Count)];
        LogAction($"taps {button.Name}");
        Driver.Tap(button);
        bool tapsTwice = random.Next(4) == 0;
        if (tapsTwice)
            Driver.Tap(button);
    }

    SKPoint PickSpot() => new(random.Next((int)Driver.Screen.W), random.Next((int)Driver.Screen.H));

    void LogAction(string action) =>
        actionLog.Add($"{Game.RootPage?.PageName}, {TopPopup?.Name ?? "nothing"} above it: {action}");

    void ToggleServer()
    {
        LogAction(IsServerRunning ? "the server goes" : "the server comes back");
        if (IsServerRunning)
            StopServer();
        else
            StartServer();
    }

    /// <summary>Takes one sensible step towards playing the next match, and lets a second pass.</summary>
    void ActSensibly(bool wantsToPlay)
    {
        Driver.MaxPendingSeconds = 0;
        if (TopPopup is { } popup)
            ContinueFromPopup(popup);
        else if (Game.Match is { } match)
            ContinueMatch(match);
        else if (Ladder is { } ladder)
            ContinueFromLadder(ladder, wantsToPlay);
        else if (Game.Frame != null)
            Go(new ToFiveOverLadder());
        Driver.Wait(1);
        Clock.Advance(TimeSpan.FromSeconds(1));
    }

    void ContinueFromPopup(Node popup)
    {
        if (popup is MatchSummaryView summary)
            Press(summary.PlayMoreButton);
        else if (random.Next(2) == 0)
            Driver.Press(Key.Escape);
        else
            Press(popup.DescendantsAndSelf().OfType<Button>().LastOrDefault(button => button.IsVisible));
    }

    void ContinueMatch(MatchClient match)
    {
        if (match.Speed.IsPaused)
            Press(((MatchView)match.RootView).Buttons.PauseButton);
        else if (Driver.Screen.FindDeep<TakeControlPanel>() is { IgnoresInput: false } turn)
            Press(random.Next(2) == 0 ? turn.TakeControlButton : turn.WatchButton);
        else if (Driver.Screen.FindDeep<BattingView>() is { } batting)
            Press(random.Next(2) == 0 ? batting.LeftArrow : batting.RightArrow);
        else if (Driver.Screen.FindDeep<OpponentInningsView>() is { } innings)
            Press(innings.ContinueButton);
        else if (Driver.Screen.FindDeep<WheelPanel>() is { } wheel)
            Press(wheel.Wheel.SpinButton);
        else
            Driver.AnswerPrompt();
    }

    void ContinueFromLadder(FiveOverLadderView ladder, bool wantsToPlay)
    {
        if (ladder.MainOpponent == null)
            Press(ladder.FindDeep<Button>(button => button.IsVisible && button.Text == "Try again"));
        else if (wantsToPlay)
            Press(ladder.MainOpponent.PlayButton);
    }

    void Press(Pressable? button) => Driver.Screen.RunGuarded(() => button?.Press());

    /// <summary>
    /// Checks that time stands still while a popup covers a match, and passes otherwise, unless the manager has paused
    /// the match.
    /// </summary>
    void CheckTime()
    {
        if (Game.Match is not { } match)
            Assert.Equal(1, Driver.Screen.Time.Scale);
        else if (match.IsInProgress && TopPopup is PopupView)
            Assert.Equal(0, Driver.Screen.Time.Scale);
        else if (TopPopup == null && !match.Speed.IsPaused)
            Driver.WaitUntil(() => Driver.Screen.Time.Scale > 0 || TopPopup is InPageTutorial);
    }

    /// <summary>Checks that the match, the summary above it, and the server agree on the scores.</summary>
    void AssertScoresAreAsStored()
    {
        if (Game.Match is not { } client || TopPopup is not MatchSummaryView)
            return;
        var match = client.Match;
        string[] scores =
        [
            $"{match.FirstInnings.TotalRuns}/{match.FirstInnings.TotalWickets}",
            $"{match.SecondInnings.TotalRuns}/{match.SecondInnings.TotalWickets}",
        ];

        var stored = World.FiveOvers[match.Id];
        Assert.Equal(match.WinnerTeamId, stored.WinnerId);
        Assert.Equal(scores, stored.Innings.Select(innings => $"{innings.Total}/{innings.Wickets}"));

        var shownTexts = ScreenText.ReadAll(Driver.Screen).Select(text => text.Text).ToHashSet();
        Assert.Superset(scores.ToHashSet(), shownTexts);
    }

    /// <summary>Checks that the header shows the money and the coins that the server has stored.</summary>
    void AssertBalancesAreAsStored()
    {
        Go(new ToFiveOverLadder());
        Driver.WaitUntil(() => Ladder?.MainOpponent != null);
        Driver.Settle();

        var frame = Game.Frame!;
        Assert.Equal(OwnClub.Money, frame.PurseOf(Look.Currency.Money).Value);
        Assert.Equal(Manager.Glintcoins, frame.PurseOf(Look.Currency.Glintcoins).Value);
    }

    void AssertEachMatchIsPaidOnce()
    {
        long earned = World.FiveOvers.Where(match => match.IsPaid).Sum(match => match.Money);
        var payments = World.Payments.Where(payment =>
            payment.Category == MoneyKind.FiveOvers && payment.Description.StartsWith("Won against")
        );
        Assert.Equal(earned, payments.Sum(payment => payment.Amount));
    }
}
