namespace Vantrel.Server;

/// <summary>
/// Special offers: packs that a manager can buy for one day after reaching a goal, such as a level. Each pack is
/// offered once.
/// </summary>
sealed class SpecialOffers(World world)
{
    /// <param name="StartsWhenSeen">Whether the pack's single day on sale only begins when the manager looks at the
    /// shop.</param>
    sealed record Pack(
        string Name,
        string Price,
        int Glintcoins,
        int PowerUps,
        Func<Manager, World, bool> IsDue,
        bool StartsWhenSeen = false
    );

    const int Duration = WorldClock.Day;

    /// <summary>
    /// The manager level at which special offers begin, so that new managers can get to know the game first.
    /// </summary>
    public const int MinLevel = 3;

    static readonly Pack[] packs =
    [
        new("mini_booster_pack", "₹ 49", 5, 1, (manager, _) => Reputations.LevelOf(manager) >= 4),
        new("booster_pack", "₹ 149", 18, 5, (manager, _) => manager.FiveOvers.Wins >= 10),
        new("1", "₹ 99", 12, 3, HasWon, StartsWhenSeen: true),
    ];

    /// <summary>
    /// Whether the manager's club has won a match. Matches that are still being played don't count yet.
    /// </summary>
    static bool HasWon(Manager manager, World world) =>
        world
            .MatchesOf(manager.ClubId)
            .Exists(match => match.Status == MatchStatus.Ended && match.WinnerId == manager.ClubId);

    /// <summary>Takes over the offers that a manager had on another server, so that they aren't made again.</summary>
    public void Import(Manager manager, List<SpecialOffer> brought)
    {
        foreach (var offer in OffersOf(manager))
            world.SpecialOfferTable.Remove(offer);
        var known = brought.Where(offer => Array.Exists(packs, pack => pack.Name == offer.Name));
        foreach (var offer in known.DistinctBy(offer => offer.Name))
            world.SpecialOfferTable.Add(
                new()
                {
                    ManagerId = manager.Id,
                    Name = offer.Name,
                    EndsAt = Math.Clamp(offer.EndsAt, 0, world.Clock.Unix + Duration),
                    IsBought = offer.IsBought,
                }
            );
    }

    static string ProductOf(SpecialOffer offer) => PracticePackages.StorePrefix + "offers." + offer.Name;

    static Pack PackOf(SpecialOffer offer) => Array.Find(packs, pack => pack.Name == offer.Name)!;

    /// <summary>
    /// Returns the offers that the manager can buy now, after adding those that they have earned since the last call.
    /// </summary>
    public List<TimedOffer> OfferTo(Manager manager)
    {
        if (!world.Options.SellsForPracticeMoney || Reputations.LevelOf(manager) < MinLevel)
            return [];
        AddEarnedOffers(manager);
        return [.. OffersOf(manager).Where(IsOpen).OrderBy(offer => PackOf(offer).Glintcoins).Select(CreateCard)];
    }

    void AddEarnedOffers(Manager manager)
    {
        foreach (var pack in packs)
        {
            bool wasOffered = OffersOf(manager).Exists(offer => offer.Name == pack.Name);
            if (wasOffered || !pack.IsDue(manager, world))
                continue;
            world.SpecialOfferTable.Add(
                new()
                {
                    ManagerId = manager.Id,
                    Name = pack.Name,
                    EndsAt = pack.StartsWhenSeen ? SpecialOffer.NotBegun : world.Clock.Unix + Duration,
                }
            );
        }
    }

    List<SpecialOffer> OffersOf(Manager manager) => world.SpecialOffersOf[manager.Id];

    bool IsOpen(SpecialOffer offer) => !offer.IsBought && (!offer.HasBegun || offer.EndsAt > world.Clock.Unix);

    TimedOffer CreateCard(SpecialOffer offer)
    {
        var pack = PackOf(offer);
        return new()
        {
            OfferId = offer.Id,
            ProductId = ProductOf(offer),
            Price = pack.Price,
            Glintcoins = pack.Glintcoins,
            PowerUps = pack.PowerUps,
            TimeLeft = offer.HasBegun ? (int)(offer.EndsAt - world.Clock.Unix) : TimedOffer.NotBegun,
            Duration = Duration,
        };
    }

    /// <summary>
    /// Starts the countdown of offers that only begin when they are seen. Called when the manager has seen the shop or
    /// looked at an offer.
    /// </summary>
    /// <param name="id">The offer's ID, or 0 for all of the manager's offers.</param>
    public void StartOffers(Manager manager, int id = 0)
    {
        foreach (var offer in OffersOf(manager).Where(offer => id == 0 || offer.Id == id))
            if (!offer.HasBegun)
                world.SpecialOfferTable.Edit(offer).EndsAt = world.Clock.Unix + Duration;
    }

    /// <summary>
    /// Buys a special offer, and returns a message for the manager. Null if the product isn't a special offer.
    /// </summary>
    public string? Buy(Manager manager, string product)
    {
        if (OffersOf(manager).Find(offer => ProductOf(offer) == product) is not { } offer)
            return null;
        if (!IsOpen(offer))
            throw new Refusal("This offer has ended.");
        world.SpecialOfferTable.Edit(offer).IsBought = true;
        var pack = PackOf(offer);
        world.Bank.PayGlintcoins(manager, pack.Glintcoins, "A special offer");
        manager.BoughtGlintcoins += pack.Glintcoins;
        for (int i = 0; i < pack.PowerUps; i++)
            world.PowerUps.Give(manager);
        return $"{Format.Number(pack.Glintcoins)} Glintcoins and {Quantity.Of(pack.PowerUps, "power-up")} are yours!";
    }
}

/// <summary>A pack that is or was offered to a manager.</summary>
sealed class SpecialOffer : Entity
{
    public int ManagerId;
    public string Name = "";

    /// <summary>The real Unix time at which the offer ends, or <see cref="NotBegun"/>.</summary>
    public long EndsAt;
    public bool IsBought;

    /// <summary>The end of an offer whose day only begins when the manager sees it.</summary>
    public const long NotBegun = 0;

    public bool HasBegun => EndsAt != NotBegun;
}

sealed partial class World
{
    public Table<SpecialOffer> SpecialOfferTable => field ??= Table<SpecialOffer>();
    public Index<int, SpecialOffer> SpecialOffersOf => field ??= SpecialOfferTable.IndexBy(offer => offer.ManagerId);
    public SpecialOffers SpecialOffers => field ??= Component<SpecialOffers>();
}
