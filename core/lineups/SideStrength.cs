namespace Vantrel.Core;

/// <summary>
/// Calculates a side's strength from its players' stars. All players count as batsmen, but only the best five as
/// bowlers.
/// </summary>
public static class SideStrength
{
    /// <summary>
    /// The factor for the stars of each of the five bowlers. With this value, the bowling strength of a typical side is
    /// about the sum of all eleven players' bowling stars.
    /// </summary>
    const float BowlerWeight = 1.25f;

    /// <summary>
    /// The sum of the bowlers' weights. Divide a side's bowling strength by it to get the stars of an average bowler.
    /// </summary>
    public const float TotalBowlerWeight = BowlerWeight * LineupRules.MinBowlers;

    /// <summary>
    /// The weights of the players in a five-over match, best player first. The weakest players don't count, because
    /// they hardly ever bat or bowl.
    /// </summary>
    static readonly float[] battingOfSix = [1.5f, 1.5f, .75f, .3f];
    static readonly float[] bowlingOfSix = [1.5f, 1.5f, .75f];

    /// <summary>
    /// The strength of a side of six in a five-over match. The strength of a typical side is about the sum of its
    /// players' stars.
    /// </summary>
    public static (float Batting, float Bowling) OfSix(IReadOnlyCollection<(float Batting, float Bowling)> stars)
    {
        return (
            Weigh(stars.Select(player => player.Batting), battingOfSix),
            Weigh(stars.Select(player => player.Bowling), bowlingOfSix)
        );

        static float Weigh(IEnumerable<float> stars, float[] weights) =>
            stars.OrderDescending().Zip(weights, (one, weight) => one * weight).Sum();
    }

    /// <summary>
    /// The strength that decides a match between two elevens, including form and fitness. Of two sides with the same
    /// number of batting stars, the one with the better top batsmen is stronger. With the same number of bowling stars,
    /// the side without a weak bowler is stronger.
    /// </summary>
    public static (float Batting, float Bowling) InMatch(IEnumerable<Player> eleven)
    {
        const float LessForEachPlace = .085f;
        const float First = 1 + LessForEachPlace * (LineupRules.Eleven - 1) / 2;
        var players = eleven.ToList();
        float batting = players
            .Select(player => player.GetStarsInForm("batting_stars"))
            .OrderDescending()
            .Select((stars, place) => stars * (First - LessForEachPlace * place))
            .Sum();
        double bowling =
            players
                .Select(player => TwentyOverMatchEngine.Worth(player.GetStarsInForm("bowling_stars")))
                .OrderDescending()
                .Take(LineupRules.MinBowlers)
                .Sum() / LineupRules.MinBowlers;
        return (batting, TotalBowlerWeight * (float)TwentyOverMatchEngine.StarsOf(bowling));
    }

    /// <param name="inForm">Whether to include the players' form and fitness.</param>
    public static (float Batting, float Bowling) Of(IEnumerable<Player> side, bool inForm = false)
    {
        return Of([.. side.Select(StarsOf)]);

        (float Batting, float Bowling) StarsOf(Player player) =>
            inForm
                ? (player.GetStarsInForm("batting_stars"), player.GetStarsInForm("bowling_stars"))
                : (player.BattingStars, player.BowlingStars);
    }

    public static (float Batting, float Bowling) Of(List<(float Batting, float Bowling)> stars) =>
        (
            stars.Sum(player => player.Batting),
            BowlerWeight * stars.Select(player => player.Bowling).OrderDescending().Take(LineupRules.MinBowlers).Sum()
        );
}
