namespace Vantrel.Server;

/// <summary>What a manager should do next: what he is paid for, what saves the club from debt, the finished tasks, what it needs, and what has to wait.</summary>
sealed class HomeTasks(World world)
{
    /// <summary>The money with which to look for new players.</summary>
    const int Rich = 500_000;

    /// <summary>These are shown below the others.</summary>
    const string Later = "GREEN";

    /// <param name="match">The one that the club plays now or next in its league.</param>
    public List<DashboardUrgentTask> Of(Manager manager, Match match, PreparationBarData preparation)
    {
        var (inLeague, outside) = (Lineup(match) ?? Preparation(preparation, match), OtherMatch(manager));
        bool isSooner = outside != null && outside.TimeLeft < match.TimeLeft;
        // people wait for the answer
        bool isAwaited = world.AskedOf(manager.ClubId).Exists(challenge => world.IsManaged(challenge.ChallengerId));
        List<DashboardUrgentTask?> tasks =
        [
            Medal(manager), PaidFor(manager), Money(manager), Letter(manager), Follower(manager), DailyGoals(manager, match),
            isAwaited ? Requests(manager) : null,
            isSooner ? outside : inLeague, isSooner ? inLeague : outside,
            Invitation(manager), Series(manager), MatchDay(manager), FantasyEleven(manager), FirstStep(manager), WarmUp(manager),
            isAwaited ? null : Requests(manager), world.ContactQuestions.TaskOf(manager),
            Kit(manager), Auction(manager), Password(manager), FreeKit(manager), Contact(manager), Tired(manager), Six(manager), Scout(manager),
            Academy(manager), Youngsters(manager), Coach(manager), Gym(manager), Traveller(manager),
        ];
        return [.. tasks.OfType<DashboardUrgentTask>().OrderBy(task => task.IsLater)];
    }

    /// <summary>An achievement that is reached counts on only when it has been collected.</summary>
    DashboardUrgentTask? Medal(Manager manager) =>
        !Reputations.Opens(manager, Feature.Achievements) || world.Achievements.Of(manager).Find(state => state.IsReached) is not { } state ? null : new()
    {
        Type = "ACHIEVEMENT", Title = $"Collect your achievement: {state.Achievement.Title}", IconPath = "LevelUp/achievements",
        PrefabPath = PageNames.Achievements, Cash = Achievement.Money(state.Level), Credits = Achievement.Glintcoins(state.Level),
    };

    DashboardUrgentTask? PaidFor(Manager manager) => world.Goals.MatchGoalOf(manager) is not { } goal ? null : new()
    {
        Type = TaskKind.FiveOver, Title = goal.Title, FillPercentage = (float)manager.Goals.Done / goal.Of, Description = $"{manager.Goals.Done}/{goal.Of}",
        Cash = goal.Money,
        Credits = goal.Glintcoins,
    };

    /// <summary>What fills the kit of the day counts only when it is collected. The goal of the five-over matches is a task by itself.</summary>
    DashboardUrgentTask? DailyGoals(Manager manager, Match match)
    {
        bool isFull = Goals.HasFullKit(manager);
        int reached = world.Goals.ReachedOf(manager);
        return !isFull && reached == 0 ? null : new()
        {
            Type = "DAILY_GOALS", Title = isFull ? "Your kit of the day is full: open it" : $"Collect {Quantity.Of(reached, "daily goal")}",
            IconPath = "LevelUp/achievements", PrefabPath = PageNames.DailyQuest,
            BundleData = BundleData.Of(("matchId", match.Id)),
        };
    }

    static DashboardUrgentTask? Lineup(Match match) => match is not { Id: not -1, HasSetLineup: false, Status: MatchStatus.Future } ? null : new()
    {
        Type = TaskKind.Lineup, Title = match.LineupAdvice == "" ? "Set your line-up for the next match" : match.LineupAdvice, TimeLeft = match.TimeLeft,
        RedDotElementLabel = "Fixtures", PrefabPath = PageNames.SetOrder, BundleData = BundleData.OfId(match.Id),
    };

