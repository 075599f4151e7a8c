namespace Vantrel.Core;

/// <summary>What the stars of those who play add up to: everybody bats, but only the best five bowl.</summary>
public static class SideStrength
{
    /// <summary>So much more each of the five counts that an ordinary side has about what all its eleven have with the ball.</summary>
    const float OfABowler = 1.25f;

    /// <summary>So many bowlers a side's strength with the ball counts for.</summary>
    public const float Bowlers = OfABowler * LineupRules.FewestBowlers;

    /// <summary>What the best, the second best and so on count for in five overs. Two of each bat and bowl most of the balls, and few others come to it.</summary>
    static readonly float[] battingOfSix = [1.5f, 1.5f, .75f, .3f], bowlingOfSix = [1.5f, 1.5f, .75f];

    /// <summary>Of six who play five overs. An ordinary six has about what all its stars add up to.</summary>
    public static (float Batting, float Bowling) OfSix(IReadOnlyCollection<(float Batting, float Bowling)> stars)
    {
        return (Weigh(stars.Select(player => player.Batting), battingOfSix), Weigh(stars.Select(player => player.Bowling), bowlingOfSix));

        static float Weigh(IEnumerable<float> stars, float[] weights) => stars.OrderDescending().Zip(weights, (one, weight) => one * weight).Sum();
    }

    /// <summary>
    /// What decides a match between two elevens: their stars as form and fitness leave them, and of two sides whose batsmen have as many in all, the one
    /// that has more of them at the top of its order is ahead. Of two with as many stars among their bowlers, the one without a weak bowler is.
    /// </summary>
    public static (float Batting, float Bowling) InMatch(IEnumerable<Player> eleven)
    {
        const float LessForEachPlace = .085f, First = 1 + LessForEachPlace * (LineupRules.Eleven - 1) / 2;
        var players = eleven.ToList();
        float batting = players.Select(player => player.CalculateFormAndFitnessEffect("batting_stars")).OrderDescending()
            .Select((stars, place) => stars * (First - LessForEachPlace * place)).Sum();
        double bowling = players.Select(player => TwentyOverMatchEngine.Worth(player.CalculateFormAndFitnessEffect("bowling_stars"))).OrderDescending()
            .Take(LineupRules.FewestBowlers).Sum() / LineupRules.FewestBowlers;
        return (batting, Bowlers * (float)TwentyOverMatchEngine.StarsOf(bowling));
    }

    /// <param name="inForm">As form and fitness leave their stars.</param>
    public static (float Batting, float Bowling) Of(IEnumerable<Player> side, bool inForm = false)
    {
        return Of([.. side.Select(StarsOf)]);

        (float Batting, float Bowling) StarsOf(Player player) => inForm
            ? (player.CalculateFormAndFitnessEffect("batting_stars"), player.CalculateFormAndFitnessEffect("bowling_stars"))
            : (player.BattingStars, player.BowlingStars);
    }

    public static (float Batting, float Bowling) Of(List<(float Batting, float Bowling)> stars) => (
        stars.Sum(player => player.Batting),
        OfABowler * stars.Select(player => player.Bowling).OrderDescending().Take(LineupRules.FewestBowlers).Sum());
}
