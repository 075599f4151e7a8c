namespace Vantrel.Server;

/// <summary>Packs that a manager can buy for a day, each once in his life: when he has done something that deserves it.</summary>
sealed class SpecialOffers(World world)
{
    /// <param name="StartsWhenSeen">Its day begins when he looks at the shop.</param>
    sealed record Pack(string Name, string Price, int Glintcoins, int PowerUps, Func<Manager, World, bool> IsDue, bool StartsWhenSeen = false);

    const int Lasts = WorldClock.Day;

    /// <summary>The manager level from which on there is anything for sale here: newcomers shall play first.</summary>
    public const int Level = 3;

    static readonly Pack[] packs =
    [
        new("mini_booster_pack", "₹ 49", 5, 1, (manager, _) => Reputations.LevelOf(manager) >= 4),
        new("booster_pack", "₹ 149", 18, 5, (manager, _) => manager.FiveOvers.Wins >= 10),
        new("1", "₹ 99", 12, 3, HasWon, StartsWhenSeen: true),
    ];

    /// <summary>A match that is still on tells nothing yet.</summary>
    static bool HasWon(Manager manager, World world) =>
        world.MatchesOf(manager.ClubId).Exists(match => match.Status == MatchStatus.Ended && match.WinnerId == manager.ClubId);

    /// <summary>What has been offered to a manager on another server isn't offered once more.</summary>
    public void TakeOver(Manager manager, List<SpecialOffer> brought)
    {
        foreach (var offer in Of(manager)) world.SpecialOfferTable.Remove(offer);
        foreach (var offer in brought.Where(offer => Array.Exists(packs, pack => pack.Name == offer.Name)).DistinctBy(offer => offer.Name))
            world.SpecialOfferTable.Add(
                new() { ManagerId = manager.Id, Name = offer.Name, EndsAt = Math.Clamp(offer.EndsAt, 0, world.Clock.Unix + Lasts), IsBought = offer.IsBought });
    }

    static string ProductOf(SpecialOffer offer) => PracticeWares.StorePrefix + "offers." + offer.Name;

    static Pack PackOf(SpecialOffer offer) => Array.Find(packs, pack => pack.Name == offer.Name)!;

    /// <summary>What the manager can buy now. What he has come to deserve since he looked last begins here.</summary>
    public List<ApplicableOffer> For(Manager manager)
    {
        if (!world.Options.SellsForPracticeMoney || Reputations.LevelOf(manager) < Level) return [];
        foreach (var pack in packs.Where(pack => !Of(manager).Exists(offer => offer.Name == pack.Name) && pack.IsDue(manager, world)))
            world.SpecialOfferTable.Add(new() { ManagerId = manager.Id, Name = pack.Name, EndsAt = pack.StartsWhenSeen ? 0 : world.Clock.Unix + Lasts });
        return [.. Of(manager).Where(IsOpen).OrderBy(offer => PackOf(offer).Glintcoins).Select(Write)];
    }

    List<SpecialOffer> Of(Manager manager) => world.SpecialOffersOf[manager.Id];

    bool IsOpen(SpecialOffer offer) => !offer.IsBought && (offer.EndsAt == 0 || offer.EndsAt > world.Clock.Unix);

    ApplicableOffer Write(SpecialOffer offer) => new()
    {
        OfferId = offer.Id, ProductId = ProductOf(offer), Price = PackOf(offer).Price, Quantity = PackOf(offer).Glintcoins, PowerUps = PackOf(offer).PowerUps,
        TimeLeftToBuyOffer = offer.EndsAt == 0 ? ApplicableOffer.NotBegun : (int)(offer.EndsAt - world.Clock.Unix), DummyTimeLeftToBuyOffer = Lasts,
    };

    /// <summary>The manager has seen the shop, or looked at an offer: his day begins.</summary>
    /// <param name="id">0: all that he has.</param>
    public void Begin(Manager manager, int id = 0)
    {
        foreach (var offer in Of(manager).Where(offer => offer.EndsAt == 0 && (id == 0 || offer.Id == id)))
            world.SpecialOfferTable.Change(offer).EndsAt = world.Clock.Unix + Lasts;
    }

    /// <summary>Null when the ware is no special offer.</summary>
    public string? Buy(Manager manager, string product)
    {
        if (Of(manager).Find(offer => ProductOf(offer) == product) is not { } offer) return null;
        if (!IsOpen(offer)) throw new Refusal("This offer is over.");
        world.SpecialOfferTable.Change(offer).IsBought = true;
        var pack = PackOf(offer);
        world.Bank.PayGlintcoins(manager, pack.Glintcoins, "A special offer");
        manager.BoughtGlintcoins += pack.Glintcoins;
        for (int i = 0; i < pack.PowerUps; i++) world.PowerUps.Give(manager);
        return $"{Format.Number(pack.Glintcoins)} Glintcoins and {Quantity.Of(pack.PowerUps, "power-up")} are yours!";
    }
}

/// <summary>A pack that is or was offered to a manager.</summary>
sealed class SpecialOffer : Entity
{
    public int ManagerId;
    public string Name = "";

    /// <summary>In real Unix time; 0: its day hasn't begun.</summary>
    public long EndsAt;
    public bool IsBought;
}

sealed partial class World
{
    public Table<SpecialOffer> SpecialOfferTable => field ??= Table<SpecialOffer>();
    public Index<int, SpecialOffer> SpecialOffersOf => field ??= SpecialOfferTable.By(offer => offer.ManagerId);
    public SpecialOffers SpecialOffers => field ??= Part<SpecialOffers>();
}
