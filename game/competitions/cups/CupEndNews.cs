namespace Vantrel.Game;

/// <summary>
/// Celebrates how far the manager got in a cup, with the trophy and the rewards. If they are on the home page, the cup's page
/// opens afterwards.
/// </summary>
sealed class CupEndNews : News
{
    protected override string[] Types => [PopupKind.CupEnd];

    /// <summary>As urgent as a match result: the manager has been waiting for it, and the next match begins right after the final.</summary>
    public override NewsPriority Priority => NewsPriority.Result;

    /// <summary>Null if there is a kit, as opening it is a celebration of its own.</summary>
    public override StoryLine? GetStoryLine(UniversalPopup popup) => popup.TournamentData.Kit != null ? null
        : new(Icon.Trophy, Palette.Gold, popup.TournamentData.HeaderToBeDisplayed, "cup", (int)popup.TournamentData.RewardsData.Finance);

    public override async Task Show(UniversalPopupController controller, UniversalPopup popup)
    {
        var (end, money, kit) = (popup.TournamentData, (int)popup.TournamentData.RewardsData.Finance, popup.TournamentData.Kit);
        bool pays = money > 0 || popup.Mrp > 0 || kit != null;
        await controller.Show(new TrophyCelebration(new()
        {
            HeaderToBeDisplayed = end.HeaderToBeDisplayed, CupIconPath = end.Trophy, Finance = money, Mrp = popup.Mrp,
            ActionButtonText = pays ? "Collect" : "Great!",
            RewardsLabel = kit != null && popup.Message != "" ? $"In your kit: {popup.Message}" : popup.Message,
        }, end.Place switch { 1 => "Champions!", 2 => "Finalists!", _ => "Well played!" }), end.Place == 1 ? Sounds.LevelUp : Sounds.CardGreat);
        if (kit != null) await controller.Game.OpenKit(kit);
        // don't lead the manager away from another page
        if (controller.Game.Page?.Route is not ToHome) return;
        // if the server sends no page, the cup is a tournament
        string page = end.Page == "" ? PageNames.Tournament : end.Page;
        controller.Game.Go(page, BundleData.Of(("id", end.TournamentId), ("show_rewards_claimed_toast", pays)));
    }
}
