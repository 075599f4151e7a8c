/*
 * Narrows the world's auctions to those that match one request, and puts them in the order it asks
 * for. The constructor reads the request's fields, then Find passes each auction through Fits and
 * hands the remaining ones to Sorted. Filters compare mostly levels worked out from a player's
 * points, whereas several orders use the stars on his card. A filter that is missing counts as -1,
 * and the comparisons are built around that.
 */
namespace Vantrel.Server;

/// <summary>Finds the players on sale that a manager looks for.</summary>
sealed class Search(World world, Fields query)
{
    /// <summary>
    /// Maps values of sort_skill to the stars they sort by. Sorted looks here only after its named
    /// cases.
    /// </summary>
    static readonly Dictionary<string, Func<Player, float>> skills = new()
    {
        ["batting_seam"] = player => player.BattingVsSeamStars, ["batting_spin"] = player => player.BattingVsSpinStars, ["bowling_main"] = player => player.BowlingStars,
        ["wicket_keeper"] = player => player.WicketKeepingStars, ["fielding"] = player => player.FieldingStars,
    };

    readonly Dictionary<string, string> filters = query.Group("filters");
    readonly int regionId = query.Number("region_id");

    // the address brings its own order before that of the criteria
    readonly string order = query.Last("sort_skill");

    public List<Auction> Find() => [.. Sorted(world.Auctions.Where(Fits))];

    /// <summary>
    /// Every condition must hold. An all-rounder matches both BATTING and BOWLING, and an unknown
    /// classification or style excludes nobody. Form and fitness must exceed their minimum, while
    /// experience, price and age may equal theirs.
    /// </summary>
    bool Fits(Auction auction)
    {
        if (world.Cricketers.Find(auction.PlayerId) is not { } player) return false;
        var card = world.CardOf(player);
        // Before the first bid, the asking price is what gets compared.
        int price = auction.Highest?.Amount ?? auction.AskingPrice;
        return query["classification"] switch
            {
                "BATTING" => card.GetClassification() is "BATSMAN" or "ALL_ROUNDER",
                "BOWLING" => card.GetClassification() is "BOWLER" or "ALL_ROUNDER",
                "WICKET_KEEPING" => card.GetClassification() == "WICKET_KEEPER",
                _ => true,
            }
            && (regionId == 0 || regionId == player.RegionId)
            && Number("batting_style") switch { 1 => !player.IsLeftHanded, 2 => player.IsLeftHanded, _ => true }
            && Number("bowling_style") switch { 1 => player.BowlingStyle.Contains("fast") || player.BowlingStyle.Contains("medium"), 2 => !player.BowlingStyle.Contains("fast") && !player.BowlingStyle.Contains("medium"), _ => true }
            && card.GetFormValue() > Number("form_min") && card.GetFitnessValue() > Number("fitness_min")
            && SkillPoints.LevelOf(player.Experience) >= Number("experience_min")
            && IsBetween(price, "active_price_min", "active_price_max")
            && card.Age >= Days("min", 0) && card.Age <= Days("max", Player.DaysAYear - 1)
            && IsSkilled("batting_seam", player.BattingSeam) && IsSkilled("batting_spin", player.BattingSpin) && IsSkilled("bowling_main", player.BowlingMain)
            && IsSkilled("bowling_variation", player.BowlingVariation) && IsSkilled("wicket_keeper", player.Keeping) && IsSkilled("fielding", player.Fielding);
    }

    /// <summary>-1 for what isn't asked.</summary>
    int Number(string key) => filters.TryGetValue(key, out string? text) ? Fields.NumberIn(text) : -1;

    bool IsSkilled(string skill, int points) => IsBetween(SkillPoints.LevelOf(points), $"{skill}_min", $"{skill}_max");

    /// <summary>
    /// A negative maximum means no upper limit. With a minimum of 5 and no maximum, 7 passes
    /// because 7 &gt;= 5 and the maximum reads as -1.
    /// </summary>
    bool IsBetween(int value, string least, string most) => value >= Number(least) && (Number(most) < 0 || value <= Number(most));

    /// <param name="rest">The days of the year that are meant where only the year is named.</param>
    int Days(string end, int rest)
    {
        // Without a year, the days are ignored and that end stays open. A maximum of 20 years
        // without days becomes 20 * DaysAYear + DaysAYear - 1, so it includes players until the
        // day before they turn 21.
        int years = Number($"age_{end}"), days = Number($"age_days_{end}");
        return years < 0 ? end == "min" ? 0 : int.MaxValue : years * Player.DaysAYear + (days < 0 ? rest : days);
    }

    /// <summary>
    /// An unknown order falls back to the auctions that end soonest.
    /// </summary>
    IEnumerable<Auction> Sorted(IEnumerable<Auction> found) => order switch
    {
        "created_at" => found.OrderByDescending(auction => auction.Id),
        "current_active_price" => found.OrderBy(auction => auction.Highest?.Amount ?? auction.AskingPrice),
        "age" => found.OrderBy(auction => Card(auction).Age),
        "salary" => found.OrderBy(auction => Card(auction).Salary),
        "skill_index" => found.OrderByDescending(auction => Card(auction).SkillIndex),
        "bowling_style" => found.OrderBy(auction => Card(auction).BowlingStyle),
        "experience" => found.OrderByDescending(auction => world.Cricketers[auction.PlayerId].Experience),
        "bowling_variation" => found.OrderByDescending(auction => world.Cricketers[auction.PlayerId].BowlingVariation),
        _ when skills.TryGetValue(order, out var skill) => found.OrderByDescending(auction => skill(Card(auction))),
        _ => found.OrderBy(auction => auction.EndsAt),
    };

    /// <summary>
    /// Needs no null check, because Fits has already dropped auctions whose player can't be found.
    /// </summary>
    Player Card(Auction auction) => world.CardOf(world.Cricketers[auction.PlayerId]);
}
