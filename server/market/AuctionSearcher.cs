namespace Vantrel.Server;

/// <summary>Finds the players on sale who match a manager's criteria.</summary>
/// <param name="role">Empty for all roles.</param>
sealed class AuctionSearcher(World world, TransferCriteria wanted, string role = "")
{
    static readonly Dictionary<string, Func<Cricketer, int>> skills = new(
        Skill.All.ToDictionary(skill => skill.CardKey, skill => skill.Of)
    )
    {
        ["experience"] = player => player.Experience,
    };

    readonly string[] traits = wanted.TraitTypes.Split(',', StringSplitOptions.RemoveEmptyEntries);

    public List<Auction> Find() => [.. Sorted(world.Auctions.Where(Fits))];

    bool Fits(Auction auction) =>
        world.Cricketers.Find(auction.PlayerId) is { } player
        && world.CardOf(player) is var card
        && Costs(auction.Price)
        && HasRole(card)
        && HasStyle(player)
        && IsOfAge(card)
        && IsFit(card)
        && HasSkills(player)
        && (wanted.RegionId == 0 || wanted.RegionId == player.RegionId || wanted.RegionId == player.CountryId)
        && (
            traits.Length == 0
            || player.Traits.Exists(learnt => traits.Contains(learnt.Type, StringComparer.OrdinalIgnoreCase))
        );

    bool Costs(long price) =>
        price >= wanted.ActivePriceMin && (wanted.ActivePriceMax < 0 || price <= wanted.ActivePriceMax);

    bool HasRole(Player card) =>
        role switch
        {
            "BATTING" => card.GetRole() is PlayerRole.Batsman or PlayerRole.AllRounder,
            "BOWLING" => card.GetRole() is PlayerRole.Bowler or PlayerRole.AllRounder,
            "WICKET_KEEPING" => card.GetRole() == PlayerRole.Keeper,
            _ => true,
        };

    bool HasStyle(Cricketer player) =>
        wanted.BattingStyle switch
        {
            1 => !player.IsLeftHanded,
            2 => player.IsLeftHanded,
            _ => true,
        }
        && wanted.BowlingStyle switch
        {
            1 => !player.Spins,
            2 => player.Spins,
            _ => true,
        };

    bool IsOfAge(Player card) =>
        card.Age >= Days(wanted.AgeMin, wanted.AgeDaysMin, 0)
        && (wanted.AgeMax < 0 || card.Age <= Days(wanted.AgeMax, wanted.AgeDaysMax, Player.DaysAYear - 1));

    // levels of form and fitness start at 1 in the player's card, but at 0 in the criteria
    bool IsFit(Player card) => card.GetFormValue() > wanted.FormMin && card.GetFitnessValue() > wanted.FitnessMin;

    bool HasSkills(Cricketer player) =>
        SkillPoints.LevelOf(player.Experience) >= wanted.ExperienceMin
        && IsBetween(player.BattingSeam, wanted.BattingSeamMin, wanted.BattingSeamMax)
        && IsBetween(player.BattingSpin, wanted.BattingSpinMin, wanted.BattingSpinMax)
        && IsBetween(player.BowlingMain, wanted.BowlingMainMin, wanted.BowlingMainMax)
        && IsBetween(player.BowlingVariation, wanted.BowlingVariationMin, wanted.BowlingVariationMax)
        && IsBetween(player.Keeping, wanted.WicketKeeperMin, wanted.WicketKeeperMax)
        && IsBetween(player.Fielding, wanted.FieldingMin, wanted.FieldingMax);

    static bool IsBetween(int points, int min, int max) =>
        SkillPoints.LevelOf(points) is var level && level >= min && (max < 0 || level <= max);

    /// <param name="defaultDays">The number of days to add if only the years are given.</param>
    static int Days(int years, int days, int defaultDays) =>
        years < 0 ? 0 : years * Player.DaysAYear + (days < 0 ? defaultDays : days);

    IEnumerable<Auction> Sorted(IEnumerable<Auction> found) =>
        wanted.SortOrder switch
        {
            "created_at" => found.OrderByDescending(auction => auction.Id),
            "current_active_price" => found.OrderBy(auction => auction.Price),
            "age" => found.OrderBy(auction => Card(auction).Age),
            "salary" => found.OrderBy(auction => Card(auction).Salary),
            "skill_index" => found.OrderByDescending(auction => Card(auction).SkillIndex),
            "bowling_style" => found.OrderBy(auction => Card(auction).BowlingStyle),
            _ when skills.TryGetValue(wanted.SortOrder, out var skill) => found.OrderByDescending(auction =>
                skill(world.Cricketers[auction.PlayerId])
            ),
            _ => found.OrderBy(auction => auction.EndsAt),
        };

    Player Card(Auction auction) => world.CardOf(world.Cricketers[auction.PlayerId]);
}
