namespace Vantrel.Server;

/// <summary>
/// Auctions run on the world's clock. Whoever has bid most at the end gets the player and pays. Players without a club are always
/// on sale, and computer managers bid for whoever would help their squad, up to what they think that he is worth.
/// </summary>
sealed class Market(World world) : IHappening
{
    public const int MostPlayers = 30, FewestPlayers = 11, SalesOfASeason = 25, CheapestPlayer = 1000;

    /// <summary>So many players without a club are on sale at a time.</summary>
    const int AlwaysOnSale = 60;

    /// <summary>How often computer managers look in, and how near the end a bid makes it later.</summary>
    const int Round = 2 * WorldClock.Hour, LateBid = WorldClock.Hour / 2;

    const int KeptSales = 600;
    const float Interest = .1f;

    /// <summary>In hours of the world, with the percentage of the price that the agent takes.</summary>
    public static readonly (int Hours, int Fee)[] Durations = [(24, 2), (48, 4), (72, 6)];

    internal World World => world;

    readonly Squads squads = new(world);

    public long Due => world.Auctions.Aggregate(world.Calendar.NextMarketRound, (first, auction) => Math.Min(first, auction.EndsAt));

    public void Happen()
    {
        foreach (var auction in world.Auctions.Where(auction => auction.EndsAt <= world.Now).ToList()) Close(auction);
        if (world.Calendar.NextMarketRound > world.Now) return;
        world.Calendars.Change(world.Calendar).NextMarketRound = world.Now + Round;
        foreach (var auction in world.Auctions.ToList()) LetComputersBid(auction);
        for (int free = world.Auctions.Count(auction => auction.SellerId == 0); free < AlwaysOnSale; free++) OfferSomebody();
    }

    public Auction? Of(Cricketer player) => world.Auctions.FirstOrDefault(auction => auction.PlayerId == player.Id);

    /// <summary>What a club has promised to pay.</summary>
    public long PromisedBy(Club club) => world.Auctions.Where(auction => auction.Highest?.ClubId == club.Id).Sum(auction => (long)auction.Highest!.Amount);

    public int SoldBy(Club club) => club.Sales.Season == world.Calendar.Season ? club.Sales.Count : 0;

    void OfferSomebody()
    {
        var dice = world.Dice;
        // most managers play in the lower divisions
        float stars = 1.5f + 11 * dice.Part() * dice.Part();
        var player = squads.CreateFree("BBKAWW"[dice.Between(0, 6)], stars, dice.Between(17, 33));
        int worth = Ratings.Worth(player);
        world.Auctions.Add(new()
        {
            PlayerId = player.Id, AskingPrice = Rounded(worth * (.35f + .5f * dice.Part())), Estimate = (long)(worth * (.6f + .6f * dice.Part())),
            EndsAt = world.Now + dice.Between(2, 48) * WorldClock.Hour,
        });
    }

    static int Rounded(float amount) => Math.Max(CheapestPlayer, (int)(amount / 100) * 100);

    public void Sell(Club club, Cricketer player, int price, int hours)
    {
        if (player.ClubId != club.Id) throw new Refusal("He doesn't play for you any more.");
        if (Of(player) != null) throw new Refusal("He is on sale already.");
        var duration = Array.Find(Durations, duration => duration.Hours == hours);
        if (duration.Hours == 0) throw new Refusal("An auction takes 24, 48 or 72 hours.");
        int worth = Ratings.Worth(player);
        if (price < CheapestPlayer) throw new Refusal($"The lowest price is {AppHelper.FormatNumber(CheapestPlayer)}.");
        if (price > 5L * worth + 10_000) throw new Refusal("Nobody will pay that much for him.");
        if (!CanLose(club)) throw new Refusal($"A squad needs {FewestPlayers} players.");
        if (SoldBy(club) >= SalesOfASeason) throw new Refusal($"You have put up {SalesOfASeason} players this season. That is the limit.");
        world.Auctions.Add(new()
        {
            PlayerId = player.Id, SellerId = club.Id, AskingPrice = price, Fee = duration.Fee, EndsAt = world.Now + hours * WorldClock.Hour,
            Estimate = (long)(worth * (.7f + .5f * world.Dice.Part())),
        });
        world.Clubs.Change(club).Sales = new() { Season = world.Calendar.Season, Count = SoldBy(club) + 1 };
    }

