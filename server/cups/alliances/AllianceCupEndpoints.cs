/*
 * Answers the client's requests about the alliance cup: its pages, its groups and knockout rounds,
 * its match days, and the actions of challenging a club and lending a player. The constructor maps
 * each request to a method, which reads the state of the world afresh and turns it into a
 * response. CupFor picks the cup behind the overview, group and knockout pages, while requests
 * about a match day carry an ID that Days.Find resolves to a tie. Rounds count from 0, with the
 * group rounds first, then the semi-finals and the final. Whether a club may challenge or lend is
 * decided by AllianceMatchDays and GuestPlayers, whose WhyNot methods return an empty string for
 * yes.
 */
namespace Vantrel.Server;

/// <summary>Endpoints for the pages of the alliance cup, and for its match days.</summary>
sealed class AllianceCupEndpoints : Endpoints
{
    /// <summary>
    /// Built once, when the type is initialized. The numbers of alliances and extra challenges come
    /// from the classes that own them, but the two groups, the best two and the rule for ties are
    /// written out, so a change to those rules has to be repeated here.
    /// </summary>
    static readonly string rules =
        $"{AllianceCup.AllianceCount} alliances of about the same strength compete for each cup, in two groups. A match day lasts a real day. Days when "
        + "nobody plays don't count.\n\n"
        + "Every club can challenge one from the other side, on a random pitch, and plays at once. If you win, your alliance gets a point, and the "
        + $"beaten club can't be challenged again that day. Each alliance also has {AllianceMatchDays.ExtraChallenges} extra challenges: first come, "
        + "first served.\n\n"
        + "The side with more points wins the day. The best two in each group go through to the semi-finals. From there on, a tie goes to the weaker "
        + "alliance.";

    /// <summary>
    /// Shown wherever CupFor returns null, which is the case until the first cup has been drawn.
    /// </summary>
    const string WhyNoGroups =
        "The groups are drawn when the next day begins. Everybody who is in an alliance by then takes part.";
    /// <summary>
    /// The three match days are written out here, while the code counts kind.GroupRounds, so the
    /// two have to agree.
    /// </summary>
    const string WhyNoKnockouts = "The best two in each group meet here after three match days.";

    /// <summary>Sent instead of the ID of something that doesn't exist.</summary>
    const int NoId = -1;

    readonly AllianceCup kind;

    public AllianceCupEndpoints(World world)
        : base(world)
    {
        kind = World.MatchKinds.Find<AllianceCup>();
        // Two requests open the cup. This one returns the frame of the page, whose groups and
        // knockout rounds have requests of their own, while the classic one includes the bracket
        // at once.
        Map(ApiHelper.GetAllianceCup).To(OpenPage);
        Map(ApiHelper.GetAllianceCupOverview).To(OpenClassicPage);
        Map(ApiHelper.GetAllianceCupGroup).To(ShowGroup);
        Map(ApiHelper.GetAllianceCupKnockouts).To(ShowKnockouts);
        Map(ApiHelper.GetAllianceMatchDay).To(OpenMatchDay);
        Map(ApiHelper.GetAllianceMatchDayMatches).To(ShowMatches);
        Map(ApiHelper.ChallengeCupOpponent).To(Challenge);
        Map(ApiHelper.GetAllianceOpponentLineup).To(ShowOpponentLineup);
        Map(ApiHelper.GetClubsToLendTo).To(ShowReceivers);
        Map(ApiHelper.GetLendableMatchDayPlayers).To(ShowPlayers);
        Map(ApiHelper.LendMatchDayPlayer).To(Lend);
    }

    AllianceMatchDays Days => World.AllianceMatchDays;

    /// <summary>The indexes of the knockout rounds.</summary>
    int SemiFinals => kind.GroupRounds;
    /// <summary>
    /// With three group rounds, for example, those are rounds 0 to 2, the semi-finals are round 3
    /// and the final is round 4.
    /// </summary>
    int Final => kind.GroupRounds + 1;

    /// <summary>
    /// Only the winners' prize is calculated, from the division of the manager's own club. Half the
    /// money for the losing finalists is plain text, so it has to match what the cup pays out.
    /// </summary>
    string RewardsFor(Manager manager)
    {
        int prize = kind.PrizeOf(ClubOf(manager));
        return $"The winners get a trophy, and each of their clubs gets money that depends on its division ({Format.Money(prize)} for yours) "
            + $"and {LeaguePrizes.Reputation} reputation. The losing finalists get half the money.\n\n"
            + $"Winning your own challenge earns {AllianceLevels.ReputationPerWin} reputation at once.";
    }

