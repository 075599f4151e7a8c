namespace Vantrel.Server;

/// <summary>The assistant bids for a manager, up to an amount.</summary>
sealed class StandingOffer : Entity
{
    public int AuctionId, ClubId;
    public long Most;
    public bool OnlyAtTheEnd;
}

/// <summary>What assistants bid while their managers are away.</summary>
sealed class AutoBids(World world)
{
    /// <summary>Real seconds before the end, in which assistants bid who were told to wait.</summary>
    const int LastMinutes = 5 * 60;

    /// <summary>Assistants bid for members, and for everybody else on one auction, to show what they can do.</summary>
    public static bool CanTry(Manager manager, Auction auction) => manager.Trade.TriedAutoBidOn == 0 || manager.Trade.TriedAutoBidOn == auction.Id;

    public StandingOffer? Of(Club club, Auction auction) => world.StandingOffersFor[auction.Id].Find(offer => offer.ClubId == club.Id);

    /// <summary>Lets the assistant bid up to an amount from now on.</summary>
    public void Begin(Club club, Auction auction, StandingOffer offer)
    {
        if (auction.SellerId == club.Id) throw new Refusal("You cannot auto bid on your own player.");
        // an offer that could never become a bid would be a promise that nobody keeps
        if (offer.Most < auction.NextBid) throw new Refusal(Refusals.NextBidIs(auction.NextBid));
        if (auction.LeaderId != club.Id && world.Market.WhyNot(club, auction) is not "" and var why) throw new Refusal(why);
        if (offer.Most > club.Money) throw new Refusal(Refusals.TooLittleMoney);
        if (Of(club, auction) is { } earlier) world.StandingOffers.Remove(earlier);
        (offer.ClubId, offer.AuctionId) = (club.Id, auction.Id);
        world.StandingOffers.Add(offer);
        world.Deeds.Note(world.Managers[club.ManagerId], Deeds.Bid);
        Answer(auction);
    }

    /// <summary>Each answers the others, until only one is left who wants to pay the next price.</summary>
    public void Answer(Auction auction)
    {
        while (world.StandingOffersFor[auction.Id].Where(offer => Answers(offer, auction)).MaxBy(offer => offer.Most) is { } next)
            world.Market.Take(auction, next.ClubId, auction.NextBid);
    }

    /// <summary>Whether a club's assistant bids more, now or at the end. Until she can't any more, nobody has to hear of other bids.</summary>
    public bool WillAnswer(Club club, Auction auction) => Of(club, auction) is { } offer && CanAnswer(offer, auction);

    bool Answers(StandingOffer offer, Auction auction) =>
        CanAnswer(offer, auction) && !(offer.OnlyAtTheEnd && world.Clock.SecondsTo(auction.EndsAt) > LastMinutes);

    bool CanAnswer(StandingOffer offer, Auction auction) =>
        offer.Most >= auction.NextBid && offer.ClubId != auction.LeaderId && world.Market.WhyNot(world.Clubs[offer.ClubId], auction) == "";
}

sealed partial class World
{
    public Table<StandingOffer> StandingOffers => field ??= Table<StandingOffer>();
    public Index<int, StandingOffer> StandingOffersFor => field ??= StandingOffers.By(offer => offer.AuctionId);
    public AutoBids AutoBids => field ??= Part<AutoBids>();
}