    /// <summary>What is left to do once the line-up is set.</summary>
    static DashboardUrgentTask? Preparation(PreparationBarData preparation, Match match) =>
        preparation is not { PreparationBarFillPercentage: >= 0 and < 1 } || preparation.CorrespondingMatchId != match.Id ? null : new()
        {
            Type = TaskKind.Preparation, Title = "Prepare your next match", FillPercentage = preparation.PreparationBarFillPercentage,
            Description = $"{preparation.ToolTipList.Count(task => task.Value == 1)}/{preparation.ToolTipList.Count}",
            Credits = preparation.CreditsToBeGivenAfterCompletion,
            RedDotElementLabel = preparation.TrainingDone ? "" : "Training",
        };

    /// <summary>The next match outside the league: in a cup, or one on which he has agreed.</summary>
    DashboardUrgentTask? OtherMatch(Manager manager)
    {
        if (world.MatchesAheadOf(manager.ClubId).FirstOrDefault(match => match.LeagueId == 0 && world.ClubMatches.KindOf(match).HasLineups) is not { } match)
            return null;
        string opponent = MatchCards.OpponentOf(manager.ClubId, match, world);
        var task = new DashboardUrgentTask
        {
            Type = "OTHER_MATCH", Title = $"Match against {opponent}", IconPath = "LevelUp/matches", PrefabPath = PageNames.Match,
            BundleData = BundleData.OfId(match.Id), TimeLeft = world.Clock.SecondsTo(match.StartsAt),
        };
        var club = world.Clubs[manager.ClubId];
        // when his line-up stands, he only looks forward to it
        string whenReady = world.Orders.Stands(club, match) ? Later : "";
        if (world.CupRounds.CupOf(match) is not { } cup)
        {
            task.FillType = whenReady;
            return task;
        }
        var (kind, round) = (world.CupRounds.KindOf(cup), world.CupRounds.NameOf(cup, match.Round));
        var teams = world.CupRounds.Together(match, club).ConvertAll(other => world.CupRounds.CupOf(other)!);
        // once the first match has begun it would be too late
        if (kind.HasBoosts && match.Round == 0 && world.CupRounds.EntryOf(match, club) is { Boost: 0 })
            (task.Title, task.PrefabPath, task.BundleData) = ($"{kind.Title}: choose what lifts our team", kind.Page, new());
        else if (teams.Count == 1) (task.Title, task.FillType) = ($"{world.CupRounds.NameOf(match)}: {opponent}", whenReady);
        else (task.Title, task.PrefabPath, task.BundleData) =
            ($"{kind.Title}, {round}: {CupRounds.TeamsIn(teams, world.CupRounds.TeamsOf(cup, club).Count)}", kind.Page, new());
        return task;
    }

    /// <summary>The next salaries are more than the club will have. Whoever is only put up now may be paid for after them.</summary>
    DashboardUrgentTask? Money(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (world.Budgets.ToSell(club) is not { } player) return null;
        bool isLate = world.Budgets.Payday - world.Now < Market.Durations[0].Hours * WorldClock.Hour;
        bool hasBidIt = world.Budgets.MoneyAhead(club) + world.Budgets.BidBy(club) >= 0;
        // somebody may still bid more, and no sale would help in time
        if (hasBidIt && isLate && club.Money >= 0) return null;
        string trouble = club.Money < 0 ? "We are in debt" : hasBidIt ? "Our bids leave too little for salaries"
            : isLate ? "Payday puts us in debt" : "Our money runs out";
        return new()
        {
            Type = "MONEY", Title = $"{trouble}: sell {player.Name}?",
            IconPath = "LevelUp/players", PrefabPath = PageNames.Player,
            BundleData = BundleData.OfId(player.Id), TimeLeft = club.Money < 0 ? 0 : world.Clock.SecondsTo(world.Budgets.Payday),
        };
    }

    /// <summary>Whoever plays in the fantasy league needs an eleven for each match day.</summary>
    DashboardUrgentTask? FantasyEleven(Manager manager)
    {
        var days = world.FantasyLeague.Days;
        if (days.Count == 0 || !world.FantasyLeague.IsOpen(days[^1]) || world.FantasyLeague.Of(manager, days[^1]) is { Players.Count: > 0 }) return null;
        return !days.Exists(day => world.FantasyLeague.Of(manager, day) is { Players.Count: > 0 }) ? null : new()
        {
            Type = "FANTASY_ELEVEN", Title = "Choose your fantasy eleven", IconPath = "LevelUp/players", PrefabPath = PageNames.FantasyLeague,
            TimeLeft = world.Clock.SecondsTo(days[^1].StartsAt),
        };
    }

