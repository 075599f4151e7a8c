namespace Vantrel.Server;

/// <summary>Endpoints for the pages of the alliance cup, and for its match days.</summary>
sealed class AllianceCupEndpoints : Endpoints
{
    static readonly string rules =
        $"{AllianceCup.AllianceCount} alliances of about the same strength compete for each cup, in two groups. A match day lasts a real day. Days when "
        + "nobody plays don't count.\n\n"
        + "Every club can challenge one from the other side, on any pitch, and plays at once. If you win, your alliance gets a point, and the beaten "
        + $"club is out for the day. Each alliance also has {AllianceMatchDays.ExtraChallenges} extra challenges: first come, first served.\n\n"
        + "The side with more points wins the day. The best two in each group go through to the semi-finals. From there on, a tie goes to the weaker "
        + "alliance.";

    readonly AllianceCup kind;

    public AllianceCupEndpoints(World world)
        : base(world)
    {
        kind = World.MatchKinds.Find<AllianceCup>();
        Map(ApiHelper.GetAllianceCup).To(Show);
        Map(ApiHelper.GetAllianceCupOverview).To(ShowOverview);
        Map(ApiHelper.GetAllianceCupGroup).To(ShowGroup);
        Map(ApiHelper.GetAllianceCupKnockouts).To(ShowKnockouts);
        Map(ApiHelper.GetAllianceMatchDay).To(ShowDay);
        Map(ApiHelper.GetAllianceMatchDayMatches).To(ShowMatches);
        Map(ApiHelper.ChallengeCupOpponent).To(Challenge);
        Map(ApiHelper.GetAllianceOpponentLineup).To(ShowSide);
        Map(ApiHelper.GetClubsToLendTo).To(ShowReceivers);
        Map(ApiHelper.GetLendableMatchDayPlayers).To(ShowPlayers);
        Map(ApiHelper.LendMatchDayPlayer).To(Lend);
    }

    AllianceMatchDays Days => World.AllianceMatchDays;

    string RewardsFor(Manager manager)
    {
        int prize = kind.PrizeOf(ClubOf(manager));
        return $"The winners get a trophy, and each of their clubs gets money that depends on its division ({Format.Money(prize)} for yours) "
            + $"and {LeaguePrizes.Reputation} reputation. The losing finalists get half the money.\n\n"
            + $"Winning your own challenge earns {AllianceLevels.ReputationPerWin} reputation at once.";
    }

    CupChallengeResponse Challenge(Manager manager, int day, int club) =>
        new() { MatchId = Days.Challenge(ClubOf(manager), Days.Find(day), FindClub(club)).Id };

    /// <summary>
    /// The current cup of the manager's alliance. If there is none, the cup of the strongest alliances. Null before the
    /// first draw.
    /// </summary>
    Cup? CupFor(Manager manager)
    {
        var own = World.Alliances.Of(manager) is { } alliance
            ? World
                .EntriesOfAlliance[alliance.Id]
                .Select(entry => World.Cups[entry.CupId])
                .LastOrDefault(cup => cup.Kind == AllianceCup.Kind)
            : null;
        var latest = World.CupsOf[(AllianceCup.Kind, 0)].FindLast(cup => !cup.IsOpen);
        return own != null && own.DrawnOn == latest?.DrawnOn ? own : latest;
    }

    int TimeToNext => World.Clock.SecondsTo(World.CupRounds.NextCupOf(kind).DrawnAt);

    AllianceCupPage Show(Manager manager)
    {
        World.Notices.MarkRead(manager, kind.Page);
        var cup = CupFor(manager);
        return new()
        {
            AllianceCupId = cup?.Id ?? -1,
            Title = cup == null ? kind.Title : kind.TitleOf(cup),
            SubTitle = StateOf(cup),
            Rules = rules,
            Rewards = RewardsFor(manager),
            TimeLeftToStart = cup is { IsOver: false } ? 0 : TimeToNext,
            GroupMessage =
                cup != null
                    ? ""
                    : "The groups are drawn when the next day begins. Everybody who is in an alliance by then takes part.",
            ShowKnockoutTab = cup != null && cup.Round >= kind.GroupRounds,
            KnockoutMessage = "The best two in each group meet here after three match days.",
            AllianceChatBoxId = World.Alliances.Of(manager)?.ChatBox ?? -1,
        };
    }

