namespace Vantrel.Game;

/// <summary>
/// Converts the server's search criteria to the filters that the manager sees, and back. Works on a copy of the
/// criteria.
/// </summary>
sealed class AuctionSearch
{
    /// <summary>Stands for a limit that isn't set. The server may also send other negative numbers.</summary>
    const int Any = -1;

    const int MaxPriceStep = AuctionFiltersView.MaxPriceStep;
    const int MinAge = AuctionFiltersView.MinAge;
    const int MaxAge = AuctionFiltersView.MaxAge;

    static readonly (string Name, string Value)[] orders =
    [
        ("Deadline", "ends_at"),
        ("Newest", "created_at"),
        ("Price", "current_active_price"),
        ("Age", "age"),
        ("Skill index", "skill_index"),
        ("Salary", "salary"),
        ("Bowling style", "bowling_style"),
        ("Experience", "experience"),
        .. PlayerSkill.All.Select(skill => (skill.Name, skill.Key)),
    ];

    static readonly string[] battingStyles = ["ANY", "RHB", "LHB"];
    static readonly string[] bowlingStyles = ["ANY", "SEAM", "SPIN"];

    readonly TransferCriteria criteria;

    public AuctionSearch(TransferCriteria criteria) =>
        this.criteria = Json.CreateFromJson<TransferCriteria>(criteria.EncodeToJson());

    /// <summary>
    /// Lets the manager edit search criteria. Changes are kept even if the manager closes the filters without
    /// searching.
    /// </summary>
    /// <param name="initial">The initial criteria.</param>
    /// <param name="traits">The traits to choose from. Empty if players can't be filtered by them.</param>
    /// <param name="chosen">Called with the chosen criteria when the manager starts the search.</param>
    /// <param name="closed">Called with the current criteria when the filters are closed.</param>
    public static void Edit(
        BaseController page,
        AuctionFiltersView view,
        TransferCriteria initial,
        List<RegionData> regions,
        List<PlayerTrait> traits,
        Action<TransferCriteria> chosen,
        Action<TransferCriteria> closed
    )
    {
        var search = new AuctionSearch(initial);
        search.FillView(view, regions, traits);
        view.ResetButton.Pressed = () =>
        {
            search = new(new() { CriteriaId = initial.CriteriaId });
            search.FillView(view, regions, traits);
        };
        view.ShowButton.Pressed = () => chosen(ReadCriteria());
        page.Run(async () =>
        {
            await view.UntilClosed();
            closed(ReadCriteria());
        });

        TransferCriteria ReadCriteria()
        {
            search.ReadView(view, regions);
            return search.criteria;
        }
    }

    /// <summary>Describes each criterion that is set, in a word or two.</summary>
    public IEnumerable<string> Summary
    {
        get
        {
            if (criteria.BattingStyle > 0)
                yield return battingStyles[criteria.BattingStyle];
            if (criteria.BowlingStyle > 0)
                yield return bowlingStyles[criteria.BowlingStyle] == "SEAM" ? "Seam" : "Spin";
            var (youngest, oldest) = AgeRange;
            if (DescribeRange(youngest, oldest, DescribeAge) is { } ages)
                yield return ages;
            if (DescribeRange(criteria.ActivePriceMin, criteria.ActivePriceMax, Format.Money) is { } prices)
                yield return prices;
            if (criteria.FormMin > 0)
                yield return $"Form: {FormScale.Levels[criteria.FormMin].Name} +";
            if (criteria.FitnessMin > 0)
                yield return $"Fitness: {FormScale.Levels[criteria.FitnessMin].Name} +";
            if (criteria.ExperienceMin > 0)
                yield return $"Experience: {Player.GetLevelName(criteria.ExperienceMin)} +";
            foreach (var skill in PlayerSkill.All)
            {
                var (low, high) = SkillRangeOf(skill.Key);
                // a range that reaches the end of the scale has no limit there
                int lowest = low > 0 ? low : Any;
                int highest = high < SkillScale.Max ? high : Any;
                if (DescribeRange(lowest, highest, level => Player.GetLevelName((int)level)) is { } levels)
                    yield return $"{skill.Name}: {levels}";
            }
        }
    }

