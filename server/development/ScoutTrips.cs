namespace Vantrel.Server;

/// <summary>
/// The scout's own searches: at home, guided by the manager's scout points, or in any country of the cricket world.
/// After each search, the scout rests for a week. The longer the manager waits between searches at home, the older the
/// players who are found there.
/// </summary>
sealed class ScoutTrips(World world) : IWeekly
{
    const int Year = Player.DaysAYear;
    const int Rest = 7 * WorldClock.Day;
    const int Journey = 2 * WorldClock.Day;

    public const int PriceOfEndingRest = 4;
    public const int FeePerFan = 20;
    public const int JourneyPricePerFan = 40;
    public const int UpkeepPerFan = 1;

    // the age limits for recruits found at home, and how much the upper limit rises with each day since the last
    // search, all in days
    const int MinAge = 17 * Year;
    const int MaxAge = 20 * Year;
    const int OlderEachDay = 5;

    /// <summary>
    /// The maximum number of points that count for a skill, and the total of all skills below which the manager is
    /// warned that the player may be poor.
    /// </summary>
    public const int MaxPoints = 7;
    public const int FewPoints = 15;

    /// <summary>
    /// The skill that each point guarantees, as a fraction of the median strength in the club's league.
    /// </summary>
    const float SureByAPoint = .08f;

    /// <summary>The countries that the scout can visit, best first.</summary>
    static readonly string[] ranks =
    [
        "India",
        "Australia",
        "England",
        "South Africa",
        "New Zealand",
        "Pakistan",
        "Sri Lanka",
        "West Indies",
        "Bangladesh",
        "Afghanistan",
        "Ireland",
        "Zimbabwe",
        "Nepal",
    ];

    /// <summary>
    /// The manager levels that unlock the countries, from the weakest country to the best. The manager's own country is
    /// left out, because it is always open.
    /// </summary>
    static readonly int[] levels = [0, 0, 0, 7, 8, 9, 10, 12, 14, 16, 18, 20];

    Club ClubOf(Manager manager) => world.Clubs[manager.ClubId];

    bool IsTravelling(Manager manager) => manager.Scouting.ArrivesAt > world.Now;

    /// <summary>The country where the scout is or, while he travels, the one he has left.</summary>
    int LocationOf(Manager manager)
    {
        var book = manager.Scouting;
        bool hasArrived = book.DestinationId > 0 && !IsTravelling(manager);
        int abroad = hasArrived ? book.DestinationId : book.CountryId;
        return abroad > 0 ? abroad : ClubOf(manager).CountryId;
    }

    /// <summary>The world time until which the scout travels or, once he has arrived, rests.</summary>
    long BusyUntil(Manager manager) => IsTravelling(manager) ? manager.Scouting.ArrivesAt : manager.Scouting.RestsUntil;

    /// <summary>
    /// The name of the foreign country in which the scout could search now, or null if he is at home or busy.
    /// </summary>
    public string? IdleCountryOf(Manager manager) =>
        LocationOf(manager) is var id && id != ClubOf(manager).CountryId && BusyUntil(manager) <= world.Now
            ? Places.Country(id).Name
            : null;

    void BeginSearch(Manager manager)
    {
        world.Scouts.EnsureNobodyWaits(manager);
        if (IsTravelling(manager))
            throw new Refusal("Your scout is travelling.");
        if (BusyUntil(manager) > world.Now)
            throw new Refusal("Your scout is on cooldown period.");
        world.Managers.Edit(manager).Scouting.RestsUntil = world.Now + Rest;
    }

    public void EndRest(Manager manager)
    {
        // the scout has already rested, so this may be a repeated request, which mustn't cost anything
        if (manager.Scouting.RestsUntil <= world.Now)
            return;
        world.Bank.ChargeGlintcoins(manager, PriceOfEndingRest, "The scout's rest cut short");
        world.Managers.Edit(manager).Scouting.RestsUntil = 0;
    }

    /// <summary>Collects the scout points from power-ups. Until then, they don't count for the next search.</summary>
    public void Collect(Manager manager)
    {
        var book = world.Managers.Edit(manager).Scouting;
        foreach (var skill in Skill.All)
            book.CollectedPoints.Of(skill) += book.FoundPoints.Of(skill);
        book.FoundPoints = new();
    }