    string StateOf(Cup? cup) =>
        cup == null ? "The first cup is about to begin"
        : cup.IsOver ? $"{World.AllianceTable.Find(cup.WinnerId)?.Name ?? "Nobody"} has won the cup"
        : $"{NameOf(cup, cup.Round)} is on";

    AllianceCupOverviewData ShowOverview(Manager manager)
    {
        if (CupFor(manager) is not { } cup)
            return new() { CustomMessage = Show(manager).GroupMessage, TimeLeft = TimeToNext };
        var ties = Enumerable
            .Range(kind.GroupRounds, 2)
            .Select(round => World.TiesIn[(cup.Id, round)].ConvertAll(CreateTie))
            .ToArray();
        return new()
        {
            AllianceCupId = cup.Id,
            Title = kind.TitleOf(cup),
            SubTitle = StateOf(cup),
            Rules = rules,
            Rewards = RewardsFor(manager),
            ShowGroupTab = true,
            ShowKnockoutTab = ties[0].Count > 0,
            TimeLeft = cup.IsOver ? TimeToNext : World.Clock.SecondsTo(BeginningOf(cup, cup.Round + 1)),
            Tree = new()
            {
                ShowTree = ties[0].Count > 0,
                SemiFinals = ties[0],
                Final = ties[1].FirstOrDefault(),
            },
        };
    }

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

    AllianceCupGroupData ShowGroup(Manager manager)
    {
        if (CupFor(manager) is not { } cup)
            return new() { ShowCustomText = true, Message = Show(manager).GroupMessage };
        int own = World.Alliances.Of(manager)?.Id ?? 0;
        var groups = World.CupRounds.GroupsOf(cup);
        var group = groups.Find(group => group.Exists(entry => entry.AllianceId == own)) ?? groups[0];
        var rounds = Enumerable
            .Range(0, kind.GroupRounds)
            .Select(round =>
                World.TiesIn[(cup.Id, round)].FindAll(tie => group.Exists(entry => entry.Id == tie.HomeId))
            )
            .Where(ties => ties.Count > 0)
            .Select(ties => ties.OrderByDescending(IsOwn).ToList())
            .ToList();
        var next = NextRounds(cup, group, own);
        return new()
        {
            RoundName = "Group stage",
            GroupAllianceData = [.. group.Select((entry, place) => CreateCard(entry, place + 1))],
            MatchDays =
            [
                .. rounds
                    .AsEnumerable()
                    .Reverse()
                    .SelectMany(ties => ties.Select(tie => MatchDayCards.Create(tie, own, World))),
                .. next.SelectMany(day =>
                    day.Pairs.Select(pair => CreateUpcomingCard(cup, day.Round, pair.One, pair.Other))
                ),
            ],
            FixtureDays =
            [
                .. rounds.Select(ties => CreateMatchDay(cup, ties)),
                .. next.Select(day => CreateUpcomingMatchDay(cup, day.Round, day.Pairs)),
            ],
        };

        bool IsOwn(CupTie tie) => Days.SidesOf(tie).Any(side => side.Entry.AllianceId == own);
    }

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

    /// <summary>The pairings in a group's rounds that haven't started yet.</summary>
    /// <param name="own">The ID of the alliance that is listed first.</param>
    List<(int Round, List<(CupEntry One, CupEntry Other)> Pairs)> NextRounds(Cup cup, List<CupEntry> group, int own)
    {
        var places = group.OrderBy(entry => entry.Place).ToList();
        return
        [
            .. from round in Enumerable.Range(cup.Round + 1, Math.Max(0, kind.GroupRounds - cup.Round - 1))
            let pairs = from pair in Fixtures.Pairs(places.Count, round)
            let isGuest = places[pair.Away].AllianceId == own
            let sides = isGuest ? (places[pair.Away], places[pair.Home]) : (places[pair.Home], places[pair.Away])
            orderby sides.Item1.AllianceId == own descending
            select sides
            select (round, pairs.ToList()),
        ];
    }