    /// <summary>
    /// The match is played within the call, so the response needs only its ID for the client to
    /// open it.
    /// </summary>
    CupChallengeResponse Challenge(Manager manager, int dayId, int clubId)
    {
        var match = Days.Challenge(ClubOf(manager), Days.Find(dayId), FindClub(clubId));
        return new() { MatchId = match.Id };
    }

    /// <summary>
    /// The current cup of the manager's alliance. If there is none, the cup of the strongest alliances. Null before the
    /// first draw.
    /// </summary>
    Cup? CupFor(Manager manager)
    {
        // Open cups are skipped because they haven't been drawn. Several cups can share a draw,
        // and the last in the list stands for the strongest alliances, so this relies on the order
        // in which a draw adds them.
        var latest = World.CupsOf[(AllianceCup.Kind, 0)].FindLast(cup => !cup.IsOpen);
        if (World.Alliances.AllianceOf(manager) is not { } alliance)
            return latest;
        // An alliance's entries can belong to other kinds of cup, hence the filter. The last match
        // is taken as the newest, so the entries have to stay in the order in which they were
        // made.
        var ownLatest = World
            .EntriesOfAlliance[alliance.Id]
            .Select(entry => World.Cups[entry.CupId])
            .LastOrDefault(cup => cup.Kind == AllianceCup.Kind);
        // The own cup counts only if it comes from the latest draw. If the alliance last played in
        // a cup drawn on day 9 and the latest was drawn on day 16, it has missed a draw, and the
        // manager sees the latest cup instead.
        bool isCurrent = ownLatest != null && ownLatest.DrawnOn == latest?.DrawnOn;
        return isCurrent ? ownLatest : latest;
    }

    /// <summary>
    /// Seconds until the next cup of this kind is drawn.
    /// </summary>
    int TimeToNextCup => World.Clock.SecondsTo(World.CupRounds.NextCupOf(kind).DrawnAt);

    /// <summary>
    /// Opening the page counts as having seen the cup's notices. They are marked here so that
    /// CreatePage only has to read.
    /// </summary>
    AllianceCupPage OpenPage(Manager manager)
    {
        World.Notices.MarkRead(manager, kind.Page);
        return CreatePage(manager);
    }

    AllianceCupOverviewData OpenClassicPage(Manager manager)
    {
        World.Notices.MarkRead(manager, kind.Page);
        return CreateOverview(manager);
    }

    AllianceCupPage CreatePage(Manager manager)
    {
        var cup = CupFor(manager);
        // The pattern for TimeLeftToStart fails both for a missing cup and for one that is over,
        // so the countdown to the next draw shows in both cases and is 0 while a cup is running.
        // The knockout tab appears once the cup's current round is no longer a group round.
        return new()
        {
            AllianceCupId = cup?.Id ?? NoId,
            Title = cup == null ? kind.Title : kind.TitleOf(cup),
            SubTitle = DescribeState(cup),
            Rules = rules,
            Rewards = RewardsFor(manager),
            TimeLeftToStart = cup is { IsOver: false } ? 0 : TimeToNextCup,
            GroupMessage = cup == null ? WhyNoGroups : "",
            ShowKnockoutTab = cup != null && !kind.IsGroupRound(cup.Round),
            KnockoutMessage = WhyNoKnockouts,
            AllianceChatBoxId = World.Alliances.AllianceOf(manager)?.ChatBox ?? NoId,
        };
    }

    string DescribeState(Cup? cup)
    {
        if (cup == null)
            return "The first cup is about to begin";
        if (!cup.IsOver)
            return $"{NameOf(cup, cup.Round)} is on";
        // The winner is the entry that hasn't been knocked out, so a cup that is over must have
        // one left. Without it, the next line would fail on null.
        var winner = World.EntriesIn[cup.Id].Find(entry => entry.IsStillIn)!;
        return $"{Days.NameOf(winner.Id)} has won the cup";
    }

