namespace Vantrel.Server.Tests;

public sealed class ScoutTests : ManagerTests
{
    YouthScoutPage Page() => Game.Send(ApiHelper.GetScoutingAtHome());

    ScoutMapPage GetScoutAbroadPage() => Game.Send(ApiHelper.GetScoutingAbroad());

    RecruitPlayerData RecruitByJersey(int rarity) => Game.Send(ApiHelper.RecruitYouthPlayer(rarity, 0));

    RecruitPlayerData RecruitByPoints() => Game.Send(ApiHelper.RecruitYouthPlayer(0, 0));

    string? SendHome(RecruitPlayerData found) => Game.Send(ApiHelper.RejectYouthPlayer(found.NewRecruit.Id)).Status;

    void Give(int rarity, int jerseys, int talent = 0)
    {
        var gains = World.Managers.Edit(Manager).Scouting.Of(rarity);
        gains.Jerseys = gains.Jerseys + jerseys;
        gains.Talent = talent;
        World.Commit();
    }

    void Equip(int points, int glintcoins = 100)
    {
        World.Clubs.Edit(OwnClub).Money = 50_000_000;
        World.Managers.Edit(Manager).Glintcoins = glintcoins;
        foreach (var skill in Skill.All)
            Manager.Scouting.FoundPoints.Of(skill) = points;
        World.Commit();
    }

    [Fact]
    public void Recruit_found_with_a_jersey_waits_until_signed_or_sold()
    {
        Assert.Equal("ERROR", RecruitByJersey(2).Status);
        Assert.Equal("ERROR", RecruitByJersey(4).Status);
        Give(2, jerseys: 2, talent: 400);
        // the manager has no common jersey, the rare ones given above, and the epic one with which every manager starts
        Assert.Equal([false, true, true], Page().Talents.Select(level => level.CanScout));

        var promised = Page().Talents[1];
        var recruit = RecruitByJersey(2).NewRecruit;
        Assert.InRange(recruit.Player.Age, 17 * 70 + 35, 18 * 70);
        Assert.InRange(
            Ratings.Best(World.Cricketers[recruit.Player.Id]),
            promised.MinRecruitStars - .1f,
            promised.MaxRecruitStars + .1f
        );
        Assert.Equal("ERROR", RecruitByJersey(2).Status);
        // the recruit can't move to another server with the club, so the club gets back the jersey that it spent on him
        Assert.Equal(
            2,
            ClubExport.Read(ClubExport.Write(Manager, World).ExportedClubJson)!.Manager.Scouting.Rare.Jerseys
        );
        Assert.Equal(recruit.Id, Assert.Single(Page().Scout.WaitingRecruits).Id);

        long money = OwnClub.Money;
        int playerId = Game.Send(ApiHelper.SignYouthPlayer(recruit.Id)).PlayerId;
        Assert.Contains(playerId, OwnClub.PlayerIds);
        // the recruit lacks some experience for his first trait, but no more than he can gain in two seasons of league
        // matches
        Assert.InRange(
            World.Cricketers[playerId].Experience,
            Academy.MinExperience * 1000 - 2 * 18 * 15,
            Academy.MinExperience * 1000 - 1
        );
        Assert.Equal(money - recruit.SigningBonus, OwnClub.Money);
        Assert.InRange(
            Game.Send(ApiHelper.GetPlayerProfile(playerId, false)).LowerPrice,
            recruit.SigningBonus,
            recruit.SigningBonus + 1
        );
        Assert.Equal("ERROR", Game.Send(ApiHelper.SellYouthPlayer(recruit.Id)).Status);

        var other = RecruitByJersey(2).NewRecruit;
        money = OwnClub.Money;
        Game.Send(ApiHelper.SellYouthPlayer(other.Id));
        Assert.Equal(money + other.Player.RecommendedPrice, OwnClub.Money);
        // a recruit sells for less than his signing bonus: otherwise, clubs could make a living by signing and selling
        // recruits
        Assert.InRange(other.Player.RecommendedPrice, 1, other.SigningBonus - 1);
        Assert.Null(World.Cricketers.Find(other.Player.Id));
        Assert.Empty(Page().Scout.WaitingRecruits);
    }

    [Fact]
    public void Rarer_jerseys_and_talent_points_find_better_recruits()
    {
        float Best(int rarity, int talent)
        {
            const int Tries = 40;
            float stars = 0;
            for (int i = 0; i < Tries; i++)
            {
                Give(rarity, jerseys: 1, talent);
                var found = RecruitByJersey(rarity);
                stars += Math.Max(found.NewRecruit.Player.BattingStars, found.NewRecruit.Player.BowlingStars);
                SendHome(found);
            }
            return stars / Tries;
        }
        float common = Best(1, 0);
        float talented = Best(1, 1000);
        float epic = Best(3, 0);
        Assert.True(talented > common * 1.25f && epic > common * 1.25f, $"{common}, {talented}, {epic}");
    }

