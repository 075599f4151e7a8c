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

    readonly People people;

    public Ground()
    {
        Clips = true;
        Children = [new GroundPicture(), Crowd = new(this), Stumps = new(this), people = new(this), Ball = new(this)];
    }

    public GroundBall Ball { get; }
    public GroundStumps Stumps { get; }
    public GroundCrowd Crowd { get; }

    /// <summary>Whether it can be read what everybody is called.</summary>
    public bool Labelled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var person in Persons) person.Invalidate();
        }
    }

    internal static SKPoint Reach(float width, float height) => new(width / 2 - Rope, height / 2 - RopeBelow);

    /// <summary>Where a spot lies, in the ground's own units.</summary>
    public SKPoint At(SKPoint spot)
    {
        var reach = Reach(W, H);
        return new(W / 2 + spot.X * reach.X, H / 2 + spot.Y * reach.Y);
    }

    /// <summary>The spot that lies at a point of the ground's own units.</summary>
    public SKPoint SpotAt(SKPoint point)
    {
        var reach = Reach(W, H);
        return new((point.X - W / 2) / reach.X, (point.Y - H / 2) / reach.Y);
    }

    public GroundPerson Add(GroundRole role, PlayerLook look, SKPoint spot, string label = "") =>
        people.Add(new GroundPerson(this, role, look, spot) { Label = label });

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