    public Recruit SearchAtHome(Manager manager)
    {
        if (ScoutPoints.Sum(manager.Scouting.FoundPoints) > 0)
            throw new Refusal("Collect your scout points first.");
        var club = ClubOf(manager);
        var book = manager.Scouting;
        BeginSearch(manager);
        world.Bank.Charge(club, (long)FeePerFan * club.Fans, MoneyKind.Scouting, "Scouting at home");
        float medianStrength = world.Scouts.MedianStrengthOf(club);
        var recruit = world.Scouts.CreateRecruit(manager, new(MinAge, MaxAgeOf(book), .4f, .8f), teach: player =>
        {
            foreach (var skill in Skill.All)
                skill.Set(player, Math.Max(skill.Of(player), GuaranteedPointsOf(book, skill, medianStrength)));
        });
        // points that exceed the limit are kept for the next search
        foreach (var skill in Skill.All)
            book.CollectedPoints.Of(skill) -= CountedPointsOf(book, skill);
        book.LastSearchDay = world.Clock.Today;
        return recruit;
    }

    static int CountedPointsOf(ScoutBook book, Skill skill) => Math.Min(MaxPoints, book.CollectedPoints.Of(skill));

    static int GuaranteedPointsOf(ScoutBook book, Skill skill, float medianStrength) =>
        Points(SureByAPoint * CountedPointsOf(book, skill) * medianStrength);

    static int Points(float stars) => Math.Min(SkillPoints.Max, (int)(SkillPoints.PerLevel * stars));

    int MaxAgeOf(ScoutBook book) =>
        book.LastSearchDay == 0
            ? MinAge + OlderEachDay
            : Math.Clamp(
                MinAge + OlderEachDay * (1 + world.Clock.Today - book.LastSearchDay),
                MinAge + OlderEachDay,
                MaxAge
            );

    public YouthScoutPage Show(Manager manager)
    {
        var club = ClubOf(manager);
        var book = manager.Scouting;
        bool rests = BusyUntil(manager) > world.Now;
        bool collects = ScoutPoints.Sum(book.FoundPoints) > 0;
        return new()
        {
            CanScout = !rests && !collects && world.Scouts.WaitingRecruitOf(manager) == null,
            HasUncollectedPoints = collects,
            IsScoutBusy = rests,
            SecondsUntilSearch = world.Clock.SecondsTo(BusyUntil(manager)),
            CanEndRest = !IsTravelling(manager),
            TimerCaption = IsTravelling(manager) ? "He lands in" : "He can search again in",
            MainButtonText = collects ? "Collect" : "Scout",
            HasFewPoints = Skill.All.Sum(skill => CountedPointsOf(book, skill)) < FewPoints,
            MinAge = MinAge,
            MaxAge = MaxAgeOf(book),
            SecondsUntilAgeChange = world.Clock.SecondsToTomorrow,
            ShowAgeTimer = book.LastSearchDay > 0 && MaxAgeOf(book) < MaxAge,
            Scout = new() { ScoutFees = FeePerFan * club.Fans, GlintcoinsToEndRest = PriceOfEndingRest },
            Skills = ShowPoints(manager),
        };
    }

    public List<RecruitSkillRange> ShowPoints(Manager manager)
    {
        var book = manager.Scouting;
        float medianStrength = world.Scouts.MedianStrengthOf(ClubOf(manager));
        return
        [
            .. Skill.All.Select(skill => new RecruitSkillRange
            {
                SkillKey = skill.Key,
                MinLevelName = SkillPoints.NameOf(GuaranteedPointsOf(book, skill, medianStrength)),
                MaxLevelName = SkillPoints.NameOf(Points(medianStrength)),
                Points = CountedPointsOf(book, skill),
                MaxPoints = MaxPoints,
                Progress = SureByAPoint * CountedPointsOf(book, skill),
                UncollectedPoints = book.FoundPoints.Of(skill),
            }),
        ];
    }

    /// <param name="countryId">The country in which the manager's page shows the scout. The search is refused if he has
    /// left it in the meantime.</param>
    public Recruit SearchAbroad(Manager manager, int countryId)
    {
        if (LocationOf(manager) != countryId)
            throw new Refusal("Your scout has left this country.");
        BeginSearch(manager);
        float potential = Describe(manager, Places.Country(countryId)).MinPotential / 100f;
        var recruit = world.Scouts.CreateRecruit(manager, new(18 * Year, 20 * Year, .3f + potential / 2, 1), countryId);
        if (IsPicky(manager))
            recruit.GlintcoinsFrom = world.Now + WorldClock.Day;
        return recruit;
    }

    bool IsPicky(Manager manager) => world.Scouts.CanSetWishes(manager) && manager.Scouting.Wishes.ArePicky;

