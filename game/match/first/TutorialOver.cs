/*
 * Keeps the state of a scripted over and passes each change on to the scoreboard and the star
 * duel. The constructor puts the players on the stage, builds the animation around them and shows
 * the first score; SendInHero later brings in the hidden hero. Score, balls left and batting
 * figures change in CountBall alone, which ends in ShowScore to rewrite the board from them. The
 * caller decides how balls are bowled and what runs they bring. Once IsWon is true, Celebrate
 * turns the gathered figures and balls into the victory view.
 */
namespace Vantrel.Game;

/// <summary>
/// The last over of the final that new managers play: its players, figures and scoreboard. Twelve runs are needed, and
/// a wicket has just fallen.
/// </summary>
sealed class TutorialOver
{
    /// <summary>
    /// Has to agree with what the assistant says: 167 - 155 gives the 12 runs needed at first, and
    /// after the watched balls of 1, 2 and 1 there are 8 left to get.
    /// </summary>
    const int Target = 167;
    const int Crest = 11;
    const int InitialScore = 155;
    const int BowlerWickets = 2;
    const int BowlerRuns = 40;

    const string Bowler = "Varga";

    static readonly Shirt ownShirt = Shirts.All[4];
    static readonly Shirt opponentShirt = Shirts.All[12];

    /// <summary>
    /// The whole parts of the Y values must differ, since AddFielder uses them as appearance
    /// numbers.
    /// </summary>
    static readonly SKPoint[] fielderSpots =
    [
        new(-4, 33),
        new(3.9f, 38),
        new(-2.3f, 48),
        new(5.2f, 31),
        new(-5.6f, 30),
    ];

    public static readonly BatterCandidate[] Candidates =
    [
        new("Kiran Sen", 3, "RHB", ownShirt.CreateAppearance(2)),
        new("Arjun Mehra", 5, "LHB", ownShirt.CreateAppearance()),
    ];

    /// <summary>
    /// Relies on the order of the list: the best batter must stay last, because the manager can't
    /// go on until this one is chosen.
    /// </summary>
    public static BatterCandidate BestCandidate => Candidates[^1];

    readonly BattingView view;
    public readonly PitchPerson Hero,
        Partner;
    public readonly BattingAnimation Ball;
    readonly List<(string Text, SKColor Color)> ballsPlayed = [];
    readonly Dictionary<PitchPerson, (string Name, int Stars, int Runs, int Balls)> figures;

    public readonly StarDuel Duel = new(Bowler, 4);

    public TutorialOver(BattingView view, Action<string> playSound)
    {
        this.view = view;
        Hero = AddBatter(ownShirt.CreateAppearance(), "18", "Mehra");
        Hero.LeftHanded = true;
        Partner = AddBatter(ownShirt.CreateAppearance(1), "5", "Pritchard");
        figures = new()
        {
            [Hero] = (Name: "Mehra", Stars: 5, Runs: 0, Balls: 0),
            [Partner] = (Name: "Pritchard", Stars: 3, Runs: 19, Balls: 12),
        };
        // Needs Hero and Partner, and must come before ShowScore, which asks the animation for the
        // striker.
        Ball = CreateAnimation(playSound);
        Ball.ResetPositions();
        // the hero comes in when the manager has chosen him
        Hero.Active = false;
        view.Stage.Scoreboard.Crest = Crest;
        // A chasing side wins with one run more than the total to beat, hence 166 here.
        view.Stage.Scoreboard.TeamName = $"You · Comets {Target - 1}/3";
        ShowScore();
    }

    PitchPerson AddBatter(PlayerAppearance appearance, string shirtNumber, string name) =>
        view.Stage.Add(appearance, new(Headgear.Helmet, Guards.Batting, shirtNumber, name), default);

