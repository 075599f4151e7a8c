namespace Vantrel.Game;

/// <summary>Celebrates a new manager level, and marks newly unlocked features in the menu.</summary>
static class LevelUp
{
    /// <summary>The lowest level whose celebration is reported to the server once the manager has seen it.</summary>
    const int FirstLevelWithFeedback = 3;

    /// <summary>
    /// The level that unlocks the players' statistics. The menu marks them until the manager has opened them.
    /// </summary>
    const int PlayerStatsLevel = 4;

    /// <param name="levels">The levels that the manager has reached since the last celebration, highest last.</param>
    /// <param name="completedTasks">The tasks that the manager has completed to reach these levels.</param>
    /// <param name="show">Shows the popup, plays the sound, and waits until the manager has closed the popup.</param>
    public static async Task Celebrate(
        GameManager game,
        LevelUpPopupData[] levels,
        NewsPopup[] completedTasks,
        Func<PopupView, string?, Task> show
    )
    {
        int newLevel = levels[^1].ManagerLevel;
        if (levels.Any(level => level.ManagerLevel == PlayerStatsLevel))
            game.Preferences.ArePlayerStatsNew = true;
        game.Events.Log($"MANAGER_LEVEL_UP_SEEN_{newLevel}");
        await show(CreatePopup(game, levels, completedTasks), Sounds.LevelUp);
        if (newLevel < FirstLevelWithFeedback)
            return;
        game.Server.SendAndForget(ApiHelper.SkipLevelUpFeedback());
        game.Events.Log($"DISMISSED_MANAGER_LEVEL_UP_{newLevel}");
        if (levels.Any(level => level.ShowRateUsPopup))
            await OpinionPoll.AskAfterLevelUp(game);
    }

    static LevelUpPopup CreatePopup(GameManager game, LevelUpPopupData[] levels, NewsPopup[] completedTasks)
    {
        int newLevel = levels[^1].ManagerLevel;
        // if several levels unlock items with the same key, only show the one from the highest level
        var itemsByKey = levels.SelectMany(level => level.UnlockedFeatures).GroupBy(item => item.Key);
        var unlockedItems = itemsByKey.Select(items => items.Last()).ToList();
        var popup = new LevelUpPopup(newLevel, unlockedItems, completedTasks, game.Manager)
        {
            ShareButton = game.CreateShareButton(levels[^1].FacebookPost),
        };
        popup.Camera.Pressed = () =>
        {
            popup.Camera.Active = false;
            game.Events.Log($"MANAGER_LEVEL_UP_{newLevel}_SHARE_CLICKED");
            game.Images.ShareScreenshot("Level up!", $"{game.Manager.UserName}: {popup.ManagerTitle}");
        };
        return popup;
    }
}

[Page("LevelupPopup", "Level up", Icon.StarCircle, Placement = PagePlacement.Popup)]
public sealed record ToLevelUp : Route;

/// <summary>Celebrates a new manager level when a response from the server requires it.</summary>
public sealed class LevelUpController : NewsControllerBase<ToLevelUp>
{
    protected override async Task ShowNews()
    {
        if (await Request(ApiHelper.GetLevelUpPopupData()) is { } data)
            await LevelUp.Celebrate(Game, [data], [], View.Show);
    }
}
