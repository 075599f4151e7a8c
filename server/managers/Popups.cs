namespace Vantrel.Server;

/// <summary>Celebrations and news that are shown to a manager once, over whatever page he is on.</summary>
sealed class Popups(World world)
{
    public const string LevelUp = "MANAGER_LEVEL_UP", LoginReward = "DAILY_LOGIN_REWARD";

    /// <param name="value">The level that was reached, or the day of the reward.</param>
    public void Add(Manager manager, string type, int value) =>
        world.PopupQueue.Add(new() { ManagerId = manager.id, Type = type, Value = value });

    public List<Popup> Of(Manager manager) => [.. world.PopupQueue.Where(popup => popup.ManagerId == manager.id)];
}

sealed class Popup : Entity
{
    public int ManagerId;
    public string Type = "";
    public int Value;
}
