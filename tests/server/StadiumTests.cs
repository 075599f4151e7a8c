namespace Vantrel.Server.Tests;

/// <summary>Tests building work at the stadium: new seats, and new pitches that help some kinds of bowlers.</summary>
public sealed class StadiumTests : ManagerTests
{
    Stadium GetStadium() => Game.Send(ApiHelper.GetStadiumPage()).Team.Stadium;

    [Fact]
    public void Computer_managers_choose_the_pitch_that_suits_their_bowlers()
    {
        ChangeWorld(World.Stadiums.PassWeek);
        TestServer.Advance(TimeSpan.FromMinutes(10));

        // a crumbling pitch helps spinners, and a green one the others
        double onCrumbling = GetShareOfSpinners(Pitches.Crumbling);
        double onSporting = GetShareOfSpinners(Pitches.Sporting);
        double onGreen = GetShareOfSpinners(Pitches.Green);
        Assert.True(onCrumbling > onSporting);
        Assert.True(onSporting > onGreen);

        double GetShareOfSpinners(int pitch) =>
            World
                .Clubs.Where(club => club.PitchId == pitch)
                .SelectMany(World.PlayersOf)
                .Average(player => BowlingStyles.KindOf(player.BowlingStyle) == "Spin" ? 1d : 0);
    }

    [Fact]
    public void New_seats_open_only_when_their_construction_is_finished()
    {
        const int NewSeats = 300;
        int seatsBefore = GetStadium().Capacity;

        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.AddSeats(NewSeats)).Status);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.AddSeats(100)).Status);
        var stadium = GetStadium();
        Assert.Equal(seatsBefore, stadium.Capacity);
        Assert.Equal(NewSeats, stadium.SeatConstruction.SeatsToAdd);

        TestServer.Advance(TimeSpan.FromMinutes(50));
        stadium = GetStadium();
        Assert.Equal(seatsBefore + NewSeats, stadium.Capacity);
        // earlier matches still show how many seats the stadium had then
        Assert.Contains(stadium.RecentMatches, match => match.Seats == seatsBefore);
    }

    [Fact]
    public void Pitch_can_not_be_replaced_by_the_same_kind()
    {
        var response = Game.Send(ApiHelper.RelayPitch(GetStadium().PitchTypeId));
        Assert.Equal("You already have this pitch.", response.Message);
    }

    [Fact]
    public void New_pitch_takes_the_announced_time_and_costs_less_in_lower_divisions()
    {
        int priceInLowestDivision = LayPitch(Pyramid.Divisions, Pitches.Flat);
        int priceInFirstDivision = LayPitch(division: 1, Pitches.Green);
        Assert.True(priceInLowestDivision < priceInFirstDivision);

        int LayPitch(int division, int pitch)
        {
            ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub), highest: division));
            long moneyBefore = OwnClub.Money;
            var page = Game.Send(ApiHelper.GetStadiumPage());

            Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.RelayPitch(pitch)).Status);
            Assert.Equal(moneyBefore - page.RelayPitchCharge, OwnClub.Money);
            Assert.NotNull(World.Stadiums.FindPitchUnderWay(OwnClub));

            TestServer.Advance(TimeSpan.FromSeconds(page.PitchConstructionTime + 1));
            Assert.Null(World.Stadiums.FindPitchUnderWay(OwnClub));
            return page.RelayPitchCharge;
        }
    }

    [Fact]
    public void Future_match_is_announced_with_the_pitch_ready_by_its_start()
    {
        const int UsualSeam = 100;
        const int SeamOfGreenPitch = 108;
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.RelayPitch(Pitches.Green)).Status);
        long readyAt = World.Stadiums.FindPitchUnderWay(OwnClub)!.EndsAt;

        Assert.Equal(UsualSeam, GetSeamAt(World.Now));
        Assert.Equal(UsualSeam, GetSeamAt(readyAt - 1));
        Assert.Equal(SeamOfGreenPitch, GetSeamAt(readyAt));

        int GetSeamAt(long start)
        {
            var match = new ClubMatch
            {
                HomeId = OwnClub.Id,
                Status = MatchStatus.Future,
                StartsAt = start,
            };
            return World.Stadiums.PitchOf(OwnClub, match).Seam;
        }
    }

    ApiResponse OrderSeamPitch() => Game.Send(ApiHelper.CreateCustomPitch(0, 7, 0));

    [Fact]
    public void Custom_pitch_is_laid_and_described_on_the_club_page()
    {
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, Stadiums.OwnPitchCost, "Bought"));
        // a club that still plays in the qualifiers can't order a custom pitch
        Assert.Equal(ResponseStatus.Error, OrderSeamPitch().Status);

        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        Assert.Equal(ResponseStatus.Success, OrderSeamPitch().Status);
        TestServer.Advance(TimeSpan.FromMinutes(8));

        var stadium = Game.Send(ApiHelper.GetTeamPage()).Team.Stadium;
        Assert.Equal(CustomPitch.Type, stadium.PitchType);
        Assert.Equal(
            "Made to the home side's taste. That only lasts for the first innings.\nSeam +7%",
            stadium.PitchDescription
        );
        Assert.Equal(Refusals.SamePitch, OrderSeamPitch().Message);
    }

    [Fact]
    public void Custom_pitch_is_refused_if_not_ready_before_the_last_round()
    {
        var club = OwnClub;
        ChangeWorld(() => World.Pyramid.AddClub(club));
        Assert.Equal("", World.Stadiums.WhyNoOwnPitch(club));

        ChangeWorld(() =>
        {
            // the last round begins in six hours
            var league = World.Leagues.Edit(World.Leagues[club.LeagueId]);
            long timeToLastRound = league.StartOf(league.Rounds - 1) - World.Now;
            league.StartsAt -= timeToLastRound - 6 * WorldClock.Hour;
        });
        Assert.NotEqual("", World.Stadiums.WhyNoOwnPitch(club));
    }
}
