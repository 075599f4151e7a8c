namespace Vantrel.Game;

/// <summary>
/// Lets the manager bat in person for some balls of a long chase. The view zooms in on the batsman, and zooms out again
/// after the last of these balls to show the runs made.
/// </summary>
sealed class BattingTurn
{
    /// <summary>
    /// In the last seconds before the ball arrives, a press on the wrong side counts as a miss. Earlier presses are
    /// ignored.
    /// </summary>
    const float WrongSideSeconds = .6f;

    /// <summary>How long a ball is in the air, depending on the type of bowler.</summary>
    const float SpinFlightSeconds = 1.5f;
    const float PaceFlightSeconds = 1.05f;

    /// <summary>
    /// The speed at which the rest of a ball is shown once the manager has pressed an arrow to skip it.
    /// </summary>
    const float SkipSpeed = 5;

    /// <summary>The scale of the match behind the batting view, after zooming in.</summary>
    const float ZoomScale = 3.2f;

    /// <summary>The scale of the batting view before zooming in, and after zooming out.</summary>
    const float DistantScale = .72f;

    /// <summary>The position of the pitch on the page, as a fraction of the page's size.</summary>
    static readonly SKPoint pitchCenter = new(.5f, .36f);

    static readonly SKPoint[] fielderSpots = [new(-4, 33), new(3.9f, 38), new(-2.3f, 48), new(5.2f, 31)];

    readonly MatchView view;
    readonly Match match;
    readonly GameManager game;
    readonly BattingView batting = new("The ladder") { Pivot = pitchCenter, Scale = DistantScale };
    readonly CircularReveal porthole;
    readonly BattingAnimation animation;
    AssistantRemark? lesson;

    /// <summary>The ball that the manager is facing, or the last one.</summary>
    MatchEvent ball = new();

    /// <summary>The manager's shot at the current ball. Null until they have played one.</summary>
    NamedValues? shot;

    /// <summary>Whether the runs of the current ball have been shown.</summary>
    bool isResultShown;

    /// <summary>Whether the manager has pressed an arrow when it was still too early for a shot.</summary>
    bool hasPressedTooEarly;

    public BattingTurn(MatchView view, Match match, GameManager game)
    {
        this.view = view;
        this.match = match;
        this.game = game;
        porthole = view.BattingLayer.Add(
            new CircularReveal
            {
                Middle = pitchCenter,
                OpenProgress = 0,
                Children = [batting],
            }
        );
        animation = CreateAnimation();
        animation.ResetPositions();
        if (match.HasOnlyOffSideBalls)
            batting.LeftArrow.Active = false;
        // if the game was closed in the middle of this turn, the manager has already made some of the runs
        int over = match.SecondInnings.TotalBalls / Match.BallsPerOver + 1;
        RunsMade = match.ManagerRunsInOver(over);
        SetUpScoreboard();
        ShowScore();
    }

    public int RunsMade { get; private set; }

    /// <summary>
    /// The node that is enlarged and then hidden when zooming in: the whole match, or only the ground if it is beside
    /// the page.
    /// </summary>
    Node ZoomedPart => view.Stadium.IsBesidePage ? view.Stadium.GroundLayers : view.MatchLayer;

    /// <summary>
    /// Logs a ball that the manager has missed or hit. The first argument is the name of the outcome. The second
    /// argument names the correct side if the manager pressed the wrong one, and is empty otherwise.
    /// </summary>
    public Action<string, string>? Tapped { get; init; }

    BattingAnimation CreateAnimation()
    {
        var stage = batting.Stage;
        var bowlerRecord = match.CurrentBowler!;
        var bowlerAppearance = MatchShirts.CreateAppearance(match, Discipline.Bowling, bowlerRecord.PlayerId);
        var bowler = stage.Add(bowlerAppearance, new(Headgear.Cap), default);
        var umpireSpot = new SKPoint(.3f, PitchProjection.StumpsDistance + 4);
        return new(stage, bowler, game.Audio.PlayOneShot)
        {
            Striker = AddBatter(match.Striker!),
            Partner = AddBatter(match.NonStriker!),
            FlightSeconds = bowlerRecord.IsSpinner() ? SpinFlightSeconds : PaceFlightSeconds,
            BallHit = OnBallHit,
            Umpire = stage.Add(PlayerAppearance.Umpire, new(Headgear.Hat), umpireSpot, 180),
            Fielders = [.. fielderSpots.Select(AddFielder)],
        };
    }

