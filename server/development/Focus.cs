namespace Vantrel.Server;

/// <summary>What a team trains for a match.</summary>
/// <param name="Places">So many players take part.</param>
/// <param name="Level">The manager level that opens it.</param>
sealed record Focus(int Id, string Name, int Places, int Level)
{
    /// <summary>Each batsman has one of the batting focuses for himself.</summary>
    public const int Individual = 9;

    public static readonly Focus[] All =
    [
        new(7, "Batting", 3, 1), new(Individual, "Individual Batting", 3, 1), new(5, "Batting Seam", 3, 1), new(6, "Batting Spin", 3, 1),
        new(3, "Bowling Seam", 3, 1), new(2, "Bowling Spin", 3, 1), new(4, "Bowling Variation", 5, 7), new(1, TrainingType.Keeping, 1, 7),
    ];

    /// <summary>What it improves, each by a part of the effort.</summary>
    public (Skill Skill, int Percent)[] Skills { get; } = [.. TrainingShares.Of(Name).Select(share => (Skill.Find(share.Skill), share.Percent))];

    /// <summary>What a new manager begins with.</summary>
    public static readonly Focus First = All[0];

    public static Focus? Find(int id) => Array.Find(All, focus => focus.Id == id);

    /// <summary>What one player trains, by the code under which he is put down.</summary>
    public Focus For(int code) => Id != Individual ? this : Find(code) is { Id: 5 or 6 or 7 } own ? own : Find(7)!;

    public TrainingType Card(int managerLevel) => new()
    {
        Id = Id, Name = Name, MaxPlayersAllowed = Places, IsAllowed = managerLevel >= Level,
        NotAllowedString = managerLevel >= Level ? "" : $"Unlocked at level {Level}!",
    };

    /// <summary>Spin bowlers don't train pace, nor the others spin.</summary>
    public bool Suits(Cricketer player) => Id is not (2 or 3) || BowlingStyles.Kind(player.BowlingStyle) == "Spin" == (Id == 2);
}
