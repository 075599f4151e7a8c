namespace Vantrel.Server;

/// <summary>
/// Decides what computer managers do on the market. They bid for players who would help their squad, up to an estimate
/// of each player's value, and sell those whom they can spare. Also keeps players without a club on sale.
/// </summary>
sealed class ComputerTrading(World world)
{
    /// <summary>
    /// The minimum number of players on sale. If many people play at the same time, there are
    /// <see cref="OnSalePerManager"/> for each of them, because they would otherwise drive up the prices.
    /// </summary>
    const int MinOnSale = 90;
    const int OnSalePerManager = 5;

    /// <summary>
    /// One in this many new players without a club is a young talent. This produces one or two talents a season, so
    /// that even the top managers find somebody to buy. With twice as many, the computer clubs that buy them would
    /// become so strong that a good champion would win too few titles.
    /// </summary>
    const int TalentOdds = 260;
    const float TalentStars = 16;

    /// <summary>
    /// The average number of market rounds until a star of the first division is put up for sale. Such sales let even a
    /// champion strengthen the club and weaken a rival. If a manager from a lower division finds nobody to buy,
    /// <see cref="StarOddsForOthers"/> applies: these sales can happen more often, because they don't make any club of
    /// the first division stronger.
    /// </summary>
    const int StarOdds = 50;
    const int StarOddsForOthers = 6;

    /// <summary>
    /// The chance that a computer manager bids after reviewing an auction. <see cref="LastBidChance"/> applies to the
    /// last review.
    /// </summary>
    const float BidChance = .2f;
    const float LastBidChance = .75f;

    /// <summary>
    /// Computer managers review an auction for the last time between these two times, in minutes before its end on the
    /// world's clock. At the usual pace, that is less than half a minute of real time.
    /// </summary>
    const int LastReviewFrom = 25;
    const int LastReviewUntil = 5;

    const int Minute = WorldClock.Hour / 60;

    /// <summary>
    /// A computer club only buys players with fewer stars than this many times the usual level of its division.
    /// </summary>
    const float MaxStarsRatio = 1.3f;

    /// <summary>
    /// The share of a player's estimated value that clubs bid at their last review of an auction if several of them
    /// need him for their eleven.
    /// </summary>
    const float SeriousBidShare = .7f;

    /// <summary>The squad size at which a computer club stops buying until it has sold or released players.</summary>
    static readonly int maxSquadSize = Squads.FullSize + 3;

    /// <summary>A computer club only bids if its money is at least this many times the bid.</summary>
    const int MoneyPerBid = 2;

    /// <summary>
    /// The lowest bid that computer managers make, as a percentage of the player's value. They don't bid less even if
    /// the seller asks for less.
    /// </summary>
    public const int MinPercent = 35;

    /// <summary>How many players should be on sale now. Half of them have no club.</summary>
    int WantedOnSale => Math.Max(MinOnSale, OnSalePerManager * world.Managers.Count(world.IsActive));

    /// <summary>Puts players up for sale until the market is full again.</summary>
    public void OfferPlayers()
    {
        int wantedOnSale = WantedOnSale;
        int missingFreeAgents = wantedOnSale / 2 - world.AuctionsOf[Auction.NoSeller].Count;
        for (int i = 0; i < missingFreeAgents; i++)
            OfferFreeAgent();
        OfferStar();
        var clubs = world.Clubs.Where(club => club.PlayerIds.Count > 0 && !world.IsHumanClub(club.Id)).ToList();
        int missingPlayers = wantedOnSale - world.Auctions.Count;
        for (int i = 0; i < missingPlayers; i++)
            OfferSpare(world.Dice.Pick(clubs));
    }

    void OfferFreeAgent()
    {
        var dice = world.Dice;
        bool isTalent = dice.Next(0, TalentOdds) == 0;
        float stars = isTalent ? TalentStars : PickStars();
        var role = Squads.PickRole(dice);
        int years = dice.Next(17, isTalent ? 20 : 33);
        var player = world.Squads.CreateFreeAgent(role, stars, years);
        long price = PickAskingPrice(player);
        int hours = dice.Next(12, 96);
        CreateAuction(player, price, SecondsToHour(hours), fee: 0);
    }

    /// <summary>
    /// Picks the stars of a player without a club. Strong players are rare, because most managers play in the lower
    /// divisions.
    /// </summary>
    float PickStars()
    {
        const float MinStars = 1.5f;
        const float Range = 11;
        // the product of two random numbers is mostly small
        return MinStars + Range * world.Dice.NextSingle() * world.Dice.NextSingle();
    }

    /// <summary>
    /// Puts a spare player up for sale: the weakest one, or the best one if the club is short of money.
    /// </summary>
    void OfferSpare(Club club)
    {
        if (world.AuctionsOf[club.Id].Count > 0)
            return;
        var sparePlayers = world.Squads.SparePlayersOf(club);
        bool isPoor = club.Money < ComputerClubs.Reserve(club.Fans) / 2;
        var player = isPoor ? sparePlayers.LastOrDefault() : sparePlayers.FirstOrDefault();
        if (player != null)
            Offer(player, PickAskingPrice(player));
    }

