namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how managers find young players: at once with a jersey, or with a scout who searches at home or abroad.
/// </summary>
public sealed class ScoutTests : ManagerTests
{
    const int Common = 1;
    const int Rare = 2;
    const int Epic = 3;

    /// <summary>The IDs of countries.</summary>
    const int India = 1;
    const int Nepal = 153;

    YouthScoutPage GetPage() => Game.Send(ApiHelper.GetScoutingAtHome());

    ScoutMapPage GetPageAbroad() => Game.Send(ApiHelper.GetScoutingAbroad());

    RecruitPlayerData RecruitWithJersey(int rarity) => Game.Send(ApiHelper.RecruitYouthPlayer(rarity, 0));

    RecruitPlayerData SearchAtHome() => Game.Send(ApiHelper.RecruitYouthPlayer(0, 0));

    RecruitPlayerData SearchIn(int countryId) => Game.Send(ApiHelper.RecruitYouthPlayer(0, countryId));

    string? SendHome(RecruitPlayerData found) => Game.Send(ApiHelper.RejectYouthPlayer(found.NewRecruit.Id)).Status;

    void GiveJerseys(int rarity, int count, int talent = 0) =>
        ChangeWorld(() =>
        {
            var gains = World.Managers.Edit(Manager).Scouting.GainsOf(rarity);
            gains.Jerseys += count;
            gains.Talent = talent;
        });

