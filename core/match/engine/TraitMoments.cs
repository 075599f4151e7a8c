namespace Vantrel.Core;

/// <summary>Says when players' traits have an effect in matches of 20 overs. The effects themselves are in the players' data.</summary>
public static class TraitMoments
{
    const int LastOfOpening = 5, FirstOfDeath = 16, SetBatsman = 10, SetPartners = 8;

    /// <summary>Whether a trait has an effect at a place in the batting order.</summary>
    public static bool SuitsPlace(string trait, int place) => trait switch
    {
        "top_order" => place is >= 1 and <= 3,
        "middle_order" => place is >= 4 and <= 6,
        "lower_order" => place >= 7,
        _ => false,
    };

    /// <summary>Whether a trait has an effect in an over of the innings. The fifth over belongs to the opening overs and to the middle ones.</summary>
    public static bool SuitsOver(string trait, int over) => trait switch
    {
        "opening_overs" or "dasher" => over is >= 0 and <= LastOfOpening,
        "middle_overs" => over is >= LastOfOpening and < FirstOfDeath,
        "death_overs" or "finisher" => over >= FirstOfDeath,
        _ => false,
    };

    internal static List<SkillSubDescription> Batting(Player? striker, MatchBattingRecord record, MatchInning innings) =>
        Working(striker, "batting",
            trait => trait == "chaser" ? innings.Number == 2 : SuitsPlace(trait, record.BattingPosition) || SuitsOver(trait, Over(innings)));

    internal static List<SkillSubDescription> Bowling(Player? bowler, MatchBattingRecord striker, MatchBattingRecord? partner, MatchInning innings) =>
        Working(bowler, "bowling", trait => trait switch
        {
            "wicket_hunter" => striker.BallsFaced >= SetBatsman,
            "miser" => innings.Number == 2,
            "partnership_breaker" => striker.BallsFaced >= SetPartners && partner?.BallsFaced >= SetPartners,
            _ => SuitsOver(trait, Over(innings)),
        });

    /// <summary>The effects of the player's traits that apply. Traits that the player is still learning have none.</summary>
    static List<SkillSubDescription> Working(Player? player, string tree, Func<string, bool> works) => player is not { PlayerCharacteristics.Count: > 0 } ? []
        : [.. player.PlayerCharacteristics.Where(trait => trait.TreeType == tree && works(trait.Type)).SelectMany(trait => trait.SubDescription)
            .Where(effect => effect.Value > 0)];

    static int Over(MatchInning innings) => innings.TotalBalls / 6 + 1;
}
