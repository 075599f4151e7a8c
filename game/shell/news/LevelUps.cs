namespace Vantrel.Game;

/// <summary>A new manager level is celebrated, and what it opens is marked in the menu.</summary>
sealed class LevelUpNews : News
{
    /// <summary>From this level on the server wants to know that the manager has seen it.</summary>
    const int FirstLevelWithFeedback = 3;

    /// <summary>The level that opens the players' statistics, which the menu marks until the manager has been there.</summary>
    const int PlayerStatsLevel = 4;

    protected override string[] Types => [NewsKind.LevelUp];

    public override Task Tell(UniversalPopupController desk, UniversalPopup popup) => Celebrate(desk.Game, popup.LevelUpData, desk.Show);

    public static async Task Celebrate(GameManager game, LevelUpPopupData data, Func<PopupView, string?, Task> show)
    {
        if (data.ManagerLevel == PlayerStatsLevel) game.Preferences.ArePlayerStatsNew = true;
        game.Events.Log($"MANAGER_LEVEL_UP_SEEN_{data.ManagerLevel}");
        await show(new LevelUpPopup(data, game.Manager), Sounds.LevelUp);
        if (data.ManagerLevel < FirstLevelWithFeedback) return;
        game.Server.Tell(ApiHelper.SkipLevelUpFeedback());
        game.Events.Log($"DISMISSED_MANAGER_LEVEL_UP_{data.ManagerLevel}");
    }
}

[Page("LevelupPopup", "Level up", Icon.StarCircle, Place = PagePlace.Above)]
public sealed record ToLevelUp : Way;

/// <summary>The same celebration where an answer of the server asks for it.</summary>
public sealed class LevelUpController : BaseController<UniversalPopupView, ToLevelUp>
{
    protected override void Start() => Run(async () =>
    {
        if (await Request(ApiHelper.GetLevelUpPopupData()) is { } data)
        {
            await LevelUpNews.Celebrate(Game, data, async (popup, sound) =>
            {
                Game.Audio.RunBgMusic(false);
                Game.Audio.PlayOneShot(sound!);
                await View.Add(popup).Left();
                Game.Audio.RunBgMusic(true);
            });
        }
        // it is still on its way out
        await Page.Screen!.Time.Until(() => !View.Modal);
        Close();
    });
}
