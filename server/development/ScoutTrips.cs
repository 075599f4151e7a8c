namespace Vantrel.Server;

/// <summary>
/// The scout's own searches: at home, guided by the manager's scout points, or in any country of the cricket world.
/// After each search, the scout rests for a week. The longer the manager waits between searches at home, the older the
/// players who are found there.
/// </summary>
sealed class ScoutTrips(World world) : IWeekly
{
    const int Year = Player.DaysAYear;
    const int RestTime = 7 * WorldClock.Day;
    const int JourneyTime = 2 * WorldClock.Day;

    public const int PriceOfEndingRest = 4;
    public const int FeePerFan = 20;
    public const int JourneyPricePerFan = 40;
    public const int UpkeepPerFan = 1;

    // the age limits for recruits found at home, and how much the upper limit rises with each day since the last
    // search, all in days
    const int MinAge = 17 * Year;
    const int MaxAge = 20 * Year;
    const int OlderEachDay = 5;

    const int MinAgeAbroad = 18 * Year;
    const int MaxAgeAbroad = 20 * Year;

    // the strength of recruits, relative to the median in the club's league. Abroad, the minimum rises with the
    // country's potential
    const float MinStrengthAtHome = .4f;
    const float MaxStrengthAtHome = .8f;
    const float MinStrengthAbroad = .3f;
    const float MaxStrengthAbroad = 1;

    /// <summary>
    /// The maximum number of points that count for a skill, and the total of all skills below which the manager is
    /// warned that the player may be poor.
    /// </summary>
    public const int MaxPoints = 7;
    public const int FewPoints = 15;

    /// <summary>
    /// The skill that each point guarantees, as a fraction of the median strength in the club's league.
    /// </summary>
    const float GuaranteePerPoint = .08f;

    /// <summary>The countries that the scout can visit, best first.</summary>
    static readonly string[] rankedCountries =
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
    static readonly int[] unlockLevels = [0, 0, 0, 7, 8, 9, 10, 12, 14, 16, 18, 20];

    Club ClubOf(Manager manager) => world.Clubs[manager.ClubId];

    bool IsTravelling(Manager manager) => manager.Scouting.ArrivesAt > world.Now;

    /// <summary>The country where the scout is or, while he travels, the one he has left.</summary>
    int LocationOf(Manager manager)
    {
        var book = manager.Scouting;
        bool hasArrived = book.DestinationId > 0 && !IsTravelling(manager);
        int countryId = hasArrived ? book.DestinationId : book.CountryId;
        return countryId > 0 ? countryId : ClubOf(manager).CountryId;
    }

    /// <summary>The world time until which the scout travels or, once he has arrived, rests.</summary>
    long BusyUntil(Manager manager) => IsTravelling(manager) ? manager.Scouting.ArrivesAt : manager.Scouting.RestsUntil;

    bool IsBusy(Manager manager) => BusyUntil(manager) > world.Now;

    /// <summary>
    /// The name of the foreign country in which the scout could search now, or null if he is at home or busy.
    /// </summary>
    public string? IdleCountryOf(Manager manager)
    {
        int countryId = LocationOf(manager);
        bool isAbroad = countryId != ClubOf(manager).CountryId;
        return isAbroad && !IsBusy(manager) ? Places.FindCountry(countryId).Name : null;
    }

    void BeginSearch(Manager manager)
    {
        world.Scouts.EnsureNobodyWaits(manager);
        if (IsTravelling(manager))
            throw new Refusal("Your scout is travelling.");
        if (IsBusy(manager))
            throw new Refusal("Your scout is on cooldown period.");
        world.Managers.Edit(manager).Scouting.RestsUntil = world.Now + RestTime;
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
            book.CollectedPoints.Add(skill, book.FoundPoints.Of(skill));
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
        var prospect = new Prospect(MinAge, MaxAgeOf(book), MinStrengthAtHome, MaxStrengthAtHome);
        var recruit = world.Scouts.CreateRecruit(manager, prospect, teach: player =>
            RaiseToGuaranteedSkills(player, book, medianStrength)
        );
        SpendPoints(book);
        book.LastSearchDay = world.Clock.Today;
        return recruit;
    }

    static void RaiseToGuaranteedSkills(Cricketer player, ScoutBook book, float medianStrength)
    {
        foreach (var skill in Skill.All)
        {
            int guaranteedPoints = GuaranteedSkillOf(book, skill, medianStrength);
            skill.SetPoints(player, Math.Max(skill.PointsOf(player), guaranteedPoints));
        }
    }

    /// <summary>Spends the points that have counted. Those that exceed the limit are kept for the next search.</summary>
    static void SpendPoints(ScoutBook book)
    {
        foreach (var skill in Skill.All)
            book.CollectedPoints.Add(skill, -CountedPointsOf(book, skill));
    }

    static int CountedPointsOf(ScoutBook book, Skill skill) => Math.Min(MaxPoints, book.CollectedPoints.Of(skill));

