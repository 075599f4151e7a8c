namespace Vantrel.Game;

/// <summary>The fielding side on the ground: bowler, keeper and nine fielders.</summary>
sealed class FieldersOnGround
{
    /// <summary>The batsman's wicket, which all fielders face.</summary>
    public static readonly SKPoint Wicket = new(0, -.2f);

    /// <summary>The distance from the wicket within which fielders don't walk in with the bowler.</summary>
    const float InnerRing = .45f;

    /// <summary>The number of players who gather around the hero when a wicket has fallen.</summary>
    const int GatheringSize = 5;

    static readonly SKPoint keeperSpot = new(0, -.5f);

    readonly GroundPerson[] fielders;

    public FieldersOnGround(Ground ground, Shirt shirt, int keeperId)
    {
        Keeper = ground.Add(GroundRole.Keeper, shirt.CreateAppearance(keeperId), keeperSpot, "Keeper");
        Bowler = ground.Add(GroundRole.Bowler, shirt.CreateAppearance(2), BowlingAction.GetByStyle("").Mark, "Bowler");
        fielders =
        [
            .. FieldSetting
                .GetPlaces(spins: false, Aggression.Neutral, leftHanded: false)
                .Select(
                    (place, i) => ground.Add(GroundRole.Fielder, shirt.CreateAppearance(i), place.Spot, place.Name)
                ),
        ];
        foreach (var person in Everybody)
            person.FaceTowards(Wicket);
    }

    public GroundPerson Bowler { get; }
    public GroundPerson Keeper { get; }
    public IReadOnlyList<GroundPerson> Fielders => fielders;
    public IEnumerable<GroundPerson> Everybody => [Keeper, Bowler, .. fielders];

    /// <summary>Whether the fielders have been given new places, but not yet been sent there.</summary>
    public bool HasNewPositions { get; private set; }

    /// <summary>
    /// Gives each new place to the nearest fielder. The fielders go there when <see cref="ReturnToPositions()"/> is
    /// next called.
    /// </summary>
    public void AssignPositions(IEnumerable<(string Name, SKPoint Spot)> places)
    {
        var freeFielders = fielders.ToList();
        // begin with the places that are the closest to any fielder, so that he gets them
        var orderedPlaces = places.OrderBy(place => fielders.Min(person => SKPoint.Distance(person.Home, place.Spot)));
        foreach (var (name, spot) in orderedPlaces)
        {
            var person = freeFielders.MinBy(person => SKPoint.Distance(person.Home, spot))!;
            freeFielders.Remove(person);
            person.Label = name;
            person.Home = spot;
        }
        HasNewPositions = true;
    }

    /// <summary>Moves the fielders a few steps closer while the bowler runs in.</summary>
    public void WalkIn(float seconds)
    {
        foreach (var person in fielders)
            if (SKPoint.Distance(person.Spot, Wicket) > InnerRing)
                person.RunTo(Geometry.Lerp(person.Spot, Wicket, .05f), seconds).Then(() => person.FaceTowards(Wicket));
    }

    /// <summary>The fielders inside the circle, or all fielders if nobody is inside it.</summary>
    public IReadOnlyList<GroundPerson> Close
    {
        get
        {
            var closeFielders = fielders.Where(person => Ground.IsInCircle(person.Home)).ToArray();
            return closeFielders.Length > 0 ? closeFielders : fielders;
        }
    }

    public GroundPerson FindNearest(SKPoint spot) => FindNearest(fielders, spot);

    public static GroundPerson FindNearest(IEnumerable<GroundPerson> persons, SKPoint spot) =>
        persons.MinBy(person => SKPoint.Distance(person.Spot, spot))!;

    /// <summary>Sends everybody but the bowler back to their places, and turns them towards the batsman.</summary>
    public void ReturnToPositions()
    {
        HasNewPositions = false;
        Bowler.RaiseArms(0);
        foreach (var person in Everybody.Where(person => person != Bowler))
        {
            person.RaiseArms(0);
            float distance = SKPoint.Distance(person.Spot, person.Home);
            // fielders who are still in position are sent back too, because they may just have started to run elsewhere
            ReturnToPosition(person, distance == 0 ? 0 : .5f + distance * 1.6f);
        }
    }

    public Tween ReturnToPosition(GroundPerson person, float seconds) =>
        person.RunTo(person.Home, seconds).Then(() => person.FaceTowards(Wicket));

    /// <summary>Makes the nearest players gather around the hero, while the others raise their arms.</summary>
    public void Celebrate(GroundPerson hero)
    {
        hero.RaiseArms(1);
        GroundPerson[] friends =
        [
            .. Everybody
                .Where(person => person != hero)
                .OrderBy(person => SKPoint.Distance(person.Spot, hero.Spot))
                .Take(GatheringSize),
        ];
        for (int i = 0; i < friends.Length; i++)
            JoinHero(friends[i], hero, place: i);
        foreach (var person in fielders.Except(friends))
            person.RaiseArms(1, delay: .2f);
    }

    /// <summary>Makes a player run to his place in the circle around the hero.</summary>
    static void JoinHero(GroundPerson friend, GroundPerson hero, int place)
    {
        // in radians; there is room for five players
        const float FirstAngle = .4f;
        const float AngleBetweenPlaces = 1.3f;
        float angle = FirstAngle + place * AngleBetweenPlaces;
        var spot = hero.Spot + new SKPoint(.09f * MathF.Cos(angle), .1f * MathF.Sin(angle));
        float seconds = .3f + SKPoint.Distance(friend.Spot, spot) * 1.5f;
        friend.RunTo(spot, seconds).Then(() => friend.RaiseArms(1));
    }
}
