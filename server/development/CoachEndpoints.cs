namespace Vantrel.Server;

/// <summary>Endpoints for the personal coach, on whose page managers spend their coach cards.</summary>
sealed class CoachEndpoints : Endpoints
{
    public CoachEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPersonalCoachPlayer).To(Show);
        Map(ApiHelper.GetPersonalCoachPlayers).To(ShowPlayers);
        Map(ApiHelper.GetCoachCards)
            .To(manager => new CoachCardsData
            {
                Cards =
                [
                    .. World
                        .CoachCards.Of(manager)
                        .OrderByDescending(card => card.Level)
                        .ThenBy(card => card.SkillType)
                        .ThenBy(card => card.Type)
                        .Select(card => CreateCard(card, null)),
                ],
                InventorySize = World.CoachCards.Of(manager).Count,
                MaxInventorySize = CoachCards.MaxCards,
            });
        Map(ApiHelper.GetPlayersForCoachCard)
            .To(
                (manager, id) =>
                    new PersonalCoachPlayerList
                    {
                        EligiblePlayers =
                            World.CoachCardTable.Find(id) is { } card && card.ManagerId == manager.Id
                                ?
                                [
                                    .. Squad(manager)
                                        .Where(player => World.Coach.WhyNotApply(card, player) == "")
                                        .Select(player => Count(manager, player))
                                        .OrderByDescending(player => player.CoachCardCount)
                                        .ThenByDescending(player => player.SkillIndex),
                                ]
                                : [],
                    }
            );
        Map(ApiHelper.UseCoachCards).To(Upgrade);
    }

    IEnumerable<Cricketer> Squad(Manager manager) => World.PlayersOf(ClubOf(manager));

    int CountCardsFor(Manager manager, Cricketer player) =>
        World.CoachCards.Of(manager).Count(card => World.Coach.WhyNotApply(card, player) == "");

    Player Count(Manager manager, Cricketer player)
    {
        var card = World.CardOf(player);
        card.CoachCardCount = CountCardsFor(manager, player);
        return card;
    }

    /// <summary>
    /// Estimates how much the club gains if the manager's cards are spent on a player. Cards for his best skills count
    /// more, because those are the skills he is picked for.
    /// </summary>
    float BenefitFor(Manager manager, Cricketer player) =>
        World
            .CoachCards.Of(manager)
            .Where(card => World.Coach.WhyNotApply(card, player) == "")
            .Sum(card => CoachCards.PointsOf(card.Level) * World.Coach.PointsFor(card, player));

    /// <param name="id">The player's ID, or 0 for the player whom the manager's cards help most.</param>
    PersonalCoachData Show(Manager manager, int id)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.PersonalCoach);
        var player = Squad(manager).FirstOrDefault(player => player.Id == id)
            ?? Squad(manager)
                .OrderByDescending(player => BenefitFor(manager, player))
                .ThenByDescending(Ratings.SkillIndex)
                .First();
        var cards = World.CoachCards.Of(manager);
        return new()
        {
            Player = World.CardOf(player),
            Skills = World.Coach.SkillsOf(player),
            CoachCards =
            [
                // usable cards come first, and among them those for the player's best skills
                .. cards
                    .OrderByDescending(card => World.Coach.PointsFor(card, player))
                    .ThenByDescending(card => card.Level)
                    .Select(card => CreateCard(card, player))
                    .OrderByDescending(card => card.CanBeUsed),
            ],
            CardCount = cards.Count,
            InventorySize = cards.Count,
            MaxInventorySize = CoachCards.MaxCards,
        };
    }

    /// <param name="player">The player on whom the card might be spent, or null if none is chosen.</param>
    CoachCardDetails CreateCard(CoachCard card, Cricketer? player)
    {
        var details = card.Describe();
        details.WhyNotUse = player == null ? "" : World.Coach.WhyNotApply(card, player);
        details.CanBeUsed = details.WhyNotUse == "";
        return details;
    }

    PersonalCoachPlayerList ShowPlayers(Manager manager) =>
        new()
        {
            Players = [.. Squad(manager).Select(World.CardOf)],
            CardCounts =
            [
                .. Squad(manager)
                    .Select(player => new PlayerCardCount
                    {
                        PlayerId = player.Id,
                        CardCount = CountCardsFor(manager, player),
                    }),
            ],
        };

    CoachingResult Upgrade(Manager manager, int playerId, List<int> cards)
    {
        var player = FindOwnPlayer(manager, playerId);
        World.Coach.Apply(manager, player, cards);
        return new() { Player = World.CardOf(player), CoachCards = Show(manager, playerId).CoachCards };
    }
}
