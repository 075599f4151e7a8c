namespace Vantrel.Server.Tests;

public sealed class PlayerEndpointsTests : ManagerTests
{
    PlayerProfileData Profile(int id) => Game.Send(ApiHelper.GetPlayerProfile(id, fromAuction: false));

    [Fact]
    public void Player_for_sale_is_marked_on_the_squad_and_player_pages()
    {
        int id = OwnClub.PlayerIds[0];
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.StartAuction(id, 50_000, 24)).Status);
        Assert.Equal(
            id,
            Game.Send(ApiHelper.GetPlayerList(0))
                .Players.Single(player => player.CurrentAuctionStatus == "ON_AUCTION")
                .Id
        );
        Assert.Equal("ON_AUCTION", Profile(id).Player.CurrentAuctionStatus);
    }

    [Fact]
    public void Seller_is_told_which_friends_cannot_buy_the_player()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        bob.Send(ApiHelper.FollowTeam(ann.ClubId));
        int star = 0;
        ChangeWorld(() =>
            star = new Squads(World)
                .AddYouth(
                    World.Clubs.Edit(World.Clubs[ann.ClubId]),
                    stars: 9.5f,
                    days: 25 * Vantrel.Core.Player.DaysAYear
                )
                .Id
        );
        Assert.Equal("Bob Ray needs manager level 9 to buy him.", GetWhoCantBuy());
        ChangeWorld(() => World.Managers.Edit(ray).Reputation = Reputations.PointsOf(9));
        Assert.Equal("", GetWhoCantBuy());

        string GetWhoCantBuy() => Game.Send(ApiHelper.GetPlayerProfile(star, fromAuction: false)).WhoCantBuy;
    }

    [Fact]
    public void Skills_of_other_clubs_players_are_hidden_unless_they_are_for_sale()
    {
        int id = World
            .Clubs.First(club =>
                club.Id != OwnClub.Id && club.PlayerIds.Count > 0 && World.AuctionsOf[club.Id].Count == 0
            )
            .PlayerIds[0];
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        World.Commit();
        Assert.Equal("", Profile(id).Player.PlayerSkills.BowlingMain);
        Assert.Equal("", Game.Send(ApiHelper.GetMarketPrices(id)).Player.PlayerSkills.BowlingMain);
        World.Auctions.Add(
            new()
            {
                PlayerId = id,
                SellerId = World.Cricketers[id].ClubId,
                AskingPrice = 1000,
                EndsAt = long.MaxValue,
            }
        );
        World.Commit();
        Assert.NotEqual("", Profile(id).Player.PlayerSkills.BowlingMain);

        // a manager still sees the skills of players who are lent to another club
        var lent = World.Cricketers[OwnClub.PlayerIds[0]];
        World.Loans.Lend(lent, World.Clubs[World.Cricketers[id].ClubId], World.Now + WorldClock.Day);
        World.Commit();
        Assert.NotEqual("", Profile(lent.Id).Player.PlayerSkills.BowlingMain);
    }

    [Fact]
    public void Generated_players_have_unique_names()
    {
        ChangeWorld(World.PlayerDevelopment.PassSeason);
        var names = World
            .Cricketers.Where(player => player.ClubId != OwnClub.Id)
            .Select(player => player.Name)
            .ToList();
        Assert.Equal(names.Count, names.Distinct().Count());
    }

    [Fact]
    public void New_player_can_get_another_name_shirt_number_and_home_region()
    {
        int id = OwnClub.PlayerIds[0];
        int other = OwnClub.PlayerIds[1];
        var player = World.Cricketers[id];
        World.Cricketers.Edit(player).JoinedAt = 0;
        World.Commit();
        Assert.Equal("ERROR", Game.Send(ApiHelper.RenamePlayer(id, "Ray", "Bright")).Status);
        TestServer.Advance(TimeSpan.FromMinutes(1));
        World.Cricketers.Edit(player).JoinedAt = World.Now;
        World.Managers.Edit(Manager).Glintcoins = 150;
        World.Commit();
        Assert.True(Profile(id) is { CanBeRenamed: true, TimeLeftForPlayerRename: > 0 });
        foreach (string last in (string[])[" ", "Bright2", "<b>", "Wanker", new('a', 21)])
            Assert.Equal("ERROR", Game.Send(ApiHelper.RenamePlayer(id, "Ray", last)).Status);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.RenamePlayer(id, "রাফি", "হাসান")).Status);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.RenamePlayer(id, " Ray", "Bright")).Status);
        Assert.True(Profile(id) is { CanBeRenamed: true, TimeLeftForPlayerRename: 0 });
        // the game repeats a request if the response was lost: this must cost nothing
        int left = Manager.Glintcoins;
        Assert.Equal("That's already his name.", Game.Send(ApiHelper.RenamePlayer(id, " Ray", "Bright")).Message);
        Assert.Equal(left, Manager.Glintcoins);

        Assert.Equal("ERROR", Game.Send(ApiHelper.UpdateShirtNumber(id, 7)).Status);
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        World.Cricketers.Edit(player).ShirtNumber = 12;
        World.Cricketers.Edit(World.Cricketers[other]).ShirtNumber = 7;
        World.Commit();
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.UpdateShirtNumber(id, 7)).Status);
        Assert.Equal((7, 12), (player.ShirtNumber, World.Cricketers[other].ShirtNumber));

        var country = Game.Send(ApiHelper.GetPlayerRegionChangeData(id))
            .Countries.First(country => country.Id != player.CountryId);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.ChangeRegion(id, country.Regions[0].Id)).Status);
        Assert.Equal(("Ray Bright", country.Id, 0), (player.Name, player.CountryId, Manager.Glintcoins));
        Assert.Equal(-1, Game.Send(ApiHelper.GetPlayerRegionChangeData(id)).GlintcoinsRequired);

        // players can't be changed while they are for sale, so that bidders get what they bid for
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.StartAuction(id, 50_000, 24)).Status);
        Assert.True(Profile(id) is { CanBeRenamed: false, TimeLeftForPlayerRename: 0 });
        foreach (
            var change in new[]
            {
                ApiHelper.UpdateShirtNumber(id, 9),
                ApiHelper.ChangeRegion(id, country.Regions[0].Id),
            }
        )
            Assert.StartsWith("He is for sale.", Game.Send(change).Message);
    }

    [Fact]
    public void Season_statistics_include_players_who_have_left_since()
    {
        int id = OwnClub.PlayerIds[0];
        World.Cricketers.Edit(World.Cricketers[id]).Season = new()
        {
            Matches = 3,
            Innings = 3,
            Runs = 120,
        };
        World.Leagues.Edit(World.Leagues[OwnClub.LeagueId]).Season = 5;
        World.Commit();
        var statistics = Game.Send(ApiHelper.GetPlayerStats(0, "batting", 5));
        Assert.Equal(
            Game.Send(ApiHelper.GetPlayerStatistics(id, PlayerFiguresOption.SeasonType, 5)).Figures.Average,
            statistics.Players.Single().Average
        );
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.FirePlayer(id)).Status);
        statistics = Game.Send(ApiHelper.GetPlayerStats(0, "batting", -1));
        // the player no longer exists, so the entry has no ID that leads to a page
        Assert.Equal(0, statistics.Players.Single(one => one.Runs == 120).PlayerId);
        Assert.Equal([5], statistics.Seasons.Select(season => season.Id));

        // a player who left the club and came back is listed only once
        int returnedId = OwnClub.PlayerIds[0];
        World.Statistics.AddMatch(
            returnedId,
            "Ray Bright",
            clubId: OwnClub.Id,
            World.Leagues[OwnClub.LeagueId],
            new()
            {
                Matches = 1,
                Innings = 1,
                Runs = 10,
            }
        );
        World.Statistics.Close(World.Cricketers[returnedId], World.Leagues[OwnClub.LeagueId]);
        World.Statistics.AddMatch(
            returnedId,
            "Ray Bright",
            clubId: OwnClub.Id,
            World.Leagues[OwnClub.LeagueId],
            new()
            {
                Matches = 1,
                Innings = 1,
                Runs = 5,
            }
        );
        World.Commit();
        Assert.Equal(
            15,
            World
                .Statistics.Of(World.Leagues[OwnClub.LeagueId], season: 5)
                .Single(one => one.PlayerId == returnedId)
                .Figures.Runs
        );
        World.Leagues.Edit(World.Leagues[OwnClub.LeagueId]).Season = 6;
        World.Statistics.AddMatch(
            returnedId,
            "Ray Bright",
            clubId: OwnClub.Id,
            World.Leagues[OwnClub.LeagueId],
            new()
            {
                Matches = 1,
                Innings = 1,
                Runs = 200,
            }
        );
        World.Commit();
        Assert.Equal(
            [215, 120],
            Game.Send(ApiHelper.GetPlayerStats(0, "batting", 0)).Players.Take(2).Select(one => one.Runs)
        );
    }

    [Fact]
    public void Statistics_show_the_previous_season_until_the_first_match()
    {
        int present = World.Leagues[OwnClub.LeagueId].Season;
        ChangeWorld(() =>
            World.ClubBooks.Edit(World.ClubRecords.Of(OwnClub)).Seasons.Add(new() { Season = present - 1 })
        );
        var statistics = Game.Send(ApiHelper.GetPlayerStats(0, "batting", -1));
        Assert.Equal(present - 1, statistics.SeasonId);
        Assert.DoesNotContain(statistics.Seasons, season => season.Id == present);
        TestServer.Advance(TimeSpan.FromMinutes(40));
        Assert.Equal(present, Game.Send(ApiHelper.GetPlayerStats(0, "batting", -1)).SeasonId);
    }

    [Fact]
    public void Player_history_credits_each_match_to_his_club_at_the_time()
    {
        TestServer.Advance(TimeSpan.FromMinutes(40));
        var match = World.MatchesOf(OwnClub.Id).First(match => match.Status == MatchStatus.Ended);
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        World.Squads.Transfer(
            player,
            OwnClub,
            World.Clubs.First(club => !match.Has(club.Id) && club.PlayerIds.Count > 0)
        );
        World.Commit();
        var played = Game.Send(ApiHelper.GetPerformanceHistory(player.Id, match.Season))
            .LeaguePerformances.Single(one => one.Match.Id == match.Id);
        Assert.Equal(
            (OwnClub.Id, match.HomeId == OwnClub.Id ? match.AwayId : match.HomeId),
            (played.SidesOf(player.ClubId).Own.TeamId, played.SidesOf(player.ClubId).Opponent.TeamId)
        );
        Assert.Matches(@"^\d+/\d+ \(\d+\.[0-5]\)$", played.SidesOf(player.ClubId).Own.ScoreWithOvers);
    }

    [Fact]
    public void Time_machine_charges_only_for_the_missing_part_of_a_level()
    {
        World.Clubs.Edit(OwnClub).LeagueId = World.Pyramid.Of(Pyramid.Divisions)[0].Id;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        World.Cricketers.Edit(player).BornAt = World.Now - 20L * Core.Player.DaysAYear * WorldClock.Day;
        var whole = Price(5000);
        var quarter = Price(5750);
        Assert.Equal(((whole.Money + 3) / 4, (whole.Days + 3) / 4), quarter);

        (int Money, int Days) Price(int skill)
        {
            ChangeWorld(() => World.Cricketers.Edit(player).BowlingMain = skill);
            var next = Game.Send(ApiHelper.GetTimeMachineLevels(player.Id, "bowling_main")).Levels[0];
            return (next.GlintcoinsRequired, next.ResultingAge - 20 * Core.Player.DaysAYear);
        }
    }

    [Fact]
    public void Time_machine_explains_why_a_player_cannot_use_it()
    {
        World.Clubs.Edit(OwnClub).LeagueId = World.Pyramid.Of(Pyramid.Divisions)[0].Id;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        World.Cricketers.Edit(player).BowlingMain = 5000;
        World.Commit();
        Assert.Equal("", Offer().WhyNoLevels);
        World.Cricketers.Edit(player).BornAt = World.Now - 33L * Core.Player.DaysAYear * WorldClock.Day;
        World.Commit();
        Assert.Contains("years", Offer().WhyNoLevels);

        TimeMachineLevelsData Offer() => Game.Send(ApiHelper.GetTimeMachineLevels(player.Id, "bowling_main"));
    }
}
