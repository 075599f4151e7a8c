namespace Vantrel.Core;

/// <summary>
/// Decides when players' traits take effect in 20-over matches. The effects themselves are stored with the players.
/// </summary>
public static class TraitTiming
{
    const int LastOpeningOver = 5;
    const int FirstDeathOver = 16;
    const int SetBatsmanBalls = 10;
    const int SetPartnerBalls = 8;

    /// <summary>Whether a trait takes effect at a place in the batting order.</summary>
    public static bool SuitsPosition(string trait, int place) =>
        trait switch
        {
            "top_order" => place is >= 1 and <= 3,
            "middle_order" => place is >= 4 and <= 6,
            "lower_order" => place >= 7,
            _ => false,
        };

    /// <summary>
    /// Whether a trait takes effect in an over of the innings. The fifth over is both an opening over and a middle
    /// over.
    /// </summary>
    public static bool SuitsOver(string trait, int over) =>
        trait switch
        {
            "opening_overs" or "dasher" => over is >= 0 and <= LastOpeningOver,
            "middle_overs" => over is >= LastOpeningOver and < FirstDeathOver,
            "death_overs" or "finisher" => over >= FirstDeathOver,
            _ => false,
        };

    internal static List<TraitEffect> Batting(Player? striker, MatchBattingRecord record, MatchInnings innings) =>
        Effects(striker, "batting", trait =>
            trait == "chaser"
                ? innings.Number == 2
                : SuitsPosition(trait, record.BattingPosition) || SuitsOver(trait, CurrentOver(innings))
        );

    internal static List<TraitEffect> Bowling(
        Player? bowler,
        MatchBattingRecord striker,
        MatchBattingRecord? partner,
        MatchInnings innings
    ) => Effects(bowler, "bowling", trait => trait switch
            {
                "wicket_hunter" => striker.BallsFaced >= SetBatsmanBalls,
                "miser" => innings.Number == 2,
                "partnership_breaker" => striker.BallsFaced >= SetPartnerBalls
                    && partner?.BallsFaced >= SetPartnerBalls,
                _ => SuitsOver(trait, CurrentOver(innings)),
            });

    /// <summary>
    /// The effects of the player's traits that apply now. Traits that he is still learning have none.
    /// </summary>
    static List<TraitEffect> Effects(Player? player, string tree, Func<string, bool> works) =>
        player is not { Traits.Count: > 0 }
            ? []
            :
            [
                .. player
                    .Traits.Where(trait => trait.TreeType == tree && works(trait.Type))
                    .SelectMany(trait => trait.Effects)
                    .Where(effect => effect.Value > 0),
            ];

    static int CurrentOver(MatchInnings innings) => innings.TotalBalls / 6 + 1;
}
