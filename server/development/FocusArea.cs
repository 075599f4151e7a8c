namespace Vantrel.Server;

/// <summary>A subject that a team can train before a match, such as batting against spin.</summary>
/// <param name="MaxPlayers">The number of players who can take part.</param>
/// <param name="MinLevel">The manager level that unlocks the focus.</param>
sealed record FocusArea(int Id, string Name, int MaxPlayers, int MinLevel)
{
    public static readonly FocusArea[] All =
    [
        new(TrainingCodes.Batting, TrainingType.Batting, 3, 1),
        new(TrainingCodes.Individual, TrainingType.Individual, 3, 1),
        new(TrainingCodes.BattingSeam, TrainingType.BattingSeam, 3, 1),
        new(TrainingCodes.BattingSpin, TrainingType.BattingSpin, 3, 1),
        new(TrainingCodes.BowlingSeam, TrainingType.BowlingSeam, 3, 1),
        new(TrainingCodes.BowlingSpin, TrainingType.BowlingSpin, 3, 1),
        new(TrainingCodes.BowlingVariation, TrainingType.BowlingVariation, 5, 7),
        new(TrainingCodes.Keeping, TrainingType.Keeping, 1, 7),
    ];

    /// <summary>The skills that the focus improves, each with its percentage of the training effort.</summary>
    public (Skill Skill, int Percent)[] Skills { get; } =
    [.. TrainingShares.Of(Name).Select(share => (Skill.Find(share.Skill), share.Percent))];

    /// <summary>The focus that new managers start with.</summary>
    public static readonly FocusArea Initial = All[0];

    /// <summary>Whether the focus lets the manager choose a batting focus for each player.</summary>
    public bool IsIndividual => Id == TrainingCodes.Individual;

    public static FocusArea? Find(int id) => Array.Find(All, focus => focus.Id == id);

    /// <summary>
    /// The focus that a single player trains. In individual training, it is determined by the code that is stored for
    /// him.
    /// </summary>
    public FocusArea ForPlayer(int code)
    {
        if (!IsIndividual)
            return this;
        bool isSpecialised = code is TrainingCodes.BattingSeam or TrainingCodes.BattingSpin;
        return Find(isSpecialised ? code : TrainingCodes.Batting)!;
    }

    public TrainingType CreateCard(int managerLevel)
    {
        bool isUnlocked = managerLevel >= MinLevel;
        return new()
        {
            Id = Id,
            Name = Name,
            MaxPlayersAllowed = MaxPlayers,
            IsAllowed = isUnlocked,
            WhyNotAllowed = isUnlocked ? "" : FeatureDescriptions.UnlockedAt(MinLevel),
        };
    }

    /// <summary>
    /// Whether the skills of this focus area are useful to a player in matches. Everybody has to bat, but few players
    /// bowl.
    /// </summary>
    public bool IsUsefulFor(Cricketer player) => !IsBowling || 2 * Ratings.Bowling(player) > Ratings.Batting(player);

    public bool IsBowling =>
        Id is TrainingCodes.BowlingSeam or TrainingCodes.BowlingSpin or TrainingCodes.BowlingVariation;

    /// <summary>
    /// Whether the focus suits a player's style: spin bowlers don't train seam, and seam bowlers don't train spin.
    /// </summary>
    public bool Suits(Cricketer player) =>
        Id switch
        {
            TrainingCodes.BowlingSpin => player.Spins,
            TrainingCodes.BowlingSeam => !player.Spins,
            _ => true,
        };
}