    static string DescribeAge(long days) => new Player { Age = (int)days }.GetDisplayAgeShortForm();

    static bool IsSet(long limit) => limit >= 0;

    /// <summary>Describes a range of values. Null if it has neither a lowest nor a highest value.</summary>
    static string? DescribeRange(long lowest, long highest, Func<long, string> describe) =>
        (IsSet(lowest), IsSet(highest)) switch
        {
            (true, true) => $"{describe(lowest)} to {describe(highest)}",
            (true, false) => $"{describe(lowest)} +",
            (false, true) => $"Up to {describe(highest)}",
            _ => null,
        };

    /// <summary>
    /// Returns the player's value for the criterion by which the list is sorted. Empty if every list shows that value
    /// already.
    /// </summary>
    public string SortValueOf(Player player) => player.SortValue(criteria.SortOrder);

    /// <summary>Shows the criteria in the manager's filters.</summary>
    void FillView(AuctionFiltersView view, List<RegionData> regions, List<PlayerTrait> traits)
    {
        view.Sort.Options = [.. orders.Select(order => order.Name)];
        view.Sort.SelectedIndex = Array.FindIndex(orders, order => order.Value == criteria.SortOrder);

        // the first option is any region, which is also selected if the region isn't found
        view.Region.Options = ["Any Region", .. regions.Select(region => region.Name)];
        view.Region.SelectedIndex = 1 + regions.FindIndex(region => region.Id == criteria.RegionId);

        FillPrices(view);
        FillAbilities(view);
        view.HasTraits = traits.Count > 0;
        view.Traits.Show(traits, criteria.TraitTypes.Split(','));
    }

    void FillPrices(AuctionFiltersView view)
    {
        long lowest = criteria.ActivePriceMin;
        long highest = criteria.ActivePriceMax;
        int lowestStep = IsSet(lowest) ? PriceStepOf(lowest) : 0;
        int highestStep = IsSet(highest) ? PriceStepOf(highest) : MaxPriceStep;
        view.Price.Show(lowestStep, highestStep);
        view.MinPrice.Text = IsSet(lowest) ? $"{lowest}" : "";
        view.MaxPrice.Text = IsSet(highest) ? $"{highest}" : "";
    }

    void FillAbilities(AuctionFiltersView view)
    {
        view.Bats.Select(battingStyles[criteria.BattingStyle]);
        view.Bowls.Select(bowlingStyles[criteria.BowlingStyle]);
        view.Form.SelectedIndex = criteria.FormMin;
        view.Fitness.SelectedIndex = criteria.FitnessMin;
        view.Experience.SelectedIndex = criteria.ExperienceMin;

        var (youngest, oldest) = AgeRange;
        view.Age.Show(IsSet(youngest) ? youngest : MinAge, IsSet(oldest) ? oldest : MaxAge);
        foreach (var (i, skill) in PlayerSkill.All.Index())
        {
            var (low, high) = SkillRangeOf(skill.Key);
            view.Skills[i].Show(low, IsSet(high) ? high : SkillScale.Max);
        }
    }

    void ReadView(AuctionFiltersView view, List<RegionData> regions)
    {
        criteria.TraitTypes = string.Join(',', view.Traits.SelectedTypes);
        criteria.SortOrder = orders[Math.Max(0, view.Sort.SelectedIndex)].Value;
        criteria.RegionId = view.Region.SelectedIndex > 0 ? regions[view.Region.SelectedIndex - 1].Id : 0;
        criteria.BattingStyle = Array.IndexOf(battingStyles, view.Bats.Value);
        criteria.BowlingStyle = Array.IndexOf(bowlingStyles, view.Bowls.Value);
        criteria.FormMin = view.Form.SelectedIndex;
        criteria.FitnessMin = view.Fitness.SelectedIndex;
        criteria.ExperienceMin = view.Experience.SelectedIndex;
        ReadPrices(view);
        ReadAges(view);
        foreach (var (i, skill) in PlayerSkill.All.Index())
            SetSkillRange(skill.Key, BoundsOf(view.Skills[i]));
    }

