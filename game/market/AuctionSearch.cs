namespace Vantrel.Game;

/// <summary>
/// Converts the server's search criteria to the filters that the manager sees, and back. Works on a copy of the
/// criteria.
/// </summary>
sealed class AuctionSearch
{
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
            (search = new(new() { CriteriaId = initial.CriteriaId })).FillView(view, regions, traits);
        view.ShowButton.Pressed = () => chosen(Read());
        page.Run(async () =>
        {
            await view.UntilClosed();
            closed(Read());
        });

        TransferCriteria Read()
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
            var own = criteria;
            if (own.BattingStyle > 0)
                yield return battingStyles[own.BattingStyle];
            if (own.BowlingStyle > 0)
                yield return own.BowlingStyle == 1 ? "Seam" : "Spin";
            if (
                Between(AgeRange.Youngest, AgeRange.Oldest, days =>
                    new Player { Age = (int)days }.GetDisplayAgeShortForm()
                ) is
                { } age
            )
                yield return age;
            if (Between(own.ActivePriceMin, own.ActivePriceMax, Format.Money) is { } price)
                yield return price;
            if (own.FormMin > 0)
                yield return $"Form: {FormScale.Levels[own.FormMin].Name} +";
            if (own.FitnessMin > 0)
                yield return $"Fitness: {FormScale.Levels[own.FitnessMin].Name} +";
            if (own.ExperienceMin > 0)
                yield return $"Experience: {Player.GetLevelName(own.ExperienceMin)} +";
            foreach (var skill in PlayerSkill.All)
            {
                var (low, high) = SkillRangeOf(skill.Key);
                if (
                    Between(low > 0 ? low : -1, high < SkillScale.Max ? high : -1, level =>
                        Player.GetLevelName((int)level)
                    ) is
                    { } levels
                )
                    yield return $"{skill.Name}: {levels}";
            }

            static string? Between(long low, long high, Func<long, string> tell) =>
                low < 0
                    ? high < 0
                        ? null
                        : $"Up to {tell(high)}"
                    : high < 0
                        ? $"{tell(low)} +"
                        : $"{tell(low)} to {tell(high)}";
        }
    }

    /// <summary>
    /// Returns the player's value for the criterion by which the list is sorted. Empty if every list shows that value
    /// already.
    /// </summary>
    public string SortValueOf(Player player) => player.SortValue(criteria.SortOrder);

    void FillView(AuctionFiltersView view, List<RegionData> regions, List<PlayerTrait> traits)
    {
        var own = criteria;
        view.Sort.Options = [.. orders.Select(order => order.Name)];
        view.Sort.SelectedIndex = Array.FindIndex(orders, order => order.Value == own.SortOrder);
        view.Region.Options = ["Any Region", .. regions.Select(region => region.Name)];
        view.Region.SelectedIndex = 1 + regions.FindIndex(region => region.Id == own.RegionId);
        view.Bats.Select(battingStyles[own.BattingStyle]);
        view.Bowls.Select(bowlingStyles[own.BowlingStyle]);
        view.Form.SelectedIndex = own.FormMin;
        view.Fitness.SelectedIndex = own.FitnessMin;
        view.Experience.SelectedIndex = own.ExperienceMin;
        view.Price.Show(
            own.ActivePriceMin < 0 ? 0 : PriceStepOf(own.ActivePriceMin),
            own.ActivePriceMax < 0 ? MaxPriceStep : PriceStepOf(own.ActivePriceMax)
        );
        view.MinPrice.Text = Write(own.ActivePriceMin);
        view.MaxPrice.Text = Write(own.ActivePriceMax);
        var (youngest, oldest) = AgeRange;
        view.Age.Show(youngest < 0 ? MinAge : youngest, oldest < 0 ? MaxAge : oldest);
        foreach (var (i, skill) in PlayerSkill.All.Index())
        {
            var (low, high) = SkillRangeOf(skill.Key);
            view.Skills[i].Show(low, high < 0 ? SkillScale.Max : high);
        }
        view.HasTraits = traits.Count > 0;
        view.Traits.Show(traits, own.TraitTypes.Split(','));

        static string Write(long price) => price < 0 ? "" : $"{price}";
    }

    void ReadView(AuctionFiltersView view, List<RegionData> regions)
    {
        var own = criteria;
        own.TraitTypes = string.Join(',', view.Traits.SelectedTypes);
        own.SortOrder = orders[Math.Max(0, view.Sort.SelectedIndex)].Value;
        own.RegionId = view.Region.SelectedIndex > 0 ? regions[view.Region.SelectedIndex - 1].Id : 0;
        own.BattingStyle = Array.IndexOf(battingStyles, view.Bats.Value);
        own.BowlingStyle = Array.IndexOf(bowlingStyles, view.Bowls.Value);
        own.FormMin = view.Form.SelectedIndex;
        own.FitnessMin = view.Fitness.SelectedIndex;
        own.ExperienceMin = view.Experience.SelectedIndex;
        var (cheapest, dearest) = BoundsOf(view.Price);
        if (view.HasPriceFields)
        {
            own.ActivePriceMin = Written(view.MinPrice);
            own.ActivePriceMax = Written(view.MaxPrice);
        }
        else
        {
            own.ActivePriceMin = cheapest == 0 ? -1 : AuctionFiltersView.PriceAt(cheapest);
            own.ActivePriceMax = dearest >= MaxPriceStep ? -1 : AuctionFiltersView.PriceAt(dearest);
        }
        // the manager may have typed the higher price first
        if (own.ActivePriceMax >= 0 && own.ActivePriceMax < own.ActivePriceMin)
            (own.ActivePriceMin, own.ActivePriceMax) = (own.ActivePriceMax, own.ActivePriceMin);
        var (youngest, oldest) = BoundsOf(view.Age);
        (own.AgeMin, own.AgeDaysMin) = youngest <= MinAge ? (-1, -1) : Math.DivRem(youngest, Player.DaysAYear);
        (own.AgeMax, own.AgeDaysMax) = oldest >= MaxAge ? (-1, -1) : Math.DivRem(oldest, Player.DaysAYear);
        foreach (var (i, skill) in PlayerSkill.All.Index())
            SetSkillRange(skill.Key, BoundsOf(view.Skills[i]));

        static long Written(TextField price) => long.TryParse(price.Text, out long written) ? written : -1;
    }

    static (int Low, int High) BoundsOf(LabelledRangeSlider range) => ((int)range.Slider.Low, (int)range.Slider.High);

    /// <summary>The youngest and oldest age in days, or -1 for any.</summary>
    (int Youngest, int Oldest) AgeRange =>
        (
            criteria.AgeMin < 0 ? -1 : criteria.AgeMin * Player.DaysAYear + Math.Max(0, criteria.AgeDaysMin),
            criteria.AgeMax < 0
                ? -1
                : criteria.AgeMax * Player.DaysAYear
                    + (criteria.AgeDaysMax < 0 ? Player.DaysAYear - 1 : criteria.AgeDaysMax)
        );

    /// <summary>
    /// Converts a price to a step of the price range, rounded down. Any price above the second-to-last step gets the
    /// last step.
    /// </summary>
    static int PriceStepOf(long price) =>
        price > AuctionFiltersView.PriceAt(MaxPriceStep - 1)
            ? MaxPriceStep
            : Enumerable.Range(0, MaxPriceStep).Last(step => AuctionFiltersView.PriceAt(step) <= price);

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
