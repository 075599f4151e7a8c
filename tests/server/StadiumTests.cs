namespace Vantrel.Server.Tests;

/// <summary>Tests building work at the stadium: new seats, and new pitches that help some kinds of bowlers.</summary>
public sealed class StadiumTests : ManagerTests
{
    Stadium GetStadium() => Game.Send(ApiHelper.GetStadiumPage()).Team.Stadium;

    /// <summary>A crumbling pitch helps spin bowlers, a green one helps the others, and a sporting one neither.</summary>
    [Fact]
    public void Computer_managers_choose_the_pitch_that_suits_their_bowlers()
    {
        // the managers order new pitches once a week, and the work takes some minutes
        ChangeWorld(World.Stadiums.PassWeek);
        TestServer.Advance(TimeSpan.FromMinutes(10));

        double onCrumbling = GetShareOfSpinners(Pitches.Crumbling);
        double onSporting = GetShareOfSpinners(Pitches.Sporting);
        double onGreen = GetShareOfSpinners(Pitches.Green);
        Assert.True(onCrumbling > onSporting);
        Assert.True(onSporting > onGreen);

        double GetShareOfSpinners(int pitch)
        {
            var players = World.Clubs.Where(club => club.PitchId == pitch).SelectMany(World.PlayersOf).ToList();
            return (double)players.Count(player => BowlingStyles.KindOf(player.BowlingStyle) == "Spin") / players.Count;
        }
    }

    [Fact]
    public void New_seats_open_only_when_their_construction_is_finished()
    {
        const int NewSeats = 300;
        int seatsBefore = GetStadium().Capacity;

        Game.ExpectSuccess(ApiHelper.AddSeats(NewSeats));
        Game.ExpectRefusal(ApiHelper.AddSeats(100));
        var stadiumDuringWork = GetStadium();
        Assert.Equal(seatsBefore, stadiumDuringWork.Capacity);
        Assert.Equal(NewSeats, stadiumDuringWork.SeatConstruction.SeatsToAdd);

        TestServer.Advance(TimeSpan.FromMinutes(50));

        var stadium = GetStadium();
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
    public void New_pitch_takes_the_announced_time_and_costs_the_announced_price()
    {
        long moneyBefore = OwnClub.Money;
        var page = Game.Send(ApiHelper.GetStadiumPage());

        Game.ExpectSuccess(ApiHelper.RelayPitch(Pitches.Green));

        Assert.Equal(moneyBefore - page.RelayPitchCharge, OwnClub.Money);
        Assert.NotNull(World.Stadiums.FindPitchUnderWay(OwnClub));
        TestServer.Advance(TimeSpan.FromSeconds(page.PitchConstructionTime + 1));
        Assert.Null(World.Stadiums.FindPitchUnderWay(OwnClub));
        Assert.Equal(Pitches.Green, OwnClub.PitchId);
    }

    [Fact]
    public void New_pitch_costs_less_in_lower_divisions()
    {
        Assert.True(GetPriceInDivision(Pyramid.Divisions) < GetPriceInDivision(1));

        int GetPriceInDivision(int division)
        {
            ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub), highest: division));
            return Game.Send(ApiHelper.GetStadiumPage()).RelayPitchCharge;
        }
    }

    [Fact]
    public void Future_match_is_announced_with_the_pitch_ready_by_its_start()
    {
        const int SeamOfUsualPitch = 100;
        const int SeamOfGreenPitch = 108;
        Game.ExpectSuccess(ApiHelper.RelayPitch(Pitches.Green));
        long readyAt = World.Stadiums.FindPitchUnderWay(OwnClub)!.EndsAt;

        Assert.Equal(SeamOfUsualPitch, GetSeamInMatchAt(readyAt - 1));
        Assert.Equal(SeamOfGreenPitch, GetSeamInMatchAt(readyAt));

        int GetSeamInMatchAt(long start)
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

    static ApiRequest<ApiResponse> CreateOrderForSeamPitch() =>
        ApiHelper.CreateCustomPitch(batting: 0, seam: 7, spin: 0);

    [Fact]
    public void Custom_pitch_is_laid_and_described_on_the_club_page()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs.Edit(OwnClub));
            World.Bank.PayGlintcoins(Manager, Stadiums.OwnPitchCost, "Bought");
        });

        Game.ExpectSuccess(CreateOrderForSeamPitch());
        TestServer.Advance(TimeSpan.FromMinutes(8));

        var stadium = Game.Send(ApiHelper.GetTeamPage()).Team.Stadium;
        Assert.Equal(CustomPitch.Type, stadium.PitchType);
        Assert.Equal(
            "Made to the home side's taste. That only lasts for the first innings.\nSeam +7%",
            stadium.PitchDescription
        );
        Game.ExpectRefusal(CreateOrderForSeamPitch(), Refusals.SamePitch);
    }

    [Fact]
    public void Club_in_the_qualifiers_cannot_order_a_custom_pitch()
    {
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, Stadiums.OwnPitchCost, "Bought"));
        Game.ExpectRefusal(CreateOrderForSeamPitch(), "You can order your own pitch once you reach Division VII.");
    }

    /// <summary>A custom pitch takes half a day to lay, and lasts until the end of the season.</summary>
    [Fact]
    public void Custom_pitch_is_refused_if_not_ready_before_the_last_round()
    {
        var club = OwnClub;
        ChangeWorld(() => World.Pyramid.AddClub(club));
        Assert.Equal("", World.Stadiums.WhyNoOwnPitch(club));

        BeginLastRoundAt(World.Now + 6 * WorldClock.Hour);

        Assert.StartsWith("It wouldn't be ready in time this season.", World.Stadiums.WhyNoOwnPitch(club));
    }

    /// <summary>Moves all rounds of the club's league, so that the last one begins at the given time.</summary>
    void BeginLastRoundAt(long time) =>
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Leagues[OwnClub.LeagueId]);
            int lastRound = league.Rounds - 1;
            league.StartsAt += time - league.StartOf(lastRound);
        });
}
