namespace Vantrel.Server;

/// <summary>Something that every manager should do once.</summary>
/// <param name="Id">By which it is known that it has been paid.</param>
/// <param name="Level">The manager level that opens it.</param>
/// <param name="Reputation">What it pays.</param>
/// <param name="Page">Where it is done.</param>
sealed record FirstStep(int Id, int Level, string Title, int Reputation, string Page, Func<Manager, Club, bool> IsDone);

/// <summary>The first steps of a manager. What he has done pays when he looks at the list.</summary>
sealed class Checklist(World world)
{
    const string Ladder = "F5PoolNewPage";

    static readonly FirstStep[] steps =
    [
        new(1, Level: 1, "Play a five-over match", 5, Ladder, (manager, club) => manager.FiveOvers.Matches > 0),
        new(2, Level: 1, "Win a five-over match", 10, Ladder, (manager, club) => manager.FiveOvers.Wins > 0),
        new(3, Level: 1, "Choose a password, so that your club is safe", 10, "SettingsPage", (manager, club) => manager.PasswordHash != ""),
        new(4, Level: 2, "Choose your six for five-over matches", 10, Ladder, (manager, club) => manager.FiveOvers.PlayerIds.Count > 0),
        new(5, Level: 2, "Win 5 five-over matches", 20, Ladder, (manager, club) => manager.FiveOvers.Wins >= 5),
        new(6, Gym.Level, "Send your players to the gym", 20, "GymPage", (manager, club) => club.GymFullAt > 0),
        new(7, Level: 4, "Win 20 five-over matches", 50, Ladder, (manager, club) => manager.FiveOvers.Wins >= 20),
    ];

    /// <summary>How much there is to do on the manager's level.</summary>
    public int CountOpen(Manager manager) => steps.Count(step => IsOpen(step, manager) && !IsDone(step, manager));

    public void Pay(Manager manager)
    {
        // in the order of their levels: what one pays may open the next
        foreach (var step in steps)
        {
            if (!IsOpen(step, manager) || !IsDone(step, manager) || manager.PaidSteps.Contains(step.Id)) continue;
            world.Managers.Change(manager).PaidSteps.Add(step.Id);
            world.Reputations.Earn(manager, step.Reputation);
        }
    }

    public List<CheckListItem> Of(Manager manager) =>
    [
        .. steps.Select(step => new CheckListItem
        {
            title = step.Title, mrp = step.Reputation, manager_level = step.Level, is_completed = IsDone(step, manager),
            should_be_locked = !IsOpen(step, manager), prefab_path = step.Page, load_in_page_layout = true,
        }),
    ];

    static bool IsOpen(FirstStep step, Manager manager) => Reputations.LevelOf(manager) >= step.Level;

    bool IsDone(FirstStep step, Manager manager) => step.IsDone(manager, world.Clubs[manager.ClubId]);
}