    DashboardUrgentTask? FirstStep(Manager manager) => world.Checklist.Next(manager) is not { } step ? null
        : new()
        {
            Type = "FIRST_STEP", Title = step.Title, Mrp = step.Reputation, IconPath = "LevelUp/achievements", PrefabPath = step.Page, BundleData = step.Way,
        };

    DashboardUrgentTask? WarmUp(Manager manager)
    {
        var cup = world.MatchKinds.Find<WarmUpMatches>();
        return !cup.IsOpen(manager) ? null : new()
        {
            Type = "WARM_UP", Title = $"Warm-up cup: play the {cup.NextOf(manager).ToLowerInvariant()}", IconPath = "LevelUp/matches",
            PrefabPath = PageNames.WarmUp,
        };
    }

    DashboardUrgentTask? Requests(Manager manager)
    {
        var asked = world.AskedOf(manager.ClubId);
        return asked.Count == 0 ? null : new()
        {
            Type = "PENDING_REQUESTS",
            Title = asked.Count == 1 ? $"{world.Clubs[asked[0].ChallengerId].Name} want a match" : $"{asked.Count} clubs want a match",
            IconPath = "LevelUp/matches", PrefabPath = PageNames.PendingRequests,
        };
    }

    /// <summary>Until the chats open to him, nothing else leads a newcomer to what a friend has written.</summary>
    DashboardUrgentTask? Letter(Manager manager) =>
        Reputations.Opens(manager, Feature.Chat) || world.Notices.UnreadOf(manager, PageNames.Chats) is not [var news, ..]
            ? null : new()
        {
            Type = "LETTER", Title = news.Message.TrimEnd('.'), IconPath = "LevelUp/forum", PrefabPath = PageNames.Chats,
            BundleData = BundleData.Of(("req_chat_box_id", news.PageId)),
        };

    /// <summary>Somebody waits for him to follow back, and he hasn't looked yet.</summary>
    DashboardUrgentTask? Follower(Manager manager) =>
        world.Friendships.Waiting(manager)
            .Find(other => world.Notices.UnreadOf(manager, PageNames.Team, other.ClubId).Count > 0) is not { } follower ? null : new()
        {
            Type = "FOLLOWER", Title = $"{follower.Name} wants to be your friend", IconPath = "LevelUp/players", PrefabPath = PageNames.Team,
            BundleData = BundleData.OfId(follower.ClubId),
        };

    /// <summary>Somebody has invited him, there is room, and he hasn't looked yet.</summary>
    DashboardUrgentTask? Invitation(Manager manager) =>
        world.AllianceTable.Find(manager.Alliances.InvitedTo) is not { } alliance || world.Alliances.WhyNot(manager, alliance) != "" ? null : new()
        {
            Type = TaskKind.Alliance, PrefabPath = PageNames.Alliance,
            Title = $"{(world.Alliances.HasFriendOf(manager, alliance) ? "Friends of yours play together" : "An alliance wants you")}: {alliance.Name}",
            BundleData = BundleData.OfId(alliance.Id),
        };

    /// <summary>His alliance makes its squads, and he plays in none yet.</summary>
    DashboardUrgentTask? Series(Manager manager) =>
        world.Alliances.Of(manager) is not { } alliance || world.SeriesSquads.WhyNot(manager, alliance) != "" ? null : new()
        {
            Type = TaskKind.Alliance, Title = $"Play for {alliance.Name}: take a place in a squad", PrefabPath = PageNames.AllianceSeries,
            TimeLeft = world.Clock.SecondsTo(world.SeriesSquads.Next().DrawnAt),
        };

    /// <summary>He has a challenge left in the alliance cup.</summary>
    DashboardUrgentTask? MatchDay(Manager manager) =>
        world.Alliances.Of(manager) is not { } alliance || world.MatchDays.Today(alliance) is not { } day
        || world.MatchDays.HasPlayed(world.Clubs[manager.ClubId], day) ? null : new()
        {
            Type = TaskKind.Alliance, Title = "Alliance Cup: challenge somebody today", PrefabPath = PageNames.AllianceMatchDay,
            BundleData = BundleData.OfId(day.Id),
            TimeLeft = world.Clock.SecondsTo(world.MatchDays.EndOf(day)),
        };

