namespace Vantrel.Core;

/// <summary>
/// The chances of each outcome of the next ball in a five-over match, in percent. They add up to 100.
/// </summary>
public readonly record struct BallChances(double Wicket, double Dot, double Single, double Two, double Boundary)
{
    /// <summary>
    /// The chances at a level of <see cref="Aggression"/>. The more risk the players take, the more balls lead to
    /// boundaries and wickets. A batsman who only blocks hits no boundaries at all.
    /// </summary>
    /// <param name="starDifference">The batsman's lead over the bowler in stars; negative if he is behind.</param>
    public static BallChances Of(double starDifference, double aggression)
    {
        var (wicket, boundary) = GetNeutralChances(starDifference);
        return aggression switch
        {
            Aggression.UltraDefensive => Create(Math.Max(wicket - 10, 0), 0, dots: 50, singles: 50, twos: 0),
            Aggression.Defensive => Create(Math.Max(wicket - 4, 0), Math.Max(boundary - 10, 0)),
            Aggression.Aggressive => Create(wicket * 1.24, boundary * 1.18),
            Aggression.UltraAggressive => Create(wicket * 1.6, boundary * 1.42),
            _ => Create(wicket, boundary),
        };
    }

    /// <summary>The chances of a wicket and of a boundary if the players take neither more nor less risk.</summary>
    static (double Wicket, double Boundary) GetNeutralChances(double lead)
    {
        const double WicketAmongEquals = 10;
        const double BoundaryAmongEquals = 20;

        double wicket = WicketAmongEquals - 1.5 * lead;
        double boundary = BoundaryAmongEquals + 2 * lead;

        // when a lead is so large that one of the two can't happen any more, the other one depends on it differently:
        // boundaries grow more slowly, so that the bowler keeps a chance, and wickets faster
        if (wicket <= 0)
            return (0, BoundaryAmongEquals + 1.5 * lead);
        if (boundary <= 0)
            return (WicketAmongEquals - 2 * lead, 0);
        return (wicket, boundary);
    }

    /// <summary>
    /// The last three parameters say how the remaining balls, which are neither wickets nor boundaries, are divided.
    /// They are percentages.
    /// </summary>
    static BallChances Create(double wicket, double boundary, int dots = 40, int singles = 40, int twos = 20)
    {
        double rest = 100 - wicket - boundary;
        return new(wicket, rest * dots / 100, rest * singles / 100, rest * twos / 100, boundary);
    }

    /// <summary>
    /// Picks a random outcome. A wicket is less likely right after another wicket, and a six right after another six.
    /// </summary>
    public int DrawOutcome(Dice dice, int runScoredOnPreviousBall)
    {
        int draw = DrawPercent(dice);
        if (draw < Wicket)
        {
            bool isSecondInARow = runScoredOnPreviousBall == BallOutcome.Wicket;
            bool isSpared = isSecondInARow && DrawPercent(dice) < 50;
            return isSpared ? 0 : BallOutcome.Wicket;
        }
        if (draw < Wicket + Dot)
            return 0;
        if (draw < Wicket + Dot + Single)
            return 1;
        // unlike the limits above, this one is included: matches are balanced that way
        if (draw <= Wicket + Dot + Single + Two)
            return 2;
        return DrawBoundary(dice, runScoredOnPreviousBall);
    }

    static int DrawBoundary(Dice dice, int runsOnPreviousBall)
    {
        if (DrawPercent(dice) < 70)
            return 4;
        if (runsOnPreviousBall != 6)
            return 6;

        // many second sixes in a row become a few runs
        return DrawPercent(dice) switch
        {
            < 20 => 0,
            < 40 => 1,
            < 60 => 2,
            _ => 6,
        };
    }

    /// <summary>
    /// A random number from 1 to 99. All matches are balanced for this range, so 0 and 100 are left out on purpose.
    /// </summary>
    static int DrawPercent(Dice dice) => dice.Next(1, 100);
}
