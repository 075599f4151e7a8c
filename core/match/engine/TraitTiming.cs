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

    internal static List<TraitEffect> FindBattingEffects(
        Player? player,
        MatchBattingRecord striker,
        MatchInnings innings
    )
    {
        return FindEffects(player, "batting", IsActive);

        bool IsActive(string trait)
        {
            if (trait == "chaser")
                return innings.Number == 2;
            return SuitsPosition(trait, striker.BattingPosition) || SuitsOver(trait, innings.OverNumber);
        }
    }

    internal static List<TraitEffect> FindBowlingEffects(
        Player? player,
        MatchBattingRecord striker,
        MatchBattingRecord? partner,
        MatchInnings innings
    )
    {
        return FindEffects(player, "bowling", IsActive);

        bool IsActive(string trait) =>
            trait switch
            {
                "wicket_hunter" => striker.BallsFaced >= SetBatsmanBalls,
                "miser" => innings.Number == 2,
                "partnership_breaker" => striker.BallsFaced >= SetPartnerBalls
                    && partner?.BallsFaced >= SetPartnerBalls,
                _ => SuitsOver(trait, innings.OverNumber),
            };
    }

    /// <summary>
    /// The effects of the player's traits that apply now. Traits that he is still learning have none.
    /// </summary>
    static List<TraitEffect> FindEffects(Player? player, string treeType, Func<string, bool> isActive)
    {
        if (player is not { Traits.Count: > 0 })
            return [];
        var activeTraits = player.Traits.Where(trait => trait.TreeType == treeType && isActive(trait.Type));
        return [.. activeTraits.SelectMany(trait => trait.Effects).Where(effect => effect.Value > 0)];
    }
}
