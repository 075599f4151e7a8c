namespace Vantrel.Server;

/// <summary>
/// The boosts among which managers choose for a cup. Each is identified by its position in the list, counting from 1.
/// The best choice raises the chance of winning by at least five percentage points. Which one is best depends on the
/// squad: a bowling boost if most bowlers share a style, otherwise batting for strong players and fielding for weak
/// ones.
/// </summary>
static class Boosts
{
    /// <param name="BowlingKind">The bowling style of the players who are boosted, or null if all are.</param>
    sealed record Boost(string Name, int Percent, string? BowlingKind, Action<Player, TeamBoostDetails> Apply)
    {
        public bool Helps(Player player) =>
            BowlingKind == null || BowlingStyles.KindOf(player.BowlingStyle) == BowlingKind;
    }

    static readonly Boost[] all =
    [
        new("Batting", Percent: 10, BowlingKind: null, LiftBatting),
        new("Seam bowling", Percent: 15, BowlingKind: "Seam", LiftBowling),
        new("Spin bowling", Percent: 15, BowlingKind: "Spin", LiftBowling),
        new("Fielding", Percent: 30, BowlingKind: null, LiftFielding),
    ];

    public static List<string> Names => [.. all.Select(boost => $"{boost.Name} {Format.SignedPercent(boost.Percent)}")];

    /// <summary>Describes for each boost how many players in the club's cup line-up benefit from it.</summary>
    public static List<string> DescribeEffects(Club club, World world)
    {
        var squad = world.AvailableOf(club);
        var savedLineup = world.Lineups.Find(club, Lineups.ForCups) ?? world.Lineups.Find(club, Lineups.Usual);
        // cup matches are played on random pitches, so the line-up isn't chosen for a particular one
        var neutralPitch = new PitchDetails();
        var orders = world.Lineups.OrdersFor(savedLineup, club, squad, neutralPitch);
        var bowlers = AutoLineup.ChooseBowlers(orders.BatFirst, squad);
        return [.. all.Select(DescribeEffect)];

        string DescribeEffect(Boost boost) =>
            boost.BowlingKind == null ? "All eleven" : $"{bowlers.Count(boost.Helps)} of our {bowlers.Count} bowlers";
    }

    public static bool Exists(int number) => number > 0 && number <= all.Length;

    /// <param name="number">The position of the boost in the list, counting from 1; 0 for none.</param>
    public static void Apply(List<Player> players, int number)
    {
        if (!Exists(number))
            return;
        var boost = all[number - 1];
        foreach (var player in players.Where(boost.Helps))
            boost.Apply(player, new() { BoostType = number, BoostPercentage = boost.Percent });
    }

    static void LiftBatting(Player player, TeamBoostDetails boost)
    {
        player.BattingStars = Lifted(player.BattingStars, boost);
        player.BattingVsSeamStars = Lifted(player.BattingVsSeamStars, boost);
        player.BattingVsSpinStars = Lifted(player.BattingVsSpinStars, boost);
        player.TeamBoost = new() { Batting = boost };
    }

    static void LiftBowling(Player player, TeamBoostDetails boost)
    {
        player.BowlingStars = Lifted(player.BowlingStars, boost);
        player.TeamBoost = new() { Bowling = boost };
    }

    static void LiftFielding(Player player, TeamBoostDetails boost)
    {
        int increase = boost.BoostPercentage * SkillScale.Max / 100;
        int fielding = Math.Min(SkillScale.Max, player.PlayerSkills.GetFieldingValue() + increase);
        player.PlayerSkills.Fielding = SkillScale.GetName(fielding)!;
    }

    static float Lifted(float stars, TeamBoostDetails boost) => stars * (100 + boost.BoostPercentage) / 100;
}
