namespace Vantrel.Game;

/// <summary>
/// Lets the manager bat some balls of a long chase in person: the view zooms in to the batter, and out again when these balls are over, to show the
/// runs made.
/// </summary>
sealed class BattingTurn
{
    /// <summary>The seconds before the ball arrives from which on pressing the wrong side counts as a miss.</summary>
    const float Near = .6f;

    /// <summary>The seconds that a ball is in the air, for spinners and for all other bowlers.</summary>
    const float Spun = 1.5f, Fast = 1.05f;

    /// <summary>The speed at which the rest of a ball is shown once the manager has pressed an arrow to skip it.</summary>
    const float Hurried = 5;

    /// <summary>The scale of the match behind the batting view, after zooming in.</summary>
    const float Closer = 3.2f;

    /// <summary>The position of the pitch on the page, as a share of the page's size.</summary>
    static readonly SKPoint sight = new(.5f, .36f);

    static readonly SKPoint[] places = [new(-4, 33), new(3.9f, 38), new(-2.3f, 48), new(5.2f, 31)];

    readonly MatchView view;
    readonly Match match;
    readonly GameManager game;
    readonly BattingView batting = new("The ladder") { Pivot = sight, Scale = .72f };
    readonly Porthole porthole;
    readonly BattingPlay ball;
    Remark? lesson;

    public BattingTurn(MatchView view, Match match, GameManager game)
    {
        (this.view, this.match, this.game) = (view, match, game);
        porthole = view.OwnBalls.Add(new Porthole { Middle = sight, Open = 0, Children = [batting] });
        var stage = batting.Stage;
        var bowlers = Shirts.Of(match, Craft.Bowling);
        var bowler = match.CurrentBowler!;
        ball = new(stage, stage.Add(Shirts.Figure(match, Craft.Bowling, bowler.PlayerId), new(Headgear.Cap), default), game.Audio.PlayOneShot)
        {
            Striker = Batter(match.Striker!), Partner = Batter(match.NonStriker!),
            Flight = bowler.Spins() ? Spun : Fast,
            Met = () =>
            {
                batting.FadeArrows(false);
                lesson?.Destroy();
                game.Told.Add(MatchLessons.OwnBalls.Told);
            },
            Umpire = stage.Add(PlayerLook.Umpire, new(Headgear.Hat), new(.3f, PitchSight.Stumps + 4), 180),
            Fielders = [.. places.Select(spot => stage.Add(bowlers.Figure((int)spot.Y), new(Headgear.Cap), spot, 180))],
        };
        ball.Rest();
        (stage.Board.Side, stage.Board.Places) = (match.HomeTeamName, match.CountOwnBalls());
        if (match.HomeTeamClubLogoUrl.Split('_') is ["logo", var number] && int.TryParse(number, out int crest)) stage.Board.Crest = crest;
        if (match.ShowOnlyOffSideBall) batting.Left.Active = false;
        // runs of this turn may have been made before the game was closed in the middle of it
        Made = match.RunsOfTurn(match.SecondInnings.TotalBalls / 6 + 1);
        ShowScore();
    }

    public int Made { get; private set; }

    /// <summary>The part of the match that is zoomed in on and hidden: all of it, or only the ground if that is beside the page.</summary>
    Node Scene => view.Stadium.IsWide ? view.Stadium.Everything : view.Scene;

    /// <summary>
    /// Called for the log, with the name of a shot or of a ball without one. If the wrong side was pressed, the second text names the ball's side.
    /// </summary>
    public Action<string, string>? Tapped { get; init; }

    PitchPerson Batter(MatchBattingRecord record)
    {
        string shirt = $"{match.GetPlayer(record.PlayerId)?.JerseyNumber ?? 0}";
        var batter = batting.Stage.Add(Shirts.Figure(match, Craft.Batting, record.PlayerId),
            new(Headgear.Helmet, Guards.Batting, shirt, record.GetLastName()), default);
        batter.LeftHanded = record.IsLeftHanded();
        return batter;
    }

    void ShowScore()
    {
        var (board, innings, bowler) = (batting.Stage.Board, match.SecondInnings, match.CurrentBowler!);
        (board.Score, board.Needed) = (innings.Score, Math.Max(0, match.GetScoreToPass() + 1 - innings.TotalRuns));
        (board.BallsLeft, board.Overs) = (match.BallsLeft, Format.Overs(innings.TotalBalls));
        board.People = (Tell(match.Striker), Tell(match.NonStriker), $"{bowler.GetLastName()} {Format.Bowling(bowler.Wickets, bowler.RunsConceded)}");

        static string Tell(MatchBattingRecord? batter) => batter == null ? "" : $"{batter.GetLastName()} {batter.RunsScored} ({batter.BallsFaced})";
    }

    /// <summary>Zooms in from the match to the batter.</summary>
    public async Task Dive()
    {
        game.Audio.PlayOneShot(Sounds.BowlerWhoosh);
        Scene.Pivot = sight;
        Scene.ScaleTo(Closer, .7f, Ease.In);
        batting.ScaleTo(1, .6f, Ease.Out, .2f);
        await porthole.Change("Open", 0, 1, .6f, open => porthole.Open = open, Ease.In, .2f).Ended();
        LeaveScene();
        view.Stadium.Changed += LeaveScene;
        await view.Screen!.Time.Seconds(.3);
    }

    /// <summary>Hides what is behind the batting view. Called again if the ground moves, because the window may become wide or narrow meanwhile.</summary>
    void LeaveScene()
    {
        foreach (var part in new[] { view.Scene, view.Stadium.Everything })
            (part.Alpha, part.Untouchable, part.Scale, part.Pivot) = part == Scene ? (0, true, Closer, sight) : (1, false, 1, sight);
    }