    PitchPerson AddBatter(MatchBattingRecord record)
    {
        string shirtNumber = $"{match.GetPlayer(record.PlayerId)?.AssignedShirtNumber ?? 0}";
        var batter = batting.Stage.Add(
            MatchShirts.CreateAppearance(match, Discipline.Batting, record.PlayerId),
            new(Headgear.Helmet, Guards.Batting, shirtNumber, record.GetLastName()),
            default
        );
        batter.LeftHanded = record.IsLeftHanded();
        return batter;
    }

    PitchPerson AddFielder(SKPoint spot)
    {
        // part of the spot serves as the player's number, so that all fielders look different
        var appearance = MatchShirts.GetShirt(match, Discipline.Bowling).CreateAppearance((int)spot.Y);
        return batting.Stage.Add(appearance, new(Headgear.Cap), spot, 180);
    }

    void SetUpScoreboard()
    {
        var board = batting.Stage.Scoreboard;
        board.TeamName = match.HomeTeamName;
        board.LampCount = match.CountManagerBalls();
        if (match.HomeTeamClubLogoUrl.Split('_') is ["logo", var number] && int.TryParse(number, out int crest))
            board.Crest = crest;
    }

    void ShowScore()
    {
        var board = batting.Stage.Scoreboard;
        var innings = match.SecondInnings;
        var bowler = match.CurrentBowler!;
        board.Score = innings.Score;
        board.RunsNeeded = Math.Max(0, match.GetScoreToPass() + 1 - innings.TotalRuns);
        board.BallsLeft = match.BallsLeft;
        board.Overs = Format.Overs(innings.TotalBalls);
        board.People = (
            Describe(match.Striker),
            Describe(match.NonStriker),
            $"{bowler.GetLastName()} {bowler.Figures}"
        );

        static string Describe(MatchBattingRecord? batter) =>
            batter == null ? "" : $"{batter.GetLastName()} {batter.RunsScored} ({batter.BallsFaced})";
    }

    /// <summary>Zooms in from the match to the batsman.</summary>
    public async Task ZoomIn()
    {
        game.Audio.PlayOneShot(Sounds.BowlerWhoosh);
        ZoomedPart.Pivot = pitchCenter;
        ZoomedPart.ScaleTo(ZoomScale, .7f, Ease.In);
        batting.ScaleTo(1, .6f, Ease.Out, delay: .2f);
        await porthole
            .Animate("Open", from: 0, to: 1, seconds: .6f, open => porthole.OpenProgress = open, Ease.In, .2f)
            .UntilEnded();
        HideMatch();
        view.Stadium.Changed += HideMatch;
        await view.Screen!.Time.Seconds(.3);
    }

    /// <summary>
    /// Hides the match behind the batting view. Called again when the ground moves, because the window has become wide
    /// or narrow.
    /// </summary>
    void HideMatch()
    {
        foreach (var part in new[] { view.MatchLayer, view.Stadium.GroundLayers })
        {
            bool isHidden = part == ZoomedPart;
            part.Alpha = isHidden ? 0 : 1;
            part.IgnoresInput = isHidden;
            part.Scale = isHidden ? ZoomScale : 1;
            part.Pivot = pitchCenter;
        }
    }

    /// <summary>Zooms out to the match again, and shows the runs made.</summary>
    public async Task ZoomOut()
    {
        const float Seconds = .45f;
        // until now, the match had to be hidden again whenever the ground moved on the page
        view.Stadium.Changed -= HideMatch;
        ZoomedPart.Alpha = 1;
        ZoomedPart.IgnoresInput = false;
        ZoomedPart.ScaleTo(1, .5f, Ease.Out);
        batting.ScaleTo(DistantScale, Seconds, Ease.In);
        await porthole
            .Animate("Open", from: 1, to: 0, Seconds, open => porthole.OpenProgress = open, Ease.Out)
            .UntilEnded();
        porthole.Destroy();
        // no total is shown for 0 runs, or after the innings, when only the result matters
        if (RunsMade > 0 && !match.HasInningsEnded())
            await ShowRunsMade();
    }

