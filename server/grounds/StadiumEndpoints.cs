namespace Vantrel.Server;

/// <summary>The operations of the stadium page.</summary>
sealed class StadiumEndpoints : Endpoints
{
    const int MatchesShown = 5;

    public StadiumEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetStadiumPage).To(CreatePage);
        Map(ApiHelper.AddSeats)
            .To((manager, seats) => RespondAfter(() => World.Stadiums.AddSeats(ClubOf(manager), seats)));
        Map(ApiHelper.RenameStadium)
            .To((manager, name) => RespondAfter(() => World.Stadiums.Rename(ClubOf(manager), name)));
        Map(ApiHelper.RelayPitch)
            .To((manager, id) => RespondAfter(() => World.Stadiums.RelayPitch(ClubOf(manager), id)));
        Map(ApiHelper.CreateCustomPitch).To(OrderPitch);
    }

    ApiResponse OrderPitch(Manager manager, int batting, int seam, int spin)
    {
        var pitch = new CustomPitch
        {
            Batting = batting,
            Seam = seam,
            Spin = spin,
        };
        World.Stadiums.OrderPitch(manager, pitch);
        return new() { Message = "Your groundsmen are on it!" };
    }

    StadiumPage CreatePage(Manager manager)
    {
        World.Notices.MarkRead(manager, PageNames.Stadium);
        var club = ClubOf(manager);
        var seats = World.Stadiums.FindSeatsUnderWay(club);
        var pitch = World.Stadiums.FindPitchUnderWay(club);
        string whyNoPitch = World.Stadiums.WhyNoPitch(club);
        string whyNoOwnPitch = World.Stadiums.WhyNoOwnPitch(club);
        var team = TeamCards.Create(club, World);
        team.Stadium = World.Stadiums.CardOf(club);
        team.Stadium.RecentMatches = [.. HomeMatchesOf(club).Take(MatchesShown).Select(CreateCard)];
        if (seats != null)
            team.Stadium.SeatConstruction = new()
            {
                SeatsToAdd = seats.Seats,
                EndTime = World.Clock.UnixOf(seats.EndsAt),
            };
        var page = new StadiumPage
        {
            Team = team,
            CanAddSeats = seats == null && club.Seats < ClubRules.MaxSeats,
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
        if (pitch != null)
        {
            page.IsPitchUnderConstruction = true;
            page.PitchConstructionText = "New pitch ready in";
            page.PitchTimeLeft = World.Clock.SecondsTo(pitch.EndsAt);
        }
        return page;
    }

    /// <summary>The club's home matches in the leagues, the latest first. Tickets are only sold for these.</summary>
    IEnumerable<ClubMatch> HomeMatchesOf(Club club) =>
        World.MatchesPlayedBy(club.Id).Where(match => match.HomeId == club.Id && match.LeagueId != 0);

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
