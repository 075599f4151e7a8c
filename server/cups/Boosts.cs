namespace Vantrel.Server;

/// <summary>
/// What can lift a team in a cup. Its manager chooses one of them, by its place in the list from 1 on. Each wins him one to three matches in
/// a hundred: which one wins most depends on his squad.
/// </summary>
static class Boosts
{
    static readonly (string Name, int Percent, Action<Player, int> Lift)[] all =
    [
        ("Batting", 5, (player, percent) => (player.BattingStars, player.BattingVsSeamStars, player.BattingVsSpinStars) =
            (Lifted(player.BattingStars, percent), Lifted(player.BattingVsSeamStars, percent), Lifted(player.BattingVsSpinStars, percent))),
        ("Seam bowling", 5, (player, percent) => LiftBowling(player, "Seam", percent)),
        ("Spin bowling", 5, (player, percent) => LiftBowling(player, "Spin", percent)),
        ("Fielding", 10, (player, percent) => player.PlayerSkills.Fielding =
            SkillScale.Name(Math.Min(SkillScale.Top, player.PlayerSkills.GetFieldingValue() + percent * SkillScale.Top / 100))!),
    ];

    public static List<string> Names => [.. all.Select(boost => $"{boost.Name} {AppHelper.FormatChange(boost.Percent)}")];

    public static bool Exists(int boost) => boost > 0 && boost <= all.Length;

    /// <param name="boost">0: none.</param>
    public static void Lift(List<Player> players, int boost)
    {
        if (Exists(boost)) players.ForEach(player => all[boost - 1].Lift(player, all[boost - 1].Percent));
    }

    static void LiftBowling(Player player, string kind, int percent)
    {
        if (BowlingStyles.Kind(player.BowlingStyle) == kind) player.BowlingStars = Lifted(player.BowlingStars, percent);
    }

    static float Lifted(float stars, int percent) => stars * (100 + percent) / 100;
}