    BattingAnimation CreateAnimation(Action<string> playSound)
    {
        var stage = view.Stage;
        var bowler = stage.Add(opponentShirt.CreateAppearance(1), new(Headgear.Hair, Face: Expression.Fierce), default);
        var umpireSpot = new SKPoint(.3f, PitchProjection.StumpsDistance + 4);
        return new(stage, bowler, playSound)
        {
            Striker = Hero,
            Partner = Partner,
            BallHit = () => view.FadeArrows(false),
            Umpire = stage.Add(PlayerAppearance.Umpire, new(Headgear.Hat), umpireSpot, 180),
            Fielders = [.. fielderSpots.Select(AddFielder)],
        };
    }

    PitchPerson AddFielder(SKPoint spot)
    {
        // part of the spot serves as the player's number, so that all fielders look different
        var appearance = opponentShirt.CreateAppearance((int)spot.Y);
        return view.Stage.Add(appearance, new(Headgear.Cap), spot, 180);
    }

    public int Score { get; private set; } = InitialScore;
    /// <summary>
    /// Goes down only in CountBall. A missed last ball isn't counted, so it can be repeated with
    /// one ball still left.
    /// </summary>
    public int BallsLeft { get; private set; } = 6;
    public bool IsWon => Score >= Target;

    /// <summary>Makes the hero run in from the side.</summary>
    public async Task SendInHero()
    {
        // The spot is read before it is overwritten, because the run ends there. The hero must be
        // active before ShowScore, or Describe leaves his place on the board empty.
        var place = Hero.Spot;
        Hero.Active = true;
        Hero.Spot = new(-3.4f, -.6f);
        ShowScore();
        await Hero.RunTo(place, 1.1f, 62).UntilEnded();
    }

    void ShowScore()
    {
        const int WicketsLost = 5;
        var board = view.Stage.Scoreboard;
        var striker = figures[Ball.Striker];
        Duel.ShowBatter(striker.Name, striker.Stars);
        board.Score = $"{Score}/{WicketsLost}";
        board.RunsNeeded = Target - Score;
        board.BallsLeft = BallsLeft;
        board.Overs = Format.Overs(LineupRules.Balls - BallsLeft);
        // The bowler concedes what is scored in this over: at 159 that makes 40 + 159 - 155 = 44.
        int runsConceded = BowlerRuns + Score - InitialScore;
        board.People = (
            Describe(Ball.Striker),
            Describe(Ball.Partner),
            $"{Bowler} {Format.Bowling(BowlerWickets, runsConceded)}"
        );
    }

    /// <summary>A batter's name and figures for the scoreboard. Empty before he has come in.</summary>
    string Describe(PitchPerson batter)
    {
        if (!batter.Active)
            return "";
        var (name, _, runs, balls) = figures[batter];
        return $"{name} {runs} ({balls})";
    }

    /// <summary>Adds a ball's runs to the batsman's figures and to the scoreboard.</summary>
    public void CountBall(PitchPerson batter, int runs)
    {
        // The batter passed in is the one who faced the ball, read before it was bowled, whereas
        // ShowScore below takes the striker from the animation as it stands now.
        Score += runs;
        BallsLeft--;
        var before = figures[batter];
        // The entry is a tuple, and so a value: the changed copy has to be stored back.
        figures[batter] = before with { Runs = before.Runs + runs, Balls = before.Balls + 1 };
        var color = runs switch
        {
            6 => Palette.Violet,
            4 => Palette.Blue,
            0 => Palette.Night,
            _ => Palette.Disabled,
        };
        ballsPlayed.Add(($"{runs}", color));
        ShowScore();
        view.Stage.Scoreboard.AddBall($"{runs}", color);
    }

    /// <param name="onContinue">Called when the manager presses the button below the winners.</param>
    public void Celebrate(Action<string> playSound, Action onContinue)
    {
        _ = new WinnersCelebration(view.Stage, Hero, ownShirt, "div", playSound);
        var (name, _, runs, balls) = figures[Hero];
        var victory = view.QuestionLayer.Add(
            new FinalVictoryView("won the final in the last over", name, $"{runs}* ({balls})", [.. ballsPlayed])
        );
        victory.ContinueButton.Pressed = onContinue;
    }
}
