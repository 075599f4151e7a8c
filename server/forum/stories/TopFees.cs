/*
 * Tells of the day's most expensive transfer, if it also beats every other purchase still in the
 * world's list of sales. Find yields at most one story a day: it picks the highest fee, drops it
 * if it is too low or the player can't be found, and then compares it with the rest. The buyer is
 * the main club.
 */
namespace Vantrel.Server;

/// <summary>Stories about the highest fee that a club has paid for a player lately.</summary>
sealed class TopFees(World world) : StoryFinder(world)
{
    const int MinFee = 3_000_000;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Welcome aboard! The kettle's on.", "It's a lot of money, but he's worth it."],
            ["The money's gone. The player's here. So far, so good.", "Was he worth it? Ask me again next season."],
            ["Quality costs money. We have both.", "We know what a player is worth."],
            ["I'd have paid more!", "Got him! Got him!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["He goes with our best wishes.", "Look after him!"],
            ["Money doesn't drop catches.", "For that, they could have had two of ours."],
            ["We can do without him.", "Our squad's strong enough as it is."],
            ["So who can we afford now?!", "Time to go shopping!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        // A sale without a buying club is one that fell through, so its amount was never paid.
        // With no purchases today, the result is null.
        var sale = today.Sales.Where(sale => sale.ToClubId != 0).MaxBy(sale => sale.Amount);
        if (sale == null || sale.Amount < MinFee || World.Cricketers.Find(sale.PlayerId) is not { } player)
            yield break;
        // An equal fee counts too, as the text says that nobody has paid that much: two sales at
        // 5,000,000 give no story. The sale has to be left out of the comparison, or it would rule
        // itself out.
        bool hasOtherPaidAsMuch = World.Sales.Any(other =>
            other != sale && other.ToClubId != 0 && other.Amount >= sale.Amount
        );
        if (hasOtherPaidAsMuch)
            yield break;
        var club = ClubOf(sale.ToClubId);
        yield return new()
        {
            Key = $"{sale.Id}",
            Worth = 56,
            Title = $"{Format.Money(sale.Amount)} for {player.Name}",
            Text = $"{club.Name} have signed the {AgeOf(player)}-year-old. Nobody has paid that much lately.",
            MainClub = club,
            OtherClubs = SellerOf(sale),
        };
    }
}
