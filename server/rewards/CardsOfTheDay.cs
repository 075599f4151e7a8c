namespace Vantrel.Server;

/// <summary>Sells coach cards that are better than those in kits. Each manager can buy a few a day.</summary>
sealed class CardsOfTheDay(World world)
{
    const int Cost = 3;
    const int CardsPerDay = 2;
    const int ExpertLevel = 4;

    public DailyOffer OfferTo(Manager manager)
    {
        int level = LevelFor(manager);
        string levelName = CoachCards.NameOf(level).Replace('_', ' ');
        return new()
        {
            Id = world.Clock.Today,
            GlintcoinsRequired = Cost,
            AvailableCount = CardsPerDay - BoughtToday(manager),
            SecondsLeft = world.Clock.SecondsToTomorrow,
            Title = $"{levelName} card: {CoachCards.PointsOf(level)} points",
        };
    }

    /// <param name="id">The ID of the offer that the manager has seen. The purchase is refused if that offer has
    /// ended.</param>
    public void Buy(Manager manager, int id)
    {
        if (id != world.Clock.Today || BoughtToday(manager) >= CardsPerDay)
            throw new Refusal("This offer has ended.");
        world.CoachCards.EnsureNotFull(manager);
        world.Bank.ChargeGlintcoins(manager, Cost, "Card of the day");
        world.Actions.Record(manager, Actions.CardOfTheDay);
        world.CoachCards.Draw(manager, LevelFor(manager));
    }

    int BoughtToday(Manager manager) => world.Actions.Today(manager).CountOf(Actions.CardOfTheDay);

    int LevelFor(Manager manager) => Math.Min(CoachCards.Levels, ExpertLevel + world.Kits.RankOf(manager));
}

sealed partial class World
{
    public CardsOfTheDay CardsOfTheDay => field ??= Component<CardsOfTheDay>();
}
