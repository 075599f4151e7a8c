namespace Vantrel.Server;

/// <summary>Handles requests for the personal coach, on whose page managers spend their coach cards.</summary>
sealed class CoachArea : Area
{
    public CoachArea(World world) : base(world)
    {
        On(ApiHelper.PersonalCoachRevampIndexUrl).Answer(Show);
        On(ApiHelper.PersonalCoachPlayersUrl).Answer(ShowPlayers);
        On(ApiHelper.InventoryUrl).Answer(manager => new InventoryData
        {
            Pcc = [.. World.CoachCards.Of(manager).OrderByDescending(card => card.Level).ThenBy(card => card.SkillType).ThenBy(card => card.Type)
                .Select(card => Write(card, null))],
            InventoryLimit = World.CoachCards.Of(manager).Count, MaxInventoryLimit = CoachCards.Limit,
        });
        On(ApiHelper.PersonalCoachEligiblePlayersUrl).Answer((manager, id) => new PersonalCoachPlayerList
        {
            EligiblePlayers = World.CoachCardTable.Find(id) is { } card && card.ManagerId == manager.Id
                ? [.. Squad(manager).Where(player => World.Coach.WhyNot(card, player) == "").Select(player => Count(manager, player))
                    .OrderByDescending(player => player.PccCardsCount).ThenByDescending(player => player.SkillIndex)] : [],
        });
        On(ApiHelper.SendPccUpgradeData).Answer(Upgrade);
    }

    IEnumerable<Cricketer> Squad(Manager manager) => World.PlayersOf(ClubOf(manager));

    int CardsFor(Manager manager, Cricketer player) => World.CoachCards.Of(manager).Count(card => World.Coach.WhyNot(card, player) == "");

    Player Count(Manager manager, Cricketer player)
    {
        var shown = World.CardOf(player);
        shown.PccCardsCount = CardsFor(manager, player);
        return shown;
    }

    /// <summary>
    /// Estimates how much the manager's cards help the club if they are spent on a player. Cards for a skill in which he is already good count more,
    /// as it is the one he plays for.
    /// </summary>
    float UseFor(Manager manager, Cricketer player) =>
        World.CoachCards.Of(manager).Where(card => World.Coach.WhyNot(card, player) == "")
            .Sum(card => CoachCards.PointsOf(card.Level) * World.Coach.PointsFor(card, player));

    /// <param name="id">The player's ID, or 0 for the one whom the manager's cards help most.</param>
    PersonalCoachData Show(Manager manager, int id)
    {
        World.Popups.Find(manager, NewsKind.PersonalCoach);
        var player = Squad(manager).FirstOrDefault(player => player.Id == id)
            ?? Squad(manager).OrderByDescending(player => UseFor(manager, player)).ThenByDescending(Ratings.SkillIndex).First();
        var cards = World.CoachCards.Of(manager);
        return new()
        {
            PlayerData = World.CardOf(player), PlayerSkillData = World.Coach.SkillsOf(player),
            PccCards =
            [
                // usable cards come first, and among them those for the player's best skills
                .. cards.OrderByDescending(card => World.Coach.PointsFor(card, player)).ThenByDescending(card => card.Level)
                    .Select(card => Write(card, player)).OrderByDescending(card => card.CanThisCardBeApplied),
            ],
            CurrentNumberOfCards = cards.Count, InventoryLimit = cards.Count, MaxInventoryLimit = CoachCards.Limit,
        };
    }

    /// <param name="player">The player on whom the card might be spent, or null if none is chosen.</param>
    PersonalCoachCardDetailsData Write(CoachCard card, Cricketer? player)
    {
        var written = card.Describe();
        written.ReasonForNotAbleToApply = player == null ? "" : World.Coach.WhyNot(card, player);
        written.CanThisCardBeApplied = written.ReasonForNotAbleToApply == "";
        return written;
    }

    PersonalCoachPlayerList ShowPlayers(Manager manager) => new()
    {
        Players = [.. Squad(manager).Select(World.CardOf)],
        PlayerEligibleCards = [.. Squad(manager).Select(player => new PlayerEligibleCards { PlayerId = player.Id, NumberOfCards = CardsFor(manager, player) })],
    };

    PersonalCoachTrainedData Upgrade(Manager manager, int playerId, List<int> cards)
    {
        var player = FindOwnPlayer(manager, playerId);
        World.Coach.Apply(manager, player, cards);
        return new() { PlayerData = World.CardOf(player), PccCards = Show(manager, playerId).PccCards };
    }
}