    /// <summary>Shows the state of the cup, and the bracket of its knockout rounds.</summary>
    AllianceCupOverviewData CreateOverview(Manager manager)
    {
        if (CupFor(manager) is not { } cup)
            return new() { CustomMessage = WhyNoGroups, TimeLeft = TimeToNextCup };
        // A round that hasn't been drawn has no ties. Both lists can therefore be empty, and the
        // semi-finals show whether the knockout stage has begun.
        var semiFinals = World.TiesIn[(cup.Id, SemiFinals)].ConvertAll(CreateTie);
        var finals = World.TiesIn[(cup.Id, Final)].ConvertAll(CreateTie);
        bool haveKnockoutsBegun = semiFinals.Count > 0;
        // While the cup is running, TimeLeft counts down to the beginning of the next round, which
        // is also the moment when the current one is decided. After the final it counts down to
        // the next draw.
        return new()
        {
            AllianceCupId = cup.Id,
            Title = kind.TitleOf(cup),
            SubTitle = DescribeState(cup),
            Rules = rules,
            Rewards = RewardsFor(manager),
            ShowGroupTab = true,
            ShowKnockoutTab = haveKnockoutsBegun,
            TimeLeft = cup.IsOver ? TimeToNextCup : World.Clock.SecondsTo(BeginningOf(cup, cup.Round + 1)),
            Tree = new()
            {
                ShowTree = haveKnockoutsBegun,
                SemiFinals = semiFinals,
                Final = finals.FirstOrDefault(),
            },
        };
    }

    /// <summary>
    /// A tie refers to its sides by the IDs of their cup entries, so the alliances have to be
    /// looked up through those. The winner is 0 until the match day is over, because WinnerId is
    /// only meaningful then.
    /// </summary>
    AllianceCupTreeFixture CreateTie(CupTie tie) =>
        new()
        {
            MatchDayId = tie.Id,
            SeriesStartTime = World.Clock.UnixOf(tie.StartsAt),
            AllianceAId = World.CupEntries[tie.HomeId].AllianceId,
            AllianceAName = Days.NameOf(tie.HomeId),
            AllianceALogoUrl = CrestOf(tie.HomeId),
            AllianceAWins = tie.HomeWins,
            AllianceBId = World.CupEntries[tie.AwayId].AllianceId,
            AllianceBName = Days.NameOf(tie.AwayId),
            AllianceBLogoUrl = CrestOf(tie.AwayId),
            AllianceBWins = tie.AwayWins,
            WinnerAllianceId = Days.IsInProgress(tie) ? 0 : World.CupEntries[tie.WinnerId].AllianceId,
        };

    /// <summary>
    /// The crest of the founder's club, because alliances have none. Empty if the alliance has been closed.
    /// </summary>
    string CrestOf(int entryId) =>
        World.AllianceTable.Find(World.CupEntries[entryId].AllianceId) is { } alliance
            ? World.Clubs[World.Managers[alliance.FounderId].ClubId].Logo
            : "";

    /// <summary>
    /// Shows the group of the manager's alliance, or the first group if the alliance isn't in the cup.
    /// </summary>
    AllianceCupGroupData ShowGroup(Manager manager)
    {
        if (CupFor(manager) is not { } cup)
            return new() { ShowCustomText = true, Message = WhyNoGroups };
        // A manager without an alliance gets 0, which is expected to match no entry. The search
        // for the own group then fails and the first group is shown, and no tie is treated as the
        // manager's own.
        int ownAllianceId = World.Alliances.AllianceOf(manager)?.Id ?? 0;
        var groups = World.CupRounds.GroupsOf(cup);
        var group = groups.Find(group => group.Exists(entry => entry.AllianceId == ownAllianceId)) ?? groups[0];
        var startedRounds = StartedRoundsOf(cup, group, ownAllianceId);
        // Reversing the rounds before flattening them keeps the own tie first within each round.
        // AsEnumerable selects the LINQ method, because the list's own Reverse would turn
        // startedRounds around in place, and FixtureDays below needs it in playing order.
        var latestFirst = startedRounds.AsEnumerable().Reverse().SelectMany(ties => ties);
        // the page shows the same ties twice: one by one, and grouped by match day
        var page = new AllianceCupGroupData
        {
            RoundName = "Group stage",
            GroupAllianceData = [.. group.Select((entry, index) => CreateCard(entry, index + 1))],
            MatchDays = [.. latestFirst.Select(tie => MatchDayCards.Create(tie, ownAllianceId, World))],
            FixtureDays = startedRounds.ConvertAll(ties => CreateMatchDay(cup, ties)),
        };
        // Has to come after the started rounds are in the page, since it appends to both lists.
        // With round 1 being played, the cards show rounds 1, 0 and then 2.
        AddUpcomingRounds(page, cup, group, ownAllianceId);
        return page;
    }