    /// <summary>It says of which match: the next kit waits for longer.</summary>
    DashboardUrgentTask? Kit(Manager manager) => world.VictoryKits.Waiting(manager) is not { } match ? null : new()
    {
        Type = TaskKind.VictoryKit, Title = $"Open the kit of your win over {MatchCards.OpponentOf(manager.ClubId, match, world)}",
        IconPath = "LevelUp/achievements", PrefabPath = PageNames.MatchSummary,
        BundleData = BundleData.OfId(match.Id), TimeLeft = world.VictoryKits.SecondsFor(manager, match),
    };

    /// <summary>Without either, only the machine on which he plays leads to his club. Inside the game that is where his club is, too.</summary>
    DashboardUrgentTask? Password(Manager manager)
    {
        bool isGuest = world.NetworkAccounts.IsGuest(manager);
        return !isGuest && (!world.Options.HasOperator || manager.PasswordHash != "" || manager.IsConnected) ? null : new()
        {
            Type = isGuest ? TaskKind.Account : TaskKind.Password,
            Title = $"Keep your club safe: {(isGuest ? "connect an account" : "choose a password")}", IconPath = "Sprites/Dashboard/save_progress",
            PrefabPath = PageNames.Settings,
            BundleData = BundleData.Of(("open_password_tab", true)),
        };
    }

    DashboardUrgentTask? Contact(Manager manager) => !world.Contacts.AreMissing(manager) ? null : new()
    {
        Type = "CONTACT_DETAILS", FillType = Later, Title = "How can we reach you if you lose your password?", Credits = Contacts.Reward,
        IconPath = "Sprites/Dashboard/save_progress", PrefabPath = PageNames.ContactDetails,
    };

    /// <summary>The shop has one for him every day.</summary>
    DashboardUrgentTask? FreeKit(Manager manager) => !world.DailyKits.IsOffered(manager) ? null : new()
    {
        Type = TaskKind.FreeKit, Title = "Today's free kit waits in the shop", IconPath = "LevelUp/achievements", PrefabPath = PageNames.Shop,
        RedDotElementLabel = "Shop",
    };

    /// <summary>Somebody needs the gym, and it can help him.</summary>
    DashboardUrgentTask? Tired(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        int tired = Reputations.Opens(manager, Feature.Gym) && world.Gym.CanHelp(club) ? world.Gym.TiredOf(club).Count : 0;
        return tired == 0 ? null : new()
        {
            Type = "TIRED", Title = $"{tired} of your players {(tired == 1 ? "is" : "are")} tired", IconPath = "LeftMenu/LeftMenuIcons/gym",
            PrefabPath = PageNames.Gym,
            RedDotElementLabel = "Gym",
        };
    }

    /// <summary>Somebody has become better than one of the six whom the manager has chosen for five-over matches.</summary>
    DashboardUrgentTask? Six(Manager manager)
    {
        var (player, advice) = world.Sixes.AdviceFor(manager);
        return player == null || manager.FiveOvers.PassedOver.Contains(player.Id) ? null : new()
        {
            Type = "SIX", Title = advice, IconPath = "LevelUp/players", PrefabPath = PageNames.F5Lineup,
        };
    }

    /// <summary>Somebody waits, the scout is paid for a stay abroad and does nothing, or a jersey could call somebody good.</summary>
    DashboardUrgentTask? Scout(Manager manager)
    {
        string? title = !Reputations.Opens(manager, Feature.YouthScout) ? null
            : world.Scouts.Waiting(manager) != null ? "A young player waits for your answer"
            : world.ScoutTrips.IdleIn(manager) is { } country ? $"Your scout in {country} can look for a player"
            : ScoutJerseys.HasGoodOne(manager.Scouting) ? "Call a young player with a jersey" : null;
        return title == null ? null : new() { Type = TaskKind.Scout, Title = title, RedDotElementLabel = "Scout" };
    }