    /// <summary>
    /// Sometimes puts a star of a computer club in the first division up for sale. If a manager who is playing now
    /// finds nobody suitable on the market, the star is a player whom that manager needs and can pay for. Otherwise he
    /// is the most valuable player of some club. The price is his full value, because the club doesn't have to sell.
    /// Players who were bought within the last three seasons aren't sold.
    /// </summary>
    void OfferStar()
    {
        var buyer = PickClubWithoutOffers();
        // a sale to a lower division doesn't make any club of the first division stronger, so it can happen more often
        int odds = buyer == null || IsAtTheTop(buyer) ? StarOdds : StarOddsForOthers;
        bool isDue = world.Dice.Next(0, odds) == 0;
        if (!isDue)
            return;
        var squads = FindFirstDivisionSquads();
        var stars =
            buyer == null
                ? squads.ConvertAll(squad => squad.MaxBy(player => Ratings.Worth(player, world.Now))!)
                : world.MarketTips.WithinReachOf(buyer, squads.SelectMany(squad => squad));
        if (stars.Count == 0)
            return;
        var star = world.Dice.Pick(stars);
        var auction = Offer(star, MarketPrices.RoundDown(Ratings.Worth(star, world.Now)));
        world.MarketTips.NotifyOfStar(auction);
    }

    /// <summary>
    /// The players who can be sold as stars, for each computer club of the first division that has any and isn't
    /// selling anybody yet.
    /// </summary>
    List<List<Cricketer>> FindFirstDivisionSquads()
    {
        var squads = new List<List<Cricketer>>();
        foreach (var standing in world.Pyramid.LeaguesOf(1)[0].Table)
        {
            var club = world.Clubs[standing.ClubId];
            if (world.IsHumanClub(club.Id) || world.AuctionsOf[club.Id].Count > 0)
                continue;
            var players = world
                .PlayersOf(club)
                .FindAll(player => player.Loan == null && !world.MarketPrices.IsUnproven(player));
            if (players.Count > 0)
                squads.Add(players);
        }
        return squads;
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
        if (clubs.Count == 0)
            return null;
        var club = world.Dice.Pick(clubs);
        bool hasOffer = world.Auctions.Any(auction => world.MarketTips.WouldRecommend(club, auction));
        return hasOffer ? null : club;
    }

    Auction Offer(Cricketer player, long price)
    {
        var (hours, fee) = world.Dice.Pick(Market.Durations);
        return CreateAuction(player, price, SecondsToHour(hours), fee);
    }

    /// <summary>
    /// Returns the seconds until the next full hour if <paramref name="hours"/> is 1, until the one after that if it is
    /// 2, and so on. Computer managers end their auctions and review others on the hour, because events at the same
    /// moment cost the server less.
    /// </summary>
    long SecondsToHour(int hours) => (world.Now / WorldClock.Hour + hours) * WorldClock.Hour - world.Now;

    /// <summary>
    /// Picks a price of up to a player's full value. If players were cheaper, a new club could buy a team within a season
    /// that is far too good for its division.
    /// </summary>
    long PickAskingPrice(Cricketer player)
    {
        const float MinShare = .6f;
        float share = MinShare + (1 - MinShare) * world.Dice.NextSingle();
        long price = (long)(Ratings.Worth(player, world.Now) * share);
        return Math.Max(ClubRules.MinAskingPrice, MarketPrices.RoundDown(price));
    }

    /// <summary>
    /// Puts a player up for sale without the checks in <see cref="Market.Sell"/>, so computer managers must make sure
    /// that he may be sold.
    /// </summary>
    /// <param name="seconds">The duration, in world time.</param>
    public Auction CreateAuction(Cricketer player, long price, long seconds, int fee)
    {
        // computer managers bid up to the estimate, so it is never lower than the usual price. They are careful with the
        // players of human managers, who could otherwise live off selling dearly and buying cheaply
        bool isOfHumanClub = player.ClubId != Auction.NoSeller && world.IsHumanClub(player.ClubId);
        float maxOverestimate = isOfHumanClub ? .1f : .4f;
        float overestimate = maxOverestimate * world.Dice.NextSingle();
        var auction = new Auction
        {
            PlayerId = player.Id,
            SellerId = player.ClubId,
            AskingPrice = price,
            Fee = fee,
            EndsAt = world.Now + seconds,
            Estimate = (long)(world.MarketPrices.PriceOf(player) * (1 + overestimate)),
        };
        auction.NextReviewAt = NextReviewOf(auction);
        return world.Auctions.Add(auction);
    }

    /// <summary>
    /// Returns when computer managers review an auction next: every few hours, and one last time just before the end.
    /// </summary>
    public long NextReviewOf(Auction auction)
    {
        long nextReview = world.Now + SecondsToHour(world.Dice.Next(1, 4));
        long lastReview = LastReviewOf(auction);
        if (nextReview < lastReview)
            return nextReview;
        return lastReview > world.Now ? lastReview : auction.EndsAt;
    }

