namespace Vantrel.Server;

/// <summary>
/// Decides what other clubs pay for a player. If he was bought below value, or improved, he must play league matches
/// before other clubs pay the full value, so that playing cricket pays better than trading players.
/// </summary>
sealed class MarketPrices(World world)
{
    /// <summary>
    /// The number of league matches after which a low purchase price no longer matters. They take three seasons. With
    /// one, managers could live off selling last season's bargains.
    /// </summary>
    public const int FullPriceMatches = 54;

    /// <summary>A player bought for less than this fraction of his value counts as a bargain.</summary>
    const float BargainThreshold = .95f;

    /// <summary>All prices that computer managers choose are multiples of this.</summary>
    const int PriceStep = 100;

    public static long RoundDown(long price) => price / PriceStep * PriceStep;

    public long PriceOf(Cricketer player)
    {
        long worth = Ratings.Worth(player, world.Now);
        long remainingDiscount = player.Discount * MatchesToFullPrice(player) / FullPriceMatches;
        return Math.Max(ClubRules.MinAskingPrice, worth - remainingDiscount);
    }

    /// <summary>
    /// Stores how far below his value the player was bought, and after how many matches other clubs will pay the full
    /// price.
    /// </summary>
    public void RecordPurchase(Cricketer player, long paid)
    {
        long worth = Ratings.Worth(player, world.Now);
        bool isBargain = paid < BargainThreshold * worth;
        BeginProbation(player, isBargain ? paid : worth);
    }

    /// <summary>
    /// Stores that the coach or the time machine has improved a player. Other clubs will only pay more for him after
    /// <see cref="FullPriceMatches"/> matches. Otherwise, managers could live off improving and selling players.
    /// </summary>
    /// <param name="priceBefore">The <see cref="PriceOf"/> the player before he was improved.</param>
    public void RecordImprovement(Cricketer player, long priceBefore)
    {
        bool isWorthMore = PriceOf(player) > priceBefore;
        if (isWorthMore)
            BeginProbation(player, priceBefore);
    }

    void BeginProbation(Cricketer player, long price)
    {
        long discount = Ratings.Worth(player, world.Now) - price;
        world.Cricketers.Edit(player).Discount = Math.Max(0, discount);
        player.DiscountMatches = MatchesPlayedBy(player) + FullPriceMatches;
    }

    /// <summary>
    /// Returns why other clubs pay less than the player's value, or an empty string if they pay all of it.
    /// </summary>
    public string WhyLower(Cricketer player)
    {
        int matches = MatchesToFullPrice(player);
        if (player.Discount == 0 || matches == 0)
            return "";
        return $"He still has to prove himself, so clubs will only pay full price after {matches} more league match{(matches == 1 ? "" : "es")}.";
    }

    /// <summary>
    /// Whether the player was bought, and has played fewer than <see cref="FullPriceMatches"/> league matches for the
    /// club since then.
    /// </summary>
    public bool IsUnproven(Cricketer player) => MatchesToFullPrice(player) > 0;

    int MatchesToFullPrice(Cricketer player) =>
        player.ClubId == 0 ? 0 : Math.Clamp(player.DiscountMatches - MatchesPlayedBy(player), 0, FullPriceMatches);

    /// <summary>
    /// The number of league matches that the player has played for his current club, including earlier spells.
    /// </summary>
    int MatchesPlayedBy(Cricketer player)
    {
        int matches = player.Season.Matches;
        if (world.PlayerBooks.Find(player.Id) is { } book)
            matches += book
                .Seasons.Where(season => season.ClubId == player.ClubId)
                .Sum(season => season.Figures.Matches);
        return matches;
    }
}

sealed partial class World
{
    public MarketPrices MarketPrices => field ??= Component<MarketPrices>();
}
