/*
 * Tells of valuable players whose sale ended today without a buyer and who are still at the club
 * that offered them. Find goes through the day's sales and yields a story for each that passes, so
 * a day can bring several. The player's worth decides both whether there is a story and how much
 * it counts.
 */
namespace Vantrel.Server;

/// <summary>Stories about great players who were for sale but found no buyer.</summary>
sealed class Unsold(World world) : StoryFinder(world)
{
    /// <summary>What a player must be worth, in club money.</summary>
    const int MinPlayerWorth = 10_000_000;

    /// <summary>
    /// One is added for each full 10,000,000 of the player's worth, up to the maximum: 25,000,000
    /// gives 34 + 2 = 36, and 120,000,000 or more gives 46.
    /// </summary>
    const int BaseWorth = 34;
    const int MaxExtraWorth = 12;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } =
        new(
            ["He's staying, and we're glad.", "Some things are best left as they are."],
            ["It must have been the price. I do hope it was the price.", "The market has spoken. It said nothing."],
            ["We know what we've got in him. Nobody else does.", "So he stays with us. Their loss."],
            ["Their mistake! He'll show them!", "He stays! He stays!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var sale in today.Sales.Where(sale => sale.ToClubId == 0 && sale.FromClubId != 0))
        {
            var player = World.Cricketers.Find(sale.PlayerId);
            // A player who no longer exists gives null here, which differs from any club, so he is
            // skipped as well.
            if (sale.Worth < MinPlayerWorth || player?.ClubId != sale.FromClubId)
                continue;
            bool isForSaleAgain = World.Market.AuctionOf(player) != null;
            if (isForSaleAgain)
                continue;
            var club = ClubOf(sale.FromClubId);
            yield return new()
            {
                Key = $"{sale.Id}",
                Worth = BaseWorth + Math.Min(MaxExtraWorth, sale.Worth / MinPlayerWorth),
                Title = $"No takers at {Format.Money(sale.Amount)}",
                Text =
                    $"{player.Name} of {club.Name} was for sale, but found no buyer. He's worth {Format.Money(sale.Worth)}.",
                MainClub = club,
            };
        }
    }
}