    /// <summary>Shows the runs made over the ground, and moves them to the score.</summary>
    async Task ShowRunsMade()
    {
        const float FlightSeconds = .45f;
        var scorePosition = new SKPoint(168, 54);
        var green = Fill.Vertical(SKColors.White, Palette.LimeLight, Palette.Lime);
        var total = view.AnnouncementLayer.Add(
            new ShinyText($"+{RunsMade}", TextStyles.Huge.WithSize(190), green, Palette.Night)
            {
                Anchor = new(.5f, .4f),
                Width = 520,
                Scale = .4f,
            }
        );
        total.ScaleTo(1, .35f, Ease.Back);
        game.Audio.PlayOneShot(Sounds.Coins);
        await view.Screen!.Time.Seconds(1.2);
        total.FlyTo(scorePosition, FlightSeconds, Ease.In);
        await total.ScaleTo(.2f, FlightSeconds, Ease.In).UntilEnded();
        total.Destroy();
    }

    /// <summary>Bowls a ball to the manager, who can try once to hit it.</summary>
    /// <param name="settle">Called with the manager's shot when the animation shows its result.</param>
    public async Task PlayBall(MatchEvent next, Action<NamedValues> settle)
    {
        PrepareBall(next);
        FocusPosition? savedFocus = null;
        // until the ball leaves the bowler's hand, the arrow keys are for the controls beside the ground
        animation.TimedCallback = (animation.FlightSeconds, () => savedFocus = TakeFocus());
        await animation.Bowl(ManagerBall.SideOf(ball), runs => ShowResult(runs, settle));
        var focus = view.Screen!.Focus;
        if (savedFocus != null && focus.Node == null)
            focus.Restore(savedFocus);
    }

    void PrepareBall(MatchEvent next)
    {
        ball = next;
        shot = null;
        isResultShown = false;
        hasPressedTooEarly = false;
        animation.Speed = 1;
        int runsBehind = match.GetScoreToPass() - match.SecondInnings.TotalRuns;
        animation.IsDecisive = runsBehind < 6;
        batting.LeftArrow.Pressed = () => OnArrowPressed(BattingSide.Left);
        batting.RightArrow.Pressed = () => OnArrowPressed(BattingSide.Right);
        batting.FadeArrows(true);
        if (!game.SeenHints.Has(MatchLessons.OwnBalls.Key))
            lesson = batting.QuestionLayer.Add(CreateLesson());
    }

    /// <summary>
    /// Takes the focus from the controls beside the ground, so that the arrow keys play shots. Returns where it was, or
    /// null if it is elsewhere, for example in a dialog.
    /// </summary>
    FocusPosition? TakeFocus()
    {
        var focus = view.Screen!.Focus;
        if (!focus.CanReach(batting))
            return null;
        var position = focus.Position;
        focus.Set(null);
        return position;
    }

    /// <summary>
    /// Creates the explanation that is shown until the manager has hit a ball. Only managers who skipped the tutorial
    /// match need it.
    /// </summary>
    static AssistantRemark CreateLesson() =>
        new(MatchLessons.OwnBalls.Message, MatchLessons.OwnBalls.Mood)
        {
            Anchor = new(.5f, .27f),
            Width = 600,
            IgnoresInput = true,
        };

    void OnBallHit()
    {
        batting.FadeArrows(false);
        lesson?.Destroy();
        game.SeenHints.Add(MatchLessons.OwnBalls.Key);
    }

    void OnArrowPressed(BattingSide pressedSide)
    {
        if (isResultShown && shot != null)
            animation.Speed = SkipSpeed;
        else if (isResultShown)
            SwingTooLate(pressedSide);
        else if (shot == null && animation.SecondsLate is { } secondsLate)
            TryToHit(pressedSide, secondsLate);
    }

