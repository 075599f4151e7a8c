namespace Vantrel.Core;

/// <summary>
/// Decides the balls of the 20-over matches that the server plays between two clubs. Stars and aggression count as in
/// five overs, but an innings that lasts four times as long with twice the wickets needs another balance.
/// </summary>
public sealed class TwentyOverMatchEngine(Dice dice)
{
    // parts of what a ball of a five-over match would have; so many balls would leave the weaker side no luck at all
    // if the stars counted in full
    const double StarShare = 0.4, WicketShare = 0.5, BoundaryShare = 0.75;

    // of the balls that bring neither a wicket nor a boundary
    const double Dots = 0.42, DotsAndSingles = 0.9;

    const double SixesAmongBoundaries = 0.3;

    public int getBallOutCome(double star_difference, double aggression)
    {
        var weights = BallWeights.Of(StarShare * star_difference, aggression);
        double wicket = WicketShare * weights.prob_w, boundary = BoundaryShare * weights.prob_4_and_6;

        double draw = 100 * dice.Part();
        if (draw < wicket) return BallOutcome.Wicket;
        if (draw < wicket + boundary) return dice.Part() < SixesAmongBoundaries ? 6 : 4;

        double rest = (draw - wicket - boundary) / (100 - wicket - boundary);
        return rest < Dots ? 0 : rest < DotsAndSingles ? 1 : 2;
    }
}
