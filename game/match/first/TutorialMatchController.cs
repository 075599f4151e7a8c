namespace Vantrel.Game;

[Page("TutorialMatchScene", "The final", Icon.Cricket, Placement = PagePlacement.FullScreen)]
public sealed record ToTutorialMatch : Route;

/// <summary>
/// Plays the last over of a final with a new manager, who chooses a batter, learns both shots, and hits the winning
/// six.
/// </summary>
public sealed class TutorialMatchController : BaseController<BattingView, ToTutorialMatch>
{
    /// <summary>How long before its arrival a ball stops, to wait for the manager to press an arrow.</summary>
    const float StopSeconds = .02f;

    /// <summary>If an arrow is pressed earlier than this before the ball arrives, the manager may try again.</summary>
    const float EarlySeconds = .45f;

    /// <summary>After this many misses, the last ball stops and waits for the manager.</summary>
    const int MaxMisses = 2;

    TutorialOver final = null!;
    BattingAnimation ball = null!;

    /// <summary>What the manager has done wrong when trying to hit the last ball.</summary>
    enum Mistake
    {
        None,
        TooEarly,
        WrongSide,
    }

    Mistake mistake;

    /// <summary>Called when the manager presses an arrow. Null while no shot is expected.</summary>
    Action<BattingSide>? arrowPressed;

    public override bool HasOwnMusic => true;

    protected override void OnStart()
    {
        final = new(View, PlaySound);
        ball = final.Ball;
        View.HasArrows = false;
        View.LeftArrow.Pressed = () => arrowPressed?.Invoke(BattingSide.Left);
        View.RightArrow.Pressed = () => arrowPressed?.Invoke(BattingSide.Right);
        View.SkipButton.Active = false;
        View.SkipButton.Pressed = () =>
        {
            Game.Preferences.HasSkippedTutorialOver = true;
            Game.Preferences.TutorialProgress = 1;
            OpenSignup();
        };
        View.EscapePressed = () => LeaveTo(new ToLogin());
        Run(PlayOver);
    }

    void Log(string step) => Game.Events.LogForNewManager(step);

    void Track(string action) => Game.Events.Log($"ftue {action}");

    /// <summary>Logs that the manager has seen a step of the tutorial. Each step is logged under two names.</summary>
    /// <returns>A callback that logs that the manager has dismissed the step.</returns>
    Action LogStep(string step, string action)
    {
        Log($"{step}_SEEN");
        Track($"{action}_seen");
        return () =>
        {
            Log($"{step}_DISMISSED");
            Track($"{action}_clicked");
        };
    }

    void PlaySound(string sound) => Game.Audio.PlayOneShot(sound);

    void OpenSignup() => LeaveTo(new ToSignup());

    void LeaveTo(Route next)
    {
        Game.Audio.Sound.Ambience.Stop();
        Game.Go(next);
        Game.Audio.EnableMusic(true);
    }

    async Task PlayOver()
    {
        Game.Audio.PlayMatchSounds();
        Log("PLAYER_WITH_INTERRUPT");
        await ShowArrival();
        await ChooseBatter();
        await WatchThreeBalls();
        await TakeControl();
        await TeachShot(BattingSide.Left);
        await TeachShot(BattingSide.Right);
        await ShowSpeech(
            "HIT_BOUNDARY_VESSI",
            "We need a boundary to secure this win.\nTime to step it up!",
            Mood.Cheering
        );
        await HitTheSix();
        // save this now, so that the manager never has to win the final again
        Game.Preferences.TutorialProgress = 1;
        View.HasArrows = false;
        Log("FTUE_GAME_0_VICTORY_SEEN");
        final.Celebrate(PlaySound, () =>
        {
            Log("FTUE_GAME_0_VICTORY_DISMISSED");
            OpenSignup();
        });
    }

    /// <summary>
    /// Moves the view down from the floodlights to the ground. Then the assistant greets the manager.
    /// </summary>
    async Task ShowArrival()
    {
        View.Stage.CutTo(new(500, 200), zoom: 1.25f);
        View.Stage.Crowd.FlashIntensity = .6f;
        View.Stage.WatchBatter(zoom: 1, rate: 1.5f);
        await Seconds(1.6);
        Track("first_match_vessi_1_seen");
        await ShowSpeech(
            "BATTING_SIM_FIRST_VESSI",
            "We are in the last over of the Premier League final and you show up late!?",
            Mood.Surprised
        );
        Track("first_match_vessi_1_clicked");
    }