    /// <summary>Makes the batsman swing, although the ball has already passed him.</summary>
    void SwingTooLate(BattingSide pressedSide)
    {
        shot = ManagerBall.NoTap;
        animation.Miss(pressedSide);
        Tapped?.Invoke(pressedSide == BattingSide.Left ? "MISSED_LEFT_0" : "MISSED_0", "");
    }

    /// <summary>
    /// Plays a shot, unless it is still so early that the manager may try again. A shot on the correct side does
    /// nothing if it comes too late.
    /// </summary>
    /// <param name="secondsLate">The seconds since the ball arrived, negative until then.</param>
    void TryToHit(BattingSide pressedSide, float secondsLate)
    {
        var side = ManagerBall.SideOf(ball);
        var attempt = ManagerBall.CreateAnswer(pressedSide, secondsLate);
        bool missesOnWrongSide = pressedSide != side && secondsLate > -WrongSideSeconds;
        if (missesOnWrongSide)
        {
            shot = attempt;
            animation.Miss(pressedSide);
            batting.ShowVerdict("Wrong side", Icon.SwapHorizontalBold, Palette.Orange, pressedSide);
            Tapped?.Invoke("WRONG_SIDE_TAP_0", $"_BALL_ON_{side}");
        }
        else if (ManagerBall.TimingOf(ball, attempt) is { } timing)
        {
            shot = attempt;
            int runs = ManagerBall.RunsOf(ball, attempt);
            ShowTiming(timing, secondsLate, side);
            animation.Hit(runs);
            Tapped?.Invoke($"CLICKED_{pressedSide}_{runs}", "");
        }
        else if (secondsLate < 0)
        {
            hasPressedTooEarly = true;
            batting.ShowVerdict("Wait for it", Icon.TimerSand, Palette.Blue, pressedSide);
        }
    }

    void ShowTiming(Timing timing, float secondsLate, BattingSide side)
    {
        if (timing == Timing.Perfect)
        {
            batting.ShowVerdict("Perfect", Icon.Bullseye, Palette.Green, side);
            return;
        }
        string almost = secondsLate < 0 ? "A bit early" : "A bit late";
        string verdict = timing == Timing.Early ? "Too early" : almost;
        batting.ShowVerdict(verdict, Icon.TimerSand, Palette.Orange, side);
    }

    /// <summary>Called when the animation shows how many runs the ball has brought.</summary>
    /// <param name="settle">Called with the manager's shot.</param>
    void ShowResult(int runs, Action<NamedValues> settle)
    {
        lesson?.Destroy();
        isResultShown = true;
        // the manager has either not played a shot, or played it on the wrong side
        bool isMissed = shot == null || ManagerBall.TimingOf(ball, shot) == null;
        if (isMissed)
            Tapped?.Invoke("NOT_TAP_0", "");
        settle(shot ?? ManagerBall.NoTap);
        RunsMade += runs;
        ShowScore();
        batting.Stage.Scoreboard.AddBall($"{runs}", GetBallColor(runs));
        if (runs == 6)
            AnnounceBoundary("Six!", Palette.Violet, Palette.Gold);
        else if (runs == 4)
            AnnounceBoundary("Four!", Palette.Blue, Palette.Cyan);
        else if (runs > 0)
            batting.Run(() => batting.ShowRunsMade(runs));
        else if (shot == null)
            batting.ShowMissReason(ManagerBall.SideOf(ball), hasPressedTooEarly);
    }

    static SKColor GetBallColor(int runs) =>
        runs switch
        {
            6 => Palette.Violet,
            4 => Palette.Blue,
            0 => Palette.Night,
            _ => Palette.Disabled,
        };

    /// <summary>Shows a word on the scoreboard and over the ground.</summary>
    void AnnounceBoundary(string word, SKColor boardColor, SKColor textColor)
    {
        batting.Stage.Scoreboard.Announce(word, boardColor, 1.6f);
        Look.BurstText.ShowOver(batting.AnnouncementLayer, word, textColor, 230);
    }
}
