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

    /// <summary>The position of the pitch on the page, as a fraction of the page's size.</summary>
    static readonly SKPoint pitchCenter = new(.5f, .36f);

    static readonly SKPoint[] places = [new(-4, 33), new(3.9f, 38), new(-2.3f, 48), new(5.2f, 31)];

    readonly MatchView view;
    readonly Match match;
    readonly GameManager game;
    readonly BattingView batting = new("The ladder") { Pivot = pitchCenter, Scale = .72f };
    readonly CircularReveal porthole;
    readonly BattingAnimation ball;
    AssistantRemark? lesson;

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
        var stage = batting.Stage;
        var bowlers = MatchShirts.Of(match, Discipline.Bowling);
        var bowler = match.CurrentBowler!;
        ball = new(
            stage,
            stage.Add(MatchShirts.AppearanceOf(match, Discipline.Bowling, bowler.PlayerId), new(Headgear.Cap), default),
            game.Audio.PlayOneShot
        )
        {
            Striker = Batter(match.Striker!),
            Partner = Batter(match.NonStriker!),
            FlightSeconds = bowler.IsSpinner() ? SpinFlightSeconds : PaceFlightSeconds,
            BallHit = () =>
            {
                batting.FadeArrows(false);
                lesson?.Destroy();
                game.SeenHints.Add(MatchLessons.OwnBalls.Key);
            },
            Umpire = stage.Add(
                PlayerAppearance.Umpire,
                new(Headgear.Hat),
                new(.3f, PitchProjection.StumpsDistance + 4),
                180
            ),
            Fielders =
            [
                .. places.Select(spot => stage.Add(bowlers.Appearance((int)spot.Y), new(Headgear.Cap), spot, 180)),
            ],
        };
        ball.ResetPositions();
        stage.Scoreboard.TeamName = match.HomeTeamName;
        stage.Scoreboard.LampCount = match.CountManagerBalls();
        if (match.HomeTeamClubLogoUrl.Split('_') is ["logo", var number] && int.TryParse(number, out int crest))
            stage.Scoreboard.Crest = crest;
        if (match.HasOnlyOffSideBalls)
            batting.LeftArrow.Active = false;
        // if the game was closed in the middle of this turn, the manager has already made some of the runs
        RunsMade = match.ManagerRunsInOver(match.SecondInnings.TotalBalls / 6 + 1);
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

    PitchPerson Batter(MatchBattingRecord record)
    {
        string shirt = $"{match.GetPlayer(record.PlayerId)?.AssignedShirtNumber ?? 0}";
        var batter = batting.Stage.Add(
            MatchShirts.AppearanceOf(match, Discipline.Batting, record.PlayerId),
            new(Headgear.Helmet, Guards.Batting, shirt, record.GetLastName()),
            default
        );
        batter.LeftHanded = record.IsLeftHanded();
        return batter;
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
            $"{bowler.GetLastName()} {Format.Bowling(bowler.Wickets, bowler.RunsConceded)}"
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
        batting.ScaleTo(1, .6f, Ease.Out, .2f);
        await porthole.Animate("Open", 0, 1, .6f, open => porthole.OpenProgress = open, Ease.In, .2f).UntilEnded();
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
            if (part == ZoomedPart)
            {
                part.Alpha = 0;
                part.IgnoresInput = true;
                part.Scale = ZoomScale;
                part.Pivot = pitchCenter;
            }
            else
            {
                part.Alpha = 1;
                part.IgnoresInput = false;
                part.Scale = 1;
                part.Pivot = pitchCenter;
            }
        }
    }

    /// <summary>Zooms out to the match again, and shows the runs made.</summary>
    public async Task ZoomOut()
    {
        view.Stadium.Changed -= HideMatch;
        ZoomedPart.Alpha = 1;
        ZoomedPart.IgnoresInput = false;
        ZoomedPart.ScaleTo(1, .5f, Ease.Out);
        batting.ScaleTo(.72f, .45f, Ease.In);
        await porthole.Animate("Open", 1, 0, .45f, open => porthole.OpenProgress = open, Ease.Out).UntilEnded();
        porthole.Destroy();
        // no total is shown for 0 runs, or after the innings, when only the result matters
        if (match.HasInningsEnded() || RunsMade == 0)
            return;
        var sum = view.AnnouncementLayer.Add(
            new ShinyText(
                $"+{RunsMade}",
                TextStyles.Huge.Sized(190),
                Fill.Vertical(SKColors.White, Palette.LimeLight, Palette.Lime),
                Palette.Night
            )
            {
                Anchor = new(.5f, .4f),
                Width = 520,
                Scale = .4f,
            }
        );
        sum.ScaleTo(1, .35f, Ease.Back);
        game.Audio.PlayOneShot(Sounds.Coins);
        await view.Screen!.Time.Seconds(1.2);
        sum.FlyTo(new(168, 54), .45f, Ease.In);
        await sum.ScaleTo(.2f, .45f, Ease.In).UntilEnded();
        sum.Destroy();
    }

    /// <summary>Bowls a ball to the manager, who can try once to hit it.</summary>
    /// <param name="settle">Called with the manager's shot when the animation shows its result.</param>
    public async Task PlayBall(MatchEvent next, Action<NamedValues> settle)
    {
        var side = ManagerBall.SideOf(next);
        NamedValues? tap = null;
        bool isResultShown = false;
        bool isTooEarly = false;
        ball.Speed = 1;
        ball.IsDecisive = match.GetScoreToPass() - match.SecondInnings.TotalRuns < 6;
        batting.LeftArrow.Pressed = () => Answer(BattingSide.Left);
        batting.RightArrow.Pressed = () => Answer(BattingSide.Right);
        batting.FadeArrows(true);
        if (!game.SeenHints.Has(MatchLessons.OwnBalls.Key))
            lesson = batting.QuestionLayer.Add(Lesson());
        var focus = view.Screen!.Focus;
        FocusPosition? savedFocus = null;
        // until the ball leaves the bowler's hand, the arrow keys are for the controls beside the ground
        ball.TimedCallback = (ball.FlightSeconds, () =>
        {
            if (!focus.CanReach(batting))
                return;
            savedFocus = focus.Position;
            focus.Set(null);
        });
        await ball.Bowl(side, runs =>
        {
            lesson?.Destroy();
            isResultShown = true;
            if (tap == null || ManagerBall.TimingOf(next, tap) == null)
                Tapped?.Invoke("NOT_TAP_0", "");
            settle(tap ?? ManagerBall.NoTap);
            RunsMade += runs;
            ShowScore();
            batting.Stage.Scoreboard.AddBall(
                $"{runs}",
                runs switch
                {
                    6 => Palette.Violet,
                    4 => Palette.Blue,
                    0 => Palette.Night,
                    _ => Palette.Disabled,
                }
            );
            if (runs >= 4)
                Shout(
                    runs == 6 ? "Six!" : "Four!",
                    runs == 6 ? (Palette.Violet, Palette.Gold) : (Palette.Blue, Palette.Cyan)
                );
            else if (runs > 0)
                batting.Run(() => batting.Count(runs));
            else if (tap == null)
                batting.ShowMissReason(side, isTooEarly);
        });
        if (savedFocus != null && focus.Node == null)
            focus.Restore(savedFocus);

        void Answer(BattingSide tapped)
        {
            if (isResultShown && tap == null)
            {
                // too late: the batter still swings, but misses
                tap = ManagerBall.NoTap;
                ball.Miss(tapped);
                Tapped?.Invoke(tapped == BattingSide.Left ? "MISSED_LEFT_0" : "MISSED_0", "");
            }
            else if (isResultShown)
                ball.Speed = SkipSpeed;
            if (ball.SecondsLate is not { } late || tap != null)
                return;
            var answer = ManagerBall.Tap(tapped, late);
            if (tapped != side && late > -WrongSideSeconds)
            {
                tap = answer;
                ball.Miss(tapped);
                batting.ShowVerdict("Wrong side", Icon.SwapHorizontalBold, Palette.Orange, tapped);
                Tapped?.Invoke("WRONG_SIDE_TAP_0", $"_BALL_ON_{side}");
            }
            else if (ManagerBall.TimingOf(next, answer) is { } timing)
            {
                tap = answer;
                if (timing == Timing.Perfect)
                    batting.ShowVerdict("Perfect", Icon.Bullseye, Palette.Green, side);
                else
                    batting.ShowVerdict(
                        timing == Timing.Early ? "Too early"
                            : late < 0 ? "A bit early"
                            : "A bit late",
                        Icon.TimerSand,
                        Palette.Orange,
                        side
                    );
                int runs = ManagerBall.RunsOf(next, answer);
                ball.Hit(runs);
                Tapped?.Invoke($"CLICKED_{tapped}_{runs}", "");
            }
            else if (late < 0)
            {
                isTooEarly = true;
                batting.ShowVerdict("Wait for it", Icon.TimerSand, Palette.Blue, tapped);
            }
        }
    }

    /// <summary>
    /// Creates the explanation that is shown until the manager has hit a ball. Only managers who skipped the tutorial
    /// match need it.
    /// </summary>
    static AssistantRemark Lesson() =>
        new(MatchLessons.OwnBalls.Message, MatchLessons.OwnBalls.Mood)
        {
            Anchor = new(.5f, .27f),
            Width = 600,
            IgnoresInput = true,
        };

    void Shout(string word, (SKColor Board, SKColor Air) colors)
    {
        batting.Stage.Scoreboard.Announce(word, colors.Board, 1.6f);
        Look.BurstText.ShowOver(batting.AnnouncementLayer, word, colors.Air, 230);
    }
}
