namespace Vantrel.Game;

/// <summary>How a bowler of a certain style runs in, and how the ball flies.</summary>
/// <param name="Mark">The start of the run-up.</param>
/// <param name="FlightSeconds">Seconds from the bowler's hand to the bat.</param>
/// <param name="Turn">How far the ball turns after it has bounced. Positive to the right.</param>
sealed record BowlingAction(SKPoint Mark, float RunUpSeconds, float FlightSeconds, float Height, float Turn)
{
    public static readonly SKPoint Crease = new(0, .27f);

    /// <summary>The spots where balls without any turn bounce: full, short, and to either side.</summary>
    public static readonly SKPoint[] Bounces = [new(0, -.05f), new(.018f, -.085f), new(-.018f, -.02f), new(.01f, .02f)];

    /// <param name="style">A bowling style, as named in players' records. Empty for a right-arm fast bowler.</param>
    public static BowlingAction GetByStyle(string style)
    {
        string code = BowlingStyles.CodeOf(style);
        bool isLeftArm = code is "LF" or "LFM" or "LM" or "SLA";
        float side = isLeftArm ? 1 : -1;
        return code switch
        {
            // spin: off break, leg break and slow left-arm
            "OB" or "LB" or "SLA" => new(
                Mark: new(side * .1f, .56f),
                RunUpSeconds: .62f,
                FlightSeconds: .62f,
                Height: 30,
                Turn: code == "OB" ? .035f : -.035f
            ),
            // medium pace
            "RM" or "LM" => new(
                Mark: new(side * .1f, .74f),
                RunUpSeconds: .8f,
                FlightSeconds: .5f,
                Height: 18,
                Turn: 0
            ),
            // fast, or fast medium
            _ => new(
                Mark: new(side * .1f, .84f),
                RunUpSeconds: .9f,
                FlightSeconds: .42f,
                Height: 14,
                Turn: -side * .012f
            ),
        };
    }

    public SKPoint ReleasePoint => new(Math.Sign(Mark.X) * .05f, Crease.Y);
}