    AllianceMatchDay CreateUpcomingCard(Cup cup, int round, CupEntry one, CupEntry other)
    {
        int left = World.Clock.SecondsTo(BeginningOf(cup, round));
        return new()
        {
            AllianceADetails = new() { AllianceId = one.AllianceId, AllianceName = Days.NameOf(one.Id) },
            AllianceBDetails = new() { AllianceId = other.AllianceId, AllianceName = Days.NameOf(other.Id) },
            RoundName = NameOf(cup, round),
            TimerText = left > 0 ? "Starts in" : "Starts soon",
            HasTimer = true,
            TimeLeft = left,
        };
    }

    /// <summary>
    /// The world time at which a match day begins, which is when the previous round is decided. In alliance cups,
    /// <see cref="CupRounds.StartOf"/> returns the time at which a round is decided.
    /// </summary>
    long BeginningOf(Cup cup, int round) => World.CupRounds.StartOf(cup, round - 1);

    string NameOf(Cup cup, int round) => Format.Capitalized(World.CupRounds.NameOf(cup, round));

    AllianceCupKnockoutData ShowKnockouts(Manager manager)
    {
        var cup = CupFor(manager);
        var rounds =
            cup == null
                ? []
                : Enumerable
                    .Range(kind.GroupRounds, 2)
                    .Reverse()
                    .Select(round => World.TiesIn[(cup.Id, round)])
                    .Where(ties => ties.Count > 0)
                    .ToList();
        if (rounds.Count == 0)
            return new() { CustomMessage = Show(manager).KnockoutMessage };
        int own = World.Alliances.Of(manager)?.Id ?? 0;
        return new()
        {
            MatchDays = [.. rounds.SelectMany(ties => ties.ConvertAll(tie => MatchDayCards.Create(tie, own, World)))],
            FixtureDays = rounds.ConvertAll(ties => CreateMatchDay(cup!, ties)),
        };
    }

    AllianceCupFixtureDay CreateMatchDay(Cup cup, List<CupTie> ties) =>
        new()
        {
            Title = NameOf(cup, ties[0].Round),
            MatchDayStartTime = World.Clock.UnixOf(ties[0].StartsAt),
            Fixtures = ties.ConvertAll(CreateScore),
        };

    AllianceCupFixtureDay CreateUpcomingMatchDay(Cup cup, int round, List<(CupEntry One, CupEntry Other)> pairs) =>
        new()
        {
            Title = NameOf(cup, round),
            MatchDayStartTime = World.Clock.UnixOf(BeginningOf(cup, round)),
            Fixtures = pairs.ConvertAll(pair => new AllianceCupFixture
            {
                AllianceADetails = new() { Id = pair.One.AllianceId, Name = Days.NameOf(pair.One.Id) },
                AllianceBDetails = new() { Id = pair.Other.AllianceId, Name = Days.NameOf(pair.Other.Id) },
            }),
        };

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

    AllianceMatchDayPage ShowDay(Manager manager, int id)
    {
        World.Notices.MarkRead(manager, PageNames.AllianceMatchDay, id);
        var tie = Days.Find(id);
        var club = ClubOf(manager);
        var sides = Days.SidesOf(tie).OrderByDescending(side => side.ClubIds.Contains(club.Id)).ToList();
        var day = MatchDayCards.Create(tie, sides[0].Entry.AllianceId, World);
        bool plays = Days.IsInProgress(tie) && sides[0].ClubIds.Contains(club.Id);
        string whyNot = Days.WhyNotChallenge(club, tie);
        var receivers =
            Days.OwnSquadOf(club, tie) is { } allies && World.GuestPlayers.WhyNotLend(club, allies) == ""
                ? World.GuestPlayers.ReceiversOf(club, allies)
                : [];
        float own = (plays ? Days.StrengthOf(club, id) : Strength.Of(club, World)).Total;
        day.AllianceAClubs = [.. Cards(0).OrderByDescending(card => card.TeamId == club.Id).ThenByDescending(Total)];
        foreach (var card in day.AllianceAClubs)
        {
            card.CanSetLineup = plays && card.TeamId == club.Id;
            card.LineupButtonText = "Line-up";
            card.CanLendTo = receivers.Exists(other => other.Id == card.TeamId);
        }
        // unbeaten opponents come first, starting with the strongest one that isn't stronger than the manager's club
        day.AllianceBClubs =
        [
            .. Cards(1)
                .OrderBy(card => Days.IsBeaten(card.TeamId, tie))
                .ThenBy(card => Total(card) > own)
                .ThenBy(card => Math.Abs(Total(card) - own)),
        ];
        foreach (var card in day.AllianceBClubs)
        {
            card.IsBeaten = Days.IsBeaten(card.TeamId, tie);
            card.CanChallenge = whyNot == "" && !card.IsBeaten;
            card.CanViewLineup = true;
        }
        return new() { MatchDay = day, WhyNotChallenge = whyNot };

        IEnumerable<MatchDayClub> Cards(int side) => sides[side].ClubIds.Select(clubId => CreateClubCard(clubId, id));

        static float Total(MatchDayClub card) => card.BattingStars + card.BowlingStars;
    }

