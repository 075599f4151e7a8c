namespace Vantrel.Server;

/// <summary>
/// Endpoints for the page of the <see cref="IndependenceCup"/>, which shows one of the club's teams at a time. The
/// manager enters each team by buying a ticket, so a ticket's ID is that of the team's entry.
/// </summary>
sealed class IndependenceCupEndpoints : Endpoints
{
    readonly IndependenceCup kind;

    public IndependenceCupEndpoints(World world)
        : base(world)
    {
        kind = KindIn(world);
        Map(ApiHelper.GetIndependenceCupData).To(OpenPage);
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
    /// The club's teams in this season's cup, then those in the next cup, in the order in which they were entered.
    /// </summary>
    List<CupEntry> TeamsOf(Club club) =>
        [
            .. from entry in World.EntriesOf[club.Id]
            let cup = World.Cups[entry.CupId]
            where cup.Kind == kind.Name && (cup.IsOpen || cup.Season == World.Calendar.Season)
            orderby cup.IsOpen, cup.Level
            select entry,
        ];

    /// <summary>
    /// The draw in which the club's next team would play, or null if it already has the maximum number of tickets.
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
        var previousTeam = TeamsOf(club).FindLast(IsInNextCup);
        var newTeam = World.CupRounds.Enter(draw, manager);
        // a new team gets the same boost as the previous one
        if (previousTeam != null)
            newTeam.Boost = previousTeam.Boost;
        return OpenPage(manager, newTeam.Id);
    }

    bool IsInNextCup(CupEntry team) => World.Cups[team.CupId].IsOpen;

    ApiResponse ChooseBoost(Manager manager, int boost, int ticketId)
    {
        var teams = TeamsOf(ClubOf(manager));
        if (teams.Find(team => team.Id == ticketId) is not { IsStillIn: true } chosenTeam)
            throw new Refusal("This team isn't in the cup any more.");
        if (!Boosts.Exists(boost))
            throw new Refusal("Choose one of the boosts.");
        // the club's other teams get this boost too, if they have none yet
        foreach (var team in teams.Where(team => team == chosenTeam || team is { IsStillIn: true, Boost: 0 }))
            World.CupEntries.Edit(team).Boost = boost;
        return new();
    }

    /// <param name="ticketId">-1 for the first team that is still in the cup.</param>
    IndependenceCupResponse OpenPage(Manager manager, int ticketId)
    {
        World.Notices.MarkRead(manager, kind.Page);
        return new() { Cup = CreatePage(manager, ticketId) };
    }

    IndependenceCupPage CreatePage(Manager manager, int ticketId)
    {
        var club = ClubOf(manager);
        var teams = TeamsOf(club);
        var page = new IndependenceCupPage
        {
            Title = kind.Title,
            BoostNames = Boosts.Names,
            BoostEffects = Boosts.DescribeEffects(club, World),
            WinnerPrize = kind.PrizeOfTheCup(club),
            TicketPrice = IndependenceCup.Fee,
            LastResult = World.CupRounds.DescribeLastResult(club, kind.Name) ?? "",
            TicketCount = teams.Count,
            HasRegisteredAlready = teams.Count > 0,
        };
        if (FindNextDraw(club) is { } draw)
            AddTicketOffer(page, manager, draw, isAnotherTeam: teams.Exists(IsInNextCup));
        var shownTeam = teams.Find(team => team.Id == ticketId)
            ?? teams.Find(team => team.IsStillIn)
            ?? teams.FirstOrDefault();
        if (shownTeam != null)
            AddTeam(page, shownTeam, teams, club);
        return page;
    }

    /// <summary>Adds when the next cup is drawn, and whether the manager can enter a team for it.</summary>
    /// <param name="isAnotherTeam">Whether the club already has a team in the next cup.</param>
    void AddTicketOffer(IndependenceCupPage page, Manager manager, Cup draw, bool isAnotherTeam)
    {
        string whyNotEnter = kind.WhyNotEnter(ClubOf(manager), draw);
        page.CanRegister = whyNotEnter == "";
        page.CanBuyMoreTickets = page.CanRegister;
        page.EntryText = DescribeEntry(manager, whyNotEnter);
        page.DrawTimerHeading = "Draw in";
        page.SecondsUntilDraw = World.Clock.SecondsTo(draw.DrawnAt);
        page.TimeLeft = page.SecondsUntilDraw;
        string price = Quantity.Of(IndependenceCup.Fee, "Glintcoin");
        page.TicketOfferText = isAnotherTeam
            ? $"Enter another team for {price}, in a separate draw"
            : $"Enter a team in the next cup for {price}";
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

    /// <summary>Adds the list of the club's teams, and the progress of the one that is shown.</summary>
    void AddTeam(IndependenceCupPage page, CupEntry shown, List<CupEntry> teams, Club club)
    {
        var progress = new CupProgress(shown, World);
        page.RegisteredTickets = CreateTickets(teams, club);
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
        AddNextMatch(page, progress.NextMatch, club);
    }

    /// <summary>The tickets among which the manager can choose the team to show.</summary>
    List<IndependenceCupTicket> CreateTickets(List<CupEntry> teams, Club club)
    {
        bool areInTwoCups = teams.Exists(IsInNextCup) && !teams.TrueForAll(IsInNextCup);
        return teams.ConvertAll(team => new IndependenceCupTicket { TicketId = team.Id, TeamName = NameOf(team) });

        string NameOf(CupEntry team)
        {
            string name = kind.NameOf(club, World.Cups[team.CupId]);
            return areInTwoCups && IsInNextCup(team) ? $"Next: {name}" : name;
        }
    }

    void AddNextMatch(IndependenceCupPage page, ClubMatch? next, Club club)
    {
        var match = next == null ? new() { Id = CupCards.NoMatchId } : MatchCards.CreateFor(club, next, World);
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