    /// <summary>Whether enough players stay when one goes, and all those on sale with him.</summary>
    bool CanLose(Club club) => club.PlayerIds.Count - world.Auctions.Count(auction => auction.SellerId == club.Id) > FewestPlayers;

    /// <summary>Sends a player away.</summary>
    public void Release(Club club, Cricketer player)
    {
        if (player.ClubId != club.Id) throw new Refusal("He doesn't play for you any more.");
        if (Of(player) != null) throw new Refusal("He is on sale. Wait until his auction has ended!");
        if (!CanLose(club)) throw new Refusal($"A squad needs {FewestPlayers} players.");
        squads.Leave(world.Clubs.Change(club), player);
    }

    /// <summary>Why a club can't bid; empty: it can.</summary>
    public string WhyNot(Club club, Auction auction)
    {
        bool leads = auction.Highest?.ClubId == club.Id;
        long promised = PromisedBy(club) - (leads ? auction.Highest!.Amount : 0);
        int expected = world.Auctions.Count(other => other != auction && other.Highest?.ClubId == club.Id);
        return auction.Highest?.Amount >= auction.NextBid ? "Nobody can bid more."
            : auction.SellerId == club.Id ? "He is your own player."
            : club.PlayerIds.Count + expected >= MostPlayers ? $"Your squad is full: {MostPlayers} players."
            : club.Money - promised < auction.NextBid ? "You do not have enough money!"
            : "";
    }

    /// <param name="amount">Has to be the next one, so that two who bid at once don't pay more than they have read.</param>
    public void Bid(Club club, Auction auction, int amount)
    {
        if (auction.EndsAt <= world.Now) throw new Refusal("This auction is over.");
        if (WhyNot(club, auction) is not "" and var why) throw new Refusal(why);
        if (amount != auction.NextBid) throw new Refusal("Somebody else was faster. Look at the new price!");
        Take(auction, club.Id);
        LetAssistantsBid(auction);
    }

    /// <summary>Lets the assistant bid up to an amount from now on.</summary>
    public void BidUpTo(Club club, Auction auction, StandingOffer offer)
    {
        if (offer.Most < auction.NextBid) throw new Refusal($"The next bid is {AppHelper.FormatNumber(auction.NextBid)} already.");
        if (offer.Most > club.Money) throw new Refusal("You do not have enough money!");
        if (OfferOf(club, auction) is { } earlier) world.StandingOffers.Remove(earlier);
        (offer.ClubId, offer.AuctionId) = (club.Id, auction.Id);
        world.StandingOffers.Add(offer);
        LetAssistantsBid(auction);
    }

    public StandingOffer? OfferOf(Club club, Auction auction) =>
        world.StandingOffers.FirstOrDefault(offer => offer.ClubId == club.Id && offer.AuctionId == auction.Id);

    void Take(Auction auction, int clubId)
    {
        int before = auction.Highest?.ClubId ?? 0;
        int amount = auction.NextBid;
        world.Auctions.Change(auction).Bids.Add(new() { ClubId = clubId, Amount = amount });
        auction.BidCount++;
        // everybody gets the chance to answer
        auction.EndsAt = Math.Max(auction.EndsAt, world.Now + LateBid);
        if (before != 0 && before != clubId)
            world.Notices.Tell(world.Clubs[before], $"Somebody has bid more for {world.Cricketers[auction.PlayerId].Name}.", "NewPlayerProfilePage", auction.PlayerId);
    }

