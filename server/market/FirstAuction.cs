namespace Vantrel.Server;

/// <summary>
/// Teaches new managers how the market works. Each of them is offered four players from the club's home region whom
/// nobody else can buy. The one whom the manager buys joins the club at once.
/// </summary>
sealed class FirstAuction(World world)
{
    const int LastLevel = 5;

    /// <summary>Except for stars, players cost at most this fraction of the club's money: one in five.</summary>
    const int MoneyDivisor = 5;

    /// <summary>
    /// Players worth more than this are offered at their full value, all others at a price that a new club can afford.
    /// </summary>
    const int StarValue = 2_000_000;

    // the first player is too expensive for a new manager, who can save up for him. The second is the one that the
    // assistant recommends
    static readonly (Role Role, float Stars, int Years)[] players =
    [
        (Role.Batsman, 9.6f, 27),
        (Role.AllRounder, 3.6f, 23),
        (Role.Bowler, 2.4f, 25),
        (Role.Keeper, 2.2f, 29),
    ];

    /// <summary>
    /// Returns the players who are on sale only for this manager. Empty if the manager already knows the market, or
    /// can't buy anybody.
    /// </summary>
    public List<PlayerAuction> AuctionsFor(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (manager.Trade.HasBought || Reputations.LevelOf(manager) > LastLevel)
            return [];
        if (club.Money < MoneyDivisor * ClubRules.MinAskingPrice || world.SquadSizes.IsFull(club))
            return [];
        var offer = FindOffer(manager) ?? CreateOffer(manager, club);
        return offer.PlayerIds.ConvertAll(id => CreateCard(id, manager));
    }

    FirstOffer? FindOffer(Manager manager) => world.FirstOffersOf[manager.Id].FirstOrDefault();

    FirstOffer CreateOffer(Manager manager, Club club) =>
        world.FirstOffers.Add(
            new()
            {
                ManagerId = manager.Id,
                PlayerIds = [.. players.Select(player => Create(player.Role, player.Stars, player.Years, club).Id)],
                Money = club.Money,
            }
        );

    Cricketer Create(Role role, float stars, int years, Club home)
    {
        var player = world.Squads.CreateFreeAgent(role, stars, years);
        player.CountryId = home.CountryId;
        player.RegionId = home.RegionId;
        player.Region = home.Region;
        player.Name = world.Squads.NameFor(player, PlayerNames.CreateRandom(home.CountryId, home.Region, world.Dice));
        return player;
    }

    /// <summary>
    /// Returns the price of a player. A star costs his full value. Any other player costs at most a fraction of the
    /// club's money, so that the manager can afford him. The money is what the club has now or had when the manager
    /// first saw the offer, whichever is less.
    /// </summary>
    long PriceOf(int playerId, Manager manager)
    {
        long worth = Ratings.Worth(world.Cricketers[playerId], world.Now);
        if (worth > StarValue)
            return MarketPrices.RoundDown(worth);
        long money = Math.Max(0, world.Clubs[manager.ClubId].Money);
        var offer = FindOffer(manager);
        if (offer?.Money > 0)
            money = Math.Min(money, offer.Money);
        long price = Math.Min(worth, money / MoneyDivisor);
        return MarketPrices.RoundDown(Math.Max(ClubRules.MinAskingPrice, price));
    }

    public PlayerAuction CreateCard(int playerId, Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        long price = PriceOf(playerId, manager);
        return new()
        {
            IsLocked = price > club.Money,
            WhyNotBid = $"A star like him costs {Format.Money(price)}. We'll get there!",
            Id = playerId,
            Status = AuctionCards.OnAuction,
            Player = world.CardOf(world.Cricketers[playerId]),
            AskingPrice = price,
            MinAllowedBidAmount = price,
            CanBid = true,
            HasDeadline = false,
            SellerTeam = new() { Name = "No club yet" },
        };
    }

    /// <summary>Whether a player is on sale only for this manager.</summary>
    public bool IsOffered(int playerId, Manager manager) =>
        world.FirstOffersOf[manager.Id].Exists(offer => offer.PlayerIds.Contains(playerId));

    /// <param name="amount">The price that the manager has seen. The purchase is refused if the price has risen
    /// since.</param>
    public void Buy(Manager manager, int playerId, long amount)
    {
        EnsureCanBuy(manager, playerId, amount);
        var club = world.Clubs[manager.ClubId];
        var player = world.Cricketers[playerId];
        long price = PriceOf(playerId, manager);
        world.Bank.Pay(club, -price, MoneyKind.Auction, $"{player.Name} bought");
        // the player has no club yet, so nobody sells him
        world.TransferHistory.RecordSale(player, from: 0, club.Id, price);
        world.Squads.Transfer(player, from: null, club);
        world.MarketPrices.RecordPurchase(player, price);
        world.Managers.Edit(manager).Trade.HasBought = true;
        RemoveOffer(manager, playerId);
        world.Actions.Record(manager, Actions.Bid);
        world.Popups.Add(manager, PopupKind.AuctionWon, playerId);
    }

    void EnsureCanBuy(Manager manager, int playerId, long amount)
    {
        if (!IsOffered(playerId, manager))
            throw new Refusal("He isn't for sale any more.");
        var club = world.Clubs[manager.ClubId];
        world.SquadSizes.EnsureNotFull(club);
        long price = PriceOf(playerId, manager);
        world.Bank.EnsureCanPay(club, price);
        if (amount < price)
            throw new Refusal("He costs more now. Check the new price!");
    }

    /// <summary>Removes the offer, and the players in it whom the manager hasn't bought.</summary>
    void RemoveOffer(Manager manager, int boughtPlayerId)
    {
        foreach (var offer in world.FirstOffersOf[manager.Id])
        {
            foreach (int playerId in offer.PlayerIds.Where(id => id != boughtPlayerId))
                world.Cricketers.Remove(world.Cricketers[playerId]);
            world.FirstOffers.Remove(offer);
        }
    }
}

/// <summary>The players whom a new manager is offered.</summary>
sealed class FirstOffer : Entity
{
    public int ManagerId;
    public List<int> PlayerIds = [];

    /// <summary>The club's money when the manager first saw the players.</summary>
    public long Money;
}

sealed partial class World
{
    public Table<FirstOffer> FirstOffers => field ??= Table<FirstOffer>();
    public Index<int, FirstOffer> FirstOffersOf => field ??= FirstOffers.IndexBy(offer => offer.ManagerId);
    public FirstAuction FirstAuction => field ??= Component<FirstAuction>();
}
