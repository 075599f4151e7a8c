namespace Vantrel.Game;

/// <summary>
/// Celebrates how far the manager has come in a cup that is over for them, with the trophy and the rewards. If they are on the
/// home page, the cup's page is opened afterwards.
/// </summary>
sealed class CupEndNews : News
{
    protected override string[] Types => [PopupKind.CupEnd];

    /// <summary>Told as early as a result: the manager has waited for it, and the next match begins as soon as the final is over.</summary>
    public override NewsPriority Priority => NewsPriority.Result;

    /// <summary>Null if there is a kit, which is opened in a celebration of its own.</summary>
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
        }, end.Place switch { 1 => "Champions!", 2 => "The final!", _ => "Well played!" }), end.Place == 1 ? Sounds.LevelUp : Sounds.CardGreat);
        if (kit != null) await controller.Game.OpenKit(kit);
        // don't lead the manager away from another page
        if (controller.Game.Page?.Route is not ToHome) return;
        // servers that send no page have only tournaments
        string page = end.Page == "" ? PageNames.Tournament : end.Page;
        controller.Game.Go(page, BundleData.Of(("id", end.TournamentId), ("show_rewards_claimed_toast", pays)));
    }
}
