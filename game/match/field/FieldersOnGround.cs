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

    /// <summary>By then, everybody is back, so that the bowler needn't wait long.</summary>
    const float MaxReturnSeconds = 1.3f;

    // the keeper stands up to the stumps for a spinner, and back for a faster bowler
    static readonly SKPoint keeperSpotForSeam = new(0, -.5f);
    static readonly SKPoint keeperSpotForSpin = new(0, -.39f);

    readonly GroundPerson[] fielders;

    public FieldersOnGround(Ground ground, Shirt shirt, int keeperId)
    {
        Keeper = ground.Add(GroundRole.Keeper, shirt.CreateAppearance(keeperId), keeperSpotForSeam, "Keeper");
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
    /// Shares out new places so that nobody has far to run. The fielders go there when
    /// <see cref="ReturnToPositions()"/> is next called.
    /// </summary>
    public void AssignPositions(IEnumerable<(string Name, SKPoint Spot)> places)
    {
        // begin with the order from left to right, in which nobody moves if the field is still the same
        var persons = fielders.OrderBy(person => person.Home.X).ThenBy(person => person.Home.Y).ToArray();
        var newPlaces = places.OrderBy(place => place.Spot.X).ThenBy(place => place.Spot.Y).ToArray();
        while (SwapPlaces(persons, newPlaces)) { }
        foreach (var (person, (name, spot)) in persons.Zip(newPlaces))
        {
            person.Label = name;
            person.Home = spot;
        }
        HasNewPositions = true;
    }

    /// <summary>
    /// Gives the keeper his place for a spinner or a faster bowler. Like the fielders, he goes there when
    /// <see cref="ReturnToPositions()"/> is next called.
    /// </summary>
    public void PlaceKeeper(bool spins) => Keeper.Home = spins ? keeperSpotForSpin : keeperSpotForSeam;

    /// <summary>Swaps the new places of persons who would run past each other. Returns whether there were any.</summary>
    /// <param name="places">The new places, in the order of the persons who are to take them.</param>
    static bool SwapPlaces(GroundPerson[] persons, (string Name, SKPoint Spot)[] places)
    {
        // not 0, so that rounding errors can't make them swap for ever
        const float Tolerance = .001f;
        bool hasSwapped = false;
        for (int i = 1; i < places.Length; i++)
        for (int j = 0; j < i; j++)
        {
            var before = persons[i].Home - persons[j].Home;
            var after = places[i].Spot - places[j].Spot;
            bool passEachOther = before.X * after.X + before.Y * after.Y < -Tolerance;
            if (!passEachOther)
                continue;
            (places[i], places[j]) = (places[j], places[i]);
            hasSwapped = true;
        }
        return hasSwapped;
    }

    /// <summary>
    /// Moves the fielders a few steps closer while the bowler runs in, except for those who are still on the way to
    /// their places.
    /// </summary>
    public void WalkIn(float seconds)
    {
        foreach (var person in fielders.Where(IsInPlace))
            if (SKPoint.Distance(person.Spot, Wicket) > InnerRing)
                person.RunTo(Geometry.Lerp(person.Spot, Wicket, .05f), seconds).Then(() => person.FaceTowards(Wicket));
    }

    static bool IsInPlace(GroundPerson person) => GetDistanceToPlace(person) < .01f;

    static float GetDistanceToPlace(GroundPerson person) => SKPoint.Distance(person.Spot, person.Home);

    /// <summary>Waits until all fielders are so near their places that they reach them during the bowler's run-up.</summary>
    public async Task TakePositions()
    {
        const float DistanceDuringRunUp = .2f;
        const double CheckInterval = .05;
        // check in game time, so that nothing runs while the match is paused
        while (fielders.Any(person => GetDistanceToPlace(person) > DistanceDuringRunUp))
            await Keeper.Screen!.Time.Seconds(CheckInterval);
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
            ReturnToPosition(person, distance == 0 ? 0 : Math.Min(.5f + distance * 1.6f, MaxReturnSeconds));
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
