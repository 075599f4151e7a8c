namespace Vantrel.Server;

/// <summary>Endpoints for an alliance's series pages, for joining its squads, and for lending them players.</summary>
sealed class AllianceSeriesEndpoints : Endpoints
{
    public AllianceSeriesEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetAllianceSeriesPage).To(ShowSeries);
        Map(ApiHelper.GetAllianceSeriesMatches)
            .To(manager => new() { Matches = CreateMatchCards(manager, World.Alliances.RequireAllianceOf(manager)) });
        Map(ApiHelper.GetAllianceSquadMatches).To(ShowMatches);
        Map(ApiHelper.GetAllianceSeriesKnockouts).To(ShowKnockouts);
        Map(ApiHelper.JoinSquadOfAllianceSeries).To(Join);
        Map(ApiHelper.GetLendableSeriesPlayers).To(ShowPlayers);
        Map(ApiHelper.LendSeriesPlayer).To(Lend);
    }

    SeriesSquads Squads => World.SeriesSquads;

    Alliance RequireOwnAlliance(Manager manager, int id)
    {
        var alliance = World.Alliances.RequireAllianceOf(manager);
        if (id > 0 && id != alliance.Id)
            throw new Refusal("Only members can see an alliance's series.");
        return alliance;
    }

    /// <summary>
    /// Shows an alliance's squads: with their free places until the series begins, and then with their matches.
    /// </summary>
    /// <param name="id">0 or less for the manager's own alliance.</param>
    AllianceSeriesPage ShowSeries(Manager manager, int id)
    {
        var alliance = RequireOwnAlliance(manager, id);
        int currentDrawDay = Squads.GetCurrentDrawDay(alliance);
        bool isPlaying = currentDrawDay > 0;
        int drawDay = isPlaying ? currentDrawDay : Squads.FindNextSeries().DrawnOn;
        var squads = Squads.SquadsOf(alliance, drawDay);
        var cards = squads
            .Select((squad, level) => CreateSquadCard(manager, alliance, squad, level, isPlaying))
            .ToList();
        var page = new AllianceSeriesPage
        {
            SquadOneData = cards[0],
            SquadTwoData = cards[1],
            SquadThreeData = cards[2],
            ChatBoxId = alliance.ChatBox,
        };
        if (isPlaying)
        {
            bool canLend = cards.Exists(card => card.CanLend);
            // squads that don't exist are null
            List<CupEntry> existingSquads = [.. squads.OfType<CupEntry>()];
            AddMatches(page, manager, alliance, existingSquads, canLend);
        }
        else
        {
            page.IsThirdSquadClosed = Squads.IsClosed(alliance, AllianceSeries.SquadsPerAlliance - 1);
            page.TimeLeftToJoinSquad = World.Clock.SecondsTo(Squads.FindNextSeries().DrawnAt);
            page.InfoText = DescribeNextSeries(manager, alliance, canJoin: cards.Exists(card => card.CanJoinSquad));
        }
        return page;
    }

    /// <summary>Adds the latest matches of a series in progress, and what the manager can do next.</summary>
    void AddMatches(AllianceSeriesPage page, Manager manager, Alliance alliance, List<CupEntry> squads, bool canLend)
    {
        var matches = CreateMatchCards(manager, alliance);
        page.Matches = [.. matches.Take(AllianceSeries.ClubsPerSquad)];
        page.ShouldShowAllMatchesButton = matches.Count > page.Matches.Count;
        if (matches.Find(match => !match.HasMatchStarted) is { } next)
            page.InfoText = DescribeNextMatch(manager, alliance, next, squads, canLend);
        else if (!squads.Exists(IsStillPlaying))
        {
            // the semi-finals are played on the day after the draw, and the finals a day later
            long startOfFinals = World.ActiveDays.StartOf(Squads.GetCurrentDrawDay(alliance) + 2);
            string wait = Quantity.OfWait(World.Clock.SecondsTo(startOfFinals));
            page.InfoText = $"We're out. The finals are in {wait}, and then new squads form: grab a place!";
        }
    }

    string DescribeNextSeries(Manager manager, Alliance alliance, bool canJoin)
    {
        string invitation = "";
        if (canJoin)
            invitation = "Grab a place! ";
        else if (ClubOf(manager).LeagueId == 0)
            invitation = "Join a league, and you can play, too. ";
        string prize = Format.Money(World.AllianceBenefits.SeriesPrizeOf(alliance));
        return $"{invitation}Once the squads close, there's a day of semi-finals, and then a day of finals. "
            + $"If most of our squads win their finals, every member gets {prize}.";
    }

    /// <summary>
    /// Says how the alliance can win the series, describes its next match, and says what the manager can do until then.
    /// </summary>
    string DescribeNextMatch(Manager manager, Alliance alliance, Match next, List<CupEntry> squads, bool canLend)
    {
        var tie = World.CupTies[World.Matches[next.Id].TieId];
        string goal = World.MatchKinds.Find<AllianceSeries>().DescribeGoal(alliance, squads);
        string start = $"In {Quantity.OfWait(next.TimeLeft)}, {DescribeNextTie(tie, alliance)}.";
        bool isInSquad = squads.Exists(squad => squad.IsStillIn && squad.ClubIds.Contains(manager.ClubId));
        // any squad will do, because LentBy returns the loans to all of the alliance's squads
        var loans = World.GuestPlayers.LentBy(ClubOf(manager), squads[0]).Select(DescribeLoan);
        return string.Join(' ', [goal, start, FormatAdvice(isInSquad, canLend), .. loans]);
    }

    string DescribeLoan(LentPlayer loan) =>
        $"{World.Cricketers[loan.PlayerId].Name} is on loan to {World.Clubs[loan.BorrowerId].Name}.";

    string DescribeNextTie(CupTie tie, Alliance alliance)
    {
        var cup = World.Cups[tie.CupId];
        string squad = AllianceSeries.SquadNameOf(cup.Level);
        string opponent = World.MatchKinds.Find<AllianceSeries>().OpponentNameOf(alliance, tie);
        return $"{squad} meets {opponent} in the {World.CupRounds.NameOf(cup, tie.Round)}";
    }

    static string FormatAdvice(bool isInSquad, bool canLend) =>
        (isInSquad, canLend) switch
        {
            (true, true) => "Until then, set your line-up and lend your best players to the others.",
            (true, false) => "Until then, set your line-up.",
            (false, true) => "You aren't in it, but you can lend your best players to the others.",
            _ => "You aren't in it. After the finals, new squads form: grab a place!",
        };

    /// <param name="isPlaying">Whether the series has begun. Otherwise, managers can still join the squad.</param>
    AllianceSquad CreateSquadCard(Manager manager, Alliance alliance, CupEntry? squad, int level, bool isPlaying)
    {
        var card = new AllianceSquad
        {
            Id = squad?.Id ?? 0,
            Name = AllianceSeries.SquadNameOf(level),
            ShowSquadData = squad != null || !isPlaying,
            CanJoinSquad = !isPlaying && Squads.WhyNotJoin(manager, alliance) == "",
            FlatPitchTeam = TeamAt(0),
            GreenPitchTeam = TeamAt(1),
            CrumblingPitchTeam = TeamAt(2),
        };
        if (squad != null && isPlaying)
        {
            AddProgress(card, squad);
            if (IsStillPlaying(squad))
                AddLending(card, squad, ClubOf(manager));
        }
        return card;

        Team? TeamAt(int place)
        {
            int clubId = squad?.SquadClubIds[place] ?? 0;
            return clubId > 0 ? TeamCards.Create(World.Clubs[clubId], World) : null;
        }
    }

    void AddProgress(AllianceSquad card, CupEntry squad)
    {
        var cup = World.Cups[squad.CupId];
        bool isSemiFinalOver = cup.Round > 0;
        card.ShowProgressionPanel = isSemiFinalOver;
        card.IsSemiFinalOver = isSemiFinalOver;
        card.HasWonSemiFinal = squad.IsStillIn || squad.LostIn > 0;
        card.IsFinalOver = cup.IsOver;
        card.HasWonFinal = cup.IsOver && squad.IsStillIn;
    }

    /// <summary>Adds whether a club can lend players to a squad, and to which of its clubs.</summary>
    void AddLending(AllianceSquad card, CupEntry squad, Club lender)
    {
        string whyNotLend = World.GuestPlayers.WhyNotLend(lender, squad);
        card.CanLend = whyNotLend == "";
        // after the semi-finals, the squad's progress takes the place of this reason on the page
        if (!card.IsSemiFinalOver)
            card.WhyNotLend = whyNotLend;
        var receivers = World.GuestPlayers.ReceiversOf(lender, squad);
        card.LoanReceivers = receivers.ConvertAll(club => TeamCards.Create(club, World));
    }

    /// <summary>
    /// The matches of all squads in the alliance's latest series, latest round first, with the manager's own match at
    /// the top of each round.
    /// </summary>
    List<Match> CreateMatchCards(Manager manager, Alliance alliance)
    {
        var squads = Squads.SquadsOf(alliance, Squads.GetLatestDrawDay(alliance)).OfType<CupEntry>();
        return
        [
            .. squads
                .SelectMany(FixturesOf)
                .OrderByDescending(fixture => fixture.Round)
                .ThenByDescending(fixture => fixture.Has(manager.ClubId))
                .Select(fixture => MatchCards.CreateFor(ClubOf(manager), fixture, World)),
        ];
    }

    /// <summary>All matches that a squad's clubs have played or will play in its series.</summary>
    IEnumerable<ClubMatch> FixturesOf(CupEntry squad) =>
        Enumerable
            .Range(0, World.Cups[squad.CupId].Rounds)
            .SelectMany(round => World.TiesIn[(squad.CupId, round)])
            .Where(tie => tie.HomeId == squad.Id || tie.AwayId == squad.Id)
            .SelectMany(tie => World.MatchesOfTie[tie.Id]);

    /// <summary>
    /// Available for any alliance, so that managers who are thinking of joining one can see how it plays.
    /// </summary>
    MatchesPage ShowMatches(Manager manager, int id)
    {
        var alliance = id > 0 ? World.Alliances.Find(id) : World.Alliances.RequireAllianceOf(manager);
        var matches = CreateMatchCards(manager, alliance);
        return new()
        {
            Team = new() { Name = alliance.Name },
            FutureMatches = matches.FindAll(match => match.Status == MatchStatus.Future),
            LiveMatches = matches.FindAll(match => match.Status == MatchStatus.Live),
            EndedMatches = matches.FindAll(match => match.Status == MatchStatus.Ended),
        };
    }

    ApiResponse Join(Manager manager, int squad, int place)
    {
        Squads.Join(manager, squad - 1, place - 1);
        return new() { Message = "Successfully added to the squad." };
    }

    /// <param name="squadId">-1 for the manager's own squad, or the first squad if they aren't in one.</param>
    AllianceSeriesKnockoutData ShowKnockouts(Manager manager, int id, int squadId)
    {
        var alliance = RequireOwnAlliance(manager, id);
        var squads = Squads.SquadsOf(alliance, Squads.GetLatestDrawDay(alliance)).OfType<CupEntry>().ToList();
        if (squads.Count == 0)
            return new()
            {
                InfoText = "Our first series is still to come. You'll see the semi-finals here once the squads close.",
            };
        var shown = squads.Find(squad => squad.Id == squadId)
            ?? squads.Find(squad => squad.ClubIds.Contains(manager.ClubId))
            ?? squads[0];
        return new()
        {
            SemiFinals = CreateRound(shown.CupId, 0),
            Finals = CreateRound(shown.CupId, 1),
            ShownSquadId = shown.Id,
            SquadsDataForDropdown = squads.ConvertAll(squad => new AllianceSquad
            {
                Id = squad.Id,
                Name = AllianceSeries.SquadNameOf(World.Cups[squad.CupId].Level),
            }),
            ShowDropdownPopOver = squads.Count > 1,
        };
    }

    List<AllianceSeriesMatch> CreateRound(int cupId, int round) =>
        [
            .. World
                .TiesIn[(cupId, round)]
                .SelectMany(tie => World.MatchesOfTie[tie.Id].Select(match => CreateMatch(tie, match))),
        ];

    /// <summary>Describes a match for the bracket, with the alliances for which the two clubs play.</summary>
    AllianceSeriesMatch CreateMatch(CupTie tie, ClubMatch match)
    {
        var home = World.Clubs[match.HomeId];
        var away = World.Clubs[match.AwayId];
        var winner = match.Status == MatchStatus.Ended ? World.Clubs[match.KnockoutWinnerId] : null;
        return new()
        {
            MatchId = match.Id,
            HomeTeamId = home.Id,
            HomeTeamName = home.Name,
            HomeTeamLogoUrl = home.Logo,
            HomeSquadName = AllianceNameOf(tie.HomeId),
            AwayTeamId = away.Id,
            AwayTeamName = away.Name,
            AwayTeamLogoUrl = away.Logo,
            AwaySquadName = AllianceNameOf(tie.AwayId),
            TimeLeft = match.Status == MatchStatus.Future ? World.Clock.SecondsTo(match.StartsAt) : 0,
            WinnerTeamId = winner?.Id ?? 0,
            WinnerTeamName = winner?.Name ?? "",
        };

        string AllianceNameOf(int entryId) =>
            World.AllianceTable.Find(World.CupEntries[entryId].AllianceId)?.Name ?? "Guests";
    }

    /// <summary>
    /// Any squad that is still playing. It doesn't matter which, because the same players can be lent to all of them.
    /// </summary>
    CupEntry RequirePlayingSquad(Alliance alliance) =>
        Squads.SquadsOf(alliance, Squads.GetCurrentDrawDay(alliance)).OfType<CupEntry>().FirstOrDefault(IsStillPlaying)
        ?? throw new Refusal("None of our squads is playing.");

    bool IsStillPlaying(CupEntry squad) => squad.IsStillIn && !World.Cups[squad.CupId].IsOver;

    /// <summary>
    /// Lists the players whom the manager's club could lend, and which clubs in the squads need them.
    /// </summary>
    LendablePlayersData ShowPlayers(Manager manager)
    {
        var club = ClubOf(manager);
        var playingSquad = RequirePlayingSquad(World.Alliances.RequireAllianceOf(manager));
        var page = new LendablePlayersData
        {
            LendablePlayers = World.GuestPlayers.LendableOf(club, playingSquad).ConvertAll(World.CardOf),
        };
        foreach (var squad in World.GuestPlayers.AlliedSquadsOf(playingSquad).Where(IsStillPlaying))
        foreach (var receiver in World.GuestPlayers.ReceiversOf(club, squad))
        {
            var players = World.GuestPlayers.LendableOf(club, squad, receiver);
            page.Wanted.Add(new() { TeamId = receiver.Id, PlayerIds = [.. players.Select(player => player.Id)] });
        }
        return page;
    }

    ApiResponse Lend(Manager manager, int playerId, int teamId)
    {
        var alliance = World.Alliances.RequireAllianceOf(manager);
        var player = FindOwnPlayer(manager, playerId);
        var squad = World
            .GuestPlayers.AlliedSquadsOf(RequirePlayingSquad(alliance))
            .Find(squad => IsStillPlaying(squad) && squad.ClubIds.Contains(teamId))
            ?? throw new Refusal("This club isn't in any of our squads.");
        var to = World.Clubs[teamId];
        World.GuestPlayers.Lend(player, squad, to);
        return new() { Message = $"{player.Name} will play for {to.Name} in the series." };
    }
}
