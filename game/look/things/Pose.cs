namespace Vantrel.Look;

/// <summary>Where the parts of a body are. The origin is on the ground, the figure looks to the right and is about 200 units tall.</summary>
/// <param name="Hip">The middle of the hips.</param>
/// <param name="Lean">How far the back leans forward, in degrees.</param>
/// <param name="BackFoot">The foot away from where the figure looks.</param>
/// <param name="FrontFoot">The other foot.</param>
/// <param name="BackHand">The hand of the far shoulder.</param>
/// <param name="FrontHand">The other hand; with a bat it is the upper one, and the lower one follows from the bat.</param>
/// <param name="Bat">Where the blade points: 0 is down, 90 is forward, 180 is up.</param>
/// <param name="BackKnee">Side to which the back knee bends: 1 forward, -1 backward.</param>
public readonly record struct Pose(
    SKPoint Hip, float Lean, SKPoint BackFoot, SKPoint FrontFoot, SKPoint BackHand, SKPoint FrontHand, float Bat = 0, float BackKnee = 1)
{
    // with a bat
    public static readonly Pose Stance = new(new(-4, -83), 15, new(-23, 0), new(21, 0), default, new(14, -92), -20, -1);
    public static readonly Pose BackLift = new(new(-8, -82), 10, new(-24, 0), new(26, -6), default, new(-12, -122), -150, -1);
    public static readonly Pose Drive = new(new(8, -80), 12, new(-42, -4), new(38, 0), default, new(70, -150), 160);
    public static readonly Pose CoverDrive = new(new(2, -62), 24, new(-58, -5), new(48, 0), default, new(72, -106), 122);
    public static readonly Pose Pull = new(new(-10, -84), -10, new(-24, 0), new(26, -20), default, new(40, -122), 98, -1);
    public static readonly Pose Defend = new(new(10, -74), 26, new(-38, -3), new(38, 0), default, new(56, -92), -12);

    public static readonly Pose Raise = new(new(0, -88), 2, new(-26, 0), new(26, 0), default, new(54, -150), 172);

    // without one
    public static readonly Pose RunUp = new(new(0, -88), 12, new(-44, -26), new(22, -12), new(30, -112), new(-26, -104));
    public static readonly Pose Gather = new(new(0, -90), -10, new(-10, -2), new(34, -46), new(20, -116), new(30, -196));
    public static readonly Pose Delivery = new(new(2, -84), 8, new(-44, -12), new(34, 0), new(16, -204), new(34, -94));
    public static readonly Pose Release = new(new(8, -80), 28, new(-46, -30), new(28, 0), new(76, -146), new(22, -84));
    public static readonly Pose FollowThrough = new(new(12, -78), 46, new(-46, -50), new(20, 0), new(52, -44), new(-4, -142));

    public static readonly Pose Catch = new(new(-2, -84), -4, new(-24, 0), new(24, -4), new(30, -172), new(40, -164), BackKnee: -1);
    public static readonly Pose Dive = new(new(-26, -42), 74, new(-106, -26), new(-96, -10), new(88, -64), new(84, -52), BackKnee: -1);
    public static readonly Pose Throw = new(new(0, -84), -8, new(-34, -2), new(34, 0), new(-40, -168), new(48, -150));
    public static readonly Pose Celebrate = new(new(0, -104), -4, new(-36, -40), new(22, -22), new(-34, -208), new(38, -206));
    public static readonly Pose Crouch = new(new(-18, -50), 30, new(-34, 0), new(16, 0), new(40, -56), new(46, -50), BackKnee: 1);

    public static readonly Pose[] Batting = [Stance, BackLift, Drive, CoverDrive, Pull, Defend, Raise];
    public static readonly Pose[] Fielding = [RunUp, Gather, Delivery, Release, FollowThrough, Catch, Dive, Throw, Celebrate];

    /// <summary>The pose on the way from one to another, for smooth motion.</summary>
    public static Pose Between(Pose a, Pose b, float part) => new(
        Limb.Along(a.Hip, b.Hip, part),
        a.Lean + (b.Lean - a.Lean) * part,
        Limb.Along(a.BackFoot, b.BackFoot, part),
        Limb.Along(a.FrontFoot, b.FrontFoot, part),
        Limb.Along(a.BackHand, b.BackHand, part),
        Limb.Along(a.FrontHand, b.FrontHand, part),
        a.Bat + (b.Bat - a.Bat) * part,
        part < .5f ? a.BackKnee : b.BackKnee);
}
