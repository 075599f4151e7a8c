namespace Vantrel.Game;

/// <summary>Bowler, keeper and nine fielders: where they stand, and who goes for the ball.</summary>
sealed class FieldingSide
{
    /// <summary>The batter's wicket, at which everybody looks.</summary>
    public static readonly SKPoint Wicket = new(0, -.2f);

    /// <summary>Who stands closer than this stays where he is.</summary>
    const float InnerRing = .45f;

    static readonly SKPoint behind = new(0, -.5f);

    readonly GroundPerson[] fielders;

    public FieldingSide(Ground ground, Kit kit)
    {
        Keeper = ground.Add(GroundRole.Keeper, kit.Figure(1), behind, "Keeper");
        Bowler = ground.Add(GroundRole.Bowler, kit.Figure(2), Bowling.Of("").Mark, "Bowler");
        fielders = [.. FieldSetting.Of(spins: false, Aggression.Neutral, leftHanded: false).Select((place, i) =>
            ground.Add(GroundRole.Fielder, kit.Figure(i), place.Spot, place.Name))];
        foreach (var person in Everybody) person.Face(Wicket);
    }

    public GroundPerson Bowler { get; }
    public GroundPerson Keeper { get; }
    public IReadOnlyList<GroundPerson> Fielders => fielders;
    public IEnumerable<GroundPerson> Everybody => [Keeper, Bowler, .. fielders];

    /// <summary>Tells everybody his place, which goes to whoever has the shortest way. They go there when they go home.</summary>
    public void Set(IEnumerable<(string Name, SKPoint Spot)> places)
    {
        var free = fielders.ToList();
        foreach (var (name, spot) in places.OrderBy(place => fielders.Min(person => SKPoint.Distance(person.Home, place.Spot))))
        {
            var person = free.MinBy(person => SKPoint.Distance(person.Home, spot))!;
            free.Remove(person);
            (person.Label, person.Home) = (name, spot);
        }
    }

    /// <summary>The fielders come a few steps closer while the bowler runs in.</summary>
    public void WalkIn(float seconds)
    {
        foreach (var person in fielders)
            if (SKPoint.Distance(person.Spot, Wicket) > InnerRing) person.RunTo(Limb.Along(person.Spot, Wicket, .05f), seconds).Then(() => person.Face(Wicket));
    }

    public GroundPerson Nearest(SKPoint spot) => fielders.MinBy(person => SKPoint.Distance(person.Spot, spot))!;

    /// <summary>All but the bowler go back to their places and look at the batter.</summary>
    public void GoHome()
    {
        foreach (var person in Everybody)
        {
            person.RaiseArms(0);
            if (person == Bowler) continue;
            if (person.Spot == person.Home) person.Face(Wicket);
            else GoHome(person, .5f + SKPoint.Distance(person.Spot, person.Home) * 1.6f);
        }
    }

    public Tween GoHome(GroundPerson person, float seconds) => person.RunTo(person.Home, seconds).Then(() => person.Face(Wicket));

    /// <summary>Those who are near come together around somebody.</summary>
    public void Celebrate(GroundPerson hero)
    {
        hero.RaiseArms(1);
        GroundPerson[] friends = [.. Everybody.Where(person => person != hero).OrderBy(person => SKPoint.Distance(person.Spot, hero.Spot)).Take(5)];
        foreach (var (i, friend) in friends.Index())
        {
            var place = hero.Spot + new SKPoint(.09f * MathF.Cos(i * 1.3f + .4f), .1f * MathF.Sin(i * 1.3f + .4f));
            friend.RunTo(place, .3f + SKPoint.Distance(friend.Spot, place) * 1.5f).Then(() => friend.RaiseArms(1));
        }
        foreach (var person in fielders.Except(friends)) person.RaiseArms(1, delay: .2f);
    }
}
