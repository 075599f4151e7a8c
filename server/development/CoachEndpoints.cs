namespace Vantrel.Server;

/// <summary>Endpoints for the personal coach, on whose page managers spend their coach cards.</summary>
sealed class CoachEndpoints : Endpoints
{
    public CoachEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPersonalCoachPlayer).To(OpenPage);
        Map(ApiHelper.GetPersonalCoachPlayers).To(ShowPlayers);
        Map(ApiHelper.GetCoachCards).To(ShowCards);
        Map(ApiHelper.GetPlayersForCoachCard).To(ShowPlayersForCard);
        Map(ApiHelper.UseCoachCards).To(UseCards);
    }

    List<Cricketer> SquadOf(Manager manager) => World.PlayersOf(ClubOf(manager));

    /// <summary>
    /// The cards that a player can use this season. If the manager has too many for one of his skills, these are the
    /// best of them.
    /// </summary>
    List<CoachCard> CardsFor(Manager manager, Cricketer player)
    {
        var usableCards = World.CoachCards.CardsOf(manager).Where(card => World.Coach.WhyNotApply(card, player) == "");
        return
        [
            .. usableCards
                .GroupBy(card => card.SkillType)
                .SelectMany(cards =>
                    cards.OrderByDescending(card => card.Level).Take(World.Coach.CardsLeftFor(player, cards.Key))
                ),
        ];
    }

    /// <summary>
    /// Estimates how much the club gains if the manager's cards are spent on a player. Cards for his best skills count
    /// more, because those are the skills he is picked for.
    /// </summary>
    float BenefitFor(Manager manager, Cricketer player) =>
        CardsFor(manager, player).Sum(card => CoachCards.PointsOf(card.Level) * World.Coach.PointsFor(card, player));

    /// <param name="id">The player's ID, or 0 for the player whom the manager's cards help most.</param>
    PersonalCoachData OpenPage(Manager manager, int id)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.PersonalCoach);
        var squad = SquadOf(manager);
        return CreatePage(manager, squad.Find(player => player.Id == id) ?? FindBestPlayerForCards(manager, squad));
    }

    Cricketer FindBestPlayerForCards(Manager manager, List<Cricketer> squad) =>
        squad.OrderByDescending(player => BenefitFor(manager, player)).ThenByDescending(Ratings.SkillIndex).First();

    PersonalCoachData CreatePage(Manager manager, Cricketer player)
    {
        int cardCount = World.CoachCards.CardsOf(manager).Count;
        return new()
        {
            Player = World.CardOf(player),
            Skills = World.Coach.SkillsOf(player),
            CoachCards = ListCards(manager, player),
            CardCount = cardCount,
            InventorySize = cardCount,
            MaxInventorySize = CoachCards.MaxCards,
        };
    }

    /// <summary>
    /// Lists the manager's cards. Those that the player can use come first, and among them those for his best skills.
    /// </summary>
    List<CoachCardDetails> ListCards(Manager manager, Cricketer player) =>
        [
            .. World
                .CoachCards.CardsOf(manager)
                .OrderByDescending(card => World.Coach.PointsFor(card, player))
                .ThenByDescending(card => card.Level)
                .Select(card => CreateCard(card, player))
                .OrderByDescending(card => card.CanBeUsed),
        ];

    /// <param name="player">The player on whom the card might be spent, or null if none is chosen.</param>
    CoachCardDetails CreateCard(CoachCard card, Cricketer? player)
    {
        var details = card.CreateDetails();
        details.WhyNotUse = player == null ? "" : World.Coach.WhyNotApply(card, player);
        details.CanBeUsed = details.WhyNotUse == "";
        return details;
    }

    PersonalCoachPlayerList ShowPlayers(Manager manager)
    {
        var squad = SquadOf(manager);
        return new()
        {
            Players = squad.ConvertAll(World.CardOf),
            CardCounts = squad.ConvertAll(player => new PlayerCardCount
            {
                PlayerId = player.Id,
                CardCount = CardsFor(manager, player).Count,
            }),
        };
    }

    CoachCardsData ShowCards(Manager manager)
    {
        var cards = World.CoachCards.CardsOf(manager);
        return new()
        {
            Cards =
            [
                .. cards
                    .OrderByDescending(card => card.Level)
                    .ThenBy(card => card.SkillType)
                    .ThenBy(card => card.Type)
                    .Select(card => CreateCard(card, player: null)),
            ],
            InventorySize = cards.Count,
            MaxInventorySize = CoachCards.MaxCards,
        };
    }

    /// <summary>Lists the players on whom a card can be spent. Empty if the manager doesn't have it any more.</summary>
    PersonalCoachPlayerList ShowPlayersForCard(Manager manager, int cardId)
    {
        var card = World.CoachCardTable.Find(cardId);
        if (card == null || card.ManagerId != manager.Id)
            return new();
        var players = SquadOf(manager).FindAll(player => World.Coach.WhyNotApply(card, player) == "");
        return new()
        {
            EligiblePlayers =
            [
                .. players
                    .Select(CreatePlayerCard)
                    .OrderByDescending(player => player.CoachCardCount)
                    .ThenByDescending(player => player.SkillIndex),
            ],
        };

        Player CreatePlayerCard(Cricketer player)
        {
            var playerCard = World.CardOf(player);
            playerCard.CoachCardCount = CardsFor(manager, player).Count;
            return playerCard;
        }
    }

    CoachingResult UseCards(Manager manager, int playerId, List<int> cards)
    {
        var player = FindOwnPlayer(manager, playerId);
        World.Coach.UseCards(manager, player, cards);
        World.Popups.MarkDiscovered(manager, PopupKind.PersonalCoach);
        return new() { Player = World.CardOf(player), CoachCards = ListCards(manager, player) };
    }
}
