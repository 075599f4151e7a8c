namespace Vantrel.Core;

/// <summary>
/// The chances of each outcome of the next ball in a five-over match, in percent. They add up to 100.
/// </summary>
public readonly record struct BallChances(double Wicket, double Dot, double Single, double Two, double Boundary)
{
    public static BallChances Of(double starDifference, double aggression)
    {
        double wicket = 10 - 1.5 * starDifference;
        double boundary = 20 + 2 * starDifference;
        if (wicket <= 0)
        {
            wicket = 0;
            boundary = 20 + 1.5 * starDifference;
        }
        else if (boundary <= 0)
        {
            wicket = 10 - 2 * starDifference;
            boundary = 0;
        }

        return aggression switch
        {
            Aggression.UltraDefensive => Create(Math.Max(wicket - 10, 0), 0, dots: 50, singles: 50, twos: 0),
            Aggression.Defensive => Create(Math.Max(wicket - 4, 0), Math.Max(boundary - 10, 0)),
            Aggression.Aggressive => Create(wicket * 1.24, boundary * 1.18),
            Aggression.UltraAggressive => Create(wicket * 1.6, boundary * 1.42),
            _ => Create(wicket, boundary),
        };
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
            bool isRepeated = runScoredOnPreviousBall == BallOutcome.Wicket;
            return isRepeated && DrawPercent(dice) < 50 ? 0 : BallOutcome.Wicket;
        }
        if (draw < Wicket + Dot)
            return 0;
        if (draw < Wicket + Dot + Single)
            return 1;
        if (draw <= Wicket + Dot + Single + Two)
            return 2;

        if (DrawPercent(dice) < 70)
            return 4;
        if (runScoredOnPreviousBall != 6)
            return 6;
        return DrawPercent(dice) switch
        {
            < 20 => 0,
            < 40 => 1,
            < 60 => 2,
            _ => 6,
        };
    }

    static int DrawPercent(Dice dice) => dice.Next(1, 100);
}
