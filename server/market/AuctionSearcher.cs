namespace Vantrel.Server;

/// <summary>Finds the players on sale who match a manager's criteria.</summary>
/// <param name="role">Empty for all roles.</param>
sealed class AuctionSearcher(World world, TransferCriteria criteria, string role = "")
{
    /// <summary>
    /// The <see cref="TransferCriteria.BattingStyle"/> and <see cref="TransferCriteria.BowlingStyle"/> for which
    /// managers can search. Any other value stands for all styles.
    /// </summary>
    const int RightHanded = 1;
    const int LeftHanded = 2;
    const int Seam = 1;
    const int Spin = 2;

    /// <summary>A maximum that isn't set. All other negative values mean the same.</summary>
    const int NoMaximum = -1;

    static readonly Dictionary<string, Func<Cricketer, int>> skillsBySortOrder = new(
        Skill.All.ToDictionary(skill => skill.CardKey, skill => skill.PointsOf)
    )
    {
        ["experience"] = player => player.Experience,
    };

    readonly string[] traits = criteria.TraitTypes.Split(',', StringSplitOptions.RemoveEmptyEntries);

    public List<Auction> Find() => [.. Sort(world.Auctions.Where(Matches))];

    bool Matches(Auction auction)
    {
        if (world.Cricketers.Find(auction.PlayerId) is not { } player)
            return false;
        var card = world.CardOf(player);
        return IsInRange(auction.Price, criteria.ActivePriceMin, criteria.ActivePriceMax)
            && HasRole(card)
            && HasBattingStyle(player)
            && HasBowlingStyle(player)
            && HasAge(card)
            && IsFit(card)
            && HasSkills(player)
            && IsFromRegion(player)
            && HasTrait(player);
    }

    static bool IsInRange(long value, long min, long max) => value >= min && (max < 0 || value <= max);

    bool HasRole(Player card) =>
        role switch
        {
            "BATTING" => card.GetRole() is PlayerRole.Batsman or PlayerRole.AllRounder,
            "BOWLING" => card.GetRole() is PlayerRole.Bowler or PlayerRole.AllRounder,
            "WICKET_KEEPING" => card.GetRole() == PlayerRole.Keeper,
            _ => true,
        };

    bool HasBattingStyle(Cricketer player) =>
        criteria.BattingStyle switch
        {
            RightHanded => !player.IsLeftHanded,
            LeftHanded => player.IsLeftHanded,
            _ => true,
        };

    bool HasBowlingStyle(Cricketer player) =>
        criteria.BowlingStyle switch
        {
            Seam => !player.Spins,
            Spin => player.Spins,
            _ => true,
        };

    bool HasAge(Player card)
    {
        int minAge = ToDays(criteria.AgeMin, criteria.AgeDaysMin, defaultDays: 0);
        int maxAge = ToDays(criteria.AgeMax, criteria.AgeDaysMax, defaultDays: Player.DaysAYear - 1);
        return IsInRange(card.Age, minAge, maxAge);
    }

    /// <summary>Converts a limit of age to days. Returns <see cref="NoMaximum"/> if it isn't set.</summary>
    /// <param name="defaultDays">The number of days to add if only the years are given.</param>
    static int ToDays(int years, int days, int defaultDays)
    {
        if (years < 0)
            return NoMaximum;
        return years * Player.DaysAYear + (days < 0 ? defaultDays : days);
    }

    // levels of form and fitness start at 1 in the player's card, but at 0 in the criteria
    bool IsFit(Player card) => card.GetFormValue() > criteria.FormMin && card.GetFitnessValue() > criteria.FitnessMin;

    bool HasSkills(Cricketer player) =>
        HasLevel(player.Experience, criteria.ExperienceMin, NoMaximum)
        && HasLevel(player.BattingSeam, criteria.BattingSeamMin, criteria.BattingSeamMax)
        && HasLevel(player.BattingSpin, criteria.BattingSpinMin, criteria.BattingSpinMax)
        && HasLevel(player.BowlingMain, criteria.BowlingMainMin, criteria.BowlingMainMax)
        && HasLevel(player.BowlingVariation, criteria.BowlingVariationMin, criteria.BowlingVariationMax)
        && HasLevel(player.Keeping, criteria.WicketKeeperMin, criteria.WicketKeeperMax)
        && HasLevel(player.Fielding, criteria.FieldingMin, criteria.FieldingMax);

    static bool HasLevel(int points, int min, int max) => IsInRange(SkillPoints.LevelOf(points), min, max);

    bool IsFromRegion(Cricketer player) =>
        criteria.RegionId == 0 || criteria.RegionId == player.RegionId || criteria.RegionId == player.CountryId;

    bool HasTrait(Cricketer player) =>
        traits.Length == 0
        || player.Traits.Exists(learnt => traits.Contains(learnt.Type, StringComparer.OrdinalIgnoreCase));

    /// <summary>
    /// Sorts by the criterion that the manager has chosen. By default, the auction that ends first comes first.
    /// </summary>
    IEnumerable<Auction> Sort(IEnumerable<Auction> auctions)
    {
        if (skillsBySortOrder.TryGetValue(criteria.SortOrder, out var skillOf))
            return auctions.OrderByDescending(auction => skillOf(world.Cricketers[auction.PlayerId]));
        return criteria.SortOrder switch
        {
            "created_at" => auctions.OrderByDescending(auction => auction.Id),
            "current_active_price" => auctions.OrderBy(auction => auction.Price),
            "age" => auctions.OrderBy(auction => CardOf(auction).Age),
            "salary" => auctions.OrderBy(auction => CardOf(auction).Salary),
            "skill_index" => auctions.OrderByDescending(auction => CardOf(auction).SkillIndex),
            "bowling_style" => auctions.OrderBy(auction => CardOf(auction).BowlingStyle),
            _ => auctions.OrderBy(auction => auction.EndsAt),
        };
    }

    Player CardOf(Auction auction) => world.CardOf(world.Cricketers[auction.PlayerId]);
}