    DashboardUrgentTask? Academy(Manager manager) =>
        !Reputations.Opens(manager, Feature.EliteAcademy) || world.Academy.NextOf(manager) is not { } player ? null : new()
        {
            Type = "ELITE_ACADEMY", Title = $"{player.Name} can learn a trait", IconPath = "LeftMenu/LeftMenuIcons/elite_academy_icon",
            PrefabPath = PageNames.Player,
            RedDotElementLabel = "EliteAcademy",
            BundleData = BundleData.Of(("id", player.Id), ("open_academy_page", true), ("from_my_task", true)),
        };

    /// <summary>A young player has years to give, and the manager the Glintcoins.</summary>
    DashboardUrgentTask? Traveller(Manager manager) => world.TimeMachine.Candidate(manager) is not { } player ? null : new()
    {
        Type = "TIME_MACHINE", Title = $"The time machine would make {player.Name} better", IconPath = "LevelUp/players", PrefabPath = PageNames.Player,
        BundleData = BundleData.Of(("id", player.Id), ("show_arrow_pointer_over_time_machine", true)),
    };

    /// <summary>The one who comes first on the market too.</summary>
    DashboardUrgentTask? Auction(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (!Reputations.Opens(manager, Feature.Auction) || club.Money <= Rich || world.Checklist.Next(manager) is { Page: PageNames.Auctions }) return null;
        return world.MarketTips.For(club, world.Auctions) is not { } auction ? null : new()
        {
            Type = TaskKind.PlayerForSale, Title = MarketTips.WordsFor(world.Cricketers[auction.PlayerId]), PrefabPath = PageNames.PlayerAuction,
            BundleData = BundleData.OfId(auction.PlayerId), TimeLeft = world.Clock.SecondsTo(auction.EndsAt),
        };
    }

    /// <summary>Their next cup waits for them, or for one who is missing; or there is something to foretell for whoever has begun with that.</summary>
    DashboardUrgentTask? Youngsters(Manager manager)
    {
        var (kind, cup) = (YouthCup.In(world), YouthCup.Current(world));
        var club = world.Clubs[manager.ClubId];
        bool plays = !cup.IsOver && world.CupRounds.EntryOf(cup, club) is { IsIn: true };
        var next = world.CupRounds.Open(kind);
        var missed = world.CupRounds.EntryOf(next, club) is { } entry ? world.YouthSquads.MissingIn(entry) : null;
        string? squad = missed != null ? $"{missed.Name} could play in the Youth Cup"
            : !plays && kind.WaitsFor(club) ? "Enter your youngsters in the Youth Cup" : null;
        if (squad != null)
        {
            var task = Task(squad, next.DrawnAt);
            task.BundleData = BundleData.Of(("open_squad_tab", true));
            return task;
        }
        if (world.Tips.SheetOf(manager, cup) is not { } sheet || world.Tips.OpenTo(manager, cup) is not [var first, ..] open) return null;
        int missing = open.Count(tie => !sheet.Tips.Exists(tip => tip.TieId == tie.Id));
        return missing == 0 ? null : Task($"Who wins? {Quantity.Of(missing, "tip")} for the Youth Cup", first.StartsAt);

        DashboardUrgentTask Task(string title, long until) => new()
        {
            Type = "YOUTH_CUP", Title = title, IconPath = "LeftMenu/LeftMenuIcons/left_menu_u20_cup", PrefabPath = PageNames.YouthCup,
            TimeLeft = world.Clock.SecondsTo(until),
        };
    }

    DashboardUrgentTask? Coach(Manager manager) =>
        !Reputations.Opens(manager, Feature.PersonalCoach) || world.Checklist.Next(manager) is { Page: PageNames.PersonalCoach }
        || !world.Coach.HasUseFor(manager)
            ? null : new()
            {
                Type = TaskKind.CoachCards, FillType = Later, Title = "Your coach cards can make somebody better",
                PrefabPath = PageNames.PersonalCoach, RedDotElementLabel = "PersonalCoach",
            };

    /// <summary>Somebody needs the gym, and it has to rest before it can help him.</summary>
    DashboardUrgentTask? Gym(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        int needed = world.Gym.NeededBy(club);
        return world.Gym.SlotsOf(club) >= needed ? null : new()
        {
            Type = "GYM", FillType = Later, Title = "The gym can help somebody again", IconPath = "LeftMenu/LeftMenuIcons/gym", PrefabPath = PageNames.Gym,
            TimeLeft = world.Clock.SecondsTo(world.Gym.FreeAt(club, needed)),
        };
    }
}
