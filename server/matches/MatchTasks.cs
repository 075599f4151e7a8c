namespace Vantrel.Server;

/// <summary>Creates the tasks on the home page that remind a manager of the club's next matches.</summary>
sealed class MatchTasks(World world)
{
    /// <summary>
    /// Returns a task for the next league match and one for the next other match, the more urgent one first. Null where there is nothing to do.
    /// </summary>
    /// <param name="match">The club's running or next league match.</param>
    public DashboardUrgentTask?[] Of(Manager manager, Match match, PreparationBarData preparation)
    {
        var (inLeague, outside) = (Lineup(match) ?? Preparation(preparation, match), Outside(manager));
        return outside != null && outside.TimeLeft < match.TimeLeft ? [outside, inLeague] : [inLeague, outside];
    }

    static DashboardUrgentTask? Lineup(Match match) => match is not { Id: not -1, HasSetLineup: false, Status: MatchStatus.Future } ? null : new()
    {
        Type = TaskKind.Lineup, Title = match.LineupAdvice == "" ? "Set your line-up for the next match" : match.LineupAdvice, TimeLeft = match.TimeLeft,
        RedDotElementLabel = "Fixtures", PrefabPath = PageNames.SetOrder, BundleData = BundleData.OfId(match.Id),
    };

    /// <summary>The task to prepare the team for the match, which is shown once the line-up is set.</summary>
    static DashboardUrgentTask? Preparation(PreparationBarData preparation, Match match) =>
        preparation is not { PreparationBarFillPercentage: >= 0 and < 1 } || preparation.CorrespondingMatchId != match.Id ? null : new()
        {
            Type = TaskKind.Preparation, Title = "Prepare for the match", FillPercentage = preparation.PreparationBarFillPercentage,
            Description = $"{preparation.ToolTipList.Count(task => task.Value == 1)}/{preparation.ToolTipList.Count}",
            Credits = preparation.CreditsToBeGivenAfterCompletion, RedDotElementLabel = preparation.TrainingDone ? "" : "Training",
        };

    /// <summary>The task for the next cup match or challenge. Once its line-up is set, it is only listed as something for later.</summary>
    DashboardUrgentTask? Outside(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (world.MatchesAheadOf(club.Id).FirstOrDefault(match => match.LeagueId == 0 && world.ClubMatches.KindOf(match).HasLineups) is not { } match)
            return null;
        var (occasion, opponent) = (world.CupRounds.NameOf(match), MatchCards.OpponentOf(club.Id, match, world));
        var task = new DashboardUrgentTask
        {
            Type = "OTHER_MATCH", Title = occasion == "" ? $"Match against {opponent}"
                : $"{occasion}: {opponent}", CanWait = world.Lineups.IsUpToDate(club, match),
            IconPath = "LevelUp/matches", PrefabPath = PageNames.Match, BundleData = BundleData.OfId(match.Id),
            TimeLeft = world.Clock.SecondsTo(match.StartsAt),
        };
        if (world.CupRounds.CupOf(match) is { } cup && ForCupPage(match, cup, club) is { } title)
            (task.Title, task.CanWait, task.PrefabPath, task.BundleData) = (title, false, world.CupRounds.KindOf(cup).Page, new());
        return task;
    }

    /// <summary>
    /// Returns a title if the task should lead to the cup's own page, because the manager must choose a boost, or several teams play at the same
    /// moment. Otherwise null.
    /// </summary>
    string? ForCupPage(LeagueMatch match, Cup cup, Club club)
    {
        var (cups, kind) = (world.CupRounds, world.CupRounds.KindOf(cup));
        // the boost can't be chosen any more once the first match has begun
        if (kind.HasBoosts && match.Round == 0 && cups.EntryOf(match, club) is { Boost: 0 }) return $"{kind.Title}: choose our boost";
        var draws = cups.SimultaneousMatches(match, club).ConvertAll(other => cups.CupOf(other)!);
        return draws.Count == 1 ? null
            : $"{kind.Title}, {cups.NameOf(cup, match.Round)}: {CupRounds.DescribeTeams(draws, cups.TeamsOf(cup, club).Count)}";
    }
}

sealed partial class World
{
    public MatchTasks MatchTasks => field ??= Component<MatchTasks>();
}
