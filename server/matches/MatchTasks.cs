namespace Vantrel.Server;

/// <summary>Creates the tasks on the home page that remind a manager of the club's next matches.</summary>
sealed class MatchTasks(World world)
{
    /// <summary>
    /// Returns a task for the next league match and one for the next match outside the league, the more urgent one
    /// first. Null where there is nothing to do.
    /// </summary>
    /// <param name="match">The club's running or next league match.</param>
    public DashboardTask?[] CreateTasks(Manager manager, Match match, MatchPreparation preparation)
    {
        var leagueTask = CreateLineupTask(match) ?? CreatePreparationTask(preparation, match);
        var otherTask = CreateOtherTask(manager);
        bool isOtherFirst = otherTask?.TimeLeft < match.TimeLeft;
        return isOtherFirst ? [otherTask, leagueTask] : [leagueTask, otherTask];
    }

    static DashboardTask? CreateLineupTask(Match match)
    {
        bool needsLineup = match.Id != MatchCards.NoMatch && match.Status == MatchStatus.Future && !match.HasSetLineup;
        if (!needsLineup)
            return null;
        return new()
        {
            Type = TaskKind.Lineup,
            Title = match.LineupAdvice == "" ? "Set your line-up" : match.LineupAdvice,
            TimeLeft = match.TimeLeft,
            FeatureLabel = "Fixtures",
            PageName = PageNames.Lineup,
            PageArguments = PageArguments.OfId(match.Id),
        };
    }

    /// <summary>The task to prepare the team for the match, which is shown once the line-up is set.</summary>
    static DashboardTask? CreatePreparationTask(MatchPreparation preparation, Match match)
    {
        bool isUnderWay = preparation.Progress is >= 0 and < 1;
        if (!isUnderWay || preparation.MatchId != match.Id)
            return null;
        return new()
        {
            Type = TaskKind.Preparation,
            Title = "Prepare for the match",
            Progress = preparation.Progress,
            ProgressText = $"{preparation.Tasks.Count(task => task.Value == 1)}/{preparation.Tasks.Count}",
            Glintcoins = preparation.GlintcoinReward,
            FeatureLabel = preparation.IsTrainingDone ? "" : "Training",
        };
    }

    /// <summary>
    /// The task for the next cup match or challenge. Once its line-up is set, the task is no longer urgent.
    /// </summary>
    DashboardTask? CreateOtherTask(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var match = world
            .MatchesAheadOf(club.Id)
            .FirstOrDefault(match => !match.IsInLeague && world.ClubMatches.KindOf(match).HasLineups);
        if (match == null)
            return null;
        var task = new DashboardTask
        {
            Type = "OTHER_MATCH",
            IconPath = "LevelUp/matches",
            TimeLeft = world.Clock.SecondsTo(match.StartsAt),
        };
        if (world.CupRounds.CupOf(match) is { } cup && FindCupPageTitle(match, cup, club) is { } title)
        {
            task.Title = title;
            task.PageName = world.CupRounds.KindOf(cup).Page;
        }
        else
        {
            string occasion = world.CupRounds.NameOf(match);
            string opponent = MatchCards.OpponentOf(club.Id, match, world);
            task.Title = occasion == "" ? $"Match against {opponent}" : $"{occasion}: {opponent}";
            task.CanWait = world.Lineups.IsUpToDate(club, match);
            task.PageName = PageNames.Match;
            task.PageArguments = PageArguments.OfId(match.Id);
        }
        return task;
    }

    /// <summary>
    /// Returns the task's title if the task should open the cup's own page, because the manager must choose a boost, or
    /// because several of the club's teams play at the same time. Otherwise null.
    /// </summary>
    string? FindCupPageTitle(ClubMatch match, Cup cup, Club club)
    {
        var kind = world.CupRounds.KindOf(cup);
        // the boost can no longer be chosen once the first match has begun
        bool canChooseBoost = kind.HasBoosts && match.Round == 0;
        if (canChooseBoost && world.CupRounds.EntryOf(match, club) is { Boost: 0 })
            return $"{kind.Title}: choose our boost";
        var matches = world.CupRounds.FindSimultaneousMatches(match, club);
        if (matches.Count == 1)
            return null;
        var cups = matches.ConvertAll(other => world.CupRounds.CupOf(other)!);
        string round = world.CupRounds.NameOf(cup, match.Round);
        string teams = CupRounds.DescribeTeams(cups, world.CupRounds.TeamsOf(cup, club).Count);
        return $"{kind.Title}, {round}: {teams}";
    }
}

sealed partial class World
{
    public MatchTasks MatchTasks => field ??= Component<MatchTasks>();
}
