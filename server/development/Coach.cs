namespace Vantrel.Server;

/// <summary>
/// The personal coach. Each coach card improves one skill of one player. The higher the skill, the more coach points
/// its next level takes, and the more each point costs.
/// </summary>
sealed class Coach(World world)
{
    const int PointsPerLevel = 120;
    const float Price = 60;

    /// <summary>
    /// What a level adds to the number of coach points that it takes, and to the price of each point. Both are
    /// multiplied by the square of the level.
    /// </summary>
    const int MoreByLevel = 3;
    const int DearerByLevel = 15;

    static int PointsToNextLevel(int level) => PointsPerLevel + MoreByLevel * level * level;

    /// <summary>Converts a skill's progress towards its next level to coach points.</summary>
    /// <param name="size">The number of coach points that the whole level takes.</param>
    static int DoneOf(int points, int size) => points % SkillPoints.PerLevel * size / SkillPoints.PerLevel;

    /// <summary>
    /// The number of cards that each skill of a player can take in a season. Young players can take more.
    /// </summary>
    int LimitOf(Cricketer player) =>
        PlayerCards.AgeInYears(player, world.Now) switch
        {
            < 24 => 10,
            < 29 => 8,
            _ => 5,
        };

    int UsedOn(Cricketer player, string skill) =>
        player.Coached.Season == world.Calendar.Season ? player.Coached.Cards.GetValueOrDefault(skill) : 0;

    /// <summary>The reason why a card can't be spent on a player, or empty if it can.</summary>
    public string WhyNotApply(CoachCard card, Cricketer player)
    {
        string kind = card.Type switch
        {
            "lhb" when !player.IsLeftHanded => "left-handed batsmen",
            "rhb" when player.IsLeftHanded => "right-handed batsmen",
            "seam" when player.Spins => "seam bowlers",
            "spin" when !player.Spins => "spin bowlers",
            _ => "",
        };
        return player.Loan != null ? "He is only on loan."
            : world.Market.Of(player) != null ? "He is for sale."
            : kind != "" ? $"This card is for {kind}."
            : SkillPoints.LevelOf(SkillOf(card).Of(player)) >= SkillScale.Max ? "He can't get any better at that."
            : UsedOn(player, card.SkillType) >= LimitOf(player) ? Refusals.NoMoreCoachCards
            : "";
    }

    /// <summary>Whether the manager has a card that can improve one of their players.</summary>
    public bool HasUsableCard(Manager manager)
    {
        var players = world.PlayersOf(world.Clubs[manager.ClubId]);
        return world.CoachCards.Of(manager).Exists(card => players.Exists(player => WhyNotApply(card, player) == ""));
    }

    public DashboardTask? TaskOf(Manager manager) =>
        !Reputations.HasUnlocked(manager, Feature.PersonalCoach)
        || world.Checklist.Next(manager) is { Page: PageNames.PersonalCoach }
        || !HasUsableCard(manager)
            ? null
            : new()
            {
                Type = TaskKind.CoachCards,
                CanWait = true,
                Title = "Your coach cards can improve a player",
                PageName = PageNames.PersonalCoach,
                FeatureLabel = "PersonalCoach",
            };

    /// <summary>The points that a player has in the skill that a card trains.</summary>
    public int PointsFor(CoachCard card, Cricketer player) => SkillOf(card).Of(player);

    static Skill SkillOf(CoachCard card) => Skill.Find(card.SkillType);

    public List<SkillProgress> SkillsOf(Cricketer player) => [.. Skill.All.Select(skill => Show(player, skill))];

