namespace Vantrel.Game;

/// <summary>
/// The players who are selected to train for a later match, whether or not the selection has been sent to the server.
/// </summary>
sealed class TrainingPlan
{
    readonly HashSet<int> selectedIds = [];

    /// <summary>The training codes that the server knows, by player ID.</summary>
    Dictionary<int, int> scheduledCodes = [];

    public IReadOnlySet<int> SelectedIds => selectedIds;

    /// <summary>Loads the training that the server has scheduled.</summary>
    /// <param name="keepsSelection">Whether the players that the manager has selected stay selected.</param>
    public void LoadScheduled(TrainableMatchData match, bool keepsSelection)
    {
        scheduledCodes = match.ScheduledTrainings.ToDictionary(
            training => training.Player.Id,
            training => training.TrainingTypeId
        );
        if (keepsSelection)
            return;
        selectedIds.Clear();
        selectedIds.UnionWith(scheduledCodes.Keys);
    }

    /// <summary>Selects or deselects a player.</summary>
    /// <returns>False if the player couldn't be selected because no slot is left.</returns>
    public bool Toggle(int playerId, int slots)
    {
        bool wasSelected = selectedIds.Remove(playerId);
        if (wasSelected)
            return true;
        if (selectedIds.Count >= slots)
            return false;
        selectedIds.Add(playerId);
        return true;
    }

    /// <summary>
    /// Deselects players who are no longer offered for training, for example because they have left the club.
    /// </summary>
    public void KeepOnly(IEnumerable<Player> offered) => selectedIds.IntersectWith(offered.Select(player => player.Id));

    public void Clear() => selectedIds.Clear();

    /// <summary>The training codes of the selected players, by player ID.</summary>
    public Dictionary<int, int> CodesOf(IEnumerable<Player> offered, Func<Player, int> codeOf) =>
        offered.Where(player => selectedIds.Contains(player.Id)).ToDictionary(player => player.Id, codeOf);

    public bool IsSent(Dictionary<int, int> codes) =>
        codes.Count == scheduledCodes.Count && !codes.Except(scheduledCodes).Any();

    public void MarkSent(Dictionary<int, int> codes) => scheduledCodes = codes;
}