    /// <summary>Lets the manager choose who goes in, until they have chosen the best batter.</summary>
    async Task ChooseBatter()
    {
        var choice = new BatterChoice(TutorialOver.Candidates);
        var logQuestionDismissed = LogStep("BATTING_SIM_SECOND_VESSI", "first_match_vessi_2");
        var speech = View.QuestionLayer.Add(CreateBatterQuestion(choice));
        var candidate = await WaitForCandidate(choice);
        // now it is certain that the manager has read the question
        logQuestionDismissed();
        var logChoiceDismissed = LogStep("BATTING_SIM_THIRD_VESSI", "first_match_batsman_select");
        while (candidate != TutorialOver.BestCandidate)
        {
            choice.GetCard(candidate).Shake();
            PlaySound(Sounds.Error);
            Game.Dialogs.ShowAssistantToast("There's a better batsman available!", 2.5f);
            candidate = await WaitForCandidate(choice);
        }
        logChoiceDismissed();
        Game.Dialogs.HideToast();
        PlaySound(Sounds.Chime);
        speech.AnimateOut();
        await final.SendInHero();
    }

    static AssistantSpeech CreateBatterQuestion(BatterChoice choice)
    {
        const string Question =
            "We need 12 runs off 6 balls and we just lost a wicket. You need to select the next batsman.";
        const string Hint = "Stars represent quality. The more stars, the better the player!";
        return new(Question, Mood.Thinking, null, new PromptSheet("Who goes in?", Hint, choice));
    }

    /// <summary>Waits until the manager presses a player's card, and returns the player.</summary>
    static async Task<BatterCandidate> WaitForCandidate(BatterChoice choice)
    {
        BatterCandidate? chosen = null;
        var pressed = new Signal();
        choice.CandidateChosen = candidate =>
        {
            chosen = candidate;
            pressed.Set();
        };
        await pressed.Wait();
        return chosen!;
    }

    /// <summary>Shows three balls that the manager only watches, while the assistant explains the stars.</summary>
    async Task WatchThreeBalls()
    {
        var logExplanationDismissed = LogStep("BATTING_SIM_FOURTH_VESSI", "first_match_vessi_3");
        var explanation = View.QuestionLayer.Add(CreateStarExplanation());
        // a tap anywhere speeds up the animation of the current ball
        var speedUpButton = View.QuestionLayer.Add(new SpeedUpButton { Pressed = () => ball.Speed = 7 });
        explanation.Offset = new(0, 320);
        explanation.MoveTo(new SKPoint(), .4f, Ease.Back);
        await WatchBall(BattingSide.Right, runs: 1);
        await WatchBall(BattingSide.Left, runs: 2);
        await WatchBall(BattingSide.Right, runs: 1);
        logExplanationDismissed();
        speedUpButton.Destroy();
        ball.Speed = 1;
        explanation.MoveTo(new SKPoint(0, 360), .25f, Ease.In).Then(explanation.Destroy);
    }

    Column CreateStarExplanation()
    {
        var remark = new AssistantRemark(
            "Stars decide how each ball turns out. The more stars, the better the player, and the more runs.",
            Mood.Pointing
        );
        return new()
        {
            Anchor = new(.5f, 1),
            Width = 672,
            Shift = new(0, -Space.Large),
            Gap = Space.Small,
            Children = [final.Duel, remark],
        };
    }

    async Task WatchBall(BattingSide side, int runs)
    {
        var batter = ball.Striker;
        ball.Speed = 2;
        ball.TimedCallback = (.01f, () => ball.Hit(runs));
        await ball.Bowl(side, runsMade => final.CountBall(batter, runsMade), quick: true);
        View.SkipButton.Active = true;
    }

    async Task TakeControl()
    {
        View.Stage.WatchBatter(zoom: 1.12f, rate: 5);
        await ShowSpeech(
            "TAKE_CONTROL_VESSI",
            "We need 8 runs off 3 balls.\nThis is the moment you take control of the game!",
            Mood.Pointing,
            new Button("Take control") { Icon = Icon.Cricket }
        );
        PlaySound(Sounds.LevelUp);
        View.Stage.WatchBatter(zoom: 1, rate: 5);
        View.HasArrows = true;
    }

    /// <summary>Bowls a ball that stops in the air until the manager has pressed the correct arrow.</summary>
    async Task TeachShot(BattingSide side)
    {
        var batter = ball.Striker;
        string sideName = side.ToString();
        string step = $"{sideName.ToUpperInvariant()}_TAP_VESSI";
        string instruction = $"You have to hit the {sideName.ToLowerInvariant()} arrow now!";
        View.FadeArrows(true);
        View.HighlightArrow(null);
        View.LeftArrow.Enabled = false;
        View.RightArrow.Enabled = false;
        StopNextBall(side, runs: 2, step, instruction);
        await ball.Bowl(side, runs =>
        {
            final.CountBall(batter, runs);
            View.Run(() => View.ShowRunsMade(runs));
        });
    }

    /// <summary>Makes the next ball stop just before it arrives, and wait for the manager.</summary>
    void StopNextBall(BattingSide side, int runs, string step, string instruction) =>
        ball.TimedCallback = (StopSeconds, () => Run(() => WaitForArrow(side, runs, step, instruction)));

