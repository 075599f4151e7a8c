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
        foreach (var one in new[] { club, leader })
            world.Notices.Withdraw(world.ManagerOf(one.Id), PageNames.AuctionPopup, auction.PlayerId);
        if (world.AutoBids.WillBidMore(club, auction))
            return;
        string news = $"{leader.Name} have outbid us for {world.Cricketers[auction.PlayerId].Name}.";
        world.Notices.Add(
            world.ManagerOf(club.Id),
            news,
            PageNames.AuctionPopup,
            auction.PlayerId,
            urgentUntil: auction.EndsAt
        );
    }

    public void NotifyCalledOff(Auction auction)
    {
        string news =
            $"The auction for {world.Cricketers.Find(auction.PlayerId)?.Name ?? "a player"} was called off. We're sorry!";
        foreach (var club in new[] { auction.SellerId, auction.LeaderId }.Select(world.Clubs.Find).OfType<Club>())
            world.Notices.Add(world.ManagerOf(club.Id), news);
    }

    public void NotifyUnsold(Club seller, Cricketer player) =>
        NotifySeller(seller, player, $"Nobody bid for {player.Name}. He'll stay with us unless we lower the price.");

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
        string gone = $"{player.Name} has gone to {winner.Name} for {Format.Money(auction.Price)}.";
        if (seller != null)
            NotifySeller(seller, player, gone);
        foreach (var bidder in auction.Bids.Select(bid => bid.ClubId).Distinct().Select(world.ManagerOf))
        {
            if (world.Notices.UnreadOf(bidder, PageNames.AuctionPopup, player.Id).Count == 0)
                continue;
            world.Notices.Withdraw(bidder, PageNames.AuctionPopup, player.Id);
            world.Notices.Add(bidder, gone, PageNames.Player, player.Id);
        }
        if (
            world.Notices.Add(
                world.ManagerOf(winner.Id),
                $"We won the auction: {player.Name} is ours!",
                PageNames.Player,
                player.Id
            ) is
            { } won
        )
            world.Popups.Add(world.Managers[winner.ManagerId], PopupKind.AuctionWon, player.Id).NoticeId = won.Id;
    }
}

sealed partial class World
{
    public AuctionNews AuctionNews => field ??= Component<AuctionNews>();
}
