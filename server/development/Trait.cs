namespace Vantrel.Server;

/// <summary>
/// A speciality that a player can learn. <see cref="TraitTiming"/> decides when it has an effect in a match.
/// </summary>
/// <param name="Tier">1 or 2. A trait of the second tier requires one of the first.</param>
/// <param name="Value">The percentage that each level adds to the player's strength while the trait has an effect.
/// Traits that rarely take effect add more.</param>
/// <param name="Effect">The description of the effect, as managers read it.</param>
sealed record Trait(int Id, string Type, string Title, bool IsForBatting, int Tier, int Value, string Effect)
{
    public const int Levels = 3;

    public static readonly IReadOnlyList<Trait> All =
    [
        new(1, "top_order", "Opener", true, 1, 4, "Batting in the top three"),
        new(2, "middle_order", "Builder", true, 1, 4, "Batting at four, five or six"),
        new(3, "lower_order", "Last stand", true, 1, 8, "Batting at seven or lower"),
        new(4, "dasher", "Dasher", true, 2, 6, "Batting in the first five overs"),
        new(5, "finisher", "Finisher", true, 2, 10, "Batting in the last five overs"),
        new(6, "chaser", "Chaser", true, 2, 6, "Batting when chasing a target"),
        new(7, "opening_overs", "New ball", false, 1, 4, "Bowling in the first five overs"),
        new(8, "middle_overs", "Squeeze", false, 1, 4, "Bowling in overs 5 to 15"),
        new(9, "death_overs", "Yorker", false, 1, 4, "Bowling in the last five overs"),
        new(10, "wicket_hunter", "Hunter", false, 2, 6, "Bowling to a set batsman (10 balls)"),
        new(11, "miser", "Miser", false, 2, 5, "Bowling when defending a total"),
        new(12, "partnership_breaker", "Breaker", false, 2, 8, "Bowling when both batsmen are set"),
    ];

    public static Trait? Find(int id) => All.FirstOrDefault(trait => trait.Id == id);

    public static Trait? Find(string type) => All.FirstOrDefault(trait => trait.Type == type);

    public string Tree => IsForBatting ? "batting" : "bowling";

    public List<TraitEffect> EffectAt(int level) =>
        [
            new()
            {
                Description = Effect,
                Value = Value * level,
                TraitType = Type,
            },
        ];

    /// <summary>Describes the trait as pages show it for a player who has learnt the given level.</summary>
    public PlayerTrait CreateCard(int level) =>
        new()
        {
            Id = Id,
            Type = Type,
            Title = Title,
            TreeType = Tree,
            Tier = Tier,
            Level = level,
            IsLevelLearnt = true,
            Effects = EffectAt(level),
            Description = Effect,
        };
}

/// <summary>A trait that a player has.</summary>
sealed class LearntTrait
{
    public string Type = "";
    public int Level;
}