    /// <summary>The minimum of a skill, in skill points, that the manager's scout points guarantee.</summary>
    static int GuaranteedSkillOf(ScoutBook book, Skill skill, float medianStrength) =>
        ToSkillPoints(GuaranteePerPoint * CountedPointsOf(book, skill) * medianStrength);

    static int ToSkillPoints(float stars) => Math.Min(SkillPoints.Max, (int)(SkillPoints.PerLevel * stars));

    int MaxAgeOf(ScoutBook book)
    {
        int daysSinceSearch = book.LastSearchDay == 0 ? 0 : world.Clock.Today - book.LastSearchDay;
        int maxAge = MinAge + OlderEachDay * (1 + daysSinceSearch);
        return Math.Clamp(maxAge, MinAge + OlderEachDay, MaxAge);
    }

    public YouthScoutPage CreateHomePage(Manager manager)
    {
        var club = ClubOf(manager);
        var book = manager.Scouting;
        bool isBusy = IsBusy(manager);
        bool hasUncollectedPoints = ScoutPoints.Sum(book.FoundPoints) > 0;
        return new()
        {
            CanScout = !isBusy && !hasUncollectedPoints && world.Scouts.WaitingRecruitOf(manager) == null,
            HasUncollectedPoints = hasUncollectedPoints,
            IsScoutBusy = isBusy,
            SecondsUntilSearch = world.Clock.SecondsTo(BusyUntil(manager)),
            CanEndRest = !IsTravelling(manager),
            TimerCaption = IsTravelling(manager) ? "He lands in" : "He can search again in",
            MainButtonText = hasUncollectedPoints ? "Collect" : "Scout",
            HasFewPoints = Skill.All.Sum(skill => CountedPointsOf(book, skill)) < FewPoints,
            MinAge = MinAge,
            // the limit rises with each day since the last search
            MaxAge = MaxAgeOf(book),
            SecondsUntilAgeChange = world.Clock.SecondsToTomorrow,
            ShowAgeTimer = book.LastSearchDay > 0 && MaxAgeOf(book) < MaxAge,
            Scout = new() { ScoutFees = FeePerFan * club.Fans, GlintcoinsToEndRest = PriceOfEndingRest },
            Skills = ListSkillRanges(manager),
        };
    }

