namespace Vantrel.Server;

/// <summary>
/// Endpoints for the pages of the <see cref="YouthCup"/>: its groups and rounds, and the manager's squad.
/// </summary>
sealed class YouthCupEndpoints : Endpoints
{
    /// <summary>
    /// The number that follows the final's in the client's numbering of knockout stages, in which the semi-finals are 9
    /// and the final is 10.
    /// </summary>
    const int StageAfterFinal = 11;

    /// <summary>
    /// The number of knockout rounds with names of their own: the quarter-finals, the semi-finals and the final.
    /// </summary>
    const int MaxNamedRounds = 3;

    readonly YouthCup kind;

    public YouthCupEndpoints(World world)
        : base(world)
    {
        kind = YouthCup.In(world);
        Map(ApiHelper.GetYouthCupPage).To(OpenPage);
        Map(ApiHelper.GetYouthCupGroups).To(ShowGroups);
        Map(ApiHelper.GetYouthCupKnockoutStage).To(ShowRound);
        Map(ApiHelper.GetYouthCupAllStarTeam).To(ShowAllStars);
        Map(ApiHelper.GetCupGroupData).To(ShowGroup);
        Map(ApiHelper.GetYouthCupRegistration).To(OpenSquad);
        Map(ApiHelper.SubmitYouthCupRegistration).To(Enter);
        Map(ApiHelper.UpdateYouthCupSquad).To(ChangeSquad);
        Map(ApiHelper.UnregisterYouthCup).To(Withdraw);
    }

    Cup NextCup => World.CupRounds.NextCupOf(kind);

    Cup Find(int id)
    {
        var cup = World.Cups.Find(id);
        if (cup == null || cup.Kind != kind.Name)
            throw new Refusal("This cup is no longer available.");
        return cup;
    }