    void AddUpcomingRounds(AllianceCupGroupData page, Cup cup, List<CupEntry> group, int ownAllianceId)
    {
        // Rounds up to cup.Round have ties already. Once the last group round has begun, the loop
        // has nothing left to add.
        for (int round = cup.Round + 1; round < kind.GroupRounds; round++)
        {
            var pairs = PairsIn(group, round, ownAllianceId);
            foreach (var (first, second) in pairs)
                page.MatchDays.Add(CreateUpcomingCard(cup, round, first, second));
            page.FixtureDays.Add(CreateUpcomingMatchDay(cup, round, pairs));
        }
    }

    /// <summary>The match days in each of a group's rounds that have started, the own alliance's first.</summary>
    List<List<CupTie>> StartedRoundsOf(Cup cup, List<CupEntry> group, int ownAllianceId)
    {
        var rounds = new List<List<CupTie>>();
        for (int round = 0; round < kind.GroupRounds; round++)
        {
            // Checking the home side is enough, because both sides of a group tie come from the
            // same group.
            var ties = World.TiesIn[(cup.Id, round)].FindAll(tie => group.Exists(entry => entry.Id == tie.HomeId));
            // Rounds without ties are left out, which also lets CreateMatchDay rely on a first
            // tie. Sorting descending by a bool puts true first, and so the own tie.
            if (ties.Count > 0)
                rounds.Add([.. ties.OrderByDescending(IsOwn)]);
        }
        return rounds;

        bool IsOwn(CupTie tie) => Days.SidesOf(tie).Any(side => side.Entry.AllianceId == ownAllianceId);
    }

    /// <summary>
    /// The position comes from the index in the group, so the group has to arrive in the order of
    /// its table. Standing must be set, as it is expected to be for entries in a group.
    /// </summary>
    AllianceInCup CreateCard(CupEntry entry, int place) =>
        new()
        {
            Id = entry.AllianceId,
            Name = Days.NameOf(entry.Id),
            Position = place,
            SeriesPlayed = entry.Standing!.Played,
            Wins = entry.Standing.Won,
            Losses = entry.Standing.Lost,
            Ties = entry.Standing.Tied,
            Points = entry.Standing.Points,
            NetRunRate = MathF.Round((float)entry.Standing.RunRate, 2),
        };

    /// <summary>The pairings in a round of a group that hasn't started yet.</summary>
    /// <param name="ownAllianceId">The ID of the alliance that is listed first.</param>
    static List<(CupEntry First, CupEntry Second)> PairsIn(List<CupEntry> group, int round, int ownAllianceId)
    {
        // The group arrives in the order of its table, which changes with the results. The
        // pairings go by each entry's fixed Place, so that order has to be restored first, or the
        // page would announce the wrong opponents.
        var places = group.OrderBy(entry => entry.Place).ToList();
        // Fixtures.Pairs returns indexes into places. For a pair of 0 and 3 with the own alliance
        // at index 3, PutOwnFirst swaps the two, and the sorting then moves that pair to the top.
        return
        [
            .. Fixtures
                .Pairs(places.Count, round)
                .Select(pair => PutOwnFirst(places[pair.Home], places[pair.Away]))
                .OrderByDescending(pair => pair.First.AllianceId == ownAllianceId),
        ];

        (CupEntry First, CupEntry Second) PutOwnFirst(CupEntry home, CupEntry away) =>
            away.AllianceId == ownAllianceId ? (away, home) : (home, away);
    }

    AllianceMatchDay CreateUpcomingCard(Cup cup, int round, CupEntry first, CupEntry second)
    {
        int timeLeft = World.Clock.SecondsTo(BeginningOf(cup, round));
        // There is no tie yet, so the card carries only names and a countdown. The time can run
        // out shortly before the round is actually started, and the text then changes to "Starts
        // soon".
        return new()
        {
            AllianceADetails = new() { AllianceId = first.AllianceId, AllianceName = Days.NameOf(first.Id) },
            AllianceBDetails = new() { AllianceId = second.AllianceId, AllianceName = Days.NameOf(second.Id) },
            RoundName = NameOf(cup, round),
            TimerText = timeLeft > 0 ? "Starts in" : "Starts soon",
            HasTimer = true,
            TimeLeft = timeLeft,
        };
    }

