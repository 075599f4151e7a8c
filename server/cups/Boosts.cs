namespace Vantrel.Server;

/// <summary>
/// What can lift a team in a cup. Its manager chooses one of them, by its place in the list from 1 on. Each wins him one to three matches in
/// a hundred: which one wins most depends on his squad.
/// </summary>
static class Boosts
{
    static readonly (string Name, int Percent, Action<Player, TeamBoostDetails> Lift)[] all =
    [
        ("Batting", 5, LiftBatting),
        ("Seam bowling", 5, (player, boost) => LiftBowling(player, "Seam", boost)),
        ("Spin bowling", 5, (player, boost) => LiftBowling(player, "Spin", boost)),
        ("Fielding", 10, (player, boost) => player.PlayerSkills.Fielding =
            SkillScale.Name(Math.Min(SkillScale.Top, player.PlayerSkills.GetFieldingValue() + boost.BoostPercentage * SkillScale.Top / 100))!),
    ];

    public static List<string> Names => [.. all.Select(boost => $"{boost.Name} {Format.Change(boost.Percent)}")];

    public static bool Exists(int boost) => boost > 0 && boost <= all.Length;

    /// <param name="boost">0: none.</param>
    public static void Lift(List<Player> players, int boost)
    {
        if (!Exists(boost)) return;
        var (_, percent, lift) = all[boost - 1];
        players.ForEach(player => lift(player, new() { BoostType = boost, BoostPercentage = percent }));
    }

    static void LiftBatting(Player player, TeamBoostDetails boost)
    {
        (player.BattingStars, player.BattingVsSeamStars, player.BattingVsSpinStars) =
            (Lifted(player.BattingStars, boost), Lifted(player.BattingVsSeamStars, boost), Lifted(player.BattingVsSpinStars, boost));
        player.TeamBoost = new() { Batting = boost };
    }

    static void LiftBowling(Player player, string kind, TeamBoostDetails boost)
    {
        if (BowlingStyles.Kind(player.BowlingStyle) != kind) return;
        player.BowlingStars = Lifted(player.BowlingStars, boost);
        player.TeamBoost = new() { Bowling = boost };
    }

    static float Lifted(float stars, TeamBoostDetails boost) => stars * (100 + boost.BoostPercentage) / 100;
}
