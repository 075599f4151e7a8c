namespace Vantrel.Server;

/// <summary>A skill that players can improve, and access to its points.</summary>
/// <param name="Key">The key that is stored with training sessions and changes of level.</param>
/// <param name="Name">The name that managers see in lists.</param>
/// <param name="FullName">The name that managers see in sentences.</param>
sealed record Skill(
    string Key,
    string Name,
    string FullName,
    Func<Cricketer, int> PointsOf,
    Action<Cricketer, int> SetPoints
)
{
    public static readonly Skill BattingSeam = new(
        "Batting_seam",
        "Bat v seam",
        "Batting vs Seam",
        player => player.BattingSeam,
        (player, points) => player.BattingSeam = points
    );
    public static readonly Skill BattingSpin = new(
        "Batting_spin",
        "Bat v spin",
        "Batting vs Spin",
        player => player.BattingSpin,
        (player, points) => player.BattingSpin = points
    );
    public static readonly Skill BowlingMain = new(
        "Bowling_main",
        "Bowling",
        "Bowling Main",
        player => player.BowlingMain,
        (player, points) => player.BowlingMain = points
    );
    public static readonly Skill BowlingVariation = new(
        "Bowling_variation",
        "Variation",
        "Bowling Variation",
        player => player.BowlingVariation,
        (player, points) => player.BowlingVariation = points
    );
    public static readonly Skill Fielding = new(
        "Fielding",
        "Fielding",
        "Fielding",
        player => player.Fielding,
        (player, points) => player.Fielding = points
    );
    public static readonly Skill Keeping = new(
        "Wicket_keeping",
        "Keeping",
        "Wicket-Keeping",
        player => player.Keeping,
        (player, points) => player.Keeping = points
    )
    {
        CardKey = SkillKey.Keeping,
    };

    /// <summary>All skills, in the order in which pages show them.</summary>
    public static readonly Skill[] All = [BattingSeam, BattingSpin, BowlingMain, BowlingVariation, Fielding, Keeping];

    /// <summary>The key that coach cards and the time machine use.</summary>
    public string CardKey { get; private init; } = Key.ToLowerInvariant();

    /// <exception cref="Refusal">There is no such skill.</exception>
    public static Skill Find(string cardKey) =>
        Array.Find(All, skill => skill.CardKey == cardKey) ?? throw new Refusal("There is no such skill.");

    /// <summary>The name of a skill, or of form, fitness or experience, which have levels too.</summary>
    public static string NameOf(string key) =>
        Array.Find(All, skill => skill.Key == key)?.Name ?? char.ToUpperInvariant(key[0]) + key[1..];

    /// <summary>The name of a level. Form and fitness have their own names for levels.</summary>
    public static string LevelNameOf(string key, int level) =>
        key is "form" or "fitness" ? Player.GetSecondarySkillLevelName(level) : Player.GetLevelName(level);
}
