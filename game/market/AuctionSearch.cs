namespace Vantrel.Game;

/// <summary>What the manager looks for on the market, between the page that asks and the server's criteria.</summary>
sealed class AuctionSearch
{
    const int PriceSteps = 19, YoungestAge = 17 * Player.DaysAYear, OldestAge = 36 * Player.DaysAYear - 1;

    static readonly (string Name, string Value)[] orders =
    [
        ("Deadline", "ends_at"), ("Newest", "created_at"), ("Price", "current_active_price"), ("Age", "age"), ("Skill Index", "skill_index"), ("Salary", "salary"),
        ("Bowling Style", "bowling_style"), ("Experience", "experience"), ("Batting vs Seam Bowlers", "batting_seam"), ("Batting vs Spin Bowlers", "batting_spin"),
        ("Main Bowling", "bowling_main"), ("Bowling Variation", "bowling_variation"), ("Wicket Keeping", "wicket_keeper"), ("Fielding", "fielding"),
    ];

    static readonly string[] bats = ["ANY", "RHB", "LHB"], bowls = ["ANY", "SEAM", "SPIN"];

    public readonly FavoriteTransferCriteria Criteria = new();

    public bool IsOn => Criteria.InUse;

    public void Fill(AuctionFiltersView view, List<RegionData> regions)
    {
        var own = Criteria;
        (view.Sort.Options, view.Sort.Chosen) = ([.. orders.Select(order => order.Name)], Array.FindIndex(orders, order => order.Value == own.SortSkill));
        (view.Region.Options, view.Region.Chosen) = (["Any Region", .. regions.Select(region => region.Name)], 1 + regions.FindIndex(region => region.Id == own.RegionId));
        view.Bats.Choose(bats[own.BattingStyle]);
        view.Bowls.Choose(bowls[own.BowlingStyle]);
        (view.Form.Chosen, view.Fitness.Chosen, view.Experience.Chosen) = (own.FormMin, own.FitnessMin, own.ExperienceMin);
        view.Price.Show(own.ActivePriceMin < 0 ? 0 : StepOf(own.ActivePriceMin), own.ActivePriceMax < 0 ? PriceSteps : StepOf(own.ActivePriceMax));
        view.Age.Show(
            own.AgeMin < 0 ? YoungestAge : own.AgeMin * Player.DaysAYear + own.AgeDaysMin, own.AgeMax < 0 ? OldestAge : own.AgeMax * Player.DaysAYear + own.AgeDaysMax);
        foreach (var (i, skill) in PlayerSkill.All.Index())
        {
            var (low, high) = RangeOf(skill.Key);
            view.Skills[i].Show(low, high);
        }
        // nobody on sale has learnt any yet
        view.Traits.Active = false;
    }

    public void Read(AuctionFiltersView view, List<RegionData> regions)
    {
        var own = Criteria;
        own.SortSkill = orders[Math.Max(0, view.Sort.Chosen)].Value;
        own.RegionId = view.Region.Chosen > 0 ? regions[view.Region.Chosen - 1].Id : 0;
        (own.BattingStyle, own.BowlingStyle) = (Array.IndexOf(bats, view.Bats.Value), Array.IndexOf(bowls, view.Bowls.Value));
        (own.FormMin, own.FitnessMin, own.ExperienceMin) = (view.Form.Chosen, view.Fitness.Chosen, view.Experience.Chosen);
        var (cheapest, dearest) = Ends(view.Price);
        (own.ActivePriceMin, own.ActivePriceMax) = (cheapest == 0 ? -1 : AuctionFiltersView.PriceAt(cheapest), dearest >= PriceSteps ? -1 : AuctionFiltersView.PriceAt(dearest));
        var (youngest, oldest) = Ends(view.Age);
        (own.AgeMin, own.AgeDaysMin) = youngest <= YoungestAge ? (-1, -1) : Math.DivRem(youngest, Player.DaysAYear);
        (own.AgeMax, own.AgeDaysMax) = oldest >= OldestAge ? (-1, -1) : Math.DivRem(oldest, Player.DaysAYear);
        foreach (var (i, skill) in PlayerSkill.All.Index()) SetRange(skill.Key, Ends(view.Skills[i]));
    }

    static (int Low, int High) Ends(NamedRange range) => ((int)range.Range.Low, (int)range.Range.High);

    static int StepOf(int price) => Enumerable.Range(0, PriceSteps).First(step => AuctionFiltersView.PriceAt(step) >= price);

    (int Low, int High) RangeOf(string skill) => skill switch
    {
        "batting_seam" => (Criteria.BattingSeamMin, Criteria.BattingSeamMax),
        "batting_spin" => (Criteria.BattingSpinMin, Criteria.BattingSpinMax),
        "bowling_main" => (Criteria.BowlingMainMin, Criteria.BowlingMainMax),
        "bowling_variation" => (Criteria.BowlingVariationMin, Criteria.BowlingVariationMax),
        "fielding" => (Criteria.FieldingMin, Criteria.FieldingMax),
        _ => (Criteria.WicketKeeperMin, Criteria.WicketKeeperMax),
    };

    void SetRange(string skill, (int Low, int High) range)
    {
        switch (skill)
        {
            case "batting_seam": (Criteria.BattingSeamMin, Criteria.BattingSeamMax) = range; break;
            case "batting_spin": (Criteria.BattingSpinMin, Criteria.BattingSpinMax) = range; break;
            case "bowling_main": (Criteria.BowlingMainMin, Criteria.BowlingMainMax) = range; break;
            case "bowling_variation": (Criteria.BowlingVariationMin, Criteria.BowlingVariationMax) = range; break;
            case "fielding": (Criteria.FieldingMin, Criteria.FieldingMax) = range; break;
            default: (Criteria.WicketKeeperMin, Criteria.WicketKeeperMax) = range; break;
        }
    }
}
