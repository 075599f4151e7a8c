namespace Vantrel.Server;

/// <summary>Something that a player can learn.</summary>
/// <param name="Key">As records call it.</param>
/// <param name="Name">As managers read it.</param>
sealed record Skill(string Key, string Name, Func<Cricketer, int> Of, Action<Cricketer, int> Set)
{
    public static readonly Skill
        BattingSeam = new("Batting_seam", "Bat v seam", player => player.BattingSeam, (player, points) => player.BattingSeam = points),
        BattingSpin = new("Batting_spin", "Bat v spin", player => player.BattingSpin, (player, points) => player.BattingSpin = points),
        BowlingMain = new("Bowling_main", "Bowling", player => player.BowlingMain, (player, points) => player.BowlingMain = points),
        BowlingVariation = new("Bowling_variation", "Variation", player => player.BowlingVariation, (player, points) => player.BowlingVariation = points),
        Keeping = new("Wicket_keeping", "Keeping", player => player.Keeping, (player, points) => player.Keeping = points),
        Fielding = new("Fielding", "Fielding", player => player.Fielding, (player, points) => player.Fielding = points);

    public static readonly Skill[] All = [BattingSeam, BattingSpin, BowlingMain, BowlingVariation, Keeping, Fielding];

    /// <summary>The name of something that has levels: players have form, fitness and experience, too.</summary>
    public static string NameOf(string key) => Array.Find(All, skill => skill.Key == key)?.Name ?? char.ToUpperInvariant(key[0]) + key[1..];

    /// <summary>Form and fitness have levels of their own.</summary>
    public static string LevelOf(string key, int level) => key is "form" or "fitness" ? Player.GetSecondarySkillsName(level) : Player.GetSkillName(level);
}