    /// <summary>Zooms out to the match again, and shows the runs made.</summary>
    public async Task Surface()
    {
        view.Stadium.Changed -= LeaveScene;
        (Scene.Alpha, Scene.Untouchable) = (1, false);
        Scene.ScaleTo(1, .5f, Ease.Out);
        batting.ScaleTo(.72f, .45f, Ease.In);
        await porthole.Change("Open", 1, 0, .45f, open => porthole.Open = open, Ease.Out).Ended();
        porthole.Destroy();
        // no sum of 0, and none after the innings either, because then only the result matters
        if (match.HasInningsEnded() || Made == 0) return;
        var sum = view.StadiumContainer.Add(
            new ShinyText($"+{Made}", Letter.Shout.Sized(190), Fill.Down(SKColors.White, Palette.LimeLight, Palette.Lime), Palette.Night)
            { Anchor = new(.5f, .4f), Width = 520, Scale = .4f });
        sum.ScaleTo(1, .35f, Ease.Back);
        game.Audio.PlayOneShot(Sounds.Coins);
        await view.Screen!.Time.Seconds(1.2);
        sum.FlyTo(new(168, 54), .45f, Ease.In);
        await sum.ScaleTo(.2f, .45f, Ease.In).Ended();
        sum.Destroy();
    }

    /// <summary>Bowls a ball to the manager, who has one shot at it.</summary>
    /// <param name="settle">Called with the manager's shot, as soon as the animation shows its result.</param>
    public async Task Bat(MatchEvent next, Action<Bundle> settle)
    {
        var side = OwnBall.SideOf(next);
        Bundle? tap = null;
        bool seen = false, early = false;
        (ball.Tempo, ball.Decisive) = (1, match.GetScoreToPass() - match.SecondInnings.TotalRuns < 6);
        batting.Left.Pressed = () => Answer(BattingSide.Left);
        batting.Right.Pressed = () => Answer(BattingSide.Right);
        batting.FadeArrows(true);
        if (!game.Told.Has(MatchLessons.OwnBalls.Told)) lesson = batting.Questions.Add(Lesson());
        var focus = view.Screen!.Focus;
        KeysPlace? keys = null;
        // until then the arrow keys are for the controls beside the ground
        ball.Moment = (ball.Flight, () =>
        {
            if (!focus.Reaches(batting)) return;
            keys = focus.Place;
            focus.Set(null);
        });
        await ball.Bowl(side, runs =>
        {
            lesson?.Destroy();
            seen = true;
            if (tap == null || OwnBall.TimingOf(next, tap) == null) Tapped?.Invoke("NOT_TAP_0", "");
            settle(tap ?? OwnBall.NoTap);
            Made += runs;
            ShowScore();
            batting.Stage.Board.Add($"{runs}", runs switch { 6 => Palette.Violet, 4 => Palette.Blue, 0 => Palette.Night, _ => Palette.Off });
            if (runs >= 4) Shout(runs == 6 ? "Six!" : "Four!", runs == 6 ? (Palette.Violet, Palette.Gold) : (Palette.Blue, Palette.Cyan));
            else if (runs > 0) batting.Run(() => batting.Count(runs));
            else if (tap == null) batting.TellPassed(side, early);
        });
        if (keys != null && focus.Node == null) focus.Return(keys);

        void Answer(BattingSide tapped)
        {
            if (seen && tap == null)
            {
                // too late: the batter still swings, but misses
                tap = OwnBall.NoTap;
                ball.Miss(tapped);
                Tapped?.Invoke(tapped == BattingSide.Left ? "MISSED_LEFT_0" : "MISSED_0", "");
            }
            else if (seen) ball.Tempo = Hurried;
            if (ball.Late is not { } late || tap != null) return;
            var answer = OwnBall.Tap(tapped, late);
            if (tapped != side && late > -Near)
            {
                tap = answer;
                ball.Miss(tapped);
                batting.Tell("Wrong side", Icon.SwapHorizontalBold, Palette.Orange, tapped);
                Tapped?.Invoke("WRONG_SIDE_TAP_0", $"_BALL_ON_{side}");
            }
            else if (OwnBall.TimingOf(next, answer) is { } timing)
            {
                tap = answer;
                if (timing == Timing.Perfect) batting.Tell("Perfect", Icon.Bullseye, Palette.Green, side);
                else batting.Tell(timing == Timing.Early ? "Too early" : late < 0 ? "A bit early" : "A bit late", Icon.TimerSand, Palette.Orange, side);
                int runs = OwnBall.RunsOf(next, answer);
                ball.Hit(runs);
                Tapped?.Invoke($"CLICKED_{tapped}_{runs}", "");
            }
            else if (late < 0)
            {
                early = true;
                batting.Tell("Wait for it", Icon.TimerSand, Palette.Blue, tapped);
            }
        }
    }

    /// <summary>
    /// Creates the explanation shown until the manager has hit a ball. It is for managers who skipped the final, which teaches batting at the start.
    /// </summary>
    static Remark Lesson() => new(MatchLessons.OwnBalls.Message, MatchLessons.OwnBalls.Mood)
    {
        Anchor = new(.5f, .27f), Width = 600, Untouchable = true,
    };

    void Shout(string word, (SKColor Board, SKColor Air) colors)
    {
        batting.Stage.Board.Shout(word, colors.Board, 1.6f);
        Look.Shout.Over(batting.Shouts, word, colors.Air, 230);
    }
}
