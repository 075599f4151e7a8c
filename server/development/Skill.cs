namespace Vantrel.Server;

/// <summary>Something that a player can learn.</summary>
/// <param name="Key">As trainings call it.</param>
/// <param name="Name">As managers read it in lists.</param>
/// <param name="FullName">As they read it in a sentence.</param>
sealed record Skill(string Key, string Name, string FullName, Func<Cricketer, int> Of, Action<Cricketer, int> Set)
{
    public static readonly Skill
        BattingSeam = new("Batting_seam", "Bat v seam", "Batting vs Seam", player => player.BattingSeam, (player, points) => player.BattingSeam = points),
        BattingSpin = new("Batting_spin", "Bat v spin", "Batting vs Spin", player => player.BattingSpin, (player, points) => player.BattingSpin = points),
        BowlingMain = new("Bowling_main", "Bowling", "Bowling Main", player => player.BowlingMain, (player, points) => player.BowlingMain = points),
        BowlingVariation = new("Bowling_variation", "Variation", "Bowling Variation",
            player => player.BowlingVariation, (player, points) => player.BowlingVariation = points),
        Fielding = new("Fielding", "Fielding", "Fielding", player => player.Fielding, (player, points) => player.Fielding = points),
        Keeping = new("Wicket_keeping", "Keeping", "Wicket-Keeping", player => player.Keeping, (player, points) => player.Keeping = points)
        {
            CardKey = SkillKey.Keeping,
        };

    /// <summary>In the order in which pages show them.</summary>
    public static readonly Skill[] All = [BattingSeam, BattingSpin, BowlingMain, BowlingVariation, Fielding, Keeping];

    /// <summary>As coach cards and the time machine call it.</summary>
    public string CardKey { get; private init; } = Key.ToLowerInvariant();

    /// <exception cref="Refusal">Nobody can learn that.</exception>
    public static Skill Find(string cardKey) => Array.Find(All, skill => skill.CardKey == cardKey) ?? throw new Refusal("There is no such skill.");

    /// <summary>The name of something that has levels: players have form, fitness and experience, too.</summary>
    public static string NameOf(string key) => Array.Find(All, skill => skill.Key == key)?.Name ?? char.ToUpperInvariant(key[0]) + key[1..];

    /// <summary>Form and fitness have levels of their own.</summary>
    public static string LevelOf(string key, int level) => key is "form" or "fitness" ? Player.GetSecondarySkillsName(level) : Player.GetSkillName(level);
}
