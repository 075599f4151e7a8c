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
    static readonly float[] battingWeightsOfSix = [1.5f, 1.5f, .75f, .3f];
    static readonly float[] bowlingWeightsOfSix = [1.5f, 1.5f, .75f];

    /// <summary>
    /// The strength of a side of six in a five-over match. The strength of a typical side is about the sum of its
    /// players' stars.
    /// </summary>
    public static (float Batting, float Bowling) OfSix(IReadOnlyCollection<(float Batting, float Bowling)> stars)
    {
        float batting = AddWeighted(stars.Select(player => player.Batting), battingWeightsOfSix);
        float bowling = AddWeighted(stars.Select(player => player.Bowling), bowlingWeightsOfSix);
        return (batting, bowling);
    }

    static float AddWeighted(IEnumerable<float> stars, float[] weights) =>
        stars.OrderDescending().Zip(weights, (playerStars, weight) => playerStars * weight).Sum();

    /// <summary>
    /// The strength that decides a match between two elevens, including form and fitness. Of two sides with the same
    /// number of batting stars, the one with the better top batsmen is stronger. With the same number of bowling stars,
    /// the side without a weak bowler is stronger.
    /// </summary>
    public static (float Batting, float Bowling) InMatch(IEnumerable<Player> eleven)
    {
        var players = eleven.ToList();
        return (GetBattingInMatch(players), GetBowlingInMatch(players));
    }

    /// <summary>The best batsman counts most, and each of the others a little less than the one before him.</summary>
    static float GetBattingInMatch(List<Player> eleven)
    {
        const float LessForEachPlace = .085f;
        const float FirstWeight = 1 + LessForEachPlace * (LineupRules.Eleven - 1) / 2;
        var bestFirst = eleven.Select(player => player.GetStarsInForm("batting_stars")).OrderDescending();
        return bestFirst.Select((stars, place) => stars * (FirstWeight - LessForEachPlace * place)).Sum();
    }

    /// <summary>
    /// Averages the worth of the bowlers' stars instead of the stars themselves, so that a weak bowler costs more.
    /// </summary>
    static float GetBowlingInMatch(List<Player> eleven)
    {
        var worths = eleven.Select(player => TwentyOverMatchEngine.Worth(player.GetStarsInForm("bowling_stars")));
        double worthOfBowlers = worths.OrderDescending().Take(LineupRules.MinBowlers).Sum();
        double averageStars = TwentyOverMatchEngine.StarsOf(worthOfBowlers / LineupRules.MinBowlers);
        return TotalBowlerWeight * (float)averageStars;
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

    public static (float Batting, float Bowling) Of(List<(float Batting, float Bowling)> stars)
    {
        float batting = stars.Sum(player => player.Batting);
        var bestBowlers = stars.Select(player => player.Bowling).OrderDescending().Take(LineupRules.MinBowlers);
        return (batting, BowlerWeight * bestBowlers.Sum());
    }
}
