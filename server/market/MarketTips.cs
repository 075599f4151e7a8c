namespace Vantrel.Server;

/// <summary>
/// Chooses the players on sale whom the assistant recommends: those whom the club can afford, and who would be in its
/// eleven for some time.
/// </summary>
sealed class MarketTips(World world)
{
    /// <summary>
    /// Players who are older or less fit than this aren't recommended. On a player's page,
    /// <see cref="Player.IsTooOldToBuy"/> and <see cref="Player.IsUnfitToBuy"/> warn new managers in a similar way.
    /// </summary>
    const int MaxAge = 29;
    const int MinFitness = 4000;

    /// <summary>
    /// A recommended player must be at least this many stars better than the player he would replace. Otherwise the
    /// manager would spend a season's money without seeing a difference.
    /// </summary>
    const float MinImprovement = .5f;

    /// <summary>The home page only suggests players to clubs with more money than this.</summary>
    const int Rich = 500_000;

    /// <summary>
    /// Returns the recommended auction, or null if there is none. The club must have enough money left for its next
    /// salaries. Players whom the club could afford even at their market price are preferred, and among them the one
    /// with the biggest saving. The saving is measured in money and not in percent, which would favour cheap players
    /// who hardly help.
    /// </summary>
    public Auction? Recommend(Club club, IEnumerable<Auction> auctions)
    {
        var maxBidFor = world.Budgets.MaxBidFor(club);
        var affordable = auctions
            .Select(auction => (Auction: auction, Player: world.Cricketers[auction.PlayerId]))
            .Where(sale => sale.Auction.NextBid <= maxBidFor(sale.Player));
        var bestFirst = affordable
            .OrderByDescending(sale => world.MarketPrices.PriceOf(sale.Player) <= maxBidFor(sale.Player))
            .ThenByDescending(sale => Ratings.Worth(sale.Player, world.Now) - sale.Auction.NextBid);
        return bestFirst.FirstOrDefault(sale => WouldRecommend(club, sale.Auction)).Auction;
    }

    /// <summary>
    /// Returns a task for the home page that leads to the recommended player, who also comes first on the market.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (!Reputations.HasUnlocked(manager, Feature.Auction) || club.Money <= Rich)
            return null;
        bool isOnChecklist = world.Checklist.FindSuggestion(manager) is { Page: PageNames.Auctions };
        if (isOnChecklist || Recommend(club, world.Auctions) is not { } auction)
            return null;
        return new()
        {
            Type = TaskKind.PlayerForSale,
            Title = FormatTip(world.Cricketers[auction.PlayerId]),
            PageName = PageNames.PlayerAuction,
            PageArguments = PageArguments.OfId(auction.PlayerId),
            TimeLeft = world.Clock.SecondsTo(auction.EndsAt),
        };
    }

    /// <summary>
    /// Whether the club could buy the player, and he would make its eleven. For new managers, players the assistant
    /// advises against don't count.
    /// </summary>
    public bool Helps(Club club, Auction auction)
    {
        var player = world.Cricketers[auction.PlayerId];
        // for the club's own highest bid, the money is already held
        bool isAffordable = auction.LeaderId == club.Id || world.Bank.CanPay(club, auction.NextBid);
        return auction.SellerId != club.Id
            && isAffordable
            && !world.Market.IsClosedTo(club, player)
            && !IsAdvisedAgainst(player, world.Managers[club.ManagerId])
            && world.Squads.WouldPlay(player, club);
    }

    /// <summary>Whether the assistant warns a manager not to buy a player. Only new managers are warned.</summary>
    bool IsAdvisedAgainst(Cricketer player, Manager manager)
    {
        if (Reputations.LevelOf(manager) >= CurrentUserData.ExperiencedLevel)
            return false;
        var card = world.CardOf(player);
        return card.IsTooOldToBuy() || card.IsUnfitToBuy();
    }

    public bool WouldRecommend(Club club, Auction auction) =>
        auction.LeaderId != club.Id
        && world.Market.WhyNotBid(club, auction) == ""
        && WouldRecommend(club, world.Cricketers[auction.PlayerId]);

    /// <summary>Whether the assistant would recommend a player if the club could pay the price.</summary>
    public bool WouldRecommend(Club club, Cricketer player) =>
        PlayerCards.AgeInYears(player, world.Now) < MaxAge
        && player.Fitness >= MinFitness
        && world.Squads.WouldPlay(player, club, MinImprovement);

    /// <summary>
    /// Returns the players whom the club could buy at their full value, and whom the assistant would recommend to it.
    /// </summary>
    public List<Cricketer> WithinReachOf(Club club, IEnumerable<Cricketer> players)
    {
        var maxBidFor = world.Budgets.MaxBidFor(club);
        return
        [
            .. players.Where(player =>
                Ratings.Worth(player, world.Now) <= maxBidFor(player)
                && !world.Market.IsClosedTo(club, player)
                && WouldRecommend(club, player)
            ),
        ];
    }

    /// <summary>
    /// Sends an urgent notice about a star on sale, because stars are rare and soon sold. It goes to all active
    /// managers to whom the assistant recommends him.
    /// </summary>
    public void NotifyOfStar(Auction auction)
    {
        var star = world.Cricketers[auction.PlayerId];
        foreach (var manager in world.Managers.Where(world.IsActive))
        {
            if (world.Clubs.Find(manager.ClubId) is not { } club || Recommend(club, [auction]) == null)
                continue;
            world.Notices.Add(manager, FormatTip(star), PageNames.PlayerAuction, star.Id, urgentUntil: auction.EndsAt);
        }
    }

    /// <summary>Removes the notices about an auction that is over.</summary>
    public void RemoveNotices(Auction auction)
    {
        foreach (var notice in world.NoticesOf[(PageNames.PlayerAuction, auction.PlayerId)])
            world.Inbox.Remove(notice);
    }

    public static string FormatTip(Cricketer player) => $"{player.Name} is for sale, and would help us";
}

sealed partial class World
{
    public MarketTips MarketTips => field ??= Component<MarketTips>();
}
