namespace Vantrel.Game;

/// <summary>
/// The players who are selected to train for a later match, whether or not the selection has been sent to the server.
/// </summary>
sealed class TrainingPlan
{
    readonly HashSet<int> selectedIds = [];

    /// <summary>The training codes that the server knows, by player ID.</summary>
    Dictionary<int, int> scheduled = [];

    public IReadOnlySet<int> SelectedIds => selectedIds;

    /// <summary>Loads the training that the server has scheduled.</summary>
    /// <param name="keepsChoice">Whether the players that the manager has selected stay selected.</param>
    public void LoadScheduled(TrainableMatchData match, bool keepsChoice)
    {
        scheduled = match.ScheduledTrainings.ToDictionary(one => one.Player.Id, one => one.TrainingTypeId);
        if (keepsChoice)
            return;
        selectedIds.Clear();
        selectedIds.UnionWith(scheduled.Keys);
    }

    /// <summary>Selects or deselects a player.</summary>
    /// <returns>False if the player couldn't be selected because no place is left.</returns>
    public bool Toggle(int player, int places) =>
        selectedIds.Remove(player) || selectedIds.Count < places && selectedIds.Add(player);

    /// <summary>
    /// Deselects players who are no longer offered for training, for example because they have left the club.
    /// </summary>
    public void KeepOnly(IEnumerable<Player> offered) => selectedIds.IntersectWith(offered.Select(player => player.Id));

    public void Clear() => selectedIds.Clear();

    /// <summary>The training codes of the selected players, by player ID.</summary>
    public Dictionary<int, int> CodesOf(IEnumerable<Player> offered, Func<Player, int> codeOf) =>
        offered.Where(player => selectedIds.Contains(player.Id)).ToDictionary(player => player.Id, codeOf);

    public bool IsSent(Dictionary<int, int> plan) => plan.Count == scheduled.Count && !plan.Except(scheduled).Any();

    public void MarkSent(Dictionary<int, int> plan) => scheduled = plan;
}
