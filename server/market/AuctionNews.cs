namespace Vantrel.Server;

/// <summary>Informs managers about an auction: the seller, the bidders, and everybody who has its page open.</summary>
sealed class AuctionNews(World world) : IRooms
{
    string IRooms.Kind => Rooms.Auctions;

    void IRooms.Enter(Manager manager, int playerId) { }

    /// <summary>
    /// Updates the auction's page wherever it is open, and the other pages on which the seller and the bidders see the
    /// auction.
    /// </summary>
    public void Refresh(Auction auction)
    {
        world.Connections.Publish(Rooms.OfAuction(auction.PlayerId), () => new());
        world.ManagerUpdates.MarkChanged([auction.SellerId, .. auction.Bids.Select(bid => bid.ClubId)]);
    }

    /// <summary>
    /// Tells a club's manager that another club has bid more, unless the manager's assistant is going to bid again
    /// automatically.
    /// </summary>
    public void NotifyOutbid(Club club, Club leader, Auction auction)
    {
        var manager = world.ManagerOf(club.Id);
        // earlier notices are outdated, also those of the new leader, who may have been outbid before
        world.Notices.Withdraw(manager, PageNames.AuctionPopup, auction.PlayerId);
        world.Notices.Withdraw(world.ManagerOf(leader.Id), PageNames.AuctionPopup, auction.PlayerId);
        if (world.AutoBids.WillBidMore(club, auction))
            return;
        world.Notices.Add(
            manager,
            $"{leader.Name} have outbid us for {world.Cricketers[auction.PlayerId].Name}.",
            PageNames.AuctionPopup,
            auction.PlayerId,
            urgentUntil: auction.EndsAt
        );
    }

    /// <summary>Tells the seller and the highest bidder that an auction has ended without a sale.</summary>
    public void NotifyCalledOff(Auction auction)
    {
        string player = world.Cricketers.Find(auction.PlayerId)?.Name ?? "a player";
        foreach (int clubId in new[] { auction.SellerId, auction.LeaderId })
            if (world.Clubs.Find(clubId) != null)
                world.Notices.Add(world.ManagerOf(clubId), $"The auction for {player} was called off. We're sorry!");
    }

    public void NotifyUnsold(Club seller, Cricketer player) =>
        NotifySeller(seller, player, $"Nobody bid for {player.Name}, so he stays with us. A lower price may help.");

    /// <summary>
    /// Sends the seller an urgent notice, because clubs often need the money for their next salaries.
    /// </summary>
    void NotifySeller(Club seller, Cricketer player, string news) =>
        world.Notices.Add(
            world.ManagerOf(seller.Id),
            news,
            PageNames.Player,
            player.Id,
            urgentUntil: world.Now + WorldClock.Day
        );

    /// <summary>
    /// Tells the seller and the winner about a sale. Other bidders are only told if they haven't read yet that they
    /// were outbid: the new notice then replaces the old one.
    /// </summary>
    public void NotifySold(Cricketer player, Club? seller, Club winner, Auction auction)
    {
        string news = $"{player.Name} has gone to {winner.Name} for {Format.Money(auction.Price)}.";
        if (seller != null)
            NotifySeller(seller, player, news + ExplainProceeds(auction));
        foreach (int bidderId in auction.Bids.Select(bid => bid.ClubId).Distinct())
        {
            var bidder = world.ManagerOf(bidderId);
            if (world.Notices.UnreadOf(bidder, PageNames.AuctionPopup, player.Id).Count == 0)
                continue;
            world.Notices.Withdraw(bidder, PageNames.AuctionPopup, player.Id);
            world.Notices.Add(bidder, news, PageNames.Player, player.Id);
        }
        NotifyWinner(winner, player);
    }

    /// <summary>A sentence for a seller who gets much less than the price, otherwise an empty string.</summary>
    string ExplainProceeds(Auction auction)
    {
        // the agent's usual fee is less than a tenth of the price
        const float UsualShare = .9f;
        long proceeds = world.Market.ProceedsOf(auction);
        bool isMuchLess = proceeds < UsualShare * auction.Price;
        return isMuchLess
            ? $" The agent kept all but {Format.Money(proceeds)}, because other clubs would have paid far less."
            : "";
    }

    void NotifyWinner(Club winner, Cricketer player)
    {
        var manager = world.ManagerOf(winner.Id);
        string news = $"We won the auction: {player.Name} is ours!";
        // computer managers get neither a notice nor a popup
        if (world.Notices.Add(manager, news, PageNames.Player, player.Id) is not { } notice)
            return;
        world.Popups.Add(manager, PopupKind.AuctionWon, player.Id).NoticeId = notice.Id;
    }
}

sealed partial class World
{
    public AuctionNews AuctionNews => field ??= Component<AuctionNews>();
}
