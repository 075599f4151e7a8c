namespace Vantrel.Server.Tests;

public sealed class StadiumTests : ManagerTests
{
    [Fact]
    public void Computer_managers_choose_the_pitch_that_suits_their_bowlers()
    {
        World.Stadiums.PassWeek();
        World.Commit();
        TestServer.Advance(TimeSpan.FromMinutes(10));
        double SpinnersOn(int pitch) =>
            World
                .Clubs.Where(club => club.PitchId == pitch)
                .SelectMany(club => World.PlayersOf(club))
                .Average(player => BowlingStyles.KindOf(player.BowlingStyle) == "Spin" ? 1d : 0);
        Assert.True(
            SpinnersOn(Pitches.Crumbling) > SpinnersOn(Pitches.Sporting)
                && SpinnersOn(Pitches.Sporting) > SpinnersOn(Pitches.Green)
        );
    }

    [Fact]
    public void New_seats_open_only_when_their_construction_is_finished()
    {
        var before = Game.Send(ApiHelper.GetStadiumPage());
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.AddSeats(300)).Status);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.AddSeats(100)).Status);
        var building = Game.Send(ApiHelper.GetStadiumPage()).Team.Stadium;
        Assert.Equal((before.Team.Stadium.Capacity, 300), (building.Capacity, building.SeatConstruction.SeatsToAdd));
        Assert.Equal("You already have this pitch.", Game.Send(ApiHelper.RelayPitch(building.PitchTypeId)).Message);
        TestServer.Advance(TimeSpan.FromMinutes(50));
        var built = Game.Send(ApiHelper.GetStadiumPage()).Team.Stadium;
        Assert.Equal(before.Team.Stadium.Capacity + 300, built.Capacity);
        // earlier matches still show how many seats the stadium had then
        Assert.Contains(built.RecentMatches, match => match.Seats == before.Team.Stadium.Capacity);
    }

    [Fact]
    public void New_pitch_takes_the_announced_time_and_costs_less_in_lower_divisions()
    {
        var prices = new List<int>();
        foreach (int division in new[] { Pyramid.Divisions, 1 })
        {
            ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub), highest: division));
            long before = OwnClub.Money;
            var page = Game.Send(ApiHelper.GetStadiumPage());
            prices.Add(page.RelayPitchCharge);
            Assert.Equal(
                ResponseStatus.Success,
                Game.Send(ApiHelper.RelayPitch(division == 1 ? Pitches.Green : Pitches.Flat)).Status
            );
            Assert.Equal(before - prices[^1], OwnClub.Money);
            Assert.NotNull(World.Stadiums.PitchUnderWay(OwnClub));
            TestServer.Advance(TimeSpan.FromSeconds(page.PitchConstructionTime + 1));
            Assert.Null(World.Stadiums.PitchUnderWay(OwnClub));
        }
        Assert.True(prices[0] < prices[1]);
    }

    [Fact]
    public void Future_match_is_announced_with_the_pitch_ready_by_its_start()
    {
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.RelayPitch(Pitches.Green)).Status);
        long ready = World.Stadiums.PitchUnderWay(OwnClub)!.EndsAt;
        Assert.Equal([100, 100, 108], new[] { World.Now, ready - 1, ready }.Select(SeamAt));

        int SeamAt(long start) =>
            World
                .Stadiums.PitchOf(
                    OwnClub,
                    new()
                    {
                        HomeId = OwnClub.Id,
                        Status = MatchStatus.Future,
                        StartsAt = start,
                    }
                )
                .Seam;
    }

    [Fact]
    public void Custom_pitch_is_laid_and_described_on_the_club_page()
    {
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, Stadiums.OwnPitchCost, "Bought"));
        // a club that still plays in the qualifiers can't order a custom pitch
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.CreateCustomPitch(0, 7, 0)).Status);
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.CreateCustomPitch(0, 7, 0)).Status);
        TestServer.Advance(TimeSpan.FromMinutes(8));
        var stadium = Game.Send(ApiHelper.GetTeamPage()).Team.Stadium;
        Assert.Equal(
            (CustomPitch.Type, "Made to the home side's taste. That only lasts for the first innings.\nSeam +7%"),
            (stadium.PitchType, stadium.PitchDescription)
        );
        Assert.Equal(Refusals.SamePitch, Game.Send(ApiHelper.CreateCustomPitch(0, 7, 0)).Message);
    }

    [Fact]
    public void Custom_pitch_is_refused_if_not_ready_before_the_last_round()
    {
        var club = OwnClub;
        ChangeWorld(() => World.Pyramid.AddClub(club));
        Assert.Equal("", World.Stadiums.WhyNoOwnPitch(club));
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Leagues[club.LeagueId]);
            league.StartsAt -= league.StartOf(league.Rounds - 1) - World.Now - WorldClock.Day / 4;
        });
        Assert.NotEqual("", World.Stadiums.WhyNoOwnPitch(club));
    }
}