    /// <summary>Each answers the others, until only one is left who wants to pay the next price.</summary>
    void LetAssistantsBid(Auction auction)
    {
        while (world.StandingOffers.Where(offer => Answers(offer, auction)).MaxBy(offer => offer.Most) is { } next) Take(auction, next.ClubId);
    }

    bool Answers(StandingOffer offer, Auction auction) =>
        offer.AuctionId == auction.Id && offer.Most >= auction.NextBid && offer.ClubId != auction.Highest?.ClubId
        && !(offer.OnlyAtTheEnd && auction.EndsAt - world.Now > LateBid + Round)
        && WhyNot(world.Clubs[offer.ClubId], auction) == "";

    void LetComputersBid(Auction auction)
    {
        LetAssistantsBid(auction);
        if (auction.NextBid > auction.Estimate || !world.Dice.Chance(Interest) || world.Cricketers.Find(auction.PlayerId) is not { } player) return;
        var club = world.Dice.Pick(world.Clubs.ToList());
        if (world.IsManaged(club.Id) || club.Id == auction.Highest?.ClubId || club.Money < 3L * auction.NextBid || !squads.IsHelpedBy(club, player)) return;
        Take(auction, club.Id);
        LetAssistantsBid(auction);
    }

    void Close(Auction auction)
    {
        foreach (var offer in world.StandingOffers.Where(offer => offer.AuctionId == auction.Id).ToList()) world.StandingOffers.Remove(offer);
        world.Auctions.Remove(auction);
        // he may have retired meanwhile
        if (world.Cricketers.Find(auction.PlayerId) is not { } player) return;
        var seller = world.Clubs.Find(auction.SellerId);
        var winner = auction.Highest is { } bid ? world.Clubs.Find(bid.ClubId) : null;
        Remember(auction, player, winner);
        if (winner != null) Transfer(player, seller, winner, auction);
        else if (seller == null) world.Cricketers.Remove(player);
        else world.Notices.Tell(seller, $"Nobody has bid for {player.Name}. He stays with us.", "NewPlayerProfilePage", player.Id);
    }

    void Transfer(Cricketer player, Club? seller, Club winner, Auction auction)
    {
        int price = auction.Highest!.Amount;
        if (seller != null)
        {
            world.Bank.Pay(seller, price - price * (long)auction.Fee / 100, Bank.Auction, $"{player.Name} sold to {winner.Name}");
            world.Notices.Tell(seller, $"{player.Name} has gone to {winner.Name} for {AppHelper.FormatMoney(price)}.");
        }
        world.Bank.Pay(winner, -price, Bank.Auction, $"{player.Name} bought");
        squads.Transfer(player, seller, winner, makesRoom: !world.IsManaged(winner.Id));
        if (!world.IsManaged(winner.Id)) return;
        world.Notices.Tell(winner, $"We have won the auction: {player.Name} is ours!", "NewPlayerProfilePage", player.Id);
        world.Popups.Add(world.Managers[winner.ManagerId], Popups.AuctionWon, player.Id);
        world.Deeds.Note(world.Managers[winner.ManagerId], Deeds.AuctionWon);
    }

    void Remember(Auction auction, Cricketer player, Club? winner)
    {
        world.Sales.Add(new()
        {
            PlayerId = player.Id, FromClubId = auction.SellerId, ToClubId = winner?.Id ?? 0, Amount = auction.Highest?.Amount ?? auction.AskingPrice,
            SkillIndex = Ratings.SkillIndex(player), Worth = Ratings.Worth(player), Age = PlayerCards.Age(player, world.Now), At = world.Clock.Unix,
            Levels = [.. new[] { player.BattingSeam, player.BattingSpin, player.BowlingMain, player.BowlingVariation, player.Fielding, player.Keeping }.Select(SkillPoints.LevelOf)],
        });
        if (world.Sales.Count > KeptSales) world.Sales.Remove(world.Sales.First());
    }
}

sealed partial class World
{
    public Market Market => field ??= Part<Market>();
}
