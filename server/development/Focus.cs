namespace Vantrel.Server;

/// <summary>What a team trains for a match.</summary>
/// <param name="Places">So many players take part.</param>
/// <param name="Level">The manager level that opens it.</param>
sealed record Focus(int Id, string Name, int Places, int Level)
{
    public static readonly Focus[] All =
    [
        new(TrainingCodes.Batting, TrainingType.Batting, 3, 1), new(TrainingCodes.Individual, TrainingType.Individual, 3, 1),
        new(TrainingCodes.BattingSeam, TrainingType.BattingSeam, 3, 1), new(TrainingCodes.BattingSpin, TrainingType.BattingSpin, 3, 1),
        new(TrainingCodes.BowlingSeam, TrainingType.BowlingSeam, 3, 1), new(TrainingCodes.BowlingSpin, TrainingType.BowlingSpin, 3, 1),
        new(TrainingCodes.BowlingVariation, TrainingType.BowlingVariation, 5, 7), new(TrainingCodes.Keeping, TrainingType.Keeping, 1, 7),
    ];

    /// <summary>What it improves, each by a part of the effort.</summary>
    public (Skill Skill, int Percent)[] Skills { get; } = [.. TrainingShares.Of(Name).Select(share => (Skill.Find(share.Skill), share.Percent))];

    /// <summary>What a new manager begins with.</summary>
    public static readonly Focus First = All[0];

    /// <summary>Each batsman has one of the batting focuses for himself.</summary>
    public bool IsIndividual => Id == TrainingCodes.Individual;

    public static Focus? Find(int id) => Array.Find(All, focus => focus.Id == id);

    /// <summary>What one player trains, by the code under which he is put down.</summary>
    public Focus For(int code) => !IsIndividual ? this
        : Find(code is TrainingCodes.BattingSeam or TrainingCodes.BattingSpin ? code : TrainingCodes.Batting)!;

    public TrainingType Card(int managerLevel) => new()
    {
        Id = Id, Name = Name, MaxPlayersAllowed = Places, IsAllowed = managerLevel >= Level,
        NotAllowedString = managerLevel >= Level ? "" : FeatureWords.UnlockedAt(Level),
    };

    /// <summary>Whether a player needs it in matches: everybody has to bat, but few ever bowl.</summary>
    public bool Helps(Cricketer player) => !IsBowling || 2 * Ratings.Bowling(player) > Ratings.Batting(player);

    public bool IsBowling => Id is TrainingCodes.BowlingSeam or TrainingCodes.BowlingSpin or TrainingCodes.BowlingVariation;

    /// <summary>Spin bowlers don't train pace, nor the others spin.</summary>
    public bool Suits(Cricketer player) => Id is not (TrainingCodes.BowlingSpin or TrainingCodes.BowlingSeam)
        || player.Spins == (Id == TrainingCodes.BowlingSpin);
}
