namespace Vantrel.Server;

/// <summary>Whom of the players on sale the assistant recommends: somebody who would play for some time, and whom the club can pay.</summary>
sealed class MarketTips(World world)
{
    /// <summary>Against older players, and against those with less fitness, she speaks on their own page.</summary>
    const int Oldest = 29, LeastFitness = 4000;

    /// <summary>The stars by which he has to be better: nobody should spend a season's money and see no difference.</summary>
    const float Lead = .5f;

    /// <summary>The money with which to look for new players.</summary>
    const int Rich = 500_000;

    /// <summary>
    /// The one with whom the club saves most against what he is worth: by shares it would be somebody cheap who hardly helps, however much there is to spend.
    /// Nobody is advised to spend what the next salaries need. Others bid in the last minute: whom the club can pay even then comes first.
    /// </summary>
    public Auction? For(Club club, IEnumerable<Auction> auctions)
    {
        var most = world.Budgets.MostFor(club);
        return auctions.Select(auction => (Auction: auction, Player: world.Cricketers[auction.PlayerId]))
            .Where(sale => sale.Auction.NextBid <= most(sale.Player))
            .OrderByDescending(sale => world.MarketPrices.Of(sale.Player) <= most(sale.Player))
            .ThenByDescending(sale => Ratings.Worth(sale.Player, world.Now) - sale.Auction.NextBid)
            .FirstOrDefault(sale => IsFor(club, sale.Auction)).Auction;
    }

    /// <summary>The one who comes first on the market too.</summary>
    public DashboardUrgentTask? TaskOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (!Reputations.Opens(manager, Feature.Auction) || club.Money <= Rich || world.Checklist.Next(manager) is { Page: PageNames.Auctions }) return null;
        return For(club, world.Auctions) is not { } auction ? null : new()
        {
            Type = TaskKind.PlayerForSale, Title = WordsFor(world.Cricketers[auction.PlayerId]), PrefabPath = PageNames.PlayerAuction,
            BundleData = BundleData.OfId(auction.PlayerId), TimeLeft = world.Clock.SecondsTo(auction.EndsAt),
        };
    }

    /// <summary>Whether the club can pay him, he would come, and play, and a new manager isn't advised against him on his own page.</summary>
    public bool Helps(Club club, Auction auction) => world.Cricketers[auction.PlayerId] is var player
        && auction.SellerId != club.Id && world.Bank.CanPay(club, auction.NextBid) && !world.Market.IsClosedTo(club, player)
        && !IsDoubted(player, world.Managers[club.ManagerId]) && world.Squads.WouldPlay(player, club);

    bool IsDoubted(Cricketer player, Manager manager) =>
        Reputations.LevelOf(manager) < CurrentUserData.ExperiencedFrom && world.CardOf(player) is var card && (card.IsOldToBuy() || card.IsUnfitToBuy());

    public bool IsFor(Club club, Auction auction) =>
        auction.LeaderId != club.Id && world.Market.WhyNot(club, auction) == "" && IsFor(club, world.Cricketers[auction.PlayerId]);

    /// <summary>Whether she would recommend him, if he were on sale for what the club can pay.</summary>
    public bool IsFor(Club club, Cricketer player) =>
        PlayerCards.ExactYears(player, world.Now) < Oldest && player.Fitness >= LeastFitness && world.Squads.WouldPlay(player, club, Lead);

    /// <summary>Those whom she would recommend for what they are worth.</summary>
    public List<Cricketer> WithinReachOf(Club club, IEnumerable<Cricketer> players)
    {
        var most = world.Budgets.MostFor(club);
        return [.. players.Where(player => Ratings.Worth(player, world.Now) <= most(player) && !world.Market.IsClosedTo(club, player) && IsFor(club, player))];
    }

    /// <summary>Stars are rare, and soon sold: whoever could use one, and pay him, is told wherever he is.</summary>
    public void TellOf(Auction star)
    {
        var player = world.Cricketers[star.PlayerId];
        foreach (var manager in world.Managers.Where(world.IsThere))
            if (world.Clubs.Find(manager.ClubId) is { } club && For(club, [star]) != null)
                world.Notices.Tell(manager, WordsFor(player), PageNames.PlayerAuction, player.Id, urgentUntil: star.EndsAt);
    }

    /// <summary>He isn't for sale any more: whoever looks into his inbox later needn't regret it, and isn't sent to him once more.</summary>
    public void TakeBack(Auction auction)
    {
        foreach (var notice in world.NoticesOf[(PageNames.PlayerAuction, auction.PlayerId)]) world.Inbox.Remove(notice);
    }

    public static string WordsFor(Cricketer player) => $"{player.Name} is for sale, and would help us";
}

sealed partial class World
{
    public MarketTips MarketTips => field ??= Part<MarketTips>();
}
