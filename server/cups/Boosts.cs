namespace Vantrel.Server;

/// <summary>What can lift a team in a cup. Its manager chooses one of them, by its place in the list from 1 on.</summary>
static class Boosts
{
    public const int Percent = 5;

    /// <summary>The skill level of a fielder is a twentieth of all that there is to know.</summary>
    const int StepsOfFielding = Percent * SkillScale.Top / 100;

    static readonly (string Name, Action<Player> Lift)[] all =
    [
        ("Batting", player => (player.BattingStars, player.BattingVsSeamStars, player.BattingVsSpinStars) =
            (Lifted(player.BattingStars), Lifted(player.BattingVsSeamStars), Lifted(player.BattingVsSpinStars))),
        ("Seam bowling", player => LiftBowling(player, "Seam")),
        ("Spin bowling", player => LiftBowling(player, "Spin")),
        ("Fielding", player => player.PlayerSkills.Fielding =
            SkillScale.Name(Math.Min(SkillScale.Top, player.PlayerSkills.GetFieldingValue() + StepsOfFielding))!),
    ];

    public static List<string> Names => [.. all.Select(boost => $"{boost.Name} {AppHelper.FormatChange(Percent)}")];

    public static bool Exists(int boost) => boost > 0 && boost <= all.Length;

    /// <param name="boost">0: none.</param>
    public static void Lift(List<Player> players, int boost)
    {
        if (Exists(boost)) players.ForEach(all[boost - 1].Lift);
    }

    static void LiftBowling(Player player, string kind)
    {
        if (BowlingStyles.Kind(player.BowlingStyle) == kind) player.BowlingStars = Lifted(player.BowlingStars);
    }

    static float Lifted(float stars) => stars * (100 + Percent) / 100;
}
