namespace Vantrel.Server;

/// <summary>The personal-coach cards that managers hold. Each trains one skill of a player.</summary>
sealed class CoachCards(World world)
{
    public const int MaxCards = 50;

    static readonly (string Name, int Points)[] levels =
    [
        ("Newbie", 20),
        ("Competent", 40),
        ("Proficient", 80),
        ("Expert", 120),
        ("World_Class", 200),
    ];

    static readonly (string Skill, string Type)[] kinds =
    [
        (SkillKey.BattingSeam, "rhb"),
        (SkillKey.BattingSpin, "rhb"),
        (SkillKey.BattingSeam, "lhb"),
        (SkillKey.BattingSpin, "lhb"),
        (SkillKey.BowlingMain, "seam"),
        (SkillKey.BowlingVariation, "seam"),
        (SkillKey.BowlingMain, "spin"),
        (SkillKey.BowlingVariation, "spin"),
        (SkillKey.Fielding, "fielding"),
        (SkillKey.Keeping, "wicket_keeper"),
    ];

    public const int Levels = 5;

    public static string NameOf(int level) => levels[level - 1].Name;

    public static int PointsOf(int level) => levels[level - 1].Points;

    public List<CoachCard> CardsOf(Manager manager) => world.CoachCardsOf[manager.Id];

    public bool IsFull(Manager manager) => CardsOf(manager).Count >= MaxCards;

    /// <summary>Returns why a manager can't get more cards, or an empty string if they can.</summary>
    public string WhyNotAdd(Manager manager) =>
        IsFull(manager) ? "Your Personal Coach inventory is full. Use some cards first!" : "";

    public void EnsureNotFull(Manager manager)
    {
        string whyNotAdd = WhyNotAdd(manager);
        if (whyNotAdd != "")
            throw new Refusal(whyNotAdd, ResponseStatus.TooManyCoachCards);
    }

    /// <summary>Replaces a manager's cards with those brought from another server.</summary>
    public void Import(Manager manager, List<CoachCard> cards, int maxCount)
    {
        foreach (var card in CardsOf(manager))
            world.CoachCardTable.Remove(card);
        var validCards = cards.Where(card => kinds.Contains((card.SkillType, card.Type)));
        foreach (var card in validCards.Take(maxCount))
            world.CoachCardTable.Add(
                new()
                {
                    ManagerId = manager.Id,
                    SkillType = card.SkillType,
                    Type = card.Type,
                    Level = Math.Clamp(card.Level, 1, Levels),
                    IsWon = card.IsWon,
                }
            );
    }

    /// <summary>Gives the manager a card of the given level for a random skill.</summary>
    public CoachCard Draw(Manager manager, int level, bool isWon = false)
    {
        var (skill, type) = world.Dice.Pick(kinds);
        return world.CoachCardTable.Add(
            new()
            {
                ManagerId = manager.Id,
                SkillType = skill,
                Type = type,
                Level = level,
                IsWon = isWon,
            }
        );
    }

    /// <summary>
    /// Creates the card that a manager gets for a win on the ladder. It isn't random, because pages show it in advance.
    /// Cards with consecutive numbers are for different skills.
    /// </summary>
    public static CoachCard CreateForLadderWin(Manager manager, int number)
    {
        var (skill, type) = kinds[(manager.Id + 3 * number) % kinds.Length];
        return new()
        {
            ManagerId = manager.Id,
            SkillType = skill,
            Type = type,
            Level = 1,
        };
    }
}

sealed class CoachCard : Entity
{
    public int ManagerId;

    /// <summary>
    /// <see cref="SkillType"/> is the skill that the card trains, <see cref="Type"/> the kind of player who can use it.
    /// </summary>
    public string SkillType = "";
    public string Type = "";

    /// <summary>From 1 to 5.</summary>
    public int Level;

    /// <summary>Whether the card comes from a victory kit.</summary>
    public bool IsWon;

    string Title => CoachCards.NameOf(Level).Replace('_', ' ');

    public KitCoachCard CreateKitCard() =>
        new()
        {
            Id = Id,
            SkillKey = SkillType,
            PlayerKind = Type,
            Level = Level,
            CoachPoints = CoachCards.PointsOf(Level),
            LevelName = Title,
            Title = Title,
        };

    public CoachCardDetails CreateDetails() =>
        new()
        {
            Id = Id,
            SkillKey = SkillType,
            PlayerKind = Type,
            Level = Level,
            CoachPoints = CoachCards.PointsOf(Level),
            LevelName = Title,
            Title = Title,
            IsFromVictoryKit = IsWon,
        };
}

sealed partial class World
{
    public Table<CoachCard> CoachCardTable => field ??= Table<CoachCard>();
    public Index<int, CoachCard> CoachCardsOf => field ??= CoachCardTable.IndexBy(card => card.ManagerId);
    public CoachCards CoachCards => field ??= Component<CoachCards>();
}
