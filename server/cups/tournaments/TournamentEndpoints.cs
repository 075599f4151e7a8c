namespace Vantrel.Server;

/// <summary>Endpoints for the list of tournaments, and for each tournament's page.</summary>
sealed class TournamentEndpoints : Endpoints
{
    const int InviteesPerPage = 15;

    /// <summary>Sent as the ID of the chat to managers who aren't in the tournament.</summary>
    const int NoChat = -1;

    readonly TournamentCards cards;
    readonly Tournaments kind;

    public TournamentEndpoints(World world)
        : base(world)
    {
        cards = new(world);
        kind = world.MatchKinds.Find<Tournaments>();
        Map(ApiHelper.GetTournaments).To(OpenList);
        Map(ApiHelper.EnterTournament).To(Register);
        Map(ApiHelper.GetSpecialTournamentLeaderboardData).To((manager, _) => ShowLeaderboards());
        Map(ApiHelper.GetTournament)
            .To((manager, id) => id > 0 ? ShowTournament(manager, id) : ShowChallengerCup(manager));
        Map(ApiHelper.GetTournamentMatches).To(ShowMatches);
        Map(ApiHelper.GetTournamentWinners).To(ShowChampions);
        Map(ApiHelper.GetTournamentFinals).To(OpenBracket);
        Map(ApiHelper.GetTournamentPlayers).To(ShowTeam);
        Map(ApiHelper.GetTournamentInvitees).To(ShowInvitees);
        Map(ApiHelper.GetTournamentInviters).To(ShowInviters);
        Map(ApiHelper.InviteToTournament).To((manager, _, invitedId, _) => Invite(manager, invitedId));
        Map(ApiHelper.RewardInviter).To(ThankInviter);
    }

    /// <param name="id">0 or less for the tournament that the manager's club is in.</param>
    Cup Find(Manager manager, int id)
    {
        if (id <= 0)
            return kind.TournamentsOf(ClubOf(manager)).FirstOrDefault()
                ?? throw new Refusal("We aren't in a tournament. Enter one!");
        if (World.Cups.Find(id) is { Kind: Tournaments.Kind } cup && IsStillStored(cup))
            return cup;
        throw new Refusal("This tournament is no longer available.");
    }

    /// <summary>Whether the entries of a tournament are stored. Of old ones, only the winner is.</summary>
    bool IsStillStored(Cup cup) => cup.IsOpen || World.EntriesIn[cup.Id].Count > 0;

