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
        Map(ApiHelper.GetYouthCupPage).To(Show);
        Map(ApiHelper.GetYouthCupGroups).To(ShowGroups);
        Map(ApiHelper.GetYouthCupKnockoutStage).To(ShowRound);
        Map(ApiHelper.GetYouthCupAllStarTeam).To(ShowAllStars);
        Map(ApiHelper.GetCupGroupData).To(ShowGroup);
        Map(ApiHelper.GetYouthCupRegistration).To(ShowSquad);
        Map(ApiHelper.SubmitYouthCupRegistration).To(Enter);
        Map(ApiHelper.UpdateYouthCupSquad).To(Change);
        Map(ApiHelper.UnregisterYouthCup).To(Withdraw);
    }

    Cup NextCup => World.CupRounds.NextCupOf(kind);

    Cup Find(int id) =>
        World.Cups.Find(id) is { } cup && cup.Kind == kind.Name
            ? cup
            : throw new Refusal("This cup is no longer available.");

    YouthCupData Show(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.YouthCup);
        World.Notices.MarkRead(manager, kind.Page);
        var club = ClubOf(manager);
        var cup = YouthCup.Current(World);
        var open = NextCup;
        var nextEntry = World.CupRounds.EntryOf(open, club);
        var currentEntry = cup == open ? null : World.CupRounds.EntryOf(cup, club);
        string whyNot = nextEntry == null ? kind.WhyNotEnter(club, open) : "";
        var page = new YouthCupData
        {
            CanChooseSquad = whyNot == "",
            CanRegister = nextEntry == null && whyNot == "",
            YouthCup = Card(cup),
            Stages = StagesOf(cup),
            WinnerPrize = kind.PrizeOfTheCup(club),
            LastResult = World.CupRounds.DescribeLastResult(club, kind.Name) ?? "",
        };
        var progress = currentEntry == null ? null : new CupProgress(currentEntry, World);
        if (progress is { IsOut: false, NextMatch: { } match })
        {
            page.NextMatch = MatchCards.CreateFor(club, match, World);
            page.NextMatchRound = Format.Capitalized(World.CupRounds.NameOf(cup, match.Round));
        }
        else if (progress != null && nextEntry == null)
            (page.WhyNoMatch, page.TimeLeft) = progress.WaitingFor;
        else if (whyNot != "")
            page.WhyNoMatch = whyNot;
        else
        {
            page.WhyNoMatch = nextEntry == null ? "Draw in" : "We're in! Draw in";
            page.TimeLeft = World.Clock.SecondsTo(open.DrawnAt);
        }
        return page;
    }

    Core.YouthCupSummary Card(Cup cup)
    {
        string draw = Quantity.OfWait(World.Clock.SecondsTo(cup.DrawnAt));
        string age = Quantity.OfWait(World.Clock.SecondsTo(World.YouthSquads.AgeDeadlineOf(cup)));
        return new()
        {
            Name = kind.Title,
            Id = cup.Id,
            DrawTimeText = $"in {draw}",
            AgeCutoffText = $"the first day of matches, in {age}",
            SlotsLeft = kind.MaxEntries - World.EntriesIn[cup.Id].Count,
            PreviousStageId = Math.Max(0, cup.Round),
            Stage = StagesOf(cup).ElementAtOrDefault(Math.Max(0, cup.Round)) ?? new(),
        };
    }

    /// <summary>The stages of a cup, or none before its draw. A stage's ID is the index of its round plus 1.</summary>
    List<CupStage> StagesOf(Cup cup) => [.. Enumerable.Range(0, cup.Rounds).Select(round => StageOf(cup, round))];

    CupStage StageOf(Cup cup, int round)
    {
        int left = cup.Rounds - round;
        bool isGroup = round < kind.GroupRounds;
        string name = World.CupRounds.NameOf(cup, round);
        return new()
        {
            Id = round + 1,
            IsGroup = isGroup,
            Number = StageAfterFinal - left,
            Name =
                isGroup || left == 1 ? name
                : left > MaxNamedRounds ? "KNOCKOUT"
                : $"{name}s",
        };
    }

    /// <param name="start">The number of the first group to return, from 1.</param>
    YouthCupGroupsData ShowGroups(Manager manager, int id, int start, int end)
    {
        var cup = Find(id);
        var groups = World.CupRounds.GroupsOf(cup).ConvertAll(Card);
        var own = World.CupRounds.EntryOf(cup, ClubOf(manager)) is { Standing: not null } entry
            ? groups[entry.Group]
            : null;
        return new()
        {
            UserCupGroupId = own?.Id ?? -1,
            UserCupGroupName = own?.Name ?? "",
            GroupCount = groups.Count,
            Groups = [.. groups.Skip(Math.Max(0, start - 1)).Take(Math.Max(0, end - Math.Max(1, start) + 1))],
        };
    }

    /// <summary>A group's ID is the lowest ID among its entries.</summary>
    YouthCupGroup Card(List<CupEntry> group) =>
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
                    (entry, i) =>
                        new YouthCupStanding
                        {
                            Position = i + 1,
                            TeamId = entry.ClubId,
                            TeamName = World.Clubs[entry.ClubId].Name,
                            Points = entry.Standing!.Points,
                            NetRunRate = entry.Standing.RunRate,
                        }
                ),
            ],
        };

    YouthCupGroupPage ShowGroup(Manager manager, int id)
    {
        if (World.CupEntries.Find(id) is not { Standing: not null } one)
            throw new Refusal("This group is no longer available.");
        var cup = Find(one.CupId);
        var group = World.CupRounds.GroupsOf(cup)[one.Group];
        var members = group.Select(entry => entry.Id).ToHashSet();
        var matches = (
            from round in Enumerable.Range(0, Math.Min(cup.Round + 1, World.CupRounds.KindOf(cup).GroupRounds))
            from tie in World.TiesIn[(cup.Id, round)]
            where members.Contains(tie.HomeId)
            from match in World.MatchesOfTie[tie.Id]
            orderby match.StartsAt descending
            select match
        ).ToList();
        var played = World.CupStatistics.Of(matches).ConvertAll(candidate => candidate.Played);
        return new()
        {
            Group = Card(group),
            Matches = matches.ConvertAll(match => MatchCards.Create(match, World)),
            MostRuns = [.. TopPlayers.ByRuns(played).Select(one => Write(one, one.Figures.Runs))],
            MostWickets = [.. TopPlayers.ByWickets(played).Select(one => Write(one, one.Figures.Wickets))],
        };

        PlayerFiguresRow Write(Performance one, int total) =>
            new()
            {
                PlayerId = one.PlayerId,
                Name = one.Name,
                TeamName = World.Clubs[one.ClubId].Name,
                Total = total,
            };
    }

    /// <summary>Returns the matches of a stage, the manager's own first.</summary>
    YouthCupRoundData ShowRound(Manager manager, int id, int stage)
    {
        var cup = Find(id);
        return new()
        {
            StartTime = $"{World.Clock.UnixOf(World.CupRounds.StartOf(cup, stage - 1))}",
            Matches =
            [
                .. World
                    .TiesIn[(cup.Id, stage - 1)]
                    .SelectMany(tie => World.MatchesOfTie[tie.Id])
                    .OrderByDescending(match => match.Has(manager.ClubId))
                    .Select(match => MatchCards.Create(match, World)),
            ],
        };
    }

    /// <summary>Returns the best players of a stage, or none until its matches are over.</summary>
    YouthCupAllStarTeamData ShowAllStars(Manager manager, int id, int stage)
    {
        var cup = Find(id);
        return new()
        {
            Players = stage > 0 && stage <= cup.Round ? World.CupStatistics.AllStarsOf(cup, stage - 1) : [],
        };
    }

    YouthCupRegistrationData ShowSquad(Manager manager)
    {
        var club = ClubOf(manager);
        var cup = NextCup;
        var entry = World.CupRounds.EntryOf(cup, club);
        var young = World.YouthSquads.YoungstersOf(club, cup);
        if (entry != null)
            World.CupEntries.Edit(entry).LeftOutIds = [.. young.Select(player => player.Id).Except(entry.PlayerIds)];
        return new()
        {
            YouthCup = Card(cup),
            IsRegistered = entry != null,
            EligiblePlayerIds = young.ConvertAll(player => player.Id),
            EligiblePlayers = young.ConvertAll(World.CardOf),
            Juniors = World.YouthSquads.JuniorsOf(club, cup).ConvertAll(World.CardOf),
            SelectedPlayers =
            [
                .. (entry?.PlayerIds ?? [])
                    .Select(id => young.Find(player => player.Id == id))
                    .OfType<Cricketer>()
                    .Select(World.CardOf),
            ],
        };
    }

    ApiResponse Enter(Manager manager, List<int> playerIds)
    {
        var squad = World.YouthSquads.Check(ClubOf(manager), NextCup, playerIds);
        World.CupRounds.Enter(NextCup, manager).PlayerIds = squad;
        return new()
        {
            Message = $"We're in! The draw is in {Quantity.OfWait(World.Clock.SecondsTo(NextCup.DrawnAt))}.",
        };
    }

    CupEntry OwnEntry(Manager manager) =>
        World.CupRounds.EntryOf(NextCup, ClubOf(manager)) ?? throw new Refusal("We haven't entered the next cup.");

    ApiResponse Change(Manager manager, List<int> playerIds)
    {
        var entry = OwnEntry(manager);
        World.CupEntries.Edit(entry).PlayerIds = World.YouthSquads.Check(ClubOf(manager), NextCup, playerIds);
        return new() { Message = "Your squad has been changed." };
    }

    ApiResponse Withdraw(Manager manager, int cupId)
    {
        if (Find(cupId) != NextCup)
            throw new Refusal("The cup has been drawn: now we play!");
        World.CupEntries.Remove(OwnEntry(manager));
        return new() { Message = "We've withdrawn from the next cup." };
    }
}