    [Fact]
    public void Scout_points_guarantee_skills_up_to_a_limit_then_the_scout_rests()
    {
        Equip(points: 100);
        Assert.True(Page() is { CanScout: false, HasUncollectedPoints: true });
        Assert.Equal("ERROR", RecruitByPoints().Status);
        Assert.Equal(0, Game.Send(ApiHelper.CollectScoutPoints()).Skills[0].UncollectedPoints);

        var page = Page();
        Assert.True(page is { CanScout: true, HasFewPoints: false });
        long money = OwnClub.Money;
        var found = RecruitByPoints();
        Assert.Equal(money - page.Scout.ScoutFees, OwnClub.Money);
        var player = World.Cricketers[found.NewRecruit.Player.Id];
        float figure = 1000 * World.Scouts.MedianStrengthOf(OwnClub);
        Assert.All(Skill.All, skill => Assert.InRange(skill.Of(player), .55f * figure, 1.2f * figure));
        // points beyond the limit are kept for the next recruit
        Assert.Equal(93, Manager.Scouting.CollectedPoints.Fielding);

        Assert.Equal("SUCCESS", SendHome(found));
        Assert.Null(World.Cricketers.Find(player.Id));
        Assert.Equal("ERROR", RecruitByPoints().Status);
        Assert.True(Page() is { CanScout: false, IsScoutBusy: true, SecondsUntilSearch: > 6000 });
        // a repeated request wakes the scout and charges for it only once
        for (int i = 0; i < 2; i++)
            Assert.Equal("SUCCESS", Game.Send(ApiHelper.EndScoutRest()).Status);
        Assert.Equal(100 - ScoutTrips.PriceOfEndingRest, Manager.Glintcoins);
        Assert.Equal("SUCCESS", SendHome(RecruitByPoints()));
        TestServer.Advance(TimeSpan.FromMinutes(7 * 15 + 1));
        Assert.True(Page().CanScout);
    }