    MatchDayClub CreateClubCard(int clubId, int dayId)
    {
        var club = World.Clubs[clubId];
        var strength = Days.StrengthOf(club, dayId);
        return new()
        {
            TeamId = club.Id,
            TeamName = club.Name,
            ClubLogoUrl = club.Logo,
            BattingStars = Rounding.WholeStars(strength.Batting),
            BowlingStars = Rounding.WholeStars(strength.Bowling),
            GuestPlayerName = Days.SquadOf(club, dayId).Find(player => player.ClubId != clubId)?.Name ?? "",
        };
    }

    AllianceCupFixture ShowMatches(Manager manager, int id)
    {
        var tie = Days.Find(id);
        var club = ClubOf(manager);
        var answer = CreateScore(tie);
        answer.Matches =
        [
            .. World.MatchesOfTie[tie.Id].AsEnumerable().Reverse().Select(match => MatchCards.Create(match, World)),
        ];
        if (Days.OwnSquadOf(club, tie) is not { } own)
            return answer;
        answer.Message = World.GuestPlayers.WhyNotLend(club, own);
        answer.ShowLendButton = true;
        answer.IsLendingDisabled = answer.Message != "";
        answer.CanChallenge = Days.WhyNotChallenge(club, tie) == "";
        return answer;
    }

    OpponentLineupData ShowSide(Manager manager, int id, int clubId)
    {
        var tie = Days.Find(id);
        var club = FindClub(clubId);
        var squad = Days.SquadOf(club, tie.Id).ConvertAll(World.CardOf);
        // the opponent's real line-up is secret, so show a likely one
        var expected = AutoLineup.Choose(squad, temper: club.Id);
        squad = World.SideFor(manager, squad);
        return new()
        {
            BattingOrder = AutoLineup.Batsmen(expected, squad),
            BowlingOrder = AutoLineup.Bowlers(expected, squad),
        };
    }

    /// <summary>
    /// The manager's own side on a match day. Throws if the day is over or the manager isn't playing.
    /// </summary>
    CupEntry SideOf(Manager manager, int id)
    {
        var tie = Days.Find(id);
        return Days.OwnSquadOf(ClubOf(manager), tie)
            ?? throw new Refusal(
                Days.IsInProgress(tie)
                    ? "You can only lend players on your own alliance's match days."
                    : AllianceMatchDays.OverMessage
            );
    }

    LoanReceiversData ShowReceivers(Manager manager, int id)
    {
        var club = ClubOf(manager);
        var side = SideOf(manager, id);
        Refusal.ThrowIf(World.GuestPlayers.WhyNotLend(club, side));
        return new()
        {
            Teams = World
                .GuestPlayers.ReceiversOf(club, side)
                .ConvertAll(other => new NamedId { Id = other.Id, Name = other.Name }),
        };
    }

    PlayerListPage ShowPlayers(Manager manager, int id, int clubId) =>
        new()
        {
            Players =
            [
                .. World
                    .GuestPlayers.LendableOf(ClubOf(manager), SideOf(manager, id), FindClub(clubId))
                    .Select(World.CardOf),
            ],
        };

    ApiResponse Lend(Manager manager, int id, int playerId, int clubId)
    {
        var player = FindOwnPlayer(manager, playerId);
        var to = FindClub(clubId);
        World.GuestPlayers.Lend(player, SideOf(manager, id), to);
        return new() { Message = $"{player.Name} will play for {to.Name} today." };
    }
}
