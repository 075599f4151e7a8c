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
    }

    /// <summary>Returns which part of the players in all clubs with this pitch bowls spin.</summary>
    double GetShareOfSpinners(int pitch) =>
        World
            .Clubs.Where(club => club.PitchId == pitch)
            .SelectMany(World.PlayersOf)
            .Average(player => BowlingStyles.KindOf(player.BowlingStyle) == "Spin" ? 1 : 0);

    [Fact]
    public void New_seats_are_closed_during_their_construction()
    {
        int seatsBefore = GetStadium().Capacity;

        Game.ExpectSuccess(ApiHelper.AddSeats(300));

        Assert.Equal(seatsBefore, GetStadium().Capacity);
        Assert.Equal(300, GetStadium().SeatConstruction.SeatsToAdd);
        // only one construction at a time
        Game.ExpectRefusal(ApiHelper.AddSeats(100));
    }

    /// <summary>The work takes 45 minutes. Earlier matches still show how many seats there were.</summary>
    [Fact]
    public void New_seats_open_when_their_construction_is_finished()
    {
        int seatsBefore = GetStadium().Capacity;
        Game.ExpectSuccess(ApiHelper.AddSeats(300));

        TestServer.Advance(TimeSpan.FromMinutes(46));

        var stadium = GetStadium();
        Assert.Equal(seatsBefore + 300, stadium.Capacity);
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
        const int HighestDivision = 1;
        const int LowestDivision = Pyramid.Divisions;
        Assert.True(GetPriceInDivision(LowestDivision) < GetPriceInDivision(HighestDivision));

        int GetPriceInDivision(int division)
        {
            MoveToDivision(division);
            return Game.Send(ApiHelper.GetStadiumPage()).RelayPitchCharge;
        }
    }

    /// <summary>Gives the club the place of another one in this division.</summary>
    void MoveToDivision(int division) =>
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub), highest: division));

    /// <summary>How much the pitch helps seam bowlers in a match that begins at the given time. Usually 100.</summary>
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

    /// <summary>A green pitch helps seam bowlers, who bowl fast, by 8%.</summary>
    [Fact]
    public void New_pitch_helps_seam_bowlers_only_in_matches_that_begin_after_it_is_ready()
    {
        Game.ExpectSuccess(ApiHelper.RelayPitch(Pitches.Green));
        long readyAt = World.Stadiums.FindPitchUnderWay(OwnClub)!.EndsAt;

        Assert.Equal(100, GetSeamInMatchAt(readyAt - 1));
        Assert.Equal(108, GetSeamInMatchAt(readyAt));
    }

    /// <summary>Gives the manager the Glintcoins that a custom pitch costs.</summary>
    void EarnPriceOfCustomPitch() =>
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, Stadiums.OwnPitchCost, "Earned"));

    static ApiRequest<ApiResponse> CreateOrderForSeamPitch() =>
        ApiHelper.CreateCustomPitch(batting: 0, seam: 7, spin: 0);

    void LaySeamPitch()
    {
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        EarnPriceOfCustomPitch();
        Game.ExpectSuccess(CreateOrderForSeamPitch());
        // the work takes half a day of the world
        TestServer.Advance(TimeSpan.FromMinutes(8));
    }

    /// <summary>A club can order a pitch that suits its players. This one helps seam bowlers, who bowl fast.</summary>
    [Fact]
    public void Custom_pitch_is_laid_and_described_on_the_club_page()
    {
        LaySeamPitch();

        var stadium = Game.Send(ApiHelper.GetTeamPage()).Team.Stadium;

        Assert.Equal(CustomPitch.Type, stadium.PitchType);
        Assert.Equal(
            "Made to the home side's taste. It only helps seam in the first innings.\nSeam +7%",
            stadium.PitchDescription
        );
    }

    [Fact]
    public void Custom_pitch_can_not_be_replaced_by_the_same_kind()
    {
        LaySeamPitch();
        Game.ExpectRefusal(CreateOrderForSeamPitch(), Refusals.SamePitch);
    }

    /// <summary>New clubs play in the qualifiers before they reach a division.</summary>
    [Fact]
    public void Club_in_the_qualifiers_cannot_order_a_custom_pitch()
    {
        EarnPriceOfCustomPitch();
        Game.ExpectRefusal(CreateOrderForSeamPitch(), "You can order your own pitch once you reach Division VII.");
    }

    /// <summary>A custom pitch takes half a day to lay, and lasts until the end of the season.</summary>
    [Fact]
    public void Custom_pitch_is_refused_if_not_ready_before_the_last_round()
    {
        var club = OwnClub;
        // newcomers, who aren't in the pyramid of leagues yet, can't order a pitch at all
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
