namespace Vantrel.Server;

/// <summary>
/// Decides what computer managers do on the market. They bid for players who would help their squad, up to an estimate
/// of each player's value, and sell those whom they can spare. Also keeps players without a club on sale.
/// </summary>
sealed class ComputerTrading(World world)
{
    /// <summary>The minimum number of players on sale, and how many of them have no club.</summary>
    const int OnSale = 90;
    const int WithoutAClub = 45;

    /// <summary>
    /// One in this many new players without a club is a young talent. This produces one or two talents a season, so
    /// that even the top managers find somebody to buy. With twice as many, the computer clubs that buy them would
    /// become so strong that a good champion would win too few titles.
    /// </summary>
    const int TalentOdds = 260;

    /// <summary>
    /// The average number of market rounds until a star of the first division is put up for sale. Such sales let even a
    /// champion strengthen the club and weaken a rival. If a manager from a lower division finds nobody to buy,
    /// <see cref="StarOddsForOthers"/> applies: these sales can happen more often, because they don't make any club of
    /// the first division stronger.
    /// </summary>
    const int StarOdds = 50;
    const int StarOddsForOthers = 6;

    /// <summary>
    /// The chance that a computer manager bids after looking at an auction. <see cref="LastBidChance"/> applies to the
    /// last look.
    /// </summary>
    const float BidChance = .2f;
    const float LastBidChance = .75f;

    /// <summary>
    /// Computer managers take their last look at an auction between these two times, in minutes before its end on the
    /// world's clock. At the usual pace, that is less than half a minute of real time.
    /// </summary>
    const int LastLookFrom = 25;
    const int LastLookUntil = 5;

    /// <summary>
    /// A computer club only buys players with fewer stars than this many times the usual level of its division.
    /// </summary>
    const float BeyondDivision = 1.3f;

    /// <summary>
    /// The share of a player's estimated value that clubs bid at their last look at an auction if several of them need
    /// him for their eleven.
    /// </summary>
    const float SeriousBidShare = .7f;

    /// <summary>The squad size at which a computer club stops buying until it has sold or released players.</summary>
    static readonly int maxPlayers = Squads.FullSize + 3;

    /// <summary>A computer club only bids if its money is at least this many times the bid.</summary>
    const int MoneyPerBid = 2;

    /// <summary>
    /// The lowest price that computer managers ask for a player, and the lowest bid that they make, as a percentage of
    /// the player's value. They don't bid less even if the seller asks for less.
    /// </summary>
    public const int MinPercent = 35;

    /// <summary>Puts players up for sale until the market is full again.</summary>
    public void OfferPlayers()
    {
        for (int free = world.AuctionsOf[0].Count; free < WithoutAClub; free++)
            OfferFreeAgent();
        OfferStar();
        var clubs = world.Clubs.Where(club => club.PlayerIds.Count > 0 && !world.IsHumanClub(club.Id)).ToList();
        for (int missing = OnSale - world.Auctions.Count; missing > 0; missing--)
            OfferSpare(world.Dice.Pick(clubs));
    }

    void OfferFreeAgent()
    {
        var dice = world.Dice;
        // strong players are rare, because most managers play in the lower divisions
        var (stars, oldest) =
            dice.Next(0, TalentOdds) == 0 ? (16, 20) : (1.5f + 11 * dice.NextSingle() * dice.NextSingle(), 33);
        var player = world.Squads.CreateFreeAgent(Squads.AnyRole(dice), stars, dice.Next(17, oldest));
        CreateAuction(player, PickAskingPrice(player), UntilHour(dice.Next(12, 96)), fee: 0);
    }

    /// <summary>
    /// Puts a spare player up for sale: the weakest one, or the best one if the club is short of money.
    /// </summary>
    void OfferSpare(Club club)
    {
        if (world.AuctionsOf[club.Id].Count > 0)
            return;
        var spare = world.Squads.SparePlayersOf(club);
        bool isPoor = club.Money < ComputerClubs.Reserve(club.Fans) / 2;
        if ((isPoor ? spare.LastOrDefault() : spare.FirstOrDefault()) is { } player)
            Offer(player, PickAskingPrice(player));
    }

