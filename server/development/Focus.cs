namespace Vantrel.Server;

/// <summary>What a team trains for a match: which skills, each by how much of the effort, and how many players take part.</summary>
/// <param name="Level">The manager level that opens it.</param>
sealed record Focus(int Id, string Name, int Places, int Level, params (Skill Skill, int Percent)[] Skills)
{
    /// <summary>Each batsman has one of the batting focuses for himself.</summary>
    public const int Individual = 9;

    public static readonly Focus[] All =
    [
        new(7, "Batting", 3, 1, (Skill.BattingSeam, 50), (Skill.BattingSpin, 50)),
        new(Individual, "Individual Batting", 3, 1, (Skill.BattingSeam, 50), (Skill.BattingSpin, 50)),
        new(5, "Batting Seam", 3, 1, (Skill.BattingSeam, 70), (Skill.BattingSpin, 30)),
        new(6, "Batting Spin", 3, 1, (Skill.BattingSpin, 70), (Skill.BattingSeam, 30)),
        new(3, "Bowling Seam", 3, 1, (Skill.BowlingMain, 80), (Skill.BowlingVariation, 20)),
        new(2, "Bowling Spin", 3, 1, (Skill.BowlingMain, 80), (Skill.BowlingVariation, 20)),
        new(4, "Bowling Variation", 5, 7, (Skill.BowlingMain, 60), (Skill.BowlingVariation, 40)),
        new(1, TrainingType.Keeping, 1, 7, (Skill.Keeping, 100), (Skill.Fielding, 100), (Skill.BattingSeam, 50), (Skill.BattingSpin, 50)),
    ];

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