    /// <summary>
    /// The world time at which a match day begins, which is when the previous round is decided. In alliance cups,
    /// <see cref="CupRounds.StartOf"/> returns the time at which a round is decided.
    /// </summary>
    long BeginningOf(Cup cup, int round) => World.CupRounds.StartOf(cup, round - 1);

    string NameOf(Cup cup, int round) => Format.Capitalized(World.CupRounds.NameOf(cup, round));

    /// <summary>Shows the final and the semi-finals, as far as they have begun.</summary>
    AllianceCupKnockoutData ShowKnockouts(Manager manager)
    {
        var cup = CupFor(manager);
        if (cup == null || World.TiesIn[(cup.Id, SemiFinals)].Count == 0)
            return new() { CustomMessage = WhyNoKnockouts };
        int ownAllianceId = World.Alliances.AllianceOf(manager)?.Id ?? 0;
        var page = new AllianceCupKnockoutData();
        // The final comes first so that the latest round is on top, as in the group stage.
        foreach (int round in new[] { Final, SemiFinals })
        {
            var ties = World.TiesIn[(cup.Id, round)];
            // The final has no ties while the semi-finals are being played. CreateMatchDay reads
            // the first tie, so it can't be given an empty list.
            if (ties.Count == 0)
                continue;
            page.MatchDays.AddRange(ties.Select(tie => MatchDayCards.Create(tie, ownAllianceId, World)));
            page.FixtureDays.Add(CreateMatchDay(cup, ties));
        }
        return page;
    }

    /// <summary>
    /// Expects at least one tie, and all of them from the same round, because the title and the
    /// starting time are taken from the first.
    /// </summary>
    AllianceCupFixtureDay CreateMatchDay(Cup cup, List<CupTie> ties) =>
        new()
        {
            Title = NameOf(cup, ties[0].Round),
            MatchDayStartTime = World.Clock.UnixOf(ties[0].StartsAt),
            Fixtures = ties.ConvertAll(CreateScore),
        };

    /// <summary>
    /// The counterpart of CreateMatchDay for a round without ties. Its fixtures have no ID, since
    /// there is no match day to open yet, and the starting time is worked out from the cup's
    /// schedule.
    /// </summary>
    AllianceCupFixtureDay CreateUpcomingMatchDay(Cup cup, int round, List<(CupEntry First, CupEntry Second)> pairs) =>
        new()
        {
            Title = NameOf(cup, round),
            MatchDayStartTime = World.Clock.UnixOf(BeginningOf(cup, round)),
            Fixtures = pairs.ConvertAll(pair => new AllianceCupFixture
            {
                AllianceADetails = new() { Id = pair.First.AllianceId, Name = Days.NameOf(pair.First.Id) },
                AllianceBDetails = new() { Id = pair.Second.AllianceId, Name = Days.NameOf(pair.Second.Id) },
            }),
        };

    /// <summary>
    /// The tie's ID doubles as the ID of the match day, with which the client can ask for
    /// OpenMatchDay and ShowMatches. During the day, the wins are the score so far.
    /// </summary>
    AllianceCupFixture CreateScore(CupTie tie) =>
        new()
        {
            Id = tie.Id,
            AllianceADetails = new()
            {
                Id = World.CupEntries[tie.HomeId].AllianceId,
                Name = Days.NameOf(tie.HomeId),
                Wins = tie.HomeWins,
            },
            AllianceBDetails = new()
            {
                Id = World.CupEntries[tie.AwayId].AllianceId,
                Name = Days.NameOf(tie.AwayId),
                Wins = tie.AwayWins,
            },
        };

    AllianceMatchDayPage OpenMatchDay(Manager manager, int id)
    {
        // Only the notices about this match day are marked, not those about other days.
        World.Notices.MarkRead(manager, PageNames.AllianceMatchDay, id);
        return CreateMatchDayPage(ClubOf(manager), Days.Find(id));
    }

