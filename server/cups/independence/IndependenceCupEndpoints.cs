namespace Vantrel.Server;

/// <summary>
/// Endpoints for the page of the <see cref="IndependenceCup"/>, which shows one of the manager's tickets at a time.
/// </summary>
sealed class IndependenceCupEndpoints : Endpoints
{
    readonly IndependenceCup kind;

    public IndependenceCupEndpoints(World world)
        : base(world)
    {
        kind = KindIn(world);
        Map(ApiHelper.GetIndependenceCupData).To(Show);
        Map(ApiHelper.EnterIndependenceCup).To(Enter);
        Map(ApiHelper.SetIndependenceCupBoost).To(ChooseBoost);
    }

    static IndependenceCup KindIn(World world) => world.MatchKinds.Find<IndependenceCup>();

    /// <summary>Whether the home page shows the cup to a club's manager.</summary>
    public static bool IsShownTo(Club club, World world)
    {
        var kind = KindIn(world);
        return kind.WhyNotEnter(club, world.CupRounds.NextCupOf(kind)) == "";
    }

    /// <summary>
    /// The club's tickets for this season's cup, then those for the next cup, in the order of purchase.
    /// </summary>
    List<CupEntry> TicketsOf(Club club) =>
        [
            .. from entry in World.EntriesOf[club.Id]
            let cup = World.Cups[entry.CupId]
            where cup.Kind == kind.Name && (cup.IsOpen || cup.Season == World.Calendar.Season)
            orderby cup.IsOpen, cup.Level
            select entry,
        ];

    /// <summary>
    /// The draw in which the club's next ticket would play, or null if it already has the maximum number of tickets.
    /// </summary>
    Cup? FindNextDraw(Club club) =>
        kind
            .Levels.Select(level => World.CupRounds.NextCupOf(kind, level))
            .FirstOrDefault(cup => World.CupRounds.EntryOf(cup, club) == null);

    IndependenceCupResponse Enter(Manager manager)
    {
        var club = ClubOf(manager);
        var draw = FindNextDraw(club)
            ?? throw new Refusal($"A club can only have {IndependenceCup.MaxTickets} tickets.");
        var previous = TicketsOf(club).FindLast(ticket => World.Cups[ticket.CupId].IsOpen);
        var entry = World.CupRounds.Enter(draw, manager);
        // a new team gets the same boost as the previous one
        if (previous != null)
            entry.Boost = previous.Boost;
        return Show(manager, entry.Id);
    }

    ApiResponse ChooseBoost(Manager manager, int boost, int ticketId)
    {
        var tickets = TicketsOf(ClubOf(manager));
        if (tickets.Find(ticket => ticket.Id == ticketId) is not { IsStillIn: true } entry)
            throw new Refusal("This team isn't in the cup any more.");
        if (!Boosts.Exists(boost))
            throw new Refusal("Choose one of the boosts.");
        // the club's other teams get this boost too, if they have none yet
        foreach (var ticket in tickets.Where(ticket => ticket == entry || ticket is { IsStillIn: true, Boost: 0 }))
            World.CupEntries.Edit(ticket).Boost = boost;
        return new();
    }

    /// <param name="ticketId">-1 for the first team that is still in the cup.</param>
    IndependenceCupResponse Show(Manager manager, int ticketId)
    {
        World.Notices.MarkRead(manager, kind.Page);
        var club = ClubOf(manager);
        var tickets = TicketsOf(club);
        var draw = FindNextDraw(club);
        string whyNotEnter = draw == null ? "" : kind.WhyNotEnter(club, draw);
        var page = new IndependenceCupPage
        {
            Title = kind.Title,
            BoostNames = Boosts.Names,
            BoostEffects = Boosts.DescribeEffects(club, World),
            WinnerPrize = kind.PrizeOfTheCup(club),
            TicketPrice = IndependenceCup.Fee,
            LastResult = World.CupRounds.DescribeLastResult(club, kind.Name) ?? "",
            TicketCount = tickets.Count,
            HasRegisteredAlready = tickets.Count > 0,
            CanRegister = draw != null && whyNotEnter == "",
        };
        page.CanBuyMoreTickets = page.CanRegister;
        if (draw != null)
        {
            page.EntryText = DescribeEntry(manager, whyNotEnter);
            page.DrawTimerHeading = "Draw in";
            page.SecondsUntilDraw = World.Clock.SecondsTo(draw.DrawnAt);
            page.TimeLeft = page.SecondsUntilDraw;
            string price = Quantity.Of(IndependenceCup.Fee, "Glintcoin");
            page.TicketOfferText = tickets.Exists(ticket => World.Cups[ticket.CupId].IsOpen)
                ? $"Enter another team for {price}, in a separate draw"
                : $"Enter a team in the next cup for {price}";
        }
        var shown = tickets.Find(ticket => ticket.Id == ticketId)
            ?? tickets.Find(ticket => ticket.IsStillIn)
            ?? tickets.FirstOrDefault();
        if (shown != null)
            AddTeam(page, shown, tickets, club);
        return new() { Cup = page };
    }