    public void Travel(Manager manager, int countryId)
    {
        var club = ClubOf(manager);
        var book = manager.Scouting;
        if (IsTravelling(manager) && book.DestinationId == countryId)
            return;
        if (IsTravelling(manager))
            throw new Refusal("Scout relocation in progress");
        if (Places.AllCountries.FirstOrDefault(country => country.Id == countryId) is not { } country)
            throw new Refusal("There is no such country.");
        if (Describe(manager, country) is { IsUnlocked: false } closed)
            throw new Refusal(closed.UnlockRequirement);
        int place = LocationOf(manager);
        if (place == countryId)
            throw new Refusal("Your scout is already there.");
        world.Bank.Charge(
            club,
            (long)JourneyPricePerFan * club.Fans,
            MoneyKind.Scouting,
            $"The scout's trip to {country.Name}"
        );
        world.Managers.Edit(manager);
        book.CountryId = place;
        book.DestinationId = countryId;
        book.ArrivesAt = world.Now + Journey;
    }

    public ScoutMapPage ShowWorld(Manager manager)
    {
        var club = ClubOf(manager);
        var book = manager.Scouting;
        var countries = Places
            .AllCountries.Select(country => Describe(manager, country))
            .OrderBy(country => country.WorldRank)
            .ToList();
        int level = Reputations.LevelOf(manager);
        return new()
        {
            SecondsUntilSearch = world.Clock.SecondsTo(BusyUntil(manager)),
            IsScoutBusy = BusyUntil(manager) > world.Now,
            HasLateFee = IsPicky(manager),
            HasUnlockedCountries = level >= levels.First(opens => opens > 0),
            UnlockedCountriesText =
                "Stronger countries are opening to our scout, one by one. The better their cricket, the better the players he finds!",
            Scout = new()
            {
                CurrentCountry = countries.Find(country => country.HasScout)!,
                HasRecruitedYouth = book.RestsUntil > world.Now,
                Countries = countries,
                JourneyPrice = JourneyPricePerFan * club.Fans,
                JourneySeconds = world.Clock.SecondsTo(world.Now + Journey),
                ArrivesAt = world.Clock.UnixOf(book.ArrivesAt),
                Journey = !IsTravelling(manager)
                    ? null
                    : new()
                    {
                        Id = book.DestinationId,
                        Destination = countries.Find(country => country.Id == book.DestinationId)!,
                        ArrivesAt = world.Clock.UnixOf(book.ArrivesAt),
                        Progress = 1 - (book.ArrivesAt - world.Now) / (float)Journey,
                    },
            },
        };
    }

    YouthScoutCountry Describe(Manager manager, Country country)
    {
        var club = ClubOf(manager);
        int rank = 1 + Array.IndexOf(ranks, country.Name);
        bool isHome = country.Id == club.CountryId;
        // a country is unlocked after all weaker ones; the manager's home country doesn't count
        int opens = isHome ? 0 : levels[ranks.Skip(rank).Count(other => other != Places.Country(club.CountryId).Name)];
        return new()
        {
            Id = country.Id,
            Name = country.Name,
            WorldRank = rank,
            IsHomeCountry = isHome,
            HasScout = country.Id == LocationOf(manager),
            IsUnlocked = opens <= Reputations.LevelOf(manager),
            UnlockRequirement = opens <= Reputations.LevelOf(manager) ? "" : $"Opens at level {opens}",
            WeeklyExpenses = isHome ? 0 : UpkeepPerFan * club.Fans * (ranks.Length + 2 - rank),
        };
    }

    /// <summary>
    /// The weekly cost of the scout's stay abroad. While he travels, he costs as much as in the country he has left.
    /// </summary>
    public int WeeklyCostOf(Manager manager) => Describe(manager, Places.Country(LocationOf(manager))).WeeklyExpenses;

    /// <summary>Pays for the scout's stay abroad. If the club can't afford it, he returns home.</summary>
    public void PassWeek()
    {
        foreach (
            var manager in world
                .Managers.Where(manager => manager.Scouting is { CountryId: > 0 } or { DestinationId: > 0 })
                .ToList()
        )
        {
            var club = ClubOf(manager);
            var country = Describe(manager, Places.Country(LocationOf(manager)));
            if (country.WeeklyExpenses <= club.Money)
                world.Bank.Pay(
                    club,
                    -country.WeeklyExpenses,
                    MoneyKind.Scouting,
                    $"The scout's stay in {country.Name}"
                );
            else
            {
                var book = world.Managers.Edit(manager).Scouting;
                book.CountryId = 0;
                book.DestinationId = 0;
                book.ArrivesAt = 0;
                world.Notices.Add(
                    manager,
                    $"We couldn't afford our scout's stay in {country.Name}: he's back home.",
                    PageNames.Scout
                );
            }
        }
    }
}

sealed partial class World
{
    public ScoutTrips ScoutTrips => field ??= Component<ScoutTrips>();
}