    /// <summary>Creates the page of a match day, with the side of the manager's club first.</summary>
    AllianceMatchDayPage CreateMatchDayPage(Club club, CupTie tie)
    {
        // The sorting is stable, so for a club on neither side, the sides keep the order that
        // SidesOf gives them. The code below depends on there being two.
        var sides = Days.SidesOf(tie).OrderByDescending(side => side.ClubIds.Contains(club.Id)).ToList();
        var day = MatchDayCards.Create(tie, sides[0].Entry.AllianceId, World);
        bool isPlaying = Days.IsInProgress(tie) && sides[0].ClubIds.Contains(club.Id);
        // A club that is playing is measured as it stands on this match day, with any guest
        // player. For others, the usual strength is used, and it only affects the order of the
        // opponents.
        var strength = isPlaying ? Days.StrengthOf(club, tie.Id) : Strength.Of(club, World);
        string whyNotChallenge = Days.WhyNotChallenge(club, tie);
        day.AllianceAClubs = CreateAllies(tie, sides[0], club, isPlaying);
        day.AllianceBClubs = CreateOpponents(tie, sides[1], strength.Total);
        // The reason applies to the whole page, while being beaten applies to a single club, so a
        // card can be challenged only if neither stands in the way.
        foreach (var card in day.AllianceBClubs)
            card.CanChallenge = whyNotChallenge == "" && !card.IsBeaten;
        return new() { MatchDay = day, WhyNotChallenge = whyNotChallenge };
    }

    /// <summary>The clubs on the manager's side: their own first, and then the strongest.</summary>
    List<MatchDayClub> CreateAllies(CupTie tie, MatchDaySide side, Club club, bool isPlaying)
    {
        // OwnSquadOf returns null if the day is over or the club isn't playing. In that case, or
        // if lending is refused, the list of receivers stays empty and no card offers a loan.
        bool canLend = Days.OwnSquadOf(club, tie) is { } squad && World.GuestPlayers.WhyNotLend(club, squad) == "";
        var receivers = canLend ? World.GuestPlayers.ReceiversOf(club, side.Entry) : [];
        var cards = side
            .ClubIds.Select(id => CreateClubCard(id, tie.Id))
            .OrderByDescending(card => card.TeamId == club.Id)
            .ThenByDescending(SumStars)
            .ToList();
        foreach (var card in cards)
        {
            // Managers can set only their own club's line-up, and only while the match day is on.
            card.CanSetLineup = isPlaying && card.TeamId == club.Id;
            card.LineupButtonText = "Line-up";
            card.CanLendTo = receivers.Exists(receiver => receiver.Id == card.TeamId);
        }
        return cards;
    }

    /// <summary>
    /// The clubs on the other side. Unbeaten ones come first, starting with the strongest one that isn't stronger than
    /// the manager's club.
    /// </summary>
    List<MatchDayClub> CreateOpponents(CupTie tie, MatchDaySide side, float ownStrength)
    {
        var cards = side.ClubIds.ConvertAll(id => CreateClubCard(id, tie.Id));
        // IsBeaten has to be set before the sorting below, which uses it as its first key.
        foreach (var card in cards)
        {
            card.IsBeaten = Days.IsBeaten(card.TeamId, tie);
            card.CanViewLineup = true;
        }
        // False sorts before true, so unbeaten clubs come before beaten ones, and clubs up to the
        // own strength before stronger ones. Within each part, the closest comes first: for an own
        // strength of 7, unbeaten clubs with 9, 6, 4 and 8 stars are listed as 6, 4, 8, 9.
        return
        [
            .. cards
                .OrderBy(card => card.IsBeaten)
                .ThenBy(card => SumStars(card) > ownStrength)
                .ThenBy(card => Math.Abs(SumStars(card) - ownStrength)),
        ];
    }

    /// <summary>
    /// Adds the whole stars shown on the card, so that the order of the clubs agrees with what the
    /// manager sees.
    /// </summary>
    static float SumStars(MatchDayClub card) => card.BattingStars + card.BowlingStars;

    /// <summary>
    /// Uses the club's strength and squad on this match day, not its usual ones. A guest is
    /// recognized by a ClubId that differs from the club's, and the name is empty if there is none.
    /// </summary>
    MatchDayClub CreateClubCard(int clubId, int dayId)
    {
        var club = World.Clubs[clubId];
        var strength = Days.StrengthOf(club, dayId);
        return new()
        {
            TeamId = club.Id,
            TeamName = club.Name,
            ClubLogoUrl = club.Logo,
            BattingStars = Rounding.ToWholeStars(strength.Batting),
            BowlingStars = Rounding.ToWholeStars(strength.Bowling),
            GuestPlayerName = Days.SquadOf(club, dayId).Find(player => player.ClubId != clubId)?.Name ?? "",
        };
    }