    /// <summary>Says why a manager can't buy a ticket, or what it is for.</summary>
    string DescribeEntry(Manager manager, string whyNotEnter)
    {
        if (Reputations.LevelOf(manager) < kind.MinLevel)
            return $"{whyNotEnter} Every match brings you closer to it.";
        if (whyNotEnter != "")
            return whyNotEnter;
        return $"Groups of four, then knockouts. Each ticket enters another team. You can have up to {IndependenceCup.MaxTickets}.";
    }

    /// <summary>Fills in the progress of the team that is shown.</summary>
    void AddTeam(IndependenceCupPage page, CupEntry shown, List<CupEntry> tickets, Club club)
    {
        var progress = new CupProgress(shown, World);
        bool hasTwoCups =
            tickets.Exists(ticket => World.Cups[ticket.CupId].IsOpen)
            && tickets.Exists(ticket => !World.Cups[ticket.CupId].IsOpen);
        page.RegisteredTickets = tickets.ConvertAll(ticket => new IndependenceCupTicket
        {
            TicketId = ticket.Id,
            TeamName = NameOf(ticket),
        });
        page.ShownTicketId = shown.Id;
        page.IsStillIn = !progress.IsOut;
        page.CanSetBoost = !progress.IsOut && !progress.HasWon;
        page.BoostNumber = shown.Boost;
        page.IsGroupStageActive = progress.IsInGroup;
        page.GroupTable = [.. progress.Group.Select((entry, index) => CreateRow(entry, index + 1))];
        page.Knockouts = new()
        {
            MatchesWon = progress.RoundsWon,
            CurrentRound = progress.RoundsWon,
            RoundCount = progress.KnockoutRoundCount,
            Rounds = progress.Rounds,
        };
        page.Matches = progress.Cards;
        (page.WhyNoMatch, page.TimeLeft) = progress.WaitingFor;
        var match = progress.NextMatch is { } next
            ? MatchCards.CreateFor(club, next, World)
            : new() { Id = CupCards.NoMatchId };
        page.NextMatch = match;
        page.HomeBattingAndBowlingStars = new()
        {
            BattingStars = Rounding.ToWholeStars(match.HomeTeamBattingStrength),
            BowlingStars = Rounding.ToWholeStars(match.HomeTeamBowlingStrength),
        };
        page.AwayBattingAndBowlingStars = new()
        {
            BattingStars = Rounding.ToWholeStars(match.AwayTeamBattingStrength),
            BowlingStars = Rounding.ToWholeStars(match.AwayTeamBowlingStrength),
        };

        string NameOf(CupEntry ticket)
        {
            var draw = World.Cups[ticket.CupId];
            string name = kind.NameOf(club, draw);
            return hasTwoCups && draw.IsOpen ? $"Next: {name}" : name;
        }
    }

    IndependenceCupStanding CreateRow(CupEntry entry, int place)
    {
        var club = World.Clubs[entry.ClubId];
        var standing = entry.Standing ?? new();
        return new()
        {
            Position = place,
            TeamId = club.Id,
            TeamName = kind.NameOf(club, World.Cups[entry.CupId]),
            ClubLogoUrl = club.Logo,
            IsBot = !World.IsHumanClub(club.Id),
            MatchesPlayed = standing.Played,
            Wins = standing.Won,
            Losses = standing.Lost,
            Ties = standing.Tied,
            Points = standing.Points,
            NetRunRate = (float)standing.RunRate,
        };
    }
}
