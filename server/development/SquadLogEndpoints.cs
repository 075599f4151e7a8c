namespace Vantrel.Server;

/// <summary>
/// Endpoints for the squad updates, and for the lab that shows what each player has gained from training.
/// </summary>
sealed class SquadLogEndpoints : Endpoints
{
    /// <summary>
    /// The kinds of training. Individual training isn't one of them, because it is logged under each player's own
    /// focus.
    /// </summary>
    static readonly string[] types = [.. FocusArea.All.Where(focus => !focus.IsIndividual).Select(focus => focus.Name)];

    public SquadLogEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetSquadUpdateData).To(ShowChanges);
        Map(ApiHelper.GetTrainingLab).To(ShowLab);
        Map(ApiHelper.GetTrainingProgress).To(ShowHistory);
    }

    /// <summary>
    /// Lists the squad. Players who have had the first kind of training come first, because the page opens with the
    /// first player and the first kind.
    /// </summary>
    TrainingLabData ShowLab(Manager manager)
    {
        var club = ClubOf(manager);
        var trained = World
            .SquadLog.TrainingsOf(club)
            .Where(training => training.Focus == types[0])
            .Select(training => training.PlayerId)
            .ToHashSet();
        return new()
        {
            Players = [.. World.SquadFor(manager, club).OrderByDescending(player => trained.Contains(player.Id))],
            TrainingTypeNames = [.. types],
        };
    }

    SquadUpdatePageData ShowChanges(Manager manager)
    {
        var squad = World.SquadFor(manager, ClubOf(manager)).ToDictionary(player => player.Id);
        var changes = World
            .SquadLog.LatestChangesOf(ClubOf(manager))
            .Where(change => squad.ContainsKey(change.PlayerId));
        return new() { Changes = [.. changes.Select(change => CreateRow(change, squad[change.PlayerId]))] };
    }

    SquadChangeRow CreateRow(SquadChange change, Player player)
    {
        bool isTraining = change.Focus != "";
        return new()
        {
            DateText = DateOf(change.At),
            Player = player,
            IsTraining = isTraining,
            SkillIndexIncrease = change.Increase,
            SkillOrTraining = isTraining ? change.Focus : change.Skill,
            FromLevel = change.From,
            ToLevel = change.To,
        };
    }

    /// <param name="type">The kind of training, counted from 1.</param>
    TrainingHistoryData ShowHistory(Manager manager, int playerId, int type)
    {
        string focus = types.ElementAtOrDefault(type - 1) ?? "";
        // the oldest entries don't say which level was reached
        var trainings = World
            .SquadLog.TrainingsOf(ClubOf(manager))
            .Where(training => training.PlayerId == playerId && training.Focus == focus && training.Skill != "")
            .ToList();
        // only show the first training session at each level, because later ones make no visible difference. The log is
        // sorted from the latest session to the earliest, so the first one is followed by another level
        var shown = trainings.Where((training, i) => training.To != trainings.ElementAtOrDefault(i + 1)?.To);
        return new() { Sessions = [.. shown.Select(CreateSession)] };
    }

    TrainingSession CreateSession(SquadChange training) =>
        new()
        {
            DateText = DateOf(training.At),
            TrainingTypeName = training.Focus,
            LevelLogs =
            [
                new()
                {
                    SkillName = Skill.NameOf(training.Skill),
                    SkillLevelName = Player.GetLevelName(training.To),
                    ToLevel = training.To,
                },
            ],
        };

    string DateOf(long at)
    {
        int daysAgo = World.Clock.DayOf(World.Clock.Unix) - World.Clock.DayOf(at);
        return daysAgo switch
        {
            0 => "Today",
            1 => "Yesterday",
            _ => World.Clock.DateOf(at, "d MMM"),
        };
    }
}
