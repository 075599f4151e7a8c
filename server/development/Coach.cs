namespace Vantrel.Server;

/// <summary>
/// The personal coach. Each coach card improves one skill of one player. The higher the skill, the more coach points
/// its next level takes, and the more each point costs.
/// </summary>
sealed class Coach(World world)
{
    const int PointsPerLevel = 200;
    const float Price = 60;

    /// <summary>
    /// What a level adds to the number of coach points that it takes, and to the price of each point. Both are
    /// multiplied by the square of the level.
    /// </summary>
    const int ExtraPoints = 5;
    const int ExtraPrice = 15;

    static int PointsToNextLevel(int level) => PointsPerLevel + ExtraPoints * level * level;

    /// <summary>Converts a skill's progress towards its next level from skill points to coach points.</summary>
    /// <param name="pointsOfLevel">The number of coach points that the whole level takes.</param>
    static int ToCoachPoints(int skillPoints, int pointsOfLevel) =>
        skillPoints % SkillPoints.PerLevel * pointsOfLevel / SkillPoints.PerLevel;

    /// <summary>The opposite of <see cref="ToCoachPoints"/>. Rounded up, so that no coach point is lost.</summary>
    static int ToSkillPoints(int coachPoints, int pointsOfLevel) =>
        (int)Math.Ceiling(coachPoints * SkillPoints.PerLevel / (double)pointsOfLevel);

    /// <summary>
    /// The number of cards that each skill of a player can take in a season. Young players can take more. With twice as
    /// many, managers who collected every Glintcoin, and bought cards for all of them, won nearly nine of ten matches.
    /// </summary>
    int MaxCardsFor(Cricketer player) =>
        PlayerCards.AgeInYears(player, world.Now) switch
        {
            < 24 => 5,
            < 29 => 4,
            _ => 3,
        };

    /// <summary>The number of cards that a skill of a player has taken this season.</summary>
    int CardsUsedOn(Cricketer player, string skill) =>
        player.Coached.Season == world.Calendar.Season ? player.Coached.Cards.GetValueOrDefault(skill) : 0;

    /// <summary>The number of cards that a skill of a player can still take this season.</summary>
    public int CardsLeftFor(Cricketer player, string skill) => MaxCardsFor(player) - CardsUsedOn(player, skill);

    /// <summary>The reason why a card can't be spent on a player, or empty if it can.</summary>
    public string WhyNotApply(CoachCard card, Cricketer player)
    {
        if (player.Loan != null)
            return "He is only on loan.";
        if (world.Market.AuctionOf(player) != null)
            return "He is for sale.";
        string otherKind = card.Type switch
        {
            "lhb" when !player.IsLeftHanded => "left-handed batsmen",
            "rhb" when player.IsLeftHanded => "right-handed batsmen",
            "seam" when player.Spins => "seam bowlers",
            "spin" when !player.Spins => "spin bowlers",
            _ => "",
        };
        if (otherKind != "")
            return $"This card is for {otherKind}.";
        if (SkillPoints.LevelOf(PointsFor(card, player)) >= SkillScale.Max)
            return "He can't get any better at that.";
        return CardsLeftFor(player, card.SkillType) > 0 ? "" : Refusals.NoMoreCoachCards;
    }

    /// <summary>Whether the manager has a card that can improve one of their players.</summary>
    public bool HasUsableCard(Manager manager)
    {
        var players = world.PlayersOf(world.Clubs[manager.ClubId]);
        return world
            .CoachCards.CardsOf(manager)
            .Exists(card => players.Exists(player => WhyNotApply(card, player) == ""));
    }

    public DashboardTask? TaskOf(Manager manager)
    {
        if (!Reputations.HasUnlocked(manager, Feature.PersonalCoach))
            return null;
        bool isOnChecklist = world.Checklist.FindSuggestion(manager) is { Page: PageNames.PersonalCoach };
        if (isOnChecklist || !HasUsableCard(manager))
            return null;
        return new()
        {
            Type = TaskKind.CoachCards,
            CanWait = true,
            Title = "Your coach cards can improve a player",
            PageName = PageNames.PersonalCoach,
            FeatureLabel = "PersonalCoach",
        };
    }

    /// <summary>The points that a player has in the skill that a card trains.</summary>
    public int PointsFor(CoachCard card, Cricketer player) => SkillOf(card).PointsOf(player);

    static Skill SkillOf(CoachCard card) => Skill.Find(card.SkillType);

    public List<SkillProgress> SkillsOf(Cricketer player) => [.. Skill.All.Select(skill => CreateCard(player, skill))];

