namespace Vantrel.Look;

/// <summary>
/// The ground of a match from above, with its stands, its people and the ball. A spot on it is a part of its half width
/// and height from the middle: (0, 0) is the middle of the pitch, (0, -1) the rope behind the batter.
/// </summary>
public sealed class Ground : Node
{
    const float Rope = 26, RopeBelow = 18;

    /// <summary>How far the inner circle and the pitch reach.</summary>
    public static readonly SKPoint Circle = new(.5f, .6f);
    public const float Pitch = .33f;

    public static readonly SKPoint Striker = new(-.045f, -.2f), NonStriker = new(.11f, .24f), Bowler = new(.05f, .46f), Keeper = new(.02f, -.5f);

    /// <summary>The places of fielders by name, as they lie for a right-handed batter.</summary>
    public static readonly IReadOnlyDictionary<string, SKPoint> Places = new Dictionary<string, SKPoint>
    {
        ["Slip"] = new(.24f, -.44f), ["Gully"] = new(.38f, -.34f), ["Third man"] = new(.42f, -.76f), ["Point"] = new(.62f, -.16f), ["Deep point"] = new(.86f, -.14f),
        ["Cover"] = new(.58f, .2f), ["Deep cover"] = new(.82f, .34f), ["Extra cover"] = new(.44f, .4f), ["Mid off"] = new(.3f, .56f), ["Long off"] = new(.34f, .82f),
        ["Mid on"] = new(-.26f, .5f), ["Long on"] = new(-.5f, .74f), ["Midwicket"] = new(-.62f, .2f), ["Deep midwicket"] = new(-.84f, .24f),
        ["Square leg"] = new(-.6f, -.18f), ["Deep square leg"] = new(-.86f, -.2f), ["Fine leg"] = new(-.46f, -.66f), ["Short leg"] = new(-.2f, -.14f),
    };

    readonly People people;

    public Ground()
    {
        Clips = true;
        Children = [new GroundPicture(), people = new(this), Ball = new(this)];
    }

    public GroundBall Ball { get; }

    internal static SKPoint Reach(float width, float height) => new(width / 2 - Rope, height / 2 - RopeBelow);

    /// <summary>Where a spot lies, in the ground's own units.</summary>
    public SKPoint At(SKPoint spot)
    {
        var reach = Reach(W, H);
        return new(W / 2 + spot.X * reach.X, H / 2 + spot.Y * reach.Y);
    }

    public GroundPerson Add(string name, GroundRole role, PlayerLook look, SKPoint spot) => people.Add(new GroundPerson(this, name, role, look, spot));

    /// <summary>The person with this name, or none.</summary>
    public GroundPerson? this[string name] => people.Find(name) as GroundPerson;

    public IEnumerable<GroundPerson> Persons => people.Children.Cast<GroundPerson>();

    public void Clear() => people.DestroyChildren();

    sealed class People(Ground ground) : Node
    {
        protected override void Arrange()
        {
            foreach (var person in ground.Persons) person.Stand();
        }

        /// <summary>Who stands nearer is seen before the others.</summary>
        protected override void DrawChildren(SKCanvas canvas)
        {
            foreach (var person in ground.Persons.OrderBy(person => person.Spot.Y)) person.Render(canvas);
        }
    }
}