    /// <summary>
    /// Returns when computer managers review an auction for the last time. This is the same moment for all auctions
    /// that end together.
    /// </summary>
    static long LastReviewOf(Auction auction)
    {
        long endHour = auction.EndsAt / WorldClock.Hour;
        long minutesBeforeEnd = LastReviewUntil + endHour % (LastReviewFrom - LastReviewUntil);
        return auction.EndsAt - minutesBeforeEnd * Minute;
    }

    /// <summary>Returns the computer club that bids now, and its bid, or null if none does.</summary>
    public (Club Club, long Amount)? BidFor(Auction auction)
    {
        bool isLastReview = world.Now >= LastReviewOf(auction);
        if (!DecideToBid(auction, isLastReview) || world.Cricketers.Find(auction.PlayerId) is not { } player)
            return null;
        long minBid = Math.Max(auction.NextBid, MinBidFor(player));
        var clubs = FindInterestedClubs(player, minBid).Where(club => world.AuctionsLedBy[club.Id].Count == 0).ToList();
        var clubsInNeed = clubs.FindAll(club => world.Squads.WouldPlay(player, club));
        if (isLastReview)
        {
            long seriousBid = Math.Max(minBid, (long)(SeriousBidShare * auction.Estimate));
            var rivals = clubsInNeed.FindAll(club => CanPay(club, seriousBid));
            // a club without rivals doesn't have to bid more than the minimum
            if (rivals.Count > 1)
                return (world.Dice.Pick(rivals), seriousBid);
        }
        var bidders = clubsInNeed.Count > 0 ? clubsInNeed : clubs;
        return bidders.Count == 0 ? null : (world.Dice.Pick(bidders), minBid);
    }

    /// <summary>Decides, partly at random, whether computer managers bid at this review of an auction.</summary>
    bool DecideToBid(Auction auction, bool isLastReview)
    {
        // computer managers only outbid others at their last review, so that a manager who bids early doesn't pay more
        // than one who bids late
        if (!isLastReview && auction.LeaderId != 0)
            return false;
        if (auction.NextBid > auction.Estimate)
            return false;
        return world.Dice.Chance(isLastReview ? LastBidChance : BidChance);
    }

    /// <summary>Whether any computer club needs a player and can afford the minimum bid for him.</summary>
    public bool IsInDemand(Cricketer player) => FindInterestedClubs(player, MinBidFor(player)).Any();

    long MinBidFor(Cricketer player) => MarketPrices.RoundDown(world.MarketPrices.PriceOf(player) * MinPercent / 100);

    IEnumerable<Club> FindInterestedClubs(Cricketer player, long bid) =>
        world.Clubs.Where(club =>
            CanPay(club, bid)
            && !world.IsHumanClub(club.Id)
            && club.Id != player.ClubId
            && club.PlayerIds.Count < maxSquadSize
            && WouldJoin(player, club)
            && world.Squads.IsImprovedBy(club, player)
        );

    static bool CanPay(Club club, long bid) => club.Money >= MoneyPerBid * bid;

    /// <summary>Whether a player would join a club of this strength. First-division clubs can sign anybody.</summary>
    bool WouldJoin(Cricketer player, Club club) =>
        IsAtTheTop(club) || Ratings.Best(player) < MaxStarsRatio * world.Pyramid.StarsOf(club);

    bool IsAtTheTop(Club club) => world.Leagues.Find(club.LeagueId)?.Division == 1;

    /// <summary>
    /// Makes room for a player whom a computer club has bought: the weakest spare player is put up for sale, or
    /// released if the market is full.
    /// </summary>
    public void MakeRoomFor(Cricketer newcomer, Club club)
    {
        if (club.PlayerIds.Count <= Squads.FullSize)
            return;
        var weakest = world
            .Squads.SparePlayersOf(club)
            .FirstOrDefault(player => player != newcomer && world.Market.AuctionOf(player) == null);
        if (weakest == null)
            return;
        if (world.Auctions.Count < WantedOnSale)
            Offer(weakest, PickAskingPrice(weakest));
        else
            world.Squads.DeletePlayer(world.Clubs.Edit(club), weakest);
    }

    /// <summary>
    /// After a sale, adds a youngster in the player's place if the squad needs one. A computer club that has sold a
    /// star gets a better youngster.
    /// </summary>
    public void ReplaceIfNeeded(Cricketer sold, Club club)
    {
        if (club.PlayerIds.Count >= Squads.FullSize)
            return;
        float stars = world.Pyramid.StarsOf(club);
        if (!world.IsHumanClub(club.Id))
            stars = Math.Max(stars, (stars + Ratings.Best(sold)) / 2);
        world.Squads.AddSuccessor(world.Clubs.Edit(club), like: sold, stars);
    }

    /// <summary>Releases a computer club's player for whom nobody has bid, if the club has too many players.</summary>
    public void ReleaseIfSurplus(Cricketer player, Club club)
    {
        if (club.PlayerIds.Count > Squads.FullSize)
            world.Squads.DeletePlayer(world.Clubs.Edit(club), player);
    }
}
