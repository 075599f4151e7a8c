namespace Vantrel.Server;

/// <summary>What a player's exact figures amount to.</summary>
static class Ratings
{
    /// <summary>The highest that a skill can be.</summary>
    public const int MostPoints = 1000 * SkillScale.Top + 999;
    public const int MostCondition = 5999;

    public static int Level(int points) => points / 1000;

    public static float BattingVsSeam(Cricketer player) => Stars(player, player.BattingSeam);
    public static float BattingVsSpin(Cricketer player) => Stars(player, player.BattingSpin);
    public static float Batting(Cricketer player) => Stars(player, (player.BattingSeam + player.BattingSpin) / 2f);
    public static float Bowling(Cricketer player) => Stars(player, 0.8f * player.BowlingMain + 0.2f * player.BowlingVariation);
    public static float Keeping(Cricketer player) => Stars(player, player.Keeping);
    public static float Fielding(Cricketer player) => Stars(player, player.Fielding);

    // a level of experience adds a hundredth
    static float Stars(Cricketer player, float points) => points / 1000 * (1 + 0.01f * Level(player.Experience));

    /// <summary>What form and fitness make of the stars.</summary>
    public static float Condition(Cricketer player) =>
        1 + (Effect(FormOf(player).FormEffect) + Effect(FitnessOf(player).FitnessEffect)) / 100f;

    public static FormLevel FormOf(Cricketer player) => FormScale.Levels[Level(player.Form)];
    public static FormLevel FitnessOf(Cricketer player) => FormScale.Levels[Level(player.Fitness)];

    /// <summary>The number in "-16%".</summary>
    public static int Effect(string percentage) => int.Parse(percentage.TrimEnd('%'));

    /// <summary>One great skill counts for more than several small ones.</summary>
    public static int SkillIndex(Cricketer player)
    {
        int[] skills = [player.Fielding, player.Keeping, player.BattingSeam, player.BattingSpin, player.BowlingMain, player.BowlingVariation];
        return (int)(skills.Sum(points => (long)points * points) / 10_000);
    }

    /// <summary>A week's pay.</summary>
    public static int Salary(Cricketer player) => Math.Max(2500, SkillIndex(player) * 8 / 5 / 100 * 100);

    /// <summary>What other clubs would pay.</summary>
    public static int Worth(Cricketer player) => (int)Math.Min(2_000_000_000, 6 * Math.Pow(SkillIndex(player), 1.5));
}
