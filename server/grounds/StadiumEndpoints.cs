/*
 * Connects the stadium page's requests with Stadiums, which checks the rules, charges the club or
 * manager, and starts the work. OpenPage only gathers what the page shows: CreatePage asks
 * Stadiums what is allowed now and what it costs, and CreateTeam adds the ground, its latest
 * matches and the seats under way.
 */
namespace Vantrel.Server;

/// <summary>The operations of the stadium page.</summary>
sealed class StadiumEndpoints : Endpoints
{
    const int MatchesShown = 5;

    public StadiumEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetStadiumPage).To(OpenPage);
        // The endpoint checks nothing itself: AddSeats throws a Refusal if the number isn't a
        // positive multiple of the seat step, if seats are already being built, or if the ground
        // would grow too large.
        Map(ApiHelper.AddSeats)
            .To((manager, seats) => RespondAfter(() => World.Stadiums.AddSeats(ClubOf(manager), seats)));
        Map(ApiHelper.RenameStadium)
            .To((manager, name) => RespondAfter(() => World.Stadiums.Rename(ClubOf(manager), name)));
        Map(ApiHelper.RelayPitch)
            .To((manager, id) => RespondAfter(() => World.Stadiums.RelayPitch(ClubOf(manager), id)));
        Map(ApiHelper.CreateCustomPitch).To(OrderPitch);
    }

    /// <summary>
    /// Each number is a percentage on top of the normal 100, so 0 leaves that discipline unchanged.
    /// Stadiums refuses negative numbers, those above ClubRules.MaxPitchBoost, and three zeros.
    /// </summary>
    ApiResponse OrderPitch(Manager manager, int batting, int seam, int spin)
    {
        var pitch = new CustomPitch
        {
            Batting = batting,
            Seam = seam,
            Spin = spin,
        };
        // This takes the manager instead of the club, because Glintcoins are charged to him and
        // not to the club's bank account.
        World.Stadiums.OrderPitch(manager, pitch);
        return new() { Message = "Your groundsmen are on it!" };
    }

    StadiumPage OpenPage(Manager manager)
    {
        // Stadiums.Finish adds a notice for this page when work is done, and opening the page is
        // what marks it as read.
        World.Notices.MarkRead(manager, PageNames.Stadium);
        return CreatePage(ClubOf(manager));
    }

    StadiumPage CreatePage(Club club)
    {
        // An empty reason means that the work is allowed. A pitch under way blocks both kinds,
        // because WhyNoOwnPitch falls back on WhyNoPitch.
        string whyNoPitch = World.Stadiums.WhyNoPitch(club);
        string whyNoOwnPitch = World.Stadiums.WhyNoOwnPitch(club);
        // SecondsTo takes a moment and not a span, so each construction time is passed as now plus
        // its length. The flags don't consider whether the club can afford the work.
        var page = new StadiumPage
        {
            Team = CreateTeam(club),
            CanAddSeats = World.Stadiums.FindSeatsUnderWay(club) == null && club.Seats < ClubRules.MaxSeats,
            CanRelayPitch = whyNoPitch == "",
            CannotRelayPitchReason = whyNoPitch,
            CanCreateCustomPitch = whyNoOwnPitch == "",
            CannotCreateCustomPitchReason = whyNoOwnPitch,
            CustomPitch = club.OwnPitch ?? new(),
            RenameCharge = Stadiums.RenameCharge,
            OneSeatCharge = Stadiums.SeatCharge,
            MatchTicketPrice = World.Stadiums.TicketPriceOf(club),
            SeatConstructionTime = World.Clock.SecondsTo(World.Now + Stadiums.TimeOfSeats),
            PitchConstructionTime = World.Clock.SecondsTo(World.Now + Stadiums.TimeOfPitch),
            SecondsLeftInSeason = World.Clock.SecondsTo(World.Seasons.End),
            CustomPitchGlintcoinCost = Stadiums.OwnPitchCost,
            RelayPitchCharge = World.Stadiums.PriceOfPitch(club),
            IsStadiumBuilt = true,
        };
        if (World.Stadiums.FindPitchUnderWay(club) is { } pitch)
        {
            page.IsPitchUnderConstruction = true;
            page.PitchConstructionText = "New pitch ready in";
            page.PitchTimeLeft = World.Clock.SecondsTo(pitch.EndsAt);
        }
        return page;
    }

    /// <summary>Describes the club with its stadium, the latest home matches, and the seats that are being built.</summary>
    Team CreateTeam(Club club)
    {
        var team = TeamCards.Create(club, World);
        team.Stadium = World.Stadiums.CardOf(club);
        // Take comes before Select, so cards are only made for the matches shown.
        team.Stadium.RecentMatches = [.. HomeMatchesOf(club).Take(MatchesShown).Select(CreateCard)];
        // Seats get the moment when they are ready, as Unix time, whereas CreatePage gives a pitch
        // the seconds that are left.
        if (World.Stadiums.FindSeatsUnderWay(club) is { } seats)
            team.Stadium.SeatConstruction = new()
            {
                SeatsToAdd = seats.Seats,
                EndTime = World.Clock.UnixOf(seats.EndsAt),
            };
        return team;
    }

    /// <summary>The club's home matches in the leagues, the latest first. Tickets are only sold for these.</summary>
    IEnumerable<ClubMatch> HomeMatchesOf(Club club) =>
        World.MatchesPlayedBy(club.Id).Where(match => match.HomeId == club.Id && match.LeagueId != 0);

    /// <summary>
    /// Seats and tickets are those stored with the match, not the club's present ones, so seats
    /// added later don't alter older cards.
    /// </summary>
    Match CreateCard(ClubMatch match) =>
        new()
        {
            Id = match.Id,
            TicketsSold = match.Tickets,
            Seats = match.Seats,
            TicketsIncome = World.Stadiums.IncomeOf(match),
            StartTime = World.Clock.UnixOf(match.StartsAt),
        };
}
