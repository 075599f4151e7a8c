namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how managers find young players: at once with a jersey, or with a scout who searches at home or abroad.
/// </summary>
public sealed class ScoutTests : ManagerTests
{
    /// <summary>A day in the world, in real time.</summary>
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    /// <summary>How long the scout travels to another country.</summary>
    static readonly TimeSpan journey = 2 * day;

    /// <summary>The IDs of countries.</summary>
    const int India = 1;
    const int Nepal = 153;

    const int RegionOfIndia = 102;

    YouthScoutPage GetPage() => Game.Send(ApiHelper.GetScoutingAtHome());

    ScoutMapPage GetPageAbroad() => Game.Send(ApiHelper.GetScoutingAbroad());

    static ApiRequest<RecruitPlayerData> CreateRecruitment(int rarity) =>
        ApiHelper.RecruitYouthPlayer(rarity, countryId: 0);

    /// <summary>Finds a player at once, which uses up a jersey.</summary>
    RecruitPlayerData RecruitWithJersey(int rarity) => Game.ExpectSuccess(CreateRecruitment(rarity));

    /// <summary>The scout's search for a player, which takes money and scout points.</summary>
    static ApiRequest<RecruitPlayerData> SearchAtHome => SearchIn(countryId: 0);

    static ApiRequest<RecruitPlayerData> SearchIn(int countryId) =>
        ApiHelper.RecruitYouthPlayer(scoutLevel: 0, countryId);

    void SendHome(RecruitPlayerData found) => Game.ExpectSuccess(ApiHelper.RejectYouthPlayer(found.NewRecruit.Id));

    void GiveJerseys(int rarity, int count, int talent = 0) =>
        ChangeWorld(() =>
        {
            var gains = World.Managers.Edit(Manager).Scouting.GainsOf(rarity);
            gains.Jerseys += count;
            gains.Talent = talent;
        });

