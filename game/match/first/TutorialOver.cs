namespace Vantrel.Game;

/// <summary>
/// The last over of the final that new managers play: its players, figures and scoreboard. Twelve runs are needed, and
/// a wicket has just fallen.
/// </summary>
sealed class TutorialOver
{
    const int Target = 167;
    const int Crest = 11;
    const int InitialScore = 155;
    const int BowlerWickets = 2;
    const int BowlerRuns = 40;

    const string Bowler = "Varga";

    static readonly Shirt own = Shirts.All[4];
    static readonly Shirt others = Shirts.All[12];

    public static readonly BatterCandidate[] Candidates =
    [
        new("Kiran Sen", 3, "RHB", own.Appearance(2)),
        new("Arjun Mehra", 5, "LHB", own.Appearance()),
    ];

    readonly BattingView view;
    public readonly PitchPerson Hero,
        Partner;
    public readonly BattingAnimation Ball;
    readonly List<(string, SKColor)> over = [];
    readonly Dictionary<PitchPerson, (string Name, int Stars, int Runs, int Balls)> figures;

    public readonly StarDuel Duel = new(Bowler, 4);

    public TutorialOver(BattingView view, Action<string> playSound)
    {
        this.view = view;
        var stage = view.Stage;
        Hero = stage.Add(own.Appearance(), new(Headgear.Helmet, Guards.Batting, "18", "Mehra"), default);
        Hero.LeftHanded = true;
        Partner = stage.Add(own.Appearance(1), new(Headgear.Helmet, Guards.Batting, "5", "Pritchard"), default);
        var bowler = stage.Add(others.Appearance(1), new(Headgear.Hair, Face: Expression.Fierce), default);
        var umpire = stage.Add(
            PlayerAppearance.Umpire,
            new(Headgear.Hat),
            new(.3f, PitchProjection.StumpsDistance + 4),
            180
        );
        Ball = new(stage, bowler, playSound)
        {
            Striker = Hero,
            Partner = Partner,
            BallHit = () => view.FadeArrows(false),
            Umpire = umpire,
            Fielders =
            [
                .. new[] { (-4f, 33f), (3.9f, 38f), (-2.3f, 48f), (5.2f, 31f), (-5.6f, 30f) }.Select(spot =>
                    stage.Add(others.Appearance((int)spot.Item2), new(Headgear.Cap), new(spot.Item1, spot.Item2), 180)
                ),
            ],
        };
        figures = new() { [Hero] = ("Mehra", 5, 0, 0), [Partner] = ("Pritchard", 3, 19, 12) };
        stage.Scoreboard.Crest = Crest;
        stage.Scoreboard.TeamName = $"You · Comets {Target - 1}/3";
        Ball.ResetPositions();
        Hero.Active = false;
        ShowScore();
    }

    public int Score { get; private set; } = InitialScore;
    public int BallsLeft { get; private set; } = 6;
    public bool IsWon => Score >= Target;

    /// <summary>Makes the hero run in from the side.</summary>
    public async Task SendInHero()
    {
        var place = Hero.Spot;
        Hero.Active = true;
        Hero.Spot = new(-3.4f, -.6f);
        ShowScore();
        await Hero.RunTo(place, 1.1f, 62).UntilEnded();
    }

    void ShowScore()
    {
        var board = view.Stage.Scoreboard;
        var striker = figures[Ball.Striker];
        Duel.ShowBatter(striker.Name, striker.Stars);
        board.Score = $"{Score}/5";
        board.RunsNeeded = Target - Score;
        board.BallsLeft = BallsLeft;
        board.Overs = Format.Overs(120 - BallsLeft);
        board.People = (
            Describe(Ball.Striker),
            Describe(Ball.Partner),
            $"{Bowler} {Format.Bowling(BowlerWickets, BowlerRuns + Score - InitialScore)}"
        );

        string Describe(PitchPerson batter) =>
            batter.Active && figures[batter] is var (name, _, runs, balls) ? $"{name} {runs} ({balls})" : "";
    }

    /// <summary>Adds a ball's runs to the batsman's figures and to the scoreboard.</summary>
    public void Count(PitchPerson batter, int runs)
    {
        Score = Score + runs;
        BallsLeft = BallsLeft - 1;
        var was = figures[batter];
        figures[batter] = was with { Runs = was.Runs + runs, Balls = was.Balls + 1 };
        over.Add(
            (
                $"{runs}",
                runs switch
                {
                    6 => Palette.Violet,
                    4 => Palette.Blue,
                    0 => Palette.Night,
                    _ => Palette.Disabled,
                }
            )
        );
        ShowScore();
        view.Stage.Scoreboard.AddBall(over[^1].Item1, over[^1].Item2);
    }

    /// <param name="onContinue">Called when the manager presses the button below the winners.</param>
    public void Celebrate(Action<string> playSound, Action onContinue)
    {
        _ = new WinnersCelebration(view.Stage, Hero, own, "div", playSound);
        var (name, _, runs, balls) = figures[Hero];
        view
            .QuestionLayer.Add(
                new FinalVictoryView("won the final in the last over", name, $"{runs}* ({balls})", [.. over])
            )
            .ContinueButton.Pressed = onContinue;
    }
}