    /// <summary>
    /// Sometimes puts a star of a computer club in the first division up for sale. If a manager who is playing now
    /// finds nobody suitable on the market, the star is a player whom that manager needs and can pay for. Otherwise he
    /// is the most valuable player of some club. The price is his full value, because the club doesn't have to sell.
    /// Players who were bought within the last season aren't sold.
    /// </summary>
    void OfferStar()
    {
        var buyer = PickClubWithoutOffers();
        if (world.Dice.Next(0, buyer == null || IsAtTheTop(buyer) ? StarOdds : StarOddsForOthers) > 0)
            return;
        var squads = world
            .Pyramid.Of(1)[0]
            .Table.Select(standing => world.Clubs[standing.ClubId])
            .Where(club => !world.IsHumanClub(club.Id) && world.AuctionsOf[club.Id].Count == 0)
            .Select(club =>
                world.PlayersOf(club).FindAll(player => player.Loan == null && !world.MarketPrices.IsUnproven(player))
            )
            .Where(squad => squad.Count > 0);
        var stars =
            buyer == null
                ? squads.Select(squad => squad.MaxBy(player => Ratings.Worth(player, world.Now))!).ToList()
                : world.MarketTips.WithinReachOf(buyer, squads.SelectMany(squad => squad));
        if (stars.Count == 0)
            return;
        var star = world.Dice.Pick(stars);
        world.MarketTips.NotifyOfStar(Offer(star, Ratings.Worth(star, world.Now) / 100 * 100));
    }

    /// <summary>
    /// Picks the club of a manager who is playing now. Null if somebody on sale suits that club, or if nobody is
    /// playing.
    /// </summary>
    Club? PickClubWithoutOffers()
    {
        var clubs = world
            .Managers.Where(world.IsActive)
            .Select(manager => world.Clubs.Find(manager.ClubId))
            .OfType<Club>()
            .ToList();
        return
            clubs.Count > 0
            && world.Dice.Pick(clubs) is var club
            && !world.Auctions.Any(auction => world.MarketTips.WouldRecommend(club, auction))
            ? club
            : null;
    }

    Auction Offer(Cricketer player, long price)
    {
        var (hours, fee) = world.Dice.Pick(Market.Durations);
        return CreateAuction(player, price, UntilHour(hours), fee);
    }

    /// <summary>
    /// Returns the seconds until the next full hour if <paramref name="hours"/> is 1, until the one after that if it is
    /// 2, and so on. Computer managers end their auctions and look at others on the hour, because events at the same
    /// moment cost the server less.
    /// </summary>
    long UntilHour(int hours) => (world.Now / WorldClock.Hour + hours) * WorldClock.Hour - world.Now;

    long PickAskingPrice(Cricketer player) =>
        Math.Max(
            ClubRules.MinAskingPrice,
            (long)(Ratings.Worth(player, world.Now) * (MinPercent / 100f + .5f * world.Dice.NextSingle())) / 100 * 100
        );

    /// <summary>
    /// Puts a player up for sale without the checks in <see cref="Market.Sell"/>, so computer managers must make sure
    /// that he may be sold.
    /// </summary>
    /// <param name="seconds">The duration, in world time.</param>
    public Auction CreateAuction(Cricketer player, long price, long seconds, int fee)
    {
        var auction = new Auction
        {
            PlayerId = player.Id,
            SellerId = player.ClubId,
            AskingPrice = price,
            Fee = fee,
            EndsAt = world.Now + seconds,
            Estimate = (long)(world.MarketPrices.Of(player) * (1 + .4f * world.Dice.NextSingle())),
        };
        auction.NextReviewAt = NextReviewAfter(auction);
        return world.Auctions.Add(auction);
    }

    /// <summary>
    /// Returns when computer managers look at an auction next: every few hours, and one last time just before the end.
    /// </summary>
    public long NextReviewAfter(Auction auction)
    {
        long next = world.Now + UntilHour(world.Dice.Next(1, 4));
        long last = LastLookAt(auction);
        return next < last ? next
            : last > world.Now ? last
            : auction.EndsAt;
    }

    /// <summary>
    /// Returns when computer managers look at an auction for the last time. This is the same moment for all auctions
    /// that end together.
    /// </summary>
    long LastLookAt(Auction auction) =>
        auction.EndsAt
        - WorldClock.Hour / 60 * (LastLookUntil + auction.EndsAt / WorldClock.Hour % (LastLookFrom - LastLookUntil));

