namespace Vantrel.Core;

/// <summary>When the traits of players work, in matches of 20 overs. What they bring stands in the players' own records.</summary>
static class TraitMoments
{
    const int LastOfPowerplay = 6, FirstOfDeath = 17, SetBatsman = 20, SetPartner = 12;

    public static List<SkillSubDescription> Batting(Player? striker, MatchBattingRecord record, MatchInning innings) =>
        Working(striker, "batting", trait => Bats(trait, record.BattingPosition, innings));

    public static List<SkillSubDescription> Bowling(Player? bowler, MatchBattingRecord striker, MatchBattingRecord? partner, MatchInning innings) =>
        Working(bowler, "bowling", trait => Bowls(trait, striker, partner, innings));

    static List<SkillSubDescription> Working(Player? player, string tree, Func<string, bool> works) => player is not { PlayerCharacteristics.Count: > 0 } ? []
        : [.. player.PlayerCharacteristics.Where(trait => trait.TreeType == tree && works(trait.Type)).SelectMany(trait => trait.SubDescription)];

    static int Over(MatchInning innings) => innings.TotalBalls / 6 + 1;

    static bool Bats(string trait, int position, MatchInning innings) => trait switch
    {
        "top_order" => position <= 3,
        "middle_order" => position is >= 4 and <= 6,
        "lower_order" => position >= 7,
        "dasher" => Over(innings) <= LastOfPowerplay,
        "finisher" => Over(innings) >= FirstOfDeath,
        "chaser" => innings.Number == 2,
        _ => false,
    };

    static bool Bowls(string trait, MatchBattingRecord striker, MatchBattingRecord? partner, MatchInning innings) => trait switch
    {
        "opening_overs" => Over(innings) <= LastOfPowerplay,
        "middle_overs" => Over(innings) is > LastOfPowerplay and < FirstOfDeath,
        "death_overs" => Over(innings) >= FirstOfDeath,
        "wicket_hunter" => striker.BallsFaced >= SetBatsman,
        "miser" => innings.Number == 2,
        "partnership_breaker" => striker.BallsFaced >= SetPartner && partner?.BallsFaced >= SetPartner,
        _ => false,
    };
}
