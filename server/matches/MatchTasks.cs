namespace Vantrel.Server;

/// <summary>Creates the tasks on the home page that remind a manager of the club's next matches.</summary>
sealed class MatchTasks(World world)
{
    /// <summary>
    /// Returns a task for the next league match and one for the next match outside the league, the more urgent one
    /// first. Null where there is nothing to do.
    /// </summary>
    /// <param name="match">The club's running or next league match.</param>
    public DashboardTask?[] Of(Manager manager, Match match, MatchPreparation preparation)
    {
        var inLeague = Lineup(match) ?? Preparation(preparation, match);
        var outside = Outside(manager);
        return outside != null && outside.TimeLeft < match.TimeLeft ? [outside, inLeague] : [inLeague, outside];
    }

    static DashboardTask? Lineup(Match match) =>
        match is not { Id: not -1, HasSetLineup: false, Status: MatchStatus.Future }
            ? null
            : new()
            {
                Type = TaskKind.Lineup,
                Title = match.LineupAdvice == "" ? "Set your line-up for the next match" : match.LineupAdvice,
                TimeLeft = match.TimeLeft,
                FeatureLabel = "Fixtures",
                PageName = PageNames.Lineup,
                PageArguments = PageArguments.OfId(match.Id),
            };

    /// <summary>The task to prepare the team for the match, which is shown once the line-up is set.</summary>
    static DashboardTask? Preparation(MatchPreparation preparation, Match match) =>
        preparation is not { Progress: >= 0 and < 1 } || preparation.MatchId != match.Id
            ? null
            : new()
            {
                Type = TaskKind.Preparation,
                Title = "Prepare for the match",
                Progress = preparation.Progress,
                ProgressText = $"{preparation.Tasks.Count(task => task.Value == 1)}/{preparation.Tasks.Count}",
                Glintcoins = preparation.GlintcoinReward,
                FeatureLabel = preparation.IsTrainingDone ? "" : "Training",
            };

    /// <summary>
    /// The task for the next cup match or challenge. Once its line-up is set, the task is no longer urgent.
    /// </summary>
    DashboardTask? Outside(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (
            world
                .MatchesAheadOf(club.Id)
                .FirstOrDefault(match => match.LeagueId == 0 && world.ClubMatches.KindOf(match).HasLineups)
            is not { } match
        )
            return null;
        string occasion = world.CupRounds.NameOf(match);
        string opponent = MatchCards.OpponentOf(club.Id, match, world);
        var task = new DashboardTask
        {
            Type = "OTHER_MATCH",
            Title = occasion == "" ? $"Match against {opponent}" : $"{occasion}: {opponent}",
            CanWait = world.Lineups.IsUpToDate(club, match),
            IconPath = "LevelUp/matches",
            PageName = PageNames.Match,
            PageArguments = PageArguments.OfId(match.Id),
            TimeLeft = world.Clock.SecondsTo(match.StartsAt),
        };
        if (world.CupRounds.CupOf(match) is { } cup && ForCupPage(match, cup, club) is { } title)
        {
            task.Title = title;
            task.CanWait = false;
            task.PageName = world.CupRounds.KindOf(cup).Page;
            task.PageArguments = new();
        }
        return task;
    }

    /// <summary>
    /// Returns the task's title if the task should open the cup's own page, because the manager must choose a boost, or
    /// because several of the club's teams play at the same time. Otherwise null.
    /// </summary>
    string? ForCupPage(ClubMatch match, Cup cup, Club club)
    {
        var cups = world.CupRounds;
        var kind = world.CupRounds.KindOf(cup);
        // the boost can no longer be chosen once the first match has begun
        if (kind.HasBoosts && match.Round == 0 && cups.EntryOf(match, club) is { Boost: 0 })
            return $"{kind.Title}: choose our boost";
        var draws = cups.SimultaneousMatches(match, club).ConvertAll(other => cups.CupOf(other)!);
        return draws.Count == 1
            ? null
            : $"{kind.Title}, {cups.NameOf(cup, match.Round)}: {CupRounds.DescribeTeams(draws, cups.TeamsOf(cup, club).Count)}";
    }
}

sealed partial class World
{
    public MatchTasks MatchTasks => field ??= Component<MatchTasks>();
}
