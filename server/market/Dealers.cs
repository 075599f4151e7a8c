namespace Vantrel.Server;

/// <summary>
/// What computer managers do on the market. They bid for whoever would help their squad, up to what they think that he is worth, and
/// sell those of whom they have too many. Players without a club are always on sale.
/// </summary>
sealed class Dealers(World world)
{
    /// <summary>So many players are on sale at a time, and so many of them without a club.</summary>
    const int OnSale = 90, WithoutAClub = 45;

    /// <summary>
    /// One in so many of those without a club, one or two a season, is young and can become as good as anybody. So money buys something at the top too.
    /// With twice as many, the rivals who buy them leave a diligent champion too few titles.
    /// </summary>
    const int Talents = 260;

    /// <summary>
    /// One time in so many that players are put up, a star of the first division is among them: some are in a season. So even a champion finds a
    /// player who makes him stronger, and a rival weaker. Managers of other divisions, whom nobody there has to fear, needn't look in vain for long.
    /// </summary>
    const int Stars = 50, StarsForOthers = 6;

    /// <summary>The chance that somebody bids when computer managers look at a player, and when they do so for the last time.</summary>
    const float Interest = .2f, LastInterest = .75f;

    /// <summary>Minutes of the world before the end in which they look for the last time: seconds for people.</summary>
    const int FirstOfTheLast = 25, LastOfAll = 5;

    /// <summary>By what factor somebody may be better than a club's division asks for, and still come.</summary>
    const float BeyondDivision = 1.3f;

    /// <summary>At the end, clubs that aren't alone in needing a player for their eleven offer at least this part of what they think that he is worth.</summary>
    const float Serious = .7f;

    /// <summary>A computer's club first gets rid of some when it has so many.</summary>
    static readonly int mostPlayers = Squads.Full + 3;

    /// <summary>A computer's club spends no more than this part of its money on one player.</summary>
    const int PartOfMoney = 2;

    /// <summary>Computer managers ask for at least this part of what a player is worth, and offer it too, however little somebody else asks.</summary>
    public const int LeastPercent = 35;

    /// <summary>Fills the market up again.</summary>
    public void OfferPlayers()
    {
        for (int free = world.AuctionsOf[0].Count; free < WithoutAClub; free++) OfferNewcomer();
        OfferStar();
        var clubs = world.Clubs.Where(club => club.PlayerIds.Count > 0 && !world.IsManaged(club.Id)).ToList();
        for (int missing = OnSale - world.Auctions.Count; missing > 0; missing--) OfferSpare(world.Dice.Pick(clubs));
    }

    void OfferNewcomer()
    {
        var dice = world.Dice;
        // most managers play in the lower divisions
        var (stars, oldest) = dice.Between(0, Talents) == 0 ? (16, 20) : (1.5f + 11 * dice.Part() * dice.Part(), 33);
        var player = world.Squads.CreateFree(Squads.AnyRole(dice), stars, dice.Between(17, oldest));
        PutUp(player, AskedFor(player), UntilHour(dice.Between(12, 96)), fee: 0);
    }

    /// <summary>A club can do without one of those of whom it has most. One that is short of money sells the best of them.</summary>
    void OfferSpare(Club club)
    {
        if (world.AuctionsOf[club.Id].Count > 0) return;
        var spare = world.Squads.SpareOf(club);
        bool isPoor = club.Money < ComputerClubs.Reserve(club.Fans) / 2;
        if ((isPoor ? spare.LastOrDefault() : spare.FirstOrDefault()) is { } player) Offer(player, AskedFor(player));
    }

    /// <summary>
    /// One of the best clubs makes money of the one who is worth most there, or of somebody whom a manager could use and pay who finds nobody else. It
    /// doesn't have to, and asks for all that he is worth. Whoever has just been fought for in an auction stays for a season.
    /// </summary>
    void OfferStar()
    {
        var looking = SomebodyWhoLooksInVain();
        if (world.Dice.Between(0, looking == null || IsAtTheTop(looking) ? Stars : StarsForOthers) > 0) return;
        var squads = world.Pyramid.Of(1)[0].Table.Select(standing => world.Clubs[standing.ClubId])
            .Where(club => !world.IsManaged(club.Id) && world.AuctionsOf[club.Id].Count == 0)
            .Select(club => world.PlayersOf(club).FindAll(player => player.Loan == null && !world.MarketPrices.IsNew(player)))
            .Where(squad => squad.Count > 0);
        var stars = looking == null ? squads.Select(squad => squad.MaxBy(player => Ratings.Worth(player, world.Now))!).ToList()
            : world.MarketTips.WithinReachOf(looking, squads.SelectMany(squad => squad));
        if (stars.Count == 0) return;
        var star = world.Dice.Pick(stars);
        world.MarketTips.TellOf(Offer(star, Ratings.Worth(star, world.Now) / 100 * 100));
    }

    /// <summary>The club of a manager who is there, if nobody on sale is for him.</summary>
    Club? SomebodyWhoLooksInVain()
    {
        var clubs = world.Managers.Where(world.IsThere).Select(manager => world.Clubs.Find(manager.ClubId)).OfType<Club>().ToList();
        return clubs.Count > 0 && world.Dice.Pick(clubs) is var club && !world.Auctions.Any(auction => world.MarketTips.IsFor(club, auction)) ? club : null;
    }