    YouthCupData OpenPage(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.YouthCup);
        World.Notices.MarkRead(manager, kind.Page);
        return CreatePage(ClubOf(manager));
    }

    /// <summary>
    /// Shows the cup that is being played or was played last, and whether the club can enter the next one.
    /// </summary>
    YouthCupData CreatePage(Club club)
    {
        var shownCup = YouthCup.Current(World);
        bool isInNextCup = World.CupRounds.EntryOf(NextCup, club) != null;
        string whyNotEnter = isInNextCup ? "" : kind.WhyNotEnter(club, NextCup);
        var page = new YouthCupData
        {
            CanChooseSquad = whyNotEnter == "",
            CanRegister = !isInNextCup && whyNotEnter == "",
            YouthCup = CreateCard(shownCup),
            Stages = StagesOf(shownCup),
            WinnerPrize = kind.PrizeOfTheCup(club),
            LastResult = World.CupRounds.DescribeLastResult(club, kind.Name) ?? "",
        };
        var progress = FindProgress(club, shownCup);
        if (progress is { IsOut: false, NextMatch: { } match })
        {
            page.NextMatch = MatchCards.CreateFor(club, match, World);
            page.NextMatchRound = Format.Capitalized(World.CupRounds.NameOf(shownCup, match.Round));
        }
        else if (progress != null && !isInNextCup)
            (page.WhyNoMatch, page.TimeLeft) = progress.WaitingFor;
        else if (whyNotEnter != "")
            page.WhyNoMatch = whyNotEnter;
        else
        {
            page.WhyNoMatch = isInNextCup ? "We're in! Draw in" : "Draw in";
            page.TimeLeft = World.Clock.SecondsTo(NextCup.DrawnAt);
        }
        return page;
    }

    /// <summary>A club's progress in a cup, or null if the cup hasn't been drawn or the club isn't in it.</summary>
    CupProgress? FindProgress(Club club, Cup cup) =>
        !cup.IsOpen && World.CupRounds.EntryOf(cup, club) is { } entry ? new CupProgress(entry, World) : null;

    Core.YouthCupSummary CreateCard(Cup cup)
    {
        string timeToDraw = Quantity.OfWait(World.Clock.SecondsTo(cup.DrawnAt));
        string timeToAgeDeadline = Quantity.OfWait(World.Clock.SecondsTo(World.YouthSquads.AgeDeadlineOf(cup)));
        int round = Math.Max(0, cup.Round);
        return new()
        {
            Name = kind.Title,
            Id = cup.Id,
            DrawTimeText = $"in {timeToDraw}",
            AgeCutoffText = $"the first day of matches, in {timeToAgeDeadline}",
            SlotsLeft = kind.MaxEntries - World.EntriesIn[cup.Id].Count,
            // IDs of stages begin with 1 and rounds with 0, so the current round's number is the previous stage's ID
            PreviousStageId = round,
            Stage = StagesOf(cup).ElementAtOrDefault(round) ?? new(),
        };
    }

    /// <summary>The stages of a cup, or none before its draw. A stage's ID is the index of its round plus 1.</summary>
    List<CupStage> StagesOf(Cup cup) => [.. Enumerable.Range(0, cup.Rounds).Select(round => StageOf(cup, round))];

    CupStage StageOf(Cup cup, int round)
    {
        int roundsLeft = cup.Rounds - round;
        bool isGroup = kind.IsGroupRound(round);
        bool isFinal = roundsLeft == 1;
        string name = World.CupRounds.NameOf(cup, round);
        if (!isGroup && !isFinal)
            name = roundsLeft > MaxNamedRounds ? "KNOCKOUT" : $"{name}s";
        return new()
        {
            Id = round + 1,
            IsGroup = isGroup,
            Number = StageAfterFinal - roundsLeft,
            Name = name,
        };
    }

    /// <param name="start">The number of the first group to return, from 1.</param>
    YouthCupGroupsData ShowGroups(Manager manager, int id, int start, int end)
    {
        var cup = Find(id);
        var groups = World.CupRounds.GroupsOf(cup).ConvertAll(CreateGroup);
        int first = Math.Max(1, start);
        int count = Math.Max(0, end - first + 1);
        var page = new YouthCupGroupsData
        {
            GroupCount = groups.Count,
            Groups = [.. groups.Skip(first - 1).Take(count)],
        };
        if (World.CupRounds.EntryOf(cup, ClubOf(manager)) is { Standing: not null } entry)
        {
            page.UserCupGroupId = groups[entry.Group].Id;
            page.UserCupGroupName = groups[entry.Group].Name;
        }
        return page;
    }

    /// <summary>A group's ID is the lowest ID among its entries.</summary>
    YouthCupGroup CreateGroup(List<CupEntry> group) =>
        new()
        {
            Id = group.Min(entry => entry.Id),
            Name = $"Group {group[0].Group + 1}",
            TopTeam1Id = group[0].ClubId,
            TopTeam1Name = World.Clubs[group[0].ClubId].Name,
            TopTeam2Id = group[1].ClubId,
            TopTeam2Name = World.Clubs[group[1].ClubId].Name,
            Table =
            [
                .. group.Select(
                    (entry, index) =>
                        new YouthCupStanding
                        {
                            Position = index + 1,
                            TeamId = entry.ClubId,
                            TeamName = World.Clubs[entry.ClubId].Name,
                            Points = entry.Standing!.Points,
                            NetRunRate = entry.Standing.RunRate,
                        }
                ),
            ],
        };

    /// <summary>Shows the table and the matches of a group, and its best players.</summary>
    /// <param name="id">The ID of any entry in the group.</param>
    YouthCupGroupPage ShowGroup(Manager manager, int id)
    {
        if (World.CupEntries.Find(id) is not { Standing: not null } member)
            throw new Refusal("This group is no longer available.");
        var cup = Find(member.CupId);
        var group = World.CupRounds.GroupsOf(cup)[member.Group];
        var matches = MatchesOf(group, cup);
        var played = World.CupStatistics.TotalsOf(matches).ConvertAll(candidate => candidate.Performance);
        return new()
        {
            Group = CreateGroup(group),
            Matches = matches.ConvertAll(match => MatchCards.Create(match, World)),
            MostRuns = [.. TopPlayers.RankByRuns(played).Select(player => CreateRow(player, player.Figures.Runs))],
            MostWickets =
            [
                .. TopPlayers.RankByWickets(played).Select(player => CreateRow(player, player.Figures.Wickets)),
            ],
        };

        PlayerFiguresRow CreateRow(Performance player, int total) =>
            new()
            {
                PlayerId = player.PlayerId,
                Name = player.Name,
                TeamName = World.Clubs[player.ClubId].Name,
                Total = total,
            };
    }

    /// <summary>The matches of a group that have been planned, latest first.</summary>
    List<ClubMatch> MatchesOf(List<CupEntry> group, Cup cup)
    {
        var entryIds = group.ConvertAll(entry => entry.Id);
        int roundsSoFar = Math.Min(cup.Round + 1, kind.GroupRounds);
        return
        [
            .. Enumerable
                .Range(0, roundsSoFar)
                .SelectMany(round => World.TiesIn[(cup.Id, round)])
                .Where(tie => entryIds.Contains(tie.HomeId))
                .SelectMany(tie => World.MatchesOfTie[tie.Id])
                .OrderByDescending(match => match.StartsAt),
        ];
    }

    /// <summary>Returns the matches of a stage, the manager's own first.</summary>
    YouthCupRoundData ShowRound(Manager manager, int id, int stage)
    {
        var cup = Find(id);
        int round = stage - 1;
        var matches = World
            .TiesIn[(cup.Id, round)]
            .SelectMany(tie => World.MatchesOfTie[tie.Id])
            .OrderByDescending(match => match.Has(manager.ClubId));
        return new()
        {
            StartTime = $"{World.Clock.UnixOf(World.CupRounds.StartOf(cup, round))}",
            Matches = [.. matches.Select(match => MatchCards.Create(match, World))],
        };
    }

    /// <summary>Returns the best players of a stage, or none until its matches are over.</summary>
    YouthCupAllStarTeamData ShowAllStars(Manager manager, int id, int stage)
    {
        var cup = Find(id);
        int round = stage - 1;
        bool isRoundOver = round >= 0 && round < cup.Round;
        return new() { Players = isRoundOver ? World.CupStatistics.AllStarsOf(cup, round) : [] };
    }

    YouthCupRegistrationData OpenSquad(Manager manager)
    {
        var club = ClubOf(manager);
        if (World.CupRounds.EntryOf(NextCup, club) is { } entry)
            World.YouthSquads.RememberLeftOut(entry);
        return CreateSquadPage(club, NextCup);
    }

    /// <summary>Shows who can play for a club in the next cup, and whom its manager has chosen.</summary>
    YouthCupRegistrationData CreateSquadPage(Club club, Cup cup)
    {
        var entry = World.CupRounds.EntryOf(cup, club);
        var youngsters = World.YouthSquads.YoungstersOf(club, cup);
        var selected = (entry?.PlayerIds ?? [])
            .Select(id => youngsters.Find(player => player.Id == id))
            .OfType<Cricketer>();
        return new()
        {
            YouthCup = CreateCard(cup),
            IsRegistered = entry != null,
            EligiblePlayerIds = youngsters.ConvertAll(player => player.Id),
            EligiblePlayers = youngsters.ConvertAll(World.CardOf),
            Juniors = World.YouthSquads.JuniorsOf(club, cup).ConvertAll(World.CardOf),
            SelectedPlayers = [.. selected.Select(World.CardOf)],
        };
    }

    ApiResponse Enter(Manager manager, List<int> playerIds)
    {
        var squad = World.YouthSquads.ValidateSelection(ClubOf(manager), NextCup, playerIds);
        World.CupRounds.Enter(NextCup, manager).PlayerIds = squad;
        string timeToDraw = Quantity.OfWait(World.Clock.SecondsTo(NextCup.DrawnAt));
        return new() { Message = $"We're in! The draw is in {timeToDraw}." };
    }

    CupEntry FindOwnEntry(Manager manager) =>
        World.CupRounds.EntryOf(NextCup, ClubOf(manager)) ?? throw new Refusal("We haven't entered the next cup.");

    ApiResponse ChangeSquad(Manager manager, List<int> playerIds)
    {
        var entry = FindOwnEntry(manager);
        var squad = World.YouthSquads.ValidateSelection(ClubOf(manager), NextCup, playerIds);
        World.CupEntries.Edit(entry).PlayerIds = squad;
        return new() { Message = "Your squad has been changed." };
    }

    ApiResponse Withdraw(Manager manager, int cupId)
    {
        if (Find(cupId) != NextCup)
            throw new Refusal("The cup has been drawn: now we play!");
        World.CupEntries.Remove(FindOwnEntry(manager));
        return new() { Message = "We've withdrawn from the next cup." };
    }
}
