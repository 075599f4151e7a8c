namespace Vantrel.Game;

/// <summary>Who is put down to train for a later match, whether the server knows it yet or not.</summary>
sealed class TrainingPlan
{
    readonly HashSet<int> chosen = [];

    /// <summary>What each player will train, as the server knows it.</summary>
    Dictionary<int, int> scheduled = [];

    /// <summary>The players' ids.</summary>
    public IReadOnlySet<int> Chosen => chosen;

    /// <summary>What the server knows by now.</summary>
    /// <param name="keepsChoice">What the manager has chosen stays.</param>
    public void Read(TrainableMatchData match, bool keepsChoice)
    {
        scheduled = match.ScheduledTrainingPlayersData.ToDictionary(one => one.Player.Id, one => one.TrainingTypeId);
        if (keepsChoice) return;
        chosen.Clear();
        chosen.UnionWith(scheduled.Keys);
    }

    /// <summary>Puts somebody down, or takes him off the list.</summary>
    /// <returns>False: no place is left.</returns>
    public bool Toggle(int player, int places) => chosen.Remove(player) || chosen.Count < places && chosen.Add(player);

    /// <summary>Somebody may have left.</summary>
    public void KeepOnly(IEnumerable<Player> offered) => chosen.IntersectWith(offered.Select(player => player.Id));

    public void Clear() => chosen.Clear();

    /// <summary>What each of them will train.</summary>
    public Dictionary<int, int> Of(IEnumerable<Player> offered, Func<Player, int> codeOf) =>
        offered.Where(player => chosen.Contains(player.Id)).ToDictionary(player => player.Id, codeOf);

    public bool IsSent(Dictionary<int, int> plan) => plan.Count == scheduled.Count && !plan.Except(scheduled).Any();

    public void MarkSent(Dictionary<int, int> plan) => scheduled = plan;
}