    [Fact]
    public void Scout_sent_abroad_finds_players_of_that_country()
    {
        const int India = 1;
        const int Nepal = 153;
        Equip(points: 0);
        Assert.Equal("ERROR", Game.Send(ApiHelper.RecruitYouthPlayer(0, Nepal)).Status);
        var scoutPage = GetScoutAbroadPage();
        Assert.Equal(OwnClub.CountryId, scoutPage.Scout.CurrentCountry.Id);
        Assert.Equal(4, scoutPage.Scout.CountUnlockedCountries());
        Assert.Equal(
            "ERROR",
            Game.Send(
                ApiHelper.SendScoutAbroad(scoutPage.Scout.Countries.Find(country => !country.IsUnlocked)!.Id)
            ).Status
        );

        int destination = OwnClub.CountryId == Nepal ? India : Nepal;
        long money = OwnClub.Money;
        for (int i = 0; i < 2; i++)
            Assert.Equal("SUCCESS", Game.Send(ApiHelper.SendScoutAbroad(destination)).Status);
        Assert.Equal(
            (money - scoutPage.Scout.JourneyPrice, 2 * 15 * 60),
            (OwnClub.Money, scoutPage.Scout.JourneySeconds)
        );
        // a tired scout can travel: the page counts down to the arrival, not to the end of the rest
        World.Managers.Edit(Manager).Scouting.RestsUntil = World.Now + 7 * WorldClock.Day;
        Assert.True(
            GetScoutAbroadPage() is { SecondsUntilSearch: > 0 and <= 2 * 15 * 60 } page
                && !page.Scout.CanSendScoutToOtherCountry()
        );
        Manager.Scouting.RestsUntil = 0;
        Assert.Equal("ERROR", Game.Send(ApiHelper.RecruitYouthPlayer(0, destination)).Status);
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.YouthScout));
        Assert.False(IsCalledIdle());
        TestServer.Advance(TimeSpan.FromMinutes(2 * 15 + 1));
        Assert.True(IsCalledIdle());
        Assert.Equal(destination, GetScoutAbroadPage().Scout.CurrentCountry.Id);
        Assert.Equal(destination, Game.Send(ApiHelper.RecruitYouthPlayer(0, destination)).NewRecruit.Player.CountryId);

        // a scout whose stay the club can't pay for returns home, and costs nothing more
        World.Clubs.Edit(OwnClub).Money = 0;
        long due = World.Budgets.PaydayExpensesOf(OwnClub);
        long stay = GetScoutAbroadPage().Scout.CurrentCountry.WeeklyExpenses;
        World.ScoutTrips.PassWeek();
        Assert.Equal((0L, OwnClub.CountryId), (OwnClub.Money, GetScoutAbroadPage().Scout.CurrentCountry.Id));
        Assert.Equal(due - stay, World.Budgets.PaydayExpensesOf(OwnClub));
        Assert.False(IsCalledIdle());

        bool IsCalledIdle() =>
            Game.GetDashboard()
                .Tasks.Exists(task =>
                    task.Title.StartsWith("Your scout in ") && task.PageArguments.BoolValues[0].Value
                );
    }

    [Fact]
    public void Recruits_found_abroad_are_worth_more_than_they_cost()
    {
        const int Finds = 30;
        const int RecruitsPerStay = 3;
        Equip(points: 0);
        foreach (
            var country in GetScoutAbroadPage()
                .Scout.Countries.Where(country => country is { IsUnlocked: true, IsHomeCountry: false })
        )
        {
            World.Managers.Edit(Manager).Scouting.CountryId = country.Id;
            long worth = 0;
            long paid = 0;
            for (int i = 0; i < Finds; i++)
            {
                Manager.Scouting.RestsUntil = 0;
                var recruit = World.ScoutTrips.SearchAbroad(Manager, country.Id);
                worth += Ratings.Worth(World.Cricketers[recruit.PlayerId], World.Now);
                paid +=
                    World.Scouts.SigningBonusOf(recruit)
                    + country.WeeklyExpenses
                    + ScoutTrips.JourneyPricePerFan * OwnClub.Fans / RecruitsPerStay;
                World.Scouts.SendHome(Manager, recruit.Id);
            }
            Assert.True(worth > 1.2 * paid, $"{country.Name}: {worth} for {paid}");
        }
        World.Commit();
    }

    [Fact]
    public void Members_can_choose_what_kind_of_player_the_scout_finds()
    {
        var preferences = ApiHelper.SaveScoutPreferences("WICKET_KEEPER", "SPIN", "LHB", 1, 102);
        Assert.Equal("ERROR", Game.Send(preferences).Status);
        Game.Send(ApiHelper.BuyForPracticeMoney("membership_3"));
        Assert.Equal("SUCCESS", Game.Send(preferences).Status);
        // empty parameters leave the preferences unchanged
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SaveScoutPreferences("", "", "", 0, 0)).Status);
        Assert.Equal(102, Page().Scout.PreferredCountry.Regions[0].Id);
        // the page returns whichever region the manager has selected
        Assert.All(Page().Scout.CountryOptions, country =>
        {
            var region = country.Regions[^1];
            Game.Send(ApiHelper.SaveScoutPreferences("", "", "", country.Id, region.Id));
            Assert.Equal(region.Name, Page().Scout.PreferredCountry.Regions[0].Name);
        });
        Game.Send(preferences);

        Give(1, jerseys: 1);
        var player = RecruitByJersey(1).NewRecruit.Player;
        Assert.Equal(
            ("Left-hand", "Spin", 1),
            (player.BattingStyle, BowlingStyles.KindOf(player.BowlingStyle), player.CountryId)
        );
        Assert.Equal("WICKET_KEEPER", player.GetRole());
    }

    [Theory]
    [InlineData(false, 0), InlineData(true, 0), InlineData(true, Scouts.PriceOfWaiting)]
    public void Recruit_found_by_preferences_costs_Glintcoins_after_a_wait(bool hasPreferences, int price)
    {
        Equip(points: 0);
        Game.Send(ApiHelper.BuyForPracticeMoney("membership_3"));
        if (hasPreferences)
            Game.Send(ApiHelper.SaveScoutPreferences("BATSMAN", "", "", 0, 0));
        Assert.Equal(hasPreferences, GetScoutAbroadPage().HasLateFee);
        int id = Game.Send(ApiHelper.RecruitYouthPlayer(0, OwnClub.CountryId)).NewRecruit.Id;
        if (price > 0 || !hasPreferences)
            TestServer.Advance(TimeSpan.FromMinutes(16));
        int before = Manager.Glintcoins;
        Assert.Equal(price, GetScoutAbroadPage().Scout.WaitingRecruits![0].Glintcoins);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SignYouthPlayer(id)).Status);
        Assert.Equal(before - price, Manager.Glintcoins);
    }
}