    /// <summary>Gives the club money for scouting, and the manager scout points for each skill.</summary>
    void Equip(int scoutPoints, int glintcoins = 100) =>
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 50_000_000;
            World.Managers.Edit(Manager).Glintcoins = glintcoins;
            foreach (var skill in Skill.All)
                Manager.Scouting.FoundPoints.Add(skill, scoutPoints);
        });

    [Fact]
    public void Recruiting_with_a_jersey_needs_one_of_that_rarity()
    {
        const int UnknownRarity = 4;
        Assert.Equal("ERROR", RecruitWithJersey(Rare).Status);
        Assert.Equal("ERROR", RecruitWithJersey(UnknownRarity).Status);

        GiveJerseys(Rare, 1);

        // the manager has no common jersey, the rare one given above, and the epic one with which every manager starts
        Assert.Equal([false, true, true], GetPage().Talents.Select(talent => talent.CanScout));
        Assert.Equal("SUCCESS", RecruitWithJersey(Rare).Status);
    }

    [Fact]
    public void Recruit_is_as_good_as_promised_and_waits_for_an_answer()
    {
        const int HalfAYear = Core.Player.DaysAYear / 2;
        GiveJerseys(Rare, 2, talent: 400);
        var promise = GetPage().Talents[Rare - 1];

        var recruit = RecruitWithJersey(Rare).NewRecruit;

        Assert.InRange(recruit.Player.Age, 17 * Core.Player.DaysAYear + HalfAYear, 18 * Core.Player.DaysAYear);
        float stars = Ratings.Best(World.Cricketers[recruit.Player.Id]);
        Assert.InRange(stars, promise.MinRecruitStars - .1f, promise.MaxRecruitStars + .1f);
        Assert.Equal(recruit.Id, Assert.Single(GetPage().Scout.WaitingRecruits).Id);
        // nobody else can be called before he has been answered
        Assert.Equal("ERROR", RecruitWithJersey(Rare).Status);
    }

    /// <summary>The recruit can't move to another server with the club.</summary>
    [Fact]
    public void Exported_club_gets_back_the_jersey_of_a_waiting_recruit()
    {
        GiveJerseys(Rare, 2);
        RecruitWithJersey(Rare);
        Assert.Equal(1, Manager.Scouting.Rare.Jerseys);

        var export = ClubExport.Parse(ClubExport.CreateForm(Manager, World).ExportedClubJson)!;

        Assert.Equal(2, export.Manager.Scouting.Rare.Jerseys);
    }

    [Fact]
    public void Signed_recruit_joins_the_club_for_his_signing_bonus()
    {
        GiveJerseys(Rare, 1);
        var recruit = RecruitWithJersey(Rare).NewRecruit;
        long moneyBefore = OwnClub.Money;

        int playerId = Game.Send(ApiHelper.SignYouthPlayer(recruit.Id)).PlayerId;

        Assert.Contains(playerId, OwnClub.PlayerIds);
        Assert.Equal(moneyBefore - recruit.SigningBonus, OwnClub.Money);
        long resalePrice = Game.Send(ApiHelper.GetPlayerProfile(playerId, false)).LowerPrice;
        Assert.InRange(resalePrice, recruit.SigningBonus, recruit.SigningBonus + 1);
        // he lacks some experience for his first trait, but no more than he can gain in two seasons of league matches
        const int ExperienceForTrait = Academy.MinExperience * SkillPoints.PerLevel;
        const int ExperiencePerMatch = 15;
        Assert.InRange(
            World.Cricketers[playerId].Experience,
            ExperienceForTrait - 2 * 18 * ExperiencePerMatch,
            ExperienceForTrait - 1
        );
        Assert.Equal("ERROR", Game.Send(ApiHelper.SellYouthPlayer(recruit.Id)).Status);
    }

    [Fact]
    public void Recruit_can_be_sold_for_less_than_his_signing_bonus()
    {
        GiveJerseys(Rare, 1);
        var recruit = RecruitWithJersey(Rare).NewRecruit;
        long moneyBefore = OwnClub.Money;

        Game.Send(ApiHelper.SellYouthPlayer(recruit.Id));

        Assert.Equal(moneyBefore + recruit.Player.RecommendedPrice, OwnClub.Money);
        // otherwise, clubs could make a living by signing and selling recruits
        Assert.InRange(recruit.Player.RecommendedPrice, 1, recruit.SigningBonus - 1);
        Assert.Null(World.Cricketers.Find(recruit.Player.Id));
        Assert.Empty(GetPage().Scout.WaitingRecruits);
    }

    [Fact]
    public void Rarer_jerseys_and_talent_points_find_better_recruits()
    {
        float common = GetAverageStars(Common, talent: 0);
        float talented = GetAverageStars(Common, talent: ScoutBook.MaxTalent);
        float epic = GetAverageStars(Epic, talent: 0);

        Assert.True(talented > common * 1.25f, $"{talented} is hardly better than {common}");
        Assert.True(epic > common * 1.25f, $"{epic} is hardly better than {common}");

        float GetAverageStars(int rarity, int talent)
        {
            const int Recruits = 40;
            float stars = 0;
            for (int i = 0; i < Recruits; i++)
            {
                GiveJerseys(rarity, 1, talent);
                var found = RecruitWithJersey(rarity);
                stars += Math.Max(found.NewRecruit.Player.BattingStars, found.NewRecruit.Player.BowlingStars);
                SendHome(found);
            }
            return stars / Recruits;
        }
    }

    [Fact]
    public void Scout_searches_only_with_collected_points()
    {
        Equip(scoutPoints: 100);
        var page = GetPage();
        Assert.False(page.CanScout);
        Assert.True(page.HasUncollectedPoints);
        Assert.Equal("ERROR", SearchAtHome().Status);

        var response = Game.Send(ApiHelper.CollectScoutPoints());

        Assert.Equal(0, response.Skills[0].UncollectedPoints);
        page = GetPage();
        Assert.True(page.CanScout);
        Assert.False(page.HasFewPoints);
    }

    [Fact]
    public void Scout_points_guarantee_skills_up_to_a_limit()
    {
        const int ScoutPoints = 100;
        const int MaxPointsPerRecruit = 7;
        Equip(ScoutPoints);
        Game.Send(ApiHelper.CollectScoutPoints());
        int fees = GetPage().Scout.ScoutFees;
        long moneyBefore = OwnClub.Money;

        var found = SearchAtHome();

        Assert.Equal(moneyBefore - fees, OwnClub.Money);
        var player = World.Cricketers[found.NewRecruit.Player.Id];
        float usualSkill = SkillPoints.PerLevel * World.Scouts.MedianStrengthOf(OwnClub);
        Assert.All(Skill.All, skill => Assert.InRange(skill.PointsOf(player), .55f * usualSkill, 1.2f * usualSkill));
        // the other points are kept for the next recruit
        Assert.Equal(ScoutPoints - MaxPointsPerRecruit, Manager.Scouting.CollectedPoints.Fielding);

        Assert.Equal("SUCCESS", SendHome(found));
        Assert.Null(World.Cricketers.Find(player.Id));
    }

    [Fact]
    public void Scout_rests_for_a_week_after_a_search_unless_the_manager_pays()
    {
        const int Glintcoins = 100;
        Equip(scoutPoints: 100, Glintcoins);
        Game.Send(ApiHelper.CollectScoutPoints());
        SendHome(SearchAtHome());
        Assert.Equal("ERROR", SearchAtHome().Status);
        var page = GetPage();
        Assert.False(page.CanScout);
        Assert.True(page.IsScoutBusy);
        Assert.True(page.SecondsUntilSearch > 6000);

        // a repeated request wakes the scout and charges for it only once
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.EndScoutRest()).Status);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.EndScoutRest()).Status);
        Assert.Equal(Glintcoins - ScoutTrips.PriceOfEndingRest, Manager.Glintcoins);
        Assert.Equal("SUCCESS", SendHome(SearchAtHome()));

        // a day of the world takes 15 minutes
        TestServer.Advance(TimeSpan.FromMinutes(7 * 15 + 1));
        Assert.True(GetPage().CanScout);
    }

    /// <summary>A country that isn't the club's own, and that every manager can choose.</summary>
    int Destination => OwnClub.CountryId == Nepal ? India : Nepal;

    void SendScoutAbroad()
    {
        Game.Send(ApiHelper.SendScoutAbroad(Destination));
        TestServer.Advance(TimeSpan.FromMinutes(2 * 15 + 1));
    }

    [Fact]
    public void Scout_can_travel_only_to_unlocked_countries()
    {
        Equip(scoutPoints: 0);
        var scout = GetPageAbroad().Scout;
        Assert.Equal(OwnClub.CountryId, scout.CurrentCountry.Id);
        Assert.Equal(4, scout.CountUnlockedCountries());

        int lockedId = scout.Countries.Find(country => !country.IsUnlocked)!.Id;
        Assert.Equal("ERROR", Game.Send(ApiHelper.SendScoutAbroad(lockedId)).Status);
    }

    [Fact]
    public void Scout_sent_abroad_finds_players_of_that_country()
    {
        const int TwoDays = 2 * 15 * 60;
        Equip(scoutPoints: 0);
        Assert.Equal("ERROR", SearchIn(Destination).Status);
        var scout = GetPageAbroad().Scout;
        Assert.Equal(TwoDays, scout.JourneySeconds);
        long moneyBefore = OwnClub.Money;

        // a repeated request costs nothing more
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SendScoutAbroad(Destination)).Status);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SendScoutAbroad(Destination)).Status);
        Assert.Equal(moneyBefore - scout.JourneyPrice, OwnClub.Money);
        Assert.Equal("ERROR", SearchIn(Destination).Status);

        TestServer.Advance(TimeSpan.FromSeconds(TwoDays + 60));
        Assert.Equal(Destination, GetPageAbroad().Scout.CurrentCountry.Id);
        Assert.Equal(Destination, SearchIn(Destination).NewRecruit.Player.CountryId);
    }

    [Fact]
    public void Tired_scout_can_travel_and_the_page_counts_down_to_his_arrival()
    {
        const int TwoDays = 2 * 15 * 60;
        Equip(scoutPoints: 0);
        Game.Send(ApiHelper.SendScoutAbroad(Destination));
        ChangeWorld(() => World.Managers.Edit(Manager).Scouting.RestsUntil = World.Now + 7 * WorldClock.Day);

        var page = GetPageAbroad();
        Assert.InRange(page.SecondsUntilSearch, 1, TwoDays);
        Assert.False(page.Scout.CanSendScoutToOtherCountry());
    }

    [Fact]
    public void Home_page_reminds_the_manager_of_an_idle_scout_abroad()
    {
        Equip(scoutPoints: 0);
        ChangeWorld(() =>
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.YouthScout))
        );
        Assert.DoesNotContain(Game.GetDashboard().Tasks, IsAboutScout);

        SendScoutAbroad();

        var task = Assert.Single(Game.GetDashboard().Tasks, IsAboutScout);
        // the page opens with the map of the world
        Assert.True(task.PageArguments.BoolValues[0].Value);

        static bool IsAboutScout(DashboardTask task) => task.Title.StartsWith("Your scout in ");
    }

    [Fact]
    public void Scout_returns_home_if_the_club_can_not_pay_for_his_stay()
    {
        Equip(scoutPoints: 0);
        SendScoutAbroad();
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 0);
        long expensesBefore = World.Budgets.PaydayExpensesOf(OwnClub);
        long expensesOfStay = GetPageAbroad().Scout.CurrentCountry.WeeklyExpenses;

        ChangeWorld(World.ScoutTrips.PassWeek);

        Assert.Equal(OwnClub.CountryId, GetPageAbroad().Scout.CurrentCountry.Id);
        Assert.Equal(0, OwnClub.Money);
        Assert.Equal(expensesBefore - expensesOfStay, World.Budgets.PaydayExpensesOf(OwnClub));
    }

    [Fact]
    public void Recruits_found_abroad_are_worth_more_than_they_cost()
    {
        const int Recruits = 30;
        const int RecruitsPerStay = 3;
        Equip(scoutPoints: 0);
        var countries = GetPageAbroad()
            .Scout.Countries.FindAll(country => country is { IsUnlocked: true, IsHomeCountry: false });
        Assert.NotEmpty(countries);
        foreach (var country in countries)
        {
            World.Managers.Edit(Manager).Scouting.CountryId = country.Id;
            long worth = 0;
            long costs = 0;
            for (int i = 0; i < Recruits; i++)
            {
                Manager.Scouting.RestsUntil = 0;
                var recruit = World.ScoutTrips.SearchAbroad(Manager, country.Id);
                worth += Ratings.Worth(World.Cricketers[recruit.PlayerId], World.Now);
                costs +=
                    World.Scouts.SigningBonusOf(recruit)
                    + country.WeeklyExpenses
                    + ScoutTrips.JourneyPricePerFan * OwnClub.Fans / RecruitsPerStay;
                World.Scouts.SendHome(Manager, recruit.Id);
            }
            Assert.True(worth > 1.2 * costs, $"{country.Name}: {worth} for {costs}");
        }
        World.Commit();
    }

    [Fact]
    public void Members_can_choose_what_kind_of_player_the_scout_finds()
    {
        var preferences = ApiHelper.SaveScoutPreferences("WICKET_KEEPER", "SPIN", "LHB", India, 102);
        Assert.Equal("ERROR", Game.Send(preferences).Status);

        Game.Send(ApiHelper.BuyForPracticeMoney("membership_3"));
        Assert.Equal("SUCCESS", Game.Send(preferences).Status);

        GiveJerseys(Common, 1);
        var player = RecruitWithJersey(Common).NewRecruit.Player;
        Assert.Equal("WICKET_KEEPER", player.GetRole());
        Assert.Equal("Left-hand", player.BattingStyle);
        Assert.Equal("Spin", BowlingStyles.KindOf(player.BowlingStyle));
        Assert.Equal(India, player.CountryId);
    }

    [Fact]
    public void Scout_page_shows_the_region_that_the_manager_prefers()
    {
        const int RegionId = 102;
        Game.Send(ApiHelper.BuyForPracticeMoney("membership_3"));
        Game.Send(ApiHelper.SaveScoutPreferences("", "", "", India, RegionId));
        // empty parameters leave the preferences unchanged
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SaveScoutPreferences("", "", "", 0, 0)).Status);
        Assert.Equal(RegionId, GetPage().Scout.PreferredCountry.Regions[0].Id);

        Assert.All(GetPage().Scout.CountryOptions, country =>
        {
            var region = country.Regions[^1];
            Game.Send(ApiHelper.SaveScoutPreferences("", "", "", country.Id, region.Id));
            Assert.Equal(region.Name, GetPage().Scout.PreferredCountry.Regions[0].Name);
        });
    }

    [Theory]
    [InlineData(false, true, 0)]
    [InlineData(true, false, 0)]
    [InlineData(true, true, Scouts.PriceOfWaiting)]
    public void Recruit_found_by_preferences_costs_Glintcoins_after_a_wait(bool hasPreferences, bool waits, int price)
    {
        Equip(scoutPoints: 0);
        Game.Send(ApiHelper.BuyForPracticeMoney("membership_3"));
        if (hasPreferences)
            Game.Send(ApiHelper.SaveScoutPreferences("BATSMAN", "", "", 0, 0));
        Assert.Equal(hasPreferences, GetPageAbroad().HasLateFee);
        int recruitId = SearchIn(OwnClub.CountryId).NewRecruit.Id;
        if (waits)
            TestServer.Advance(TimeSpan.FromMinutes(16));
        Assert.Equal(price, GetPageAbroad().Scout.WaitingRecruits![0].Glintcoins);

        int glintcoinsBefore = Manager.Glintcoins;
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SignYouthPlayer(recruitId)).Status);
        Assert.Equal(glintcoinsBefore - price, Manager.Glintcoins);
    }
}