    SkillProgress Show(Cricketer player, Skill skill)
    {
        int points = skill.Of(player);
        int level = SkillPoints.LevelOf(points);
        int size = PointsToNextLevel(level);
        int done = DoneOf(points, size);
        var ahead = new List<CoachingLevel>();
        for (int next = level, from = 0; next <= SkillScale.Max; from += PointsToNextLevel(next), next++)
            ahead.Add(
                new()
                {
                    LevelName = Player.GetLevelName(next),
                    RequiredCoachPoints = from,
                    PricePerPoint = Price + DearerByLevel * next * next,
                }
            );
        return new()
        {
            SkillKey = skill.CardKey,
            DisplaySkillName = skill.Name,
            CanTakeCards = level < SkillScale.Max && UsedOn(player, skill.CardKey) < LimitOf(player),
            PointsGained = level >= SkillScale.Max ? size : done,
            PointsRequired = size,
            CoachPoints = done,
            CurrentLevelName = Player.GetLevelName(level),
            NextLevelName = Player.GetLevelName(Math.Min(SkillScale.Max, level + 1)),
            Levels = ahead,
            CardsUsed = UsedOn(player, skill.CardKey),
            MaxCards = LimitOf(player),
        };
    }

    /// <summary>Spends cards on a player, one after another.</summary>
    public void Apply(Manager manager, Cricketer player, List<int> ids)
    {
        var club = world.Clubs[manager.ClubId];
        var cards = world.CoachCards.Of(manager).FindAll(card => ids.Contains(card.Id));
        if (cards.Count == 0 || cards.Count != ids.Count)
            throw new Refusal("You don't have these cards any more.");
        if (cards.Select(card => WhyNotApply(card, player)).FirstOrDefault(why => why != "") is { } problem)
            throw new Refusal(problem);
        var spent = cards.OrderBy(card => ids.IndexOf(card.Id)).GroupBy(card => card.SkillType).ToList();
        if (spent.Any(group => UsedOn(player, group.Key) + group.Count() > LimitOf(player)))
            throw new Refusal(Refusals.NoMoreCoachCards);

        long cost = spent.Sum(group =>
            CoachingCalculator.Cost(
                Show(player, SkillOf(group.First())),
                group.Select(card => CoachCards.PointsOf(card.Level))
            )
        );
        if (!CoachingCalculator.CanPay(club.Money, cost))
            throw new Refusal(Refusals.CoachCostsTooMuch);
        world.SquadLog.ApplyAndLog(player, () =>
        {
            foreach (var group in spent)
                AddCoachPoints(player, SkillOf(group.First()), group.Sum(card => CoachCards.PointsOf(card.Level)));
        });
        if (player.Coached.Season != world.Calendar.Season)
            player.Coached = new() { Season = world.Calendar.Season };
        foreach (var group in spent)
            player.Coached.Cards[group.Key] = UsedOn(player, group.Key) + group.Count();
        foreach (var card in cards)
            world.CoachCardTable.Remove(card);
        world.Bank.Pay(
            club,
            -cost,
            MoneyKind.CoachCards,
            $"{Quantity.Of(cards.Count, "coach card")} for {player.Name}"
        );
    }

    /// <summary>Adds coach points to a skill. The higher its level, the less each point adds.</summary>
    void AddCoachPoints(Cricketer player, Skill skill, int coachPoints)
    {
        int points = skill.Of(player);
        while (coachPoints > 0 && points < SkillPoints.Max)
        {
            int level = SkillPoints.LevelOf(points);
            int size = PointsToNextLevel(level);
            int done = DoneOf(points, size);
            int given = Math.Min(coachPoints, size - done);
            points =
                level * SkillPoints.PerLevel + (int)Math.Ceiling((done + given) * SkillPoints.PerLevel / (double)size);
            coachPoints -= given;
        }
        skill.Set(world.Cricketers.Edit(player), Math.Min(points, SkillPoints.Max));
    }
}

/// <summary>How many coach cards a player has been given in a season, by skill.</summary>
sealed class CoachedSkills
{
    public int Season;
    public Dictionary<string, int> Cards = [];
}

sealed partial class World
{
    public Coach Coach => field ??= Component<Coach>();
}
