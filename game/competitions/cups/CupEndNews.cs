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
        var result = popup.CupResult;
        bool hasRewards = result.RewardsData.Money > 0 || popup.Reputation > 0 || result.Kit != null;
        var sound = result.Place == 1 ? Sounds.LevelUp : Sounds.CardGreat;
        await controller.Show(CreateCelebration(popup, hasRewards), sound);
        if (result.Kit != null)
            await controller.Game.OpenKit(result.Kit);

        bool isAtHome = controller.Game.Page?.Route is ToHome;
        if (isAtHome)
            OpenCup(controller.Game, result, hasRewards);
    }

    static TrophyCelebration CreateCelebration(NewsPopup popup, bool hasRewards)
    {
        var result = popup.CupResult;
        bool describesKit = result.Kit != null && popup.Message != "";
        string praise = result.Place switch
        {
            1 => "Champions!",
            2 => "Finalists!",
            _ => "Well played!",
        };
        return new(
            new()
            {
                Heading = result.Title,
                TrophyName = result.Trophy,
                Money = (int)result.RewardsData.Money,
                Reputation = popup.Reputation,
                ActionButtonText = hasRewards ? "Collect" : "Great!",
                RewardsLabel = describesKit ? $"In your kit: {popup.Message}" : popup.Message,
            },
            praise
        );
    }

    static void OpenCup(GameManager game, CupResult result, bool hasRewards)
    {
        // if the server sends no page, the cup is a tournament
        string page = result.PageName == "" ? PageNames.Tournament : result.PageName;
        game.Go(page, PageArguments.Of(("id", result.PageId), ("show_rewards_claimed_toast", hasRewards)));
    }
}
