namespace Vantrel.Game;

/// <summary>A new manager level is celebrated, and what it opens is marked in the menu.</summary>
static class LevelUp
{
    /// <summary>From this level on the server wants to know that the manager has seen it.</summary>
    const int FirstLevelWithFeedback = 3;

    /// <summary>The level that opens the players' statistics, which the menu marks until the manager has been there.</summary>
    const int PlayerStatsLevel = 4;

    /// <param name="levels">Those that he has reached since he was last told, the highest last.</param>
    /// <param name="done">What has been done on the way.</param>
    public static async Task Celebrate(GameManager game, LevelUpPopupData[] levels, DoneRow[] done, Func<PopupView, string?, Task> show)
    {
        int reached = levels[^1].ManagerLevel;
        if (levels.Any(level => level.ManagerLevel == PlayerStatsLevel)) game.Preferences.ArePlayerStatsNew = true;
        game.Events.Log($"MANAGER_LEVEL_UP_SEEN_{reached}");
        // each of them may open more of the same
        var opened = levels.SelectMany(level => level.ItemsUnlocked).GroupBy(item => item.Key).Select(alike => alike.Last()).ToList();
        var popup = new LevelUpPopup(reached, opened, done, game.Manager)
        {
            Share = game.FeedButton(levels[^1].FbShareData),
        };
        popup.Camera.Pressed = () =>
        {
            popup.Camera.Active = false;
            game.Events.Log($"MANAGER_LEVEL_UP_{reached}_SHARE_CLICKED");
            game.Images.ShareScreenshot("Level up!", $"{game.Manager.UserName}: {popup.Rank}");
        };
        await show(popup, Sounds.LevelUp);
        if (reached < FirstLevelWithFeedback) return;
        game.Server.Tell(ApiHelper.SkipLevelUpFeedback());
        game.Events.Log($"DISMISSED_MANAGER_LEVEL_UP_{reached}");
        if (levels.Any(level => level.ShowRateUsPopup)) await OpinionPoll.AskAfterLevelUp(game);
    }
}

[Page("LevelupPopup", "Level up", Icon.StarCircle, Place = PagePlace.Above)]
public sealed record ToLevelUp : Way;

/// <summary>The same celebration where an answer of the server asks for it.</summary>
public sealed class LevelUpController : NewsDesk<ToLevelUp>
{
    protected override async Task Tell()
    {
        if (await Request(ApiHelper.GetLevelUpPopupData()) is { } data) await LevelUp.Celebrate(Game, [data], [], View.Show);
    }
}