    /// <summary>Stops the ball until the manager presses the arrow for its side, and then hits it.</summary>
    /// <param name="runs">The runs that the shot brings.</param>
    /// <param name="step">The name under which this step of the tutorial is logged.</param>
    async Task WaitForArrow(BattingSide side, int runs, string step, string instruction)
    {
        var arrow = View.ArrowOf(side);
        ball.Speed = 0;
        Log($"{step}_SEEN");
        PlaySound(Sounds.Heartbeat);
        var dimming = View.Stage.Animate("Dark", View.Stage.Darkness, .62f, .2f, dark => View.Stage.Darkness = dark);
        View.HighlightArrow(side);
        arrow.Enabled = true;
        var remark = View.QuestionLayer.Add(
            new AssistantRemark(instruction, Mood.Pointing) { Anchor = new(.5f, .46f), Width = 560 }
        );
        var hand = View.QuestionLayer.Add(new HandPointer(arrow.ArrowArea, Direction.Down));

        await WaitForPress(side);
        dimming.Stop();
        Log($"{step}_DISMISSED");
        hand.Destroy();
        remark.Destroy();
        ball.Hit(runs);
        ball.Speed = 1;
        View.HighlightArrow(null);
    }

    /// <summary>Waits until the manager presses the arrow for a side. Presses on the other one are ignored.</summary>
    async Task WaitForPress(BattingSide side)
    {
        var pressed = new Signal();
        arrowPressed = pressedSide =>
        {
            if (pressedSide == side)
                pressed.Set();
        };
        await pressed.Wait();
        arrowPressed = null;
    }

    /// <summary>Repeats the last ball until the manager hits it for six.</summary>
    async Task HitTheSix()
    {
        View.LeftArrow.Enabled = true;
        View.RightArrow.Enabled = true;
        ball.IsDecisive = true;
        ball.BallHit += () => View.SkipButton.Active = false;
        for (int misses = 0; !final.IsWon; misses++)
        {
            await BowlLastBall(waitsForArrow: misses >= MaxMisses);
            if (!final.IsWon)
                await ShowSpeech(
                    $"HIT_BOUNDARY_RETRY_{misses + 1}",
                    "So close! Watch the ball into the ring, then press the right arrow.",
                    Mood.Thinking,
                    new Button("Retry") { Icon = Icon.Refresh }
                );
        }
    }

    /// <param name="waitsForArrow">Whether the ball stops in the air until the manager has pressed the correct
    /// arrow.</param>
    async Task BowlLastBall(bool waitsForArrow)
    {
        mistake = Mistake.None;
        View.FadeArrows(true);
        View.HighlightArrow(BattingSide.Right);
        arrowPressed = TryToHitSix;
        if (waitsForArrow)
            StopNextBall(BattingSide.Right, 6, "FORCED_HIT_BOUNDARY", "Press the right arrow now to hit a boundary!");
        await ball.Bowl(BattingSide.Right, ShowLastRuns);
    }

    /// <summary>
    /// Hits the ball if the manager has pressed the right arrow at the right time. Otherwise, says why not.
    /// </summary>
    void TryToHitSix(BattingSide side)
    {
        if (ball.SecondsLate is not { } secondsLate || mistake == Mistake.WrongSide)
            return;
        if (secondsLate < -EarlySeconds)
        {
            mistake = Mistake.TooEarly;
            View.ShowVerdict("Wait for it", Icon.TimerSand, Palette.Blue, side);
        }
        else if (side != BattingSide.Right)
        {
            mistake = Mistake.WrongSide;
            ball.Miss(side);
            View.ShowVerdict("Wrong side", Icon.SwapHorizontalBold, Palette.Orange, side);
        }
        else if (secondsLate < HitWindow.End)
            ball.Hit(6);
    }

    /// <summary>Celebrates the six or, if the manager has missed the ball, says why.</summary>
    void ShowLastRuns(int runs)
    {
        View.HighlightArrow(null);
        if (runs > 0)
        {
            final.CountBall(final.Hero, runs);
            View.Stage.Scoreboard.Announce("Six!", Palette.Violet, 2.4f);
            BurstText.ShowOver(View.AnnouncementLayer, "Six!", Palette.Gold, 250);
        }
        else if (mistake != Mistake.WrongSide)
            View.ShowMissReason(BattingSide.Right, early: mistake == Mistake.TooEarly);
    }

    /// <param name="step">The name under which the speech is logged, both when it is shown and when it is
    /// dismissed.</param>
    async Task ShowSpeech(string step, string text, Mood mood, Button? button = null)
    {
        ball.ResetPositions();
        Log($"{step}_SEEN");
        var dismissed = new Signal();
        var speech = View.QuestionLayer.Add(new AssistantSpeech(text, mood, button));
        if (button != null)
        {
            button.Pressed = dismissed.Set;
            View.Screen!.Focus.Set(button);
        }
        else
            speech.Pressed = dismissed.Set;
        await dismissed.Wait();
        Log($"{step}_DISMISSED");
        speech.AnimateOut();
    }

    /// <summary>An invisible button that covers the page, and reacts to Enter, too.</summary>
    sealed class SpeedUpButton : Pressable
    {
        public SpeedUpButton() => IsDefault = true;

        public override bool Focusable => false;
    }
}