    /// <summary>
    /// For each skill, the level that the manager's scout points guarantee to the next recruit, on a scale that ends at
    /// the median strength in the club's league.
    /// </summary>
    public List<RecruitSkillRange> ListSkillRanges(Manager manager)
    {
        var book = manager.Scouting;
        float medianStrength = world.Scouts.MedianStrengthOf(ClubOf(manager));
        return
        [
            .. Skill.All.Select(skill => new RecruitSkillRange
            {
                SkillKey = skill.Key,
                MinLevelName = SkillPoints.NameOf(GuaranteedSkillOf(book, skill, medianStrength)),
                MaxLevelName = SkillPoints.NameOf(ToSkillPoints(medianStrength)),
                Points = CountedPointsOf(book, skill),
                MaxPoints = MaxPoints,
                Progress = GuaranteePerPoint * CountedPointsOf(book, skill),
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
        // the better the country, the stronger its weakest players: managers see this potential on its card
        float potential = CreateCard(manager, Places.FindCountry(countryId)).MinPotential / 100f;
        float minStrength = MinStrengthAbroad + potential / 2;
        var prospect = new Prospect(MinAgeAbroad, MaxAgeAbroad, minStrength, MaxStrengthAbroad);
        var recruit = world.Scouts.CreateRecruit(manager, prospect, countryId);
        if (IsPicky(manager))
            recruit.GlintcoinsFrom = world.Now + WorldClock.Day;
        return recruit;
    }

    bool IsPicky(Manager manager) => world.Scouts.CanSetWishes(manager) && manager.Scouting.Wishes.ArePicky;

    /// <summary>Sends the scout to another country.</summary>
    public void Travel(Manager manager, int countryId)
    {
        var club = ClubOf(manager);
        var book = manager.Scouting;
        bool isRepeatedRequest = IsTravelling(manager) && book.DestinationId == countryId;
        if (isRepeatedRequest)
            return;
        var country = FindDestination(manager, countryId);
        int departureId = LocationOf(manager);
        long price = (long)JourneyPricePerFan * club.Fans;
        world.Bank.Charge(club, price, MoneyKind.Scouting, $"The scout's trip to {country.Name}");
        world.Managers.Edit(manager);
        book.CountryId = departureId;
        book.DestinationId = countryId;
        book.ArrivesAt = world.Now + JourneyTime;
    }

    /// <exception cref="Refusal">The scout can't travel to this country now.</exception>
    Country FindDestination(Manager manager, int countryId)
    {
        if (IsTravelling(manager))
            throw new Refusal("Scout relocation in progress");
        if (Places.AllCountries.FirstOrDefault(country => country.Id == countryId) is not { } country)
            throw new Refusal("There is no such country.");
        Refusal.ThrowIf(CreateCard(manager, country).UnlockRequirement);
        if (LocationOf(manager) == countryId)
            throw new Refusal("Your scout is already there.");
        return country;
    }

    public ScoutMapPage CreateMapPage(Manager manager)
    {
        var club = ClubOf(manager);
        var book = manager.Scouting;
        var countries = Places
            .AllCountries.Select(country => CreateCard(manager, country))
            .OrderBy(country => country.WorldRank)
            .ToList();
        var scout = new TravellingScout
        {
            CurrentCountry = countries.Find(country => country.HasScout)!,
            // the scout rests after each search
            HasRecruitedYouth = book.RestsUntil > world.Now,
            Countries = countries,
            JourneyPrice = JourneyPricePerFan * club.Fans,
            JourneySeconds = world.Clock.SecondsTo(world.Now + JourneyTime),
            ArrivesAt = world.Clock.UnixOf(book.ArrivesAt),
        };
        if (IsTravelling(manager))
            scout.Journey = new()
            {
                Id = book.DestinationId,
                Destination = countries.Find(country => country.Id == book.DestinationId)!,
                ArrivesAt = scout.ArrivesAt,
                Progress = 1 - (book.ArrivesAt - world.Now) / (float)JourneyTime,
            };
        return new()
        {
            SecondsUntilSearch = world.Clock.SecondsTo(BusyUntil(manager)),
            IsScoutBusy = IsBusy(manager),
            // recruits who were found to match the manager's preferences cost Glintcoins after a day
            HasLateFee = IsPicky(manager),
            HasUnlockedCountries = Reputations.LevelOf(manager) >= unlockLevels.First(level => level > 0),
            UnlockedCountriesText =
                "Stronger countries are opening to our scout, one by one. The better their cricket, the better the players he finds!",
            Scout = scout,
        };
    }

    YouthScoutCountry CreateCard(Manager manager, Country country)
    {
        var club = ClubOf(manager);
        int rank = RankOf(country);
        bool isHome = country.Id == club.CountryId;
        int unlockLevel = isHome ? 0 : UnlockLevelOf(rank, Places.FindCountry(club.CountryId));
        bool isUnlocked = Reputations.LevelOf(manager) >= unlockLevel;
        return new()
        {
            Id = country.Id,
            Name = country.Name,
            WorldRank = rank,
            IsHomeCountry = isHome,
            HasScout = country.Id == LocationOf(manager),
            IsUnlocked = isUnlocked,
            UnlockRequirement = isUnlocked ? "" : $"Opens at level {unlockLevel}",
            WeeklyExpenses = WeeklyCostIn(country, club),
        };
    }

    /// <summary>The country's place among the cricket nations, starting with 1 for the best.</summary>
    static int RankOf(Country country) => 1 + Array.IndexOf(rankedCountries, country.Name);

    /// <summary>
    /// The weekly cost of a stay in a country. It is lowest in the weakest country, and rises with each better one.
    /// </summary>
    static int WeeklyCostIn(Country country, Club club)
    {
        if (country.Id == club.CountryId)
            return 0;
        int weakerCountries = rankedCountries.Length - RankOf(country);
        return UpkeepPerFan * club.Fans * (weakerCountries + 2);
    }

    /// <summary>
    /// The manager level that unlocks a foreign country. It is unlocked after all weaker ones, not counting the
    /// manager's home country.
    /// </summary>
    static int UnlockLevelOf(int rank, Country home)
    {
        var weakerCountries = rankedCountries.Skip(rank).Where(name => name != home.Name);
        return unlockLevels[weakerCountries.Count()];
    }

    /// <summary>
    /// The weekly cost of the scout's stay abroad. While he travels, he costs as much as in the country he has left.
    /// </summary>
    public int WeeklyCostOf(Manager manager) => WeeklyCostIn(Places.FindCountry(LocationOf(manager)), ClubOf(manager));

    /// <summary>Pays for the scouts' stays abroad.</summary>
    public void PassWeek()
    {
        var managers = world.Managers.Where(manager =>
            manager.Scouting is { CountryId: > 0 } or { DestinationId: > 0 }
        );
        foreach (var manager in managers.ToList())
            PayForStay(manager);
    }

    /// <summary>Pays for a week of the scout's stay abroad. If the club can't afford it, he returns home.</summary>
    void PayForStay(Manager manager)
    {
        var club = ClubOf(manager);
        var country = Places.FindCountry(LocationOf(manager));
        if (country.Id == club.CountryId)
            return;
        int cost = WeeklyCostIn(country, club);
        if (cost <= club.Money)
        {
            world.Bank.Pay(club, -cost, MoneyKind.Scouting, $"The scout's stay in {country.Name}");
            return;
        }
        BringHome(manager);
        world.Notices.Add(
            manager,
            $"We couldn't afford our scout's stay in {country.Name}: he's back home.",
            PageNames.Scout
        );
    }

    void BringHome(Manager manager)
    {
        var book = world.Managers.Edit(manager).Scouting;
        book.CountryId = 0;
        book.DestinationId = 0;
        book.ArrivesAt = 0;
    }
}

sealed partial class World
{
    public ScoutTrips ScoutTrips => field ??= Component<ScoutTrips>();
}