    void ReadPrices(AuctionFiltersView view)
    {
        if (view.HasPriceFields)
        {
            criteria.ActivePriceMin = ReadPrice(view.MinPrice);
            criteria.ActivePriceMax = ReadPrice(view.MaxPrice);
        }
        else
        {
            var (lowestStep, highestStep) = BoundsOf(view.Price);
            criteria.ActivePriceMin = lowestStep == 0 ? Any : AuctionFiltersView.PriceAt(lowestStep);
            criteria.ActivePriceMax = highestStep >= MaxPriceStep ? Any : AuctionFiltersView.PriceAt(highestStep);
        }
        // the manager may have typed the higher price first
        bool areSwapped = IsSet(criteria.ActivePriceMax) && criteria.ActivePriceMax < criteria.ActivePriceMin;
        if (areSwapped)
            (criteria.ActivePriceMin, criteria.ActivePriceMax) = (criteria.ActivePriceMax, criteria.ActivePriceMin);

        static long ReadPrice(TextField field) => long.TryParse(field.Text, out long price) ? price : Any;
    }

    void ReadAges(AuctionFiltersView view)
    {
        var (youngest, oldest) = BoundsOf(view.Age);
        (criteria.AgeMin, criteria.AgeDaysMin) =
            youngest <= MinAge ? (Any, Any) : Math.DivRem(youngest, Player.DaysAYear);
        (criteria.AgeMax, criteria.AgeDaysMax) = oldest >= MaxAge ? (Any, Any) : Math.DivRem(oldest, Player.DaysAYear);
    }

    static (int Low, int High) BoundsOf(LabelledRangeSlider range) => ((int)range.Slider.Low, (int)range.Slider.High);

    /// <summary>The youngest and oldest age in days, or <see cref="Any"/>.</summary>
    (int Youngest, int Oldest) AgeRange
    {
        get
        {
            int youngest = Any;
            int oldest = Any;
            if (IsSet(criteria.AgeMin))
                youngest = criteria.AgeMin * Player.DaysAYear + Math.Max(0, criteria.AgeDaysMin);
            if (IsSet(criteria.AgeMax))
            {
                // without a number of days, the range includes the whole last year
                int days = IsSet(criteria.AgeDaysMax) ? criteria.AgeDaysMax : Player.DaysAYear - 1;
                oldest = criteria.AgeMax * Player.DaysAYear + days;
            }
            return (youngest, oldest);
        }
    }

    /// <summary>
    /// Converts a price to a step of the price range, rounded down. Any price above the second-to-last step gets the
    /// last step.
    /// </summary>
    static int PriceStepOf(long price)
    {
        int step = MaxPriceStep - 1;
        if (price > AuctionFiltersView.PriceAt(step))
            return MaxPriceStep;
        while (AuctionFiltersView.PriceAt(step) > price)
            step--;
        return step;
    }

    (int Low, int High) SkillRangeOf(string skill) =>
        skill switch
        {
            SkillKey.BattingSeam => (criteria.BattingSeamMin, criteria.BattingSeamMax),
            SkillKey.BattingSpin => (criteria.BattingSpinMin, criteria.BattingSpinMax),
            SkillKey.BowlingMain => (criteria.BowlingMainMin, criteria.BowlingMainMax),
            SkillKey.BowlingVariation => (criteria.BowlingVariationMin, criteria.BowlingVariationMax),
            SkillKey.Fielding => (criteria.FieldingMin, criteria.FieldingMax),
            _ => (criteria.WicketKeeperMin, criteria.WicketKeeperMax),
        };

    void SetSkillRange(string skill, (int Low, int High) range)
    {
        switch (skill)
        {
            case SkillKey.BattingSeam:
                (criteria.BattingSeamMin, criteria.BattingSeamMax) = range;
                break;
            case SkillKey.BattingSpin:
                (criteria.BattingSpinMin, criteria.BattingSpinMax) = range;
                break;
            case SkillKey.BowlingMain:
                (criteria.BowlingMainMin, criteria.BowlingMainMax) = range;
                break;
            case SkillKey.BowlingVariation:
                (criteria.BowlingVariationMin, criteria.BowlingVariationMax) = range;
                break;
            case SkillKey.Fielding:
                (criteria.FieldingMin, criteria.FieldingMax) = range;
                break;
            default:
                (criteria.WicketKeeperMin, criteria.WicketKeeperMax) = range;
                break;
        }
    }
}
