namespace Vantrel.Core;

/// <summary>
/// Decides the balls of the 20-over matches that the server plays between two clubs. Stars and aggression count as in
/// five overs, but an innings that lasts four times as long with twice the wickets needs another balance.
/// </summary>
public sealed class TwentyOverMatchEngine(Dice dice)
{
    // parts of what a ball of a five-over match would have; with so many balls the weaker side would never be lucky if
    // the stars counted in full
    const double StarShare = 0.4, WicketShare = 0.5, BoundaryShare = 0.75;

    const double SixesAmongBoundaries = 0.3;

    // of the balls that bring neither a wicket nor a boundary
    const double Dots = 0.42, Singles = 0.48, Twos = 0.1;

    public int DecideBall(double star_difference, double aggression)
    {
        var (wicket, boundary) = Chances(star_difference, aggression);
        double draw = dice.Part();
        if (draw < wicket) return BallOutcome.Wicket;
        if (draw < wicket + boundary) return dice.Part() < SixesAmongBoundaries ? 6 : 4;

        double rest = (draw - wicket - boundary) / (1 - wicket - boundary);
        return rest < Dots ? 0 : rest < Dots + Singles ? 1 : 2;
    }

    /// <summary>What a ball costs and brings on average.</summary>
    public static (double wickets, double runs) GetAverage(double star_difference, double aggression)
    {
        var (wicket, boundary) = Chances(star_difference, aggression);
        double runsOfBoundary = 4 + 2 * SixesAmongBoundaries, runsOfOthers = Singles + 2 * Twos;
        return (wicket, boundary * runsOfBoundary + (1 - wicket - boundary) * runsOfOthers);
    }

    static (double wicket, double boundary) Chances(double star_difference, double aggression)
    {
        var weights = BallWeights.Of(StarShare * star_difference, aggression);
        return (WicketShare * weights.prob_w / 100, BoundaryShare * weights.prob_4_and_6 / 100);
    }
}
