/*
 * Turns a star difference and an aggression level into five shares of 100, then draws a ball from
 * them. Of settles the wicket and boundary shares first, and Spread divides the remainder among
 * dots, ones and twos, so a rise in either comes out of those three. The draw then walks the
 * shares in the order wicket, 0, 1, 2, boundary.
 */
namespace Vantrel.Core;

/// <summary>The chances, in percent, of what the next ball of a five-over match brings. They add up to 100.</summary>
public readonly record struct BallWeights(
    double prob_w, double prob_0, double prob_1, double prob_2, double prob_4_and_6)
{
    public static BallWeights Of(double star_difference, double aggression)
    {
        double wicket = 10 - 1.5 * star_difference, boundary = 20 + 2 * star_difference;
        // Keeps both shares from going negative: a difference of 8 gives a wicket share of -2, so
        // the pair becomes 0 and 32.
        if (wicket <= 0) (wicket, boundary) = (0, 20 + 1.5 * star_difference);
        else if (boundary <= 0) (wicket, boundary) = (10 - 2 * star_difference, 0);

        return aggression switch
        {
            Aggression.UltraDefensive => Spread(Math.Max(wicket - 10, 0), 0, zero: 50, one: 50, two: 0),
            Aggression.Defensive => Spread(Math.Max(wicket - 4, 0), Math.Max(boundary - 10, 0)),
            Aggression.Aggressive => Spread(wicket * 1.24, boundary * 1.18),
            Aggression.UltraAggressive => Spread(wicket * 1.6, boundary * 1.42),
            _ => Spread(wicket, boundary),
        };
    }

    static BallWeights Spread(double wicket, double boundary, int zero = 40, int one = 40, int two = 20)
    {
        // Equal sides at the default level leave 100 - 10 - 20 = 70, split into 28, 28 and 14.
        double rest = 100 - wicket - boundary;
        return new(wicket, rest * zero / 100, rest * one / 100, rest * two / 100, boundary);
    }

    /// <summary>Draws the ball. Wickets seldom come in pairs, and neither do sixes.</summary>
    public int getRunsScoredOnCurrentBall(Dice dice, int run_scored_on_previous_ball)
    {
        int draw = Percent(dice);
        if (draw < prob_w)
            return run_scored_on_previous_ball == BallOutcome.Wicket && Percent(dice) < 50 ? 0 : BallOutcome.Wicket;
        if (draw < prob_w + prob_0) return 0;
        if (draw < prob_w + prob_0 + prob_1) return 1;
        // Unlike the tests above, this one includes equality, so a draw exactly on the sum is a
        // two and not a boundary.
        if (draw <= prob_w + prob_0 + prob_1 + prob_2) return 2;

        if (Percent(dice) < 70) return 4;
        if (run_scored_on_previous_ball != 6) return 6;
        return Percent(dice) switch { < 20 => 0, < 40 => 1, < 60 => 2, _ => 6 };
    }

    static int Percent(Dice dice) => dice.Between(1, 100);
}
