namespace Vantrel.Game;

/// <summary>
/// Celebrates how far the manager got in a cup, with the trophy and the rewards. If they are on the home page, the
/// cup's page opens afterwards.
/// </summary>
sealed class CupEndNews : News
{
    protected override string[] Types => [PopupKind.CupEnd];

    /// <summary>As urgent as a match result, because the manager is waiting for it.</summary>
    public override NewsPriority Priority => NewsPriority.Result;

    /// <summary>
    /// Null if the manager has won a kit, because a kit is opened in a popup of its own, not in a list of news.
    /// </summary>
    public override StoryLine? GetStoryLine(NewsPopup popup) =>
        popup.CupResult.Kit != null
            ? null
            : new(Icon.Trophy, Palette.Gold, popup.CupResult.Title, "cup", (int)popup.CupResult.RewardsData.Money);

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var end = popup.CupResult;
        int money = (int)popup.CupResult.RewardsData.Money;
        var kit = popup.CupResult.Kit;
        bool pays = money > 0 || popup.Reputation > 0 || kit != null;
        await controller.Show(
            new TrophyCelebration(
                new()
                {
                    Heading = end.Title,
                    TrophyName = end.Trophy,
                    Money = money,
                    Reputation = popup.Reputation,
                    ActionButtonText = pays ? "Collect" : "Great!",
                    RewardsLabel = kit != null && popup.Message != "" ? $"In your kit: {popup.Message}" : popup.Message,
                },
                end.Place switch
                {
                    1 => "Champions!",
                    2 => "Finalists!",
                    _ => "Well played!",
                }
            ),
            end.Place == 1 ? Sounds.LevelUp : Sounds.CardGreat
        );
        if (kit != null)
            await controller.Game.OpenKit(kit);
        // don't lead the manager away from another page
        if (controller.Game.Page?.Route is not ToHome)
            return;
        // if the server sends no page, the cup is a tournament
        string page = end.PageName == "" ? PageNames.Tournament : end.PageName;
        controller.Game.Go(page, PageArguments.Of(("id", end.PageId), ("show_rewards_claimed_toast", pays)));
    }
}