    void GiveMoney() =>
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 50_000_000;
            World.Managers.Edit(Manager).Glintcoins = 100;
        });

    /// <summary>Gives the manager scout points for each skill, which still have to be collected.</summary>
    void GiveScoutPoints(int points) =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager);
            foreach (var skill in Skill.All)
                Manager.Scouting.FoundPoints.Add(skill, points);
        });

    /// <summary>Gives the club money, and collects scout points, so that the scout can search at home.</summary>
    void PrepareSearchAtHome(int pointsPerSkill = 100)
    {
        GiveMoney();
        GiveScoutPoints(pointsPerSkill);
        Game.ExpectSuccess(ApiHelper.CollectScoutPoints());
    }

    /// <summary>
    /// A jersey recruits a young player at once. There are common, rare and epic ones, and new managers start with a
    /// single epic one.
    /// </summary>
    [Fact]
    public void Recruiting_with_a_jersey_needs_one_of_that_rarity()
    {
        const int UnknownRarity = 4;
        Assert.Equal([false, false, true], GetPage().Talents.Select(talent => talent.CanScout));
        Game.ExpectRefusal(CreateRecruitment(ScoutRarity.Rare));
        Game.ExpectRefusal(CreateRecruitment(UnknownRarity));

        GiveJerseys(ScoutRarity.Rare, 1);

        Assert.Equal([false, true, true], GetPage().Talents.Select(talent => talent.CanScout));
        Game.ExpectSuccess(CreateRecruitment(ScoutRarity.Rare));
    }

    /// <summary>The rarer a jersey is, the younger is the player whom it recruits.</summary>
    [Fact]
    public void Rare_jersey_recruits_a_player_between_17_and_a_half_and_18()
    {
        const int HalfAYear = Core.Player.DaysAYear / 2;
        GiveJerseys(ScoutRarity.Rare, 1);

        var recruit = RecruitWithJersey(ScoutRarity.Rare).NewRecruit;

        Assert.InRange(recruit.Player.Age, 17 * Core.Player.DaysAYear + HalfAYear, 18 * Core.Player.DaysAYear);
    }

    /// <summary>A jersey recruits a young player. The page says in advance how many stars he will have.</summary>
    [Fact]
    public void Recruit_is_as_good_as_promised()
    {
        const float Tolerance = .1f; // nobody notices a tenth of a star
        GiveJerseys(ScoutRarity.Rare, 1, talent: ScoutBook.MaxTalent);
        var promise = GetPage().Talents.Single(talent => talent.Rarity == ScoutRarity.Rare);

        var recruit = RecruitWithJersey(ScoutRarity.Rare).NewRecruit;

        float stars = Ratings.Best(World.Cricketers[recruit.Player.Id]);
        Assert.InRange(stars, promise.MinRecruitStars - Tolerance, promise.MaxRecruitStars + Tolerance);
    }

    /// <summary>The manager can sign a recruit, sell him, or send him home.</summary>
    [Fact]
    public void Recruit_must_be_answered_before_another_one_is_found()
    {
        GiveJerseys(ScoutRarity.Rare, 2);

        var found = RecruitWithJersey(ScoutRarity.Rare);
        Assert.Equal(found.NewRecruit.Id, Assert.Single(GetPage().Scout.WaitingRecruits).Id);
        Game.ExpectRefusal(CreateRecruitment(ScoutRarity.Rare));

        SendHome(found);
        Game.ExpectSuccess(CreateRecruitment(ScoutRarity.Rare));
    }

    /// <summary>
    /// A jersey recruits a young player. Until the manager has signed him, he can't move to another server with the
    /// club.
    /// </summary>
    [Fact]
    public void Exported_club_gets_back_the_jersey_of_a_waiting_recruit()
    {
        GiveJerseys(ScoutRarity.Rare, 2);
        RecruitWithJersey(ScoutRarity.Rare);
        Assert.Equal(1, Manager.Scouting.Rare.Jerseys);

        var export = ClubExport.Parse(ClubExport.CreateForm(Manager, World).ExportedClubJson)!;

        Assert.Equal(2, export.Manager.Scouting.Rare.Jerseys);
    }

    /// <summary>A jersey recruits a young player, whom the manager can then sign, sell or send home.</summary>
    [Fact]
    public void Signed_recruit_joins_the_club_for_his_signing_bonus()
    {
        GiveJerseys(ScoutRarity.Rare, 1);
        var recruit = RecruitWithJersey(ScoutRarity.Rare).NewRecruit;
        long moneyBefore = OwnClub.Money;

        int playerId = Game.ExpectSuccess(ApiHelper.SignYouthPlayer(recruit.Id)).PlayerId;

        Assert.Contains(playerId, OwnClub.PlayerIds);
        Assert.Equal(moneyBefore - recruit.SigningBonus, OwnClub.Money);
        Game.ExpectRefusal(ApiHelper.SellYouthPlayer(recruit.Id));
    }

    /// <summary>A recruit has to prove himself in some matches before others pay more for him.</summary>
    [Fact]
    public void Others_pay_only_the_signing_bonus_for_a_player_who_has_just_been_signed()
    {
        GiveJerseys(ScoutRarity.Rare, 1);
        var recruit = RecruitWithJersey(ScoutRarity.Rare).NewRecruit;

        int playerId = Game.ExpectSuccess(ApiHelper.SignYouthPlayer(recruit.Id)).PlayerId;

        long priceForOthers = Game.Send(ApiHelper.GetPlayerProfile(playerId, fromAuction: false)).LowerPrice;
        // rounding may raise the price by 1
        Assert.InRange(priceForOthers, recruit.SigningBonus, recruit.SigningBonus + 1);
    }

    /// <summary>A season has eighteen matches, in which players gain experience. Traits take the second level of it.</summary>
    [Fact]
    public void Signed_recruit_has_enough_experience_for_a_trait_after_two_seasons()
    {
        GiveJerseys(ScoutRarity.Rare, 1);
        var recruit = RecruitWithJersey(ScoutRarity.Rare).NewRecruit;
        int playerId = Game.ExpectSuccess(ApiHelper.SignYouthPlayer(recruit.Id)).PlayerId;
        Assert.Equal(1, GetExperienceLevel(playerId));

        PlayMatches(playerId, 2 * 18);

        Assert.Equal(2, GetExperienceLevel(playerId));
    }

    int GetExperienceLevel(int playerId) => SkillPoints.LevelOf(World.Cricketers[playerId].Experience);

    /// <summary>Gives a player the experience of some matches in which he wasn't captain.</summary>
    void PlayMatches(int playerId, int matches)
    {
        int experience = PlayerDevelopment.ExperienceOf(playerId, new MatchInnings { CaptainId = -1 });
        ChangeWorld(() =>
        {
            for (int i = 0; i < matches; i++)
                World.PlayerDevelopment.ApplyMatch(World.Cricketers[playerId], new(), experience, tiredness: 0);
        });
    }

    /// <summary>If recruits were sold for more, clubs could make a living by signing and selling them.</summary>
    [Fact]
    public void Sold_recruit_earns_less_than_his_signing_bonus()
    {
        GiveJerseys(ScoutRarity.Rare, 1);
        var recruit = RecruitWithJersey(ScoutRarity.Rare).NewRecruit;
        long price = recruit.Player.RecommendedPrice;
        long moneyBefore = OwnClub.Money;

        Game.ExpectSuccess(ApiHelper.SellYouthPlayer(recruit.Id));

        Assert.Equal(moneyBefore + price, OwnClub.Money);
        Assert.InRange(price, 1, recruit.SigningBonus - 1);
    }

    [Fact]
    public void Sold_recruit_leaves_the_game()
    {
        GiveJerseys(ScoutRarity.Rare, 1);
        var recruit = RecruitWithJersey(ScoutRarity.Rare).NewRecruit;

        Game.ExpectSuccess(ApiHelper.SellYouthPlayer(recruit.Id));

        Assert.Null(World.Cricketers.Find(recruit.Player.Id));
        Assert.Empty(GetPage().Scout.WaitingRecruits);
    }

    /// <summary>Returns how good recruits are on average, since luck matters, too.</summary>
    float GetAverageStarsOfRecruits(int rarity, int talent)
    {
        const int Recruits = 40;
        float totalStars = 0;
        for (int i = 0; i < Recruits; i++)
        {
            GiveJerseys(rarity, 1, talent);
            var found = RecruitWithJersey(rarity);
            var player = found.NewRecruit.Player;
            totalStars += Math.Max(player.BattingStars, player.BowlingStars);
            SendHome(found);
        }
        return totalStars / Recruits;
    }

    /// <summary>A jersey recruits a young player. Epic jerseys are rarer than common ones.</summary>
    [Fact]
    public void Rarer_jerseys_and_talent_points_find_better_recruits()
    {
        float common = GetAverageStarsOfRecruits(ScoutRarity.Common, talent: 0);
        float talented = GetAverageStarsOfRecruits(ScoutRarity.Common, talent: ScoutBook.MaxTalent);
        float epic = GetAverageStarsOfRecruits(ScoutRarity.Epic, talent: 0);

        Assert.True(talented > common * 1.25f, $"{talented} is hardly better than {common}");
        Assert.True(epic > common * 1.25f, $"{epic} is hardly better than {common}");
    }

    /// <summary>
    /// Managers win scout points for each skill, and have to collect them before the scout's next search.
    /// </summary>
    [Fact]
    public void Scout_searches_only_with_collected_points()
    {
        GiveMoney();
        GiveScoutPoints(100);
        Assert.True(GetPage().HasUncollectedPoints);
        Assert.False(GetPage().CanScout);
        Game.ExpectRefusal(SearchAtHome);

        var collection = Game.Send(ApiHelper.CollectScoutPoints());

        Assert.All(collection.Skills, skill => Assert.Equal(0, skill.UncollectedPoints));
        Assert.True(GetPage().CanScout);
    }

    [Fact]
    public void Page_does_not_warn_of_few_scout_points_if_there_are_a_hundred_for_each_skill()
    {
        PrepareSearchAtHome(pointsPerSkill: 100);
        Assert.False(GetPage().HasFewPoints);
    }

    /// <summary>A search uses up to seven points for each skill.</summary>
    [Fact]
    public void Search_takes_a_fee_and_seven_scout_points()
    {
        PrepareSearchAtHome(pointsPerSkill: 100);
        int fee = GetPage().Scout.ScoutFees;
        long moneyBefore = OwnClub.Money;

        Game.ExpectSuccess(SearchAtHome);

        Assert.Equal(moneyBefore - fee, OwnClub.Money);
        Assert.Equal(93, Manager.Scouting.CollectedPoints.Fielding);
    }

    /// <summary>Each scout point guarantees 8% of the usual skill in the club's league, but only seven of them count.</summary>
    [Theory]
    [InlineData(7)]
    [InlineData(100)]
    public void Seven_or_more_scout_points_guarantee_56_percent_of_the_usual_skill(int pointsPerSkill)
    {
        PrepareSearchAtHome(pointsPerSkill);

        var found = Game.ExpectSuccess(SearchAtHome);

        var player = World.Cricketers[found.NewRecruit.Player.Id];
        float lowestSkill = Skill.All.Min(skill => skill.PointsOf(player));
        Assert.Equal(.56f, lowestSkill / GetUsualSkillInLeague(), tolerance: .01f);
    }

    float GetUsualSkillInLeague() => SkillPoints.PerLevel * World.Scouts.MedianStrengthOf(OwnClub);

    /// <summary>The manager can send a recruit home instead of signing him.</summary>
    [Fact]
    public void Player_who_is_sent_home_leaves_the_game()
    {
        PrepareSearchAtHome();
        var found = Game.ExpectSuccess(SearchAtHome);
        Assert.NotNull(World.Cricketers.Find(found.NewRecruit.Player.Id));

        SendHome(found);

        Assert.Null(World.Cricketers.Find(found.NewRecruit.Player.Id));
    }

    /// <summary>Lets the scout find a player, whom the manager then rejects.</summary>
    void SearchAndRejectPlayer() => SendHome(Game.ExpectSuccess(SearchAtHome));

    [Fact]
    public void Scout_rests_for_a_week_after_a_search()
    {
        PrepareSearchAtHome();

        SearchAndRejectPlayer();
        Game.ExpectRefusal(SearchAtHome);
        var page = GetPage();
        Assert.False(page.CanScout);
        Assert.True(page.IsScoutBusy);
        double secondsInWeek = (7 * day).TotalSeconds;
        Assert.InRange(page.SecondsUntilSearch, secondsInWeek - 60, secondsInWeek);

        TestServer.Advance(7 * day + TimeSpan.FromMinutes(1));
        Assert.True(GetPage().CanScout);
    }

    /// <summary>Usually, the scout rests for a week after a search.</summary>
    [Fact]
    public void Manager_can_pay_Glintcoins_to_end_the_scouts_rest()
    {
        PrepareSearchAtHome();
        SearchAndRejectPlayer();
        int glintcoinsBefore = Manager.Glintcoins;

        // a repeated request costs nothing more
        Game.ExpectSuccess(ApiHelper.EndScoutRest());
        Game.ExpectSuccess(ApiHelper.EndScoutRest());

        Assert.Equal(glintcoinsBefore - ScoutTrips.PriceOfEndingRest, Manager.Glintcoins);
        Game.ExpectSuccess(SearchAtHome);
    }

    /// <summary>A country that isn't the club's own, and that every manager can choose.</summary>
    int Destination => OwnClub.CountryId == Nepal ? India : Nepal;

    void SendScoutAbroad()
    {
        Game.ExpectSuccess(ApiHelper.SendScoutAbroad(Destination));
        TestServer.Advance(journey + TimeSpan.FromMinutes(1));
    }

    /// <summary>Higher manager levels unlock more countries.</summary>
    [Fact]
    public void Scout_can_travel_only_to_unlocked_countries()
    {
        GiveMoney();
        var countries = GetPageAbroad().Scout.Countries;
        var lockedCountry = countries.First(country => !country.IsUnlocked);
        var unlockedCountry = countries.First(country => country is { IsUnlocked: true, IsHomeCountry: false });

        Game.ExpectRefusal(ApiHelper.SendScoutAbroad(lockedCountry.Id));
        Game.ExpectSuccess(ApiHelper.SendScoutAbroad(unlockedCountry.Id));
    }

    [Fact]
    public void New_managers_scout_is_at_home_and_can_travel_to_three_other_countries()
    {
        var scout = GetPageAbroad().Scout;

        Assert.Equal(OwnClub.CountryId, scout.CurrentCountry.Id);
        Assert.Equal(1 + 3, scout.CountUnlockedCountries());
    }

    /// <summary>The scout can search in another country once he has arrived there.</summary>
    [Fact]
    public void Scout_sent_abroad_finds_players_of_that_country()
    {
        GiveMoney();
        Game.ExpectRefusal(SearchIn(Destination));

        Game.ExpectSuccess(ApiHelper.SendScoutAbroad(Destination));
        Game.ExpectRefusal(SearchIn(Destination));
        Assert.Equal(OwnClub.CountryId, GetPageAbroad().Scout.CurrentCountry.Id);

        TestServer.Advance(journey + TimeSpan.FromMinutes(1));
        Assert.Equal(Destination, GetPageAbroad().Scout.CurrentCountry.Id);
        Assert.Equal(Destination, Game.ExpectSuccess(SearchIn(Destination)).NewRecruit.Player.CountryId);
    }

    [Fact]
    public void Scouts_journey_takes_two_days()
    {
        Assert.Equal(journey.TotalSeconds, GetPageAbroad().Scout.JourneySeconds);
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Scouts_journey_is_paid_once_if_the_request_is_repeated()
    {
        GiveMoney();
        var scout = GetPageAbroad().Scout;
        long moneyBefore = OwnClub.Money;

        Game.ExpectSuccess(ApiHelper.SendScoutAbroad(Destination));
        Game.ExpectSuccess(ApiHelper.SendScoutAbroad(Destination));

        Assert.Equal(moneyBefore - scout.JourneyPrice, OwnClub.Money);
    }

    /// <summary>The scout rests for a week after a search. He can travel in the meantime, and is then ready at once.</summary>
    [Fact]
    public void Tired_scout_can_travel_and_the_page_counts_down_to_his_arrival()
    {
        GiveMoney();
        ChangeWorld(() => World.Managers.Edit(Manager).Scouting.RestsUntil = World.Now + 7 * WorldClock.Day);

        Game.ExpectSuccess(ApiHelper.SendScoutAbroad(Destination));

        var page = GetPageAbroad();
        Assert.InRange(page.SecondsUntilSearch, 1, journey.TotalSeconds);
        Assert.False(page.Scout.CanSendScoutToOtherCountry());
    }

    /// <summary>A scout abroad costs money each week, even if he doesn't search.</summary>
    [Fact]
    public void Home_page_reminds_the_manager_of_an_idle_scout_abroad()
    {
        UnlockScout();
        GiveMoney();
        Assert.DoesNotContain(Game.GetDashboard().Tasks, IsAboutScout);

        SendScoutAbroad();

        var task = Assert.Single(Game.GetDashboard().Tasks, IsAboutScout);
        Assert.True(OpensWorldMap(task));

        static bool IsAboutScout(DashboardTask task) => task.Title.StartsWith("Your scout in ");
    }

    void UnlockScout()
    {
        int unlockLevel = Reputations.LevelOf(Feature.YouthScout);
        SetManagerLevel(unlockLevel);
    }

    static bool OpensWorldMap(DashboardTask task) =>
        task.PageArguments.BoolValues.Single(argument => argument.Key == "show_world").Value;

    /// <summary>A scout abroad costs money each week.</summary>
    [Fact]
    public void Scout_returns_home_if_the_club_can_not_pay_for_his_stay()
    {
        GiveMoney();
        SendScoutAbroad();

        PassWeekWithoutMoney();

        Assert.Equal(OwnClub.CountryId, GetPageAbroad().Scout.CurrentCountry.Id);
        Assert.Equal(0, OwnClub.Money);
    }

    [Fact]
    public void Club_in_debt_is_not_told_that_it_had_to_call_back_a_scout_who_was_already_home()
    {
        GiveMoney();
        SendScoutAbroad();
        Game.ExpectSuccess(ApiHelper.SendScoutAbroad(OwnClub.CountryId));
        TestServer.Advance(journey + TimeSpan.FromMinutes(1));
        SetMoney(-1000);

        ChangeWorld(World.ScoutTrips.PassWeek);

        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), notice => notice.Page == PageNames.Scout);
    }

    void PassWeekWithoutMoney()
    {
        SetMoney(0);
        ChangeWorld(World.ScoutTrips.PassWeek);
    }

    /// <summary>A scout abroad costs money each week. If the club has none, he returns home.</summary>
    [Fact]
    public void Clubs_expenses_include_the_scouts_stay_until_he_returns()
    {
        GiveMoney();
        SendScoutAbroad();
        long expensesDuringStay = World.Budgets.PaydayExpensesOf(OwnClub);
        long costOfStay = GetPageAbroad().Scout.CurrentCountry.WeeklyExpenses;

        PassWeekWithoutMoney();

        Assert.Equal(expensesDuringStay - costOfStay, World.Budgets.PaydayExpensesOf(OwnClub));
    }

    /// <summary>The manager pays for the journey, the scout's stay and the signing bonus.</summary>
    [Fact]
    public void Recruits_found_abroad_are_worth_at_least_a_fifth_more_than_they_cost()
    {
        GiveMoney();
        var countries = GetPageAbroad()
            .Scout.Countries.FindAll(country => country is { IsUnlocked: true, IsHomeCountry: false });
        Assert.NotEmpty(countries);

        foreach (var country in countries)
        {
            var (worth, costs) = FindRecruitsIn(country);
            Assert.True(worth > 1.2 * costs, $"{country.Name}: {worth} for {costs}");
        }
    }

    /// <summary>Lets the scout find many players in a country, and returns what they are worth and cost in total.</summary>
    (long Worth, long Costs) FindRecruitsIn(YouthScoutCountry country)
    {
        const int Recruits = 30;
        const int RecruitsPerStay = 3;
        long journeyCostsPerRecruit = ScoutTrips.JourneyPricePerFan * OwnClub.Fans / RecruitsPerStay;
        long worth = 0;
        long costs = 0;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Scouting.CountryId = country.Id;
            for (int i = 0; i < Recruits; i++)
            {
                Manager.Scouting.RestsUntil = 0;
                var recruit = World.ScoutTrips.SearchAbroad(Manager, country.Id);
                worth += Ratings.Worth(World.Cricketers[recruit.PlayerId], World.Now);
                costs += World.Scouts.SigningBonusOf(recruit) + country.WeeklyExpenses + journeyCostsPerRecruit;
                World.Scouts.SendHome(Manager, recruit.Id);
            }
        });
        return (worth, costs);
    }

    /// <summary>Members are managers who have bought a membership.</summary>
    [Fact]
    public void Members_can_choose_what_kind_of_player_the_scout_finds()
    {
        const string LeftHanded = "LHB";
        var preferences = ApiHelper.SaveScoutPreferences("WICKET_KEEPER", "SPIN", LeftHanded, India, RegionOfIndia);
        Game.ExpectRefusal(preferences);

        BecomeMember();
        Game.ExpectSuccess(preferences);

        var player = RecruitAtOnce();
        Assert.Equal("WICKET_KEEPER", player.GetRole());
        Assert.Equal("Left-hand", player.BattingStyle);
        Assert.Equal("Spin", BowlingStyles.KindOf(player.BowlingStyle));
        Assert.Equal(India, player.CountryId);
    }

    /// <summary>Lets the scout find a player with a jersey, which needs no preparation.</summary>
    Player RecruitAtOnce()
    {
        GiveJerseys(ScoutRarity.Common, 1);
        return RecruitWithJersey(ScoutRarity.Common).NewRecruit.Player;
    }

    [Fact]
    public void Scout_page_shows_the_region_that_the_manager_prefers()
    {
        BecomeMember();
        var countries = GetPage().Scout.CountryOptions;
        Assert.NotEmpty(countries);

        foreach (var country in countries)
        {
            var region = country.Regions[^1];
            SavePlace(country.Id, region.Id);

            var preferredRegion = Assert.Single(GetPage().Scout.PreferredCountry.Regions);
            Assert.Equal(region.Name, preferredRegion.Name);
        }
    }

    [Fact]
    public void Empty_preferences_leave_the_earlier_ones_unchanged()
    {
        BecomeMember();
        SavePlace(India, RegionOfIndia);

        SavePlace(countryId: 0, regionId: 0);

        Assert.Equal(RegionOfIndia, GetPage().Scout.PreferredCountry.Regions[0].Id);
    }

    void SavePlace(int countryId, int regionId) =>
        Game.ExpectSuccess(ApiHelper.SaveScoutPreferences("", "", "", countryId, regionId));

    void PreferBatsmen() => Game.ExpectSuccess(ApiHelper.SaveScoutPreferences("BATSMAN", "", "", 0, 0));

    /// <summary>Lets a member's scout find a player, and returns the recruit's ID.</summary>
    int FindRecruit() => Game.ExpectSuccess(SearchIn(OwnClub.CountryId)).NewRecruit.Id;

    /// <summary>Asserts that a recruit costs these Glintcoins, besides his signing bonus, and signs him.</summary>
    void AssertSigningCosts(int glintcoins, int recruitId)
    {
        int glintcoinsBefore = Manager.Glintcoins;
        Assert.Equal(glintcoins, GetPageAbroad().Scout.WaitingRecruits![0].Glintcoins);

        Game.ExpectSuccess(ApiHelper.SignYouthPlayer(recruitId));

        Assert.Equal(glintcoinsBefore - glintcoins, Manager.Glintcoins);
    }

    /// <summary>Members can tell the scout what to look for, but should then decide within a day.</summary>
    [Fact]
    public void Page_warns_of_the_price_for_waiting_once_the_manager_has_preferences()
    {
        BecomeMember();
        Assert.False(GetPageAbroad().HasLateFee);

        PreferBatsmen();
        Assert.True(GetPageAbroad().HasLateFee);
    }

    /// <summary>Members can tell the scout what to look for, but should then decide within a day.</summary>
    [Fact]
    public void Recruit_found_by_preferences_costs_Glintcoins_after_a_day()
    {
        GiveMoney();
        BecomeMember();
        PreferBatsmen();

        int recruitId = FindRecruit();
        TestServer.Advance(day + TimeSpan.FromMinutes(1));

        AssertSigningCosts(Scouts.PriceOfWaiting, recruitId);
    }

    /// <summary>Managers who have told the scout what to look for should decide within a day.</summary>
    [Fact]
    public void Recruit_found_by_preferences_costs_no_Glintcoins_on_the_first_day()
    {
        GiveMoney();
        BecomeMember();
        PreferBatsmen();

        int recruitId = FindRecruit();

        AssertSigningCosts(0, recruitId);
    }

    /// <summary>Members can tell the scout what to look for. This manager hasn't, and so may take longer to decide.</summary>
    [Fact]
    public void Recruit_found_at_random_costs_no_Glintcoins_even_after_a_day()
    {
        GiveMoney();
        BecomeMember();

        int recruitId = FindRecruit();
        TestServer.Advance(day + TimeSpan.FromMinutes(1));

        AssertSigningCosts(glintcoins: 0, recruitId);
    }
}