    Auction Offer(Cricketer player, long price)
    {
        var (hours, fee) = world.Dice.Pick(Market.Durations);
        return PutUp(player, price, UntilHour(hours), fee);
    }

    /// <summary>Their auctions end on the hour, and they look on the hour too: what comes together costs the world little.</summary>
    long UntilHour(int hours) => (world.Now / WorldClock.Hour + hours) * WorldClock.Hour - world.Now;

    long AskedFor(Cricketer player) =>
        Math.Max(ClubRules.CheapestPlayer, (long)(Ratings.Worth(player, world.Now) * (LeastPercent / 100f + .5f * world.Dice.Part())) / 100 * 100);

    /// <param name="seconds">Of the world.</param>
    public Auction PutUp(Cricketer player, long price, long seconds, int fee)
    {
        var auction = new Auction
        {
            PlayerId = player.Id, SellerId = player.ClubId, AskingPrice = price, Fee = fee, EndsAt = world.Now + seconds,
            Estimate = (long)(world.MarketPrices.Of(player) * (1 + .4f * world.Dice.Part())),
        };
        auction.NextLook = NextLookAt(auction);
        return world.Auctions.Add(auction);
    }

    /// <summary>They come by every few hours, and once more just before the end.</summary>
    public long NextLookAt(Auction auction)
    {
        long next = world.Now + UntilHour(world.Dice.Between(1, 4)), last = LastLookAt(auction);
        return next < last ? next : last > world.Now ? last : auction.EndsAt;
    }

    /// <summary>The same for all that end together.</summary>
    long LastLookAt(Auction auction) =>
        auction.EndsAt - WorldClock.Hour / 60 * (LastOfAll + auction.EndsAt / WorldClock.Hour % (FirstOfTheLast - LastOfAll));

    /// <summary>The club that bids now, and how much, if one does.</summary>
    public (Club Club, long Amount)? BidFor(Auction auction)
    {
        bool isLast = world.Now >= LastLookAt(auction);
        // nobody drives up a price that will only count at the end: so an early bid doesn't cost more than a late one
        if (!isLast && auction.LeaderId != 0) return null;
        float chance = isLast ? LastInterest : Interest;
        if (auction.NextBid > auction.Estimate || !world.Dice.Chance(chance) || world.Cricketers.Find(auction.PlayerId) is not { } player) return null;
        long least = Math.Max(auction.NextBid, LeastFor(player)), serious = Math.Max(least, (long)(Serious * auction.Estimate));
        var clubs = WhoWants(player, least).Where(club => world.AuctionsLedBy[club.Id].Count == 0).ToList();
        var needing = clubs.FindAll(club => world.Squads.WouldPlay(player, club));
        if (isLast && needing.FindAll(club => CanPay(club, serious)) is { Count: > 1 } rivals) return (world.Dice.Pick(rivals), serious);
        if (needing.Count > 0) clubs = needing;
        return clubs.Count == 0 ? null : (world.Dice.Pick(clubs), least);
    }

    /// <summary>Whether another club could use a player.</summary>
    public bool IsInDemand(Cricketer player) => WhoWants(player, LeastFor(player)).Any();

    long LeastFor(Cricketer player) => world.MarketPrices.Of(player) * LeastPercent / 10_000 * 100;

    IEnumerable<Club> WhoWants(Cricketer player, long amount) =>
        world.Clubs.Where(club => CanPay(club, amount) && !world.IsManaged(club.Id) && club.Id != player.ClubId
            && club.PlayerIds.Count < mostPlayers && IsInClassOf(player, club) && world.Squads.IsHelpedBy(club, player));

    static bool CanPay(Club club, long amount) => club.Money >= PartOfMoney * amount;

    /// <summary>Great players don't go to small clubs. For the first division nobody is too good.</summary>
    bool IsInClassOf(Cricketer player, Club club) => IsAtTheTop(club) || Ratings.Best(player) < BeyondDivision * world.Pyramid.StarsOf(club);

    bool IsAtTheTop(Club club) => world.Leagues.Find(club.LeagueId)?.Division == 1;

    /// <summary>For somebody who was bought the weakest of those who don't play has to go.</summary>
    public void Welcome(Cricketer player, Club club)
    {
        if (club.PlayerIds.Count <= Squads.Full) return;
        if (world.Squads.SpareOf(club).FirstOrDefault(spare => spare != player && world.Market.Of(spare) == null) is not { } weakest) return;
        if (world.Auctions.Count < OnSale) Offer(weakest, AskedFor(weakest));
        else world.Squads.Leave(world.Clubs.Change(club), weakest);
    }

    /// <summary>For somebody who was sold a youngster comes. A computer's club lets no star go without a good one.</summary>
    public void Replace(Cricketer sold, Club club)
    {
        if (club.PlayerIds.Count >= Squads.Full) return;
        float usual = world.Pyramid.StarsOf(club), stars = world.IsManaged(club.Id) ? usual : Math.Max(usual, (usual + Ratings.Best(sold)) / 2);
        world.Squads.Promote(world.Clubs.Change(club), like: sold, stars);
    }

    /// <summary>Nobody wanted him. Where there are too many, he goes all the same.</summary>
    public void Keep(Cricketer player, Club club)
    {
        if (club.PlayerIds.Count > Squads.Full) world.Squads.Leave(world.Clubs.Change(club), player);
    }
}
