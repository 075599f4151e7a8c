namespace Vantrel.Game;

/// <summary>Places the people on the ground, and animates the balls of a match.</summary>
public sealed class GroundAnimator(Ground ground, GameManager game)
{
    PeopleOnGround? people;
    BowlingAction bowling = BowlingAction.GetByStyle("");
    (bool Spins, int Aggression, bool LeftHanded, bool IsPowerplay) field;

    /// <summary>The places that the manager has chosen for the fielders, or null if they haven't.</summary>
    IReadOnlyList<(string Name, SKPoint Spot)>? customField;

    /// <inheritdoc cref="BallAnimation.UsedGaps"/>
    readonly HashSet<SKPoint> usedGaps = [];
    bool isPlayingBall;

    /// <summary>The ID of the team that most of the crowd supports.</summary>
    public int FavouriteTeamId { get; set; }

    /// <summary>
    /// The spot where the next ball bounces, and the sector into which it is hit. Null unless both have been aimed.
    /// </summary>
    public (SKPoint Bounce, int Sector)? Aim { get; set; }

    /// <summary>
    /// The position of the fielder who fielded the last ball, such as "cover". Empty if he wasn't standing in the
    /// sector into which the ball was hit. Cleared by <see cref="UpdatePeople"/>.
    /// </summary>
    public string LastFielderPosition { get; private set; } = "";

    /// <summary>The names of the positions in which fielders stand.</summary>
    public IReadOnlyCollection<string> FielderPositions =>
        people == null ? [] : [.. people.Fielding.Fielders.Select(person => person.Label)];

    /// <summary>Shows the captains meeting the umpire in the middle.</summary>
    public void GatherForToss(Match match)
    {
        ground.Clear();
        var homeShirt = MatchShirts.GetShirt(match, home: true);
        var awayShirt = MatchShirts.GetShirt(match, home: false);
        AddPerson(GroundRole.Umpire, PlayerAppearance.Umpire, new(0, -.08f));
        AddPerson(GroundRole.Fielder, homeShirt.CreateAppearance(), new(-.11f, .04f));
        AddPerson(GroundRole.Fielder, awayShirt.CreateAppearance(2), new(.11f, .04f));

        void AddPerson(GroundRole role, PlayerAppearance appearance, SKPoint spot)
        {
            SKPoint middle = default;
            ground.Add(role, appearance, spot).FaceTowards(middle);
        }
    }

    /// <summary>Brings both sides onto the ground for a new innings.</summary>
    public void SetUpInnings(Match match)
    {
        ground.Clear();
        bowling = BowlingAction.GetByStyle("");
        field = (false, Aggression.Neutral, false, false);
        customField = null;
        people = new(ground, match, FavouriteTeamId);
    }

    /// <summary>
    /// Updates the bowler, the batsmen and the field, so that they show the current state of the match.
    /// </summary>
    public void UpdatePeople(Match match)
    {
        LastFielderPosition = "";
        if (people == null)
            return;
        string bowlingStyle = match.CurrentBowler?.BowlingStyleFullName ?? "";
        if (match.CurrentBowler is { } bowler)
            people.Fielding.Bowler.Appearance = MatchShirts.CreateAppearance(
                match,
                Discipline.Bowling,
                bowler.PlayerId
            ) with
            {
                BowlsLeftArm = BowlingStyles.IsLeftArm(bowlingStyle),
            };
        var newBowling = BowlingAction.GetByStyle(bowlingStyle);
        if (bowling != newBowling)
        {
            bowling = newBowling;
            people.SetRunUp(bowling);
        }
        people.Batsmen.ShowBatsmen(match);
        ApplyField(
            field with
            {
                Spins = BowlingStyles.IsSpin(bowlingStyle),
                LeftHanded = match.Striker?.IsLeftHanded() == true,
                IsPowerplay = match.GetCurrentInnings().IsPowerplay,
            }
        );
    }

    /// <summary>Places the fielders as the manager wants them, until the innings is over.</summary>
    public void PlaceFielders(IReadOnlyList<(string Name, SKPoint Spot)> places)
    {
        customField = places;
        people?.Fielding.AssignPositions(places);
        if (!isPlayingBall)
            people?.Fielding.ReturnToPositions();
    }

    /// <summary>
    /// Moves everybody to their places at once, so that they don't freeze halfway when the match is paused. Does
    /// nothing while a ball is being played.
    /// </summary>
    public void FinishMovements()
    {
        if (!isPlayingBall)
            ground.Screen?.Tweens.Finish(ground);
    }

    /// <summary>Moves the fielders closer or deeper.</summary>
    /// <param name="aggression">0 to 4, as in <see cref="Aggression"/>.</param>
    public void SetField(int aggression) => ApplyField(field with { Aggression = aggression });

    void ApplyField((bool Spins, int Aggression, bool LeftHanded, bool IsPowerplay) newField)
    {
        if (field == newField || people == null)
            return;
        field = newField;
        var standardField = FieldSetting.GetPlaces(field.Spins, field.Aggression, field.LeftHanded, field.IsPowerplay);
        people.Fielding.AssignPositions(customField ?? standardField);
        people.Fielding.PlaceKeeper(field.Spins);
        if (!isPlayingBall)
            people.Fielding.ReturnToPositions();
    }

    /// <summary>Animates a ball. Completes when everybody is ready for the next one.</summary>
    /// <param name="onOutcomeVisible">Called when the outcome of the ball becomes visible.</param>
    public async Task PlayBall(MatchEvent ball, Action onOutcomeVisible)
    {
        await people!.Fielding.TakePositions();
        isPlayingBall = true;
        // within an over, each ball is hit towards a different gap in the field
        if (ball.Ball == 1)
            usedGaps.Clear();
        int sector = Aim?.Sector ?? ball.FieldSegment;
        var playSound = game.Audio.PlayOneShot;
        var animation = new BallAnimation(people, bowling, ball, sector, game.Dice, playSound, ShowOutcome)
        {
            IsLofted = ball.IsLofted,
            Bounce = Aim?.Bounce,
            UsedGaps = usedGaps,
        };
        await animation.Play();
        isPlayingBall = false;
        // the manager may have changed the field while the fielders were going back
        if (people is { Fielding: { HasNewPositions: true } fielding })
            fielding.ReturnToPositions();

        void ShowOutcome(GroundPerson? fielder)
        {
            bool isInSector = fielder is { Role: GroundRole.Fielder } && Sector.FindAt(fielder.Home) == sector;
            // the commentary never says "wide long-off", as the ball may be "just wide of" him
            LastFielderPosition = isInSector ? fielder!.Label.Replace("Wide ", "").ToLowerInvariant() : "";
            onOutcomeVisible();
        }
    }
}