    /// <summary>Returns the computer club that bids now, and its bid, or null if none does.</summary>
    public (Club Club, long Amount)? BidFor(Auction auction)
    {
        bool isLast = world.Now >= LastLookAt(auction);
        // computer managers only outbid others at their last look, so that a manager who bids early doesn't pay more
        // than one who bids late
        if (!isLast && auction.LeaderId != 0)
            return null;
        float chance = isLast ? LastBidChance : BidChance;
        if (
            auction.NextBid > auction.Estimate
            || !world.Dice.Chance(chance)
            || world.Cricketers.Find(auction.PlayerId) is not { } player
        )
            return null;
        long minBid = Math.Max(auction.NextBid, MinBidFor(player));
        long seriousBid = Math.Max(minBid, (long)(SeriousBidShare * auction.Estimate));
        var clubs = InterestedClubs(player, minBid).Where(club => world.AuctionsLedBy[club.Id].Count == 0).ToList();
        var needing = clubs.FindAll(club => world.Squads.WouldPlay(player, club));
        if (isLast && needing.FindAll(club => CanPay(club, seriousBid)) is { Count: > 1 } rivals)
            return (world.Dice.Pick(rivals), seriousBid);
        if (needing.Count > 0)
            clubs = needing;
        return clubs.Count == 0 ? null : (world.Dice.Pick(clubs), minBid);
    }

    /// <summary>Whether any computer club needs a player and can afford the minimum bid for him.</summary>
    public bool IsInDemand(Cricketer player) => InterestedClubs(player, MinBidFor(player)).Any();

    long MinBidFor(Cricketer player) => world.MarketPrices.Of(player) * MinPercent / 10_000 * 100;

    IEnumerable<Club> InterestedClubs(Cricketer player, long amount) =>
        world.Clubs.Where(club =>
            CanPay(club, amount)
            && !world.IsHumanClub(club.Id)
            && club.Id != player.ClubId
            && club.PlayerIds.Count < maxPlayers
            && IsInClassOf(player, club)
            && world.Squads.IsImprovedBy(club, player)
        );

    static bool CanPay(Club club, long amount) => club.Money >= MoneyPerBid * amount;

    /// <summary>Whether a player would join a club of this strength. First-division clubs can sign anybody.</summary>
    bool IsInClassOf(Cricketer player, Club club) =>
        IsAtTheTop(club) || Ratings.Best(player) < BeyondDivision * world.Pyramid.StarsOf(club);

    bool IsAtTheTop(Club club) => world.Leagues.Find(club.LeagueId)?.Division == 1;

    /// <summary>
    /// Makes room for a player whom a computer club has bought: the weakest spare player is put up for sale, or
    /// released if the market is full.
    /// </summary>
    public void MakeRoomFor(Cricketer player, Club club)
    {
        if (club.PlayerIds.Count <= Squads.FullSize)
            return;
        if (
            world.Squads.SparePlayersOf(club).FirstOrDefault(spare => spare != player && world.Market.Of(spare) == null)
            is not { } weakest
        )
            return;
        if (world.Auctions.Count < OnSale)
            Offer(weakest, PickAskingPrice(weakest));
        else
            world.Squads.DeletePlayer(world.Clubs.Edit(club), weakest);
    }

    /// <summary>
    /// After a sale, adds a youngster in the player's place if the squad needs one. A computer club that has sold a
    /// star gets a better youngster.
    /// </summary>
    public void Replace(Cricketer sold, Club club)
    {
        if (club.PlayerIds.Count >= Squads.FullSize)
            return;
        float usual = world.Pyramid.StarsOf(club);
        float stars = world.IsHumanClub(club.Id) ? usual : Math.Max(usual, (usual + Ratings.Best(sold)) / 2);
        world.Squads.AddSuccessor(world.Clubs.Edit(club), like: sold, stars);
    }

    /// <summary>Releases a computer club's player for whom nobody has bid, if the club has too many players.</summary>
    public void ReleaseIfSurplus(Cricketer player, Club club)
    {
        if (club.PlayerIds.Count > Squads.FullSize)
            world.Squads.DeletePlayer(world.Clubs.Edit(club), player);
    }
}