    TournamentListPage OpenList(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.Tournaments, PopupKind.SpecialTournament);
        return CreateList(manager);
    }

    /// <summary>Lists the tournaments, with the club's next match and the latest winners.</summary>
    TournamentListPage CreateList(Manager manager)
    {
        var club = ClubOf(manager);
        var own = kind.TournamentsOf(club);
        int tier = TournamentTier.IndexOf(World.Leagues.Find(club.LeagueId)?.Division ?? Pyramid.Divisions);
        var shown = CupsToShow(club, own, tier);
        bool hasEntered = own.Exists(cup => cup.IsOpen);
        var page = new TournamentListPage
        {
            TournamentCards =
            [
                cards.CreateChallengerCupCard(club),
                .. shown.Select(cup => cards.CreateCard(cup, manager)),
            ],
            HelpMessage = GameManual.TextOf<TournamentManual>(),
            WhyNoEntry = hasEntered ? "" : kind.WhyNotEnter(club, World.CupRounds.NextCupOf(kind, tier)),
            MoneyWonThisSeason = kind.MoneyWonBy(club),
            SeasonMoneyLimit = kind.MoneyLimitOf(club),
            SpecialTournamentsTimeLeft = World.Clock.SecondsTo(kind.EndOfSpecial),
            LatestWinners = [.. kind.FindLatestFinished().Select(CreateWinner)],
        };
        // a tournament that has been drawn comes before one that hasn't
        if (shown.Where(own.Contains).MinBy(cup => cup.IsOpen) is { } current)
            AddNextMatch(page, current, club);
        if (kind.LostTournamentOf(club) is { } lost)
        {
            string round = World.CupRounds.NameOf(lost, lost.Round);
            page.LostTournamentId = lost.Id;
            page.LostTournamentText = $"The {kind.TitleOf(lost)} that we were knocked out of has reached the {round}";
        }
        return page;
    }

    void AddNextMatch(TournamentListPage page, Cup cup, Club club)
    {
        if (cards.NextMatchOf(cup, club) is not { } next)
            return;
        page.NextMatch = next;
        page.NextMatchRound = Format.Capitalized(World.CupRounds.NameOf(cup, cup.Round));
    }

    /// <summary>
    /// The special cups, one tournament for each tier, and all other tournaments in which the manager's club is playing.
    /// </summary>
    List<Cup> CupsToShow(Club club, List<Cup> own, int tier)
    {
        var levels = LevelsToShow(tier);
        var nextCups = levels.ConvertAll(level => World.CupRounds.NextCupOf(kind, level)).Where(IsOfInterest);
        return [.. nextCups.Union(own).OrderBy(cup => levels.IndexOf(cup.Level))];

        // if the club is in a tournament, leave out the next one of the same level, unless the club can enter it, too
        bool IsOfInterest(Cup next) =>
            !own.Exists(cup => cup.Level == next.Level && cup != next) || kind.WhyNotEnter(club, next) == "";
    }

    /// <summary>
    /// The levels of the tournaments that are listed, in this order: the special cups for the given tier, starting with
    /// the one that accepts entries, and then the usual tournaments for all tiers.
    /// </summary>
    List<int> LevelsToShow(int tier)
    {
        var specialLevels = new[] { TournamentPrize.CoachCards, TournamentPrize.JerseyPoints }
            .OrderByDescending(prize => prize == kind.CurrentSpecialPrize)
            .Select(prize => Tournaments.LevelOf(prize, tier));
        var usualLevels = Enumerable
            .Range(0, TournamentTier.All.Length)
            .Select(anyTier => Tournaments.LevelOf(TournamentPrize.Money, anyTier));
        return [.. specialLevels, .. usualLevels];
    }

    TournamentWinner CreateWinner(Cup cup)
    {
        var club = World.Clubs[cup.WinnerId];
        var manager = World.Managers[club.ManagerId];
        return new()
        {
            UserName = manager.Name,
            ProfilePictureUrl = TeamCards.FaceOf(manager, World),
            TeamName = club.Name,
            TournamentTitle = kind.TitleOf(cup),
        };
    }

    TournamentEntryResponse Register(Manager manager, int id)
    {
        var cup = Find(manager, id);
        if (World.TournamentInvitations.UpcomingTournamentOf(manager) is { } earlier && earlier != cup)
            World.TournamentInvitations.Withdraw(manager, earlier);
        return new() { TournamentId = World.CupRounds.Enter(cup, manager).CupId };
    }

    /// <summary>Shows which clubs have the most runs and hundreds in this season's special cups.</summary>
    SpecialTournamentLeaderboardsData ShowLeaderboards()
    {
        var boards = World.SpecialTournaments;
        return new()
        {
            Leaderboard1 = CreateRows(boards.Runs),
            Leaderboard2 = CreateRows(boards.Hundreds),
            Leaderboard1ColumnHeading = "Runs",
            Leaderboard2ColumnHeading = "Hundreds",
            SecondsUntilReset = World.Clock.SecondsTo(World.Seasons.End),
            LeaderboardTitle = "Special cups",
            LeaderboardDescription =
                "Totals from this season's special cups. When the season ends, the top club in each table gets an epic jersey for its youth scout.",
            Prize = new()
            {
                RewardType = "scout_jerseys",
                RewardCount = 1,
                RewardLevel = ScoutBook.Rarities,
            },
        };

        List<SpecialTournamentLeader> CreateRows(List<(Club Club, int Total)> board) =>
            [
                .. board.Select(
                    (row, index) =>
                        new SpecialTournamentLeader
                        {
                            Team = TeamCards.Create(row.Club, World),
                            Position = index + 1,
                            Value = Format.Number(row.Total),
                        }
                ),
            ];
    }

    /// <summary>Shows what the manager's club has gained in a tournament, and what the manager can do there.</summary>
    TournamentOverviewData ShowTournament(Manager manager, int id)
    {
        var cup = Find(manager, id);
        var club = ClubOf(manager);
        var entry = World.CupRounds.EntryOf(cup, club);
        var gains = cards.GainsOf(cup, club);
        return new()
        {
            Id = cup.Id,
            Rules = GameManual.TextOf<TournamentManual>(),
            Type = Tournaments.IsSpecial(cup) ? "SPECIAL_KNOCKOUTS" : "CREDITS_KNOCKOUTS",
            ShowFinalsTab = true,
            EntrantsText = cup.IsOpen ? DescribeEntrants(cup) : "",
            CanRegister = entry == null && cup.IsOpen && kind.WhyNotEnter(club, cup) == "",
            HasGains = gains.PlayerAppearances.Count > 0,
            Gains = gains,
            PrizeText = DescribePrize(cup),
            ChatBoxId = entry == null ? NoChat : cup.ChatBox,
            CanInvite = entry != null && cup is { IsOpen: true, IsFull: false },
            CanRewardInviter = World.TournamentInvitations.InvitersOf(manager, cup).Count > 0,
        };
    }

    static string DescribePrize(Cup cup) =>
        Tournaments.PrizeOf(cup) switch
        {
            TournamentPrize.CoachCards => "Cards for your coach",
            TournamentPrize.JerseyPoints => "Jerseys for your scout",
            _ => $"{Format.Money(TournamentPrizes.Money(Tournaments.TierOf(cup), place: 1))} for the winner",
        };

    /// <summary>
    /// Names the managers who have entered a cup that hasn't been drawn yet. The only computer managers among them are
    /// those who were invited or have invited others.
    /// </summary>
    string DescribeEntrants(Cup cup)
    {
        var names = World.EntriesIn[cup.Id].ConvertAll(entry => NameOf(entry.ClubId));
        string entrants = names.Count > 0 ? Format.List(names) : "Nobody";
        if (cup.IsFull)
            return $"{entrants}. All places are taken.";
        // people can still enter when there are no free places, because computer managers make room for them
        bool hasFreePlaces = names.Count < Tournaments.ClubCount;
        return hasFreePlaces
            ? $"{entrants} so far. Computer managers will take the free places."
            : $"{entrants} so far.";
    }

    /// <summary>
    /// The Challenger Cup as it appears among the tournaments, with its rules, the manager's matches, the rounds from
    /// the quarter-finals, and past winners. Everything else is on the cup's own page.
    /// </summary>
    TournamentOverviewData ShowChallengerCup(Manager manager)
    {
        var challenger = World.MatchKinds.Find<ChallengerCup>();
        var club = ClubOf(manager);
        var open = World.CupRounds.NextCupOf(challenger);
        return new()
        {
            Id = TournamentCards.ChallengerCupId,
            Type = TournamentCards.ChallengerCupType,
            Rules = GameManual.TextOf<ChallengerCupManual>(),
            ShowFinalsTab = ChallengerCupEndpoints.LastEightFor(club, World).QuarterFinals.Count > 0,
            PrizeText = $"{Format.Money(challenger.PrizeOfTheCup(club))} for the winner",
            CanRegister = World.CupRounds.EntryOf(open, club) == null && challenger.WhyNotEnter(club, open) == "",
        };
    }

    /// <param name="id">0 or less for the latest Challenger Cup in which the club has played.</param>
    TournamentMatchesData ShowMatches(Manager manager, int id)
    {
        var club = ClubOf(manager);
        var cup = id > 0 ? Find(manager, id) : LatestChallengerCupOf(club);
        return cup == null
            ? new() { WhyNoMatches = "We haven't played in this cup yet." }
            : new() { KnockoutMatches = CupCards.MatchesOf(cup, club, World) };
    }

    Cup? LatestChallengerCupOf(Club club) =>
        World
            .EntriesOf[club.Id]
            .Select(entry => World.Cups[entry.CupId])
            .LastOrDefault(cup => cup.Kind == ChallengerCup.Kind && !cup.IsOpen);

    /// <param name="id">0 or less for the Challenger Cup.</param>
    CupTree OpenBracket(Manager manager, int id)
    {
        World.Notices.MarkRead(manager, PageNames.Tournament, id);
        return id > 0
            ? cards.CreateTree(Find(manager, id), manager)
            : ChallengerCupEndpoints.LastEightFor(ClubOf(manager), World);
    }

    ChallengerCupHallOfFameData ShowChampions() =>
        new()
        {
            Cups =
            [
                .. World
                    .CupsOf[(ChallengerCup.Kind, 0)]
                    .Where(cup => cup.IsOver)
                    .Reverse()
                    .Select(cup => new PastChallengerCup
                    {
                        ChallengerCupId = cup.Id,
                        ChallengerCupNumber = cup.Number,
                        WinnerTeamId = cup.WinnerId,
                        RunnerUpTeamId = cup.RunnerUpId,
                        WinnerUserName = NameOf(cup.WinnerId),
                        RunnerUpUserName = NameOf(cup.RunnerUpId),
                        WinnerDivisionId = cup.WinnerDivision,
                        RunnerUpDivisionId = cup.RunnerUpDivision,
                        WinnerShirtType = World.Clubs.Find(cup.WinnerId)?.ShirtType ?? 0,
                    }),
            ],
        };

    string NameOf(int clubId) =>
        World.Clubs.Find(clubId) is { } club ? World.Managers[club.ManagerId].Name : "Somebody";

    /// <summary>The eleven who would play if the tournament's next match began now.</summary>
    TournamentLineupData ShowTeam(Manager manager, int id)
    {
        var club = ClubOf(manager);
        var match = CupCards.NextMatchOf(Find(manager, id), club, World);
        var available = match == null ? World.AvailableOf(club) : World.AvailableOf(club, match);
        var squad = World.SideFor(manager, available);
        var orders = World.Lineups.OrdersFor(club, match, squad, World.Stadiums.PitchOf(club, match));
        return new() { Players = AutoLineup.ChooseBatsmen(orders.BatFirst, squad) };
    }

    /// <summary>Lists the managers who can be invited to the manager's tournament, one page at a time.</summary>
    TournamentInvitationsData ShowInvitees(Manager manager, int _, int offset)
    {
        // the offset counts all candidates, even those who have been invited since the last page was loaded: otherwise,
        // the next page would skip somebody
        var remaining = World
            .TournamentInvitations.CandidatesFor(manager)
            .Index()
            .Skip(Math.Max(0, offset))
            .Where(candidate => World.TournamentInvitations.CanInvite(manager, candidate.Item))
            .Take(InviteesPerPage + 1) // one more than fits, to know whether there is another page
            .ToList();
        var shown = remaining.Take(InviteesPerPage).ToList();
        return new()
        {
            Invitees = [.. shown.Select(candidate => CreateCard(candidate.Item))],
            NextOffset = shown.Count == 0 ? offset : shown[^1].Index + 1,
            // older clients ignore HasMore, and request further pages until one is empty
            HasMore = remaining.Count > shown.Count,
            MissingFriendsNote = World.TournamentInvitations.WhyFriendsCannotEnter(manager),
        };
    }

    ApiResponse Invite(Manager manager, int invitedId)
    {
        var invited = World.Managers.Find(invitedId) ?? throw new Refusal("There is no such manager.");
        return new() { Message = World.TournamentInvitations.Invite(manager, invited) };
    }

    TournamentInvitationsData ShowInviters(Manager manager, int id)
    {
        var inviters = World.TournamentInvitations.InvitersOf(manager, Find(manager, id));
        return new() { Inviters = inviters.ConvertAll(CreateCard) };
    }

    ApiResponse ThankInviter(Manager manager, int id, int inviterId)
    {
        World.TournamentInvitations.Thank(manager, Find(manager, id), inviterId);
        return new() { Message = "Thank you! We've passed it on." };
    }

    User CreateCard(Manager manager) => TeamCards.Create(ClubOf(manager), World).User;
}