    /// <summary>
    /// Shows the matches of a match day, and whether the manager can still challenge somebody or lend a player.
    /// </summary>
    AllianceCupFixture ShowMatches(Manager manager, int id)
    {
        var tie = Days.Find(id);
        var club = ClubOf(manager);
        var page = CreateScore(tie);
        // Matches are stored in the order in which they were played, and the page wants the newest
        // on top. AsEnumerable keeps the stored list from being reversed in place.
        var latestFirst = World.MatchesOfTie[tie.Id].AsEnumerable().Reverse();
        page.Matches = [.. latestFirst.Select(match => MatchCards.Create(match, World))];
        // Everybody can see the score and the matches, but the rest is only for clubs that are
        // playing while the day is on.
        if (Days.OwnSquadOf(club, tie) is not { } squad)
            return page;
        // One text serves two purposes: the manager reads why lending isn't possible, and the
        // button is disabled whenever there is such a reason.
        page.Message = World.GuestPlayers.WhyNotLend(club, squad);
        page.ShowLendButton = true;
        page.IsLendingDisabled = page.Message != "";
        page.CanChallenge = Days.WhyNotChallenge(club, tie) == "";
        return page;
    }

    OpponentLineupData ShowOpponentLineup(Manager manager, int id, int clubId)
    {
        var tie = Days.Find(id);
        var club = FindClub(clubId);
        var squad = Days.SquadOf(club, tie.Id).ConvertAll(World.CardOf);
        // the opponent's real line-up is secret, so show a likely one
        var expected = AutoLineup.Choose(squad, temper: club.Id);
        // show only what the manager may know about the players
        squad = World.SideFor(manager, squad);
        // The orders follow the choice made from the full cards, but list the filtered ones. The
        // choice has to come first, or the expected line-up would depend on how much this manager
        // knows about the players.
        return new()
        {
            BattingOrder = AutoLineup.ChooseBatsmen(expected, squad),
            BowlingOrder = AutoLineup.ChooseBowlers(expected, squad),
        };
    }

    /// <summary>
    /// The manager's own squad on a match day. Throws if the day is over or the manager isn't playing.
    /// </summary>
    CupEntry RequireOwnSquad(Manager manager, int id)
    {
        var tie = Days.Find(id);
        if (Days.OwnSquadOf(ClubOf(manager), tie) is { } squad)
            return squad;
        // A missing squad has two possible causes. If the day is still on, the club isn't playing
        // in it, and otherwise the day is over.
        throw new Refusal(
            Days.IsInProgress(tie)
                ? "You can only lend players on your own alliance's match days."
                : AllianceMatchDays.OverMessage
        );
    }

    LoanReceiversData ShowReceivers(Manager manager, int id)
    {
        var club = ClubOf(manager);
        var squad = RequireOwnSquad(manager, id);
        // Refuses with the reason that ShowMatches shows beside its disabled button, so that the
        // manager gets an explanation instead of an empty list.
        Refusal.ThrowIf(World.GuestPlayers.WhyNotLend(club, squad));
        var receivers = World.GuestPlayers.ReceiversOf(club, squad);
        return new() { Teams = receivers.ConvertAll(other => new NamedId { Id = other.Id, Name = other.Name }) };
    }

    /// <summary>
    /// The players on offer depend on the borrower as well as on the lender and the squad, so the
    /// client has to pick a club from ShowReceivers first.
    /// </summary>
    PlayerListPage ShowPlayers(Manager manager, int id, int clubId)
    {
        var squad = RequireOwnSquad(manager, id);
        var players = World.GuestPlayers.LendableOf(ClubOf(manager), squad, FindClub(clubId));
        return new() { Players = [.. players.Select(World.CardOf)] };
    }

    ApiResponse Lend(Manager manager, int id, int playerId, int clubId)
    {
        var player = FindOwnPlayer(manager, playerId);
        var borrower = FindClub(clubId);
        // The squad is looked up before Lend is called, so a refusal because the day is over
        // leaves everything unchanged.
        World.GuestPlayers.Lend(player, RequireOwnSquad(manager, id), borrower);
        return new() { Message = $"{player.Name} will play for {borrower.Name} today." };
    }
}