    SkillProgress CreateCard(Cricketer player, Skill skill)
    {
        int skillPoints = skill.PointsOf(player);
        int level = SkillPoints.LevelOf(skillPoints);
        int pointsRequired = PointsToNextLevel(level);
        int coachPoints = ToCoachPoints(skillPoints, pointsRequired);
        int maxCards = MaxCardsFor(player);
        // before his last birthday, the player may have taken more cards than he can take now
        int cardsUsed = Math.Min(maxCards, CardsUsedOn(player, skill.CardKey));
        bool isAtTop = level >= SkillScale.Max;
        return new()
        {
            SkillKey = skill.CardKey,
            DisplaySkillName = skill.Name,
            CanTakeCards = !isAtTop && cardsUsed < maxCards,
            // the bar is full at the highest level
            PointsGained = isAtTop ? pointsRequired : coachPoints,
            PointsRequired = pointsRequired,
            CoachPoints = coachPoints,
            CurrentLevelName = Player.GetLevelName(level),
            NextLevelName = Player.GetLevelName(Math.Min(SkillScale.Max, level + 1)),
            Levels = LevelsFrom(level),
            CardsUsed = cardsUsed,
            MaxCards = maxCards,
        };
    }

    /// <summary>The given level and all higher ones, with the coach points that it takes to reach them.</summary>
    static List<CoachingLevel> LevelsFrom(int firstLevel)
    {
        var levels = new List<CoachingLevel>();
        int requiredPoints = 0;
        for (int level = firstLevel; level <= SkillScale.Max; level++)
        {
            levels.Add(
                new()
                {
                    LevelName = Player.GetLevelName(level),
                    RequiredCoachPoints = requiredPoints,
                    PricePerPoint = Price + ExtraPrice * level * level,
                }
            );
            requiredPoints += PointsToNextLevel(level);
        }
        return levels;
    }

    /// <summary>Spends cards on a player, one after another.</summary>
    public void UseCards(Manager manager, Cricketer player, List<int> ids)
    {
        var club = world.Clubs[manager.ClubId];
        var cards = FindCards(manager, ids);
        foreach (var card in cards)
            Refusal.ThrowIf(WhyNotApply(card, player));
        var cardsBySkill = cards.OrderBy(card => ids.IndexOf(card.Id)).GroupBy(card => card.SkillType).ToList();
        if (cardsBySkill.Exists(group => group.Count() > CardsLeftFor(player, group.Key)))
            throw new Refusal(Refusals.NoMoreCoachCards);
        long cost = cardsBySkill.Sum(group => CostOf(group, player));
        if (!CoachingCalculator.CanPay(club.Money, cost))
            throw new Refusal(Refusals.CoachCostsTooMuch);

        long priceBefore = world.MarketPrices.PriceOf(player);
        ImproveSkills(player, cardsBySkill);
        world.MarketPrices.RecordImprovement(player, priceBefore);
        CountUsedCards(player, cardsBySkill);
        foreach (var card in cards)
            world.CoachCardTable.Remove(card);
        string description = $"{Quantity.Of(cards.Count, "coach card")} for {player.Name}";
        world.Bank.Pay(club, -cost, MoneyKind.CoachCards, description);
    }

    /// <exception cref="Refusal">The manager doesn't have all of these cards.</exception>
    List<CoachCard> FindCards(Manager manager, List<int> ids)
    {
        var cards = world.CoachCards.CardsOf(manager).FindAll(card => ids.Contains(card.Id));
        bool hasAll = cards.Count > 0 && cards.Count == ids.Count;
        return hasAll ? cards : throw new Refusal("You don't have these cards any more.");
    }

    void ImproveSkills(Cricketer player, List<IGrouping<string, CoachCard>> cardsBySkill) =>
        world.SquadLog.ApplyAndLog(player, () =>
        {
            foreach (var group in cardsBySkill)
                AddCoachPoints(player, Skill.Find(group.Key), group.Sum(card => CoachCards.PointsOf(card.Level)));
        });

    /// <summary>Counts the cards towards the limit for each of the player's skills in this season.</summary>
    void CountUsedCards(Cricketer player, List<IGrouping<string, CoachCard>> cardsBySkill)
    {
        world.Cricketers.Edit(player);
        if (player.Coached.Season != world.Calendar.Season)
            player.Coached = new() { Season = world.Calendar.Season };
        foreach (var group in cardsBySkill)
            player.Coached.Cards[group.Key] = CardsUsedOn(player, group.Key) + group.Count();
    }

    /// <param name="cards">Cards for the same skill.</param>
    long CostOf(IGrouping<string, CoachCard> cards, Cricketer player) =>
        CoachingCalculator.CalculateCost(
            CreateCard(player, Skill.Find(cards.Key)),
            cards.Select(card => CoachCards.PointsOf(card.Level))
        );

    /// <summary>
    /// Adds coach points to a skill, level by level: the higher the level, the more coach points it takes.
    /// </summary>
    void AddCoachPoints(Cricketer player, Skill skill, int coachPoints)
    {
        int skillPoints = skill.PointsOf(player);
        while (coachPoints > 0 && skillPoints < SkillPoints.Max)
        {
            int level = SkillPoints.LevelOf(skillPoints);
            int coachPointsOfLevel = PointsToNextLevel(level);
            int coachPointsInLevel = ToCoachPoints(skillPoints, coachPointsOfLevel);
            int added = Math.Min(coachPoints, coachPointsOfLevel - coachPointsInLevel);
            skillPoints = level * SkillPoints.PerLevel + ToSkillPoints(coachPointsInLevel + added, coachPointsOfLevel);
            coachPoints -= added;
        }
        skill.SetPoints(world.Cricketers.Edit(player), Math.Min(skillPoints, SkillPoints.Max));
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
