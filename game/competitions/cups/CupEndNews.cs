namespace Vantrel.Game;

/// <summary>A cup is over for the manager, and he has come far: the trophy, what it brings, and from home the way that led there.</summary>
sealed class CupEndNews : News
{
    protected override string[] Types => [NewsKind.CupEnd];

    /// <summary>It is what he has waited for, and the next match begins as soon as the final is over.</summary>
    public override Worth Worth => Worth.Result;

    /// <summary>A kit is opened by itself.</summary>
    public override StoryLine? InAStory(UniversalPopup popup) => popup.TournamentData.Kit != null ? null
        : new(Icon.Trophy, Palette.Gold, popup.TournamentData.HeaderToBeDisplayed, "cup", (int)popup.TournamentData.RewardsData.Finance);

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (end, money, kit) = (popup.TournamentData, (int)popup.TournamentData.RewardsData.Finance, popup.TournamentData.Kit);
        bool pays = money > 0 || popup.Mrp > 0 || kit != null;
        await desk.Show(new TrophyCelebration(new()
        {
            HeaderToBeDisplayed = end.HeaderToBeDisplayed, CupIconPath = end.Trophy, Finance = money, Mrp = popup.Mrp,
            ActionButtonText = pays ? "Collect" : "Great!",
            RewardsLabel = kit != null && popup.Message != "" ? $"In your kit: {popup.Message}" : popup.Message,
        }, end.Place switch { 1 => "Champions!", 2 => "The final!", _ => "Well played!" }), end.Place == 1 ? Sounds.LevelUp : Sounds.CardGreat);
        if (kit != null) await desk.Game.OpenKit(kit);
        // whoever is busy elsewhere stays there
        if (desk.Game.Page?.Way is not ToHome) return;
        // a server that names no page has tournaments only
        string page = end.Page == "" ? PageNames.Tournament : end.Page;
        desk.Game.Go(page, BundleData.Of(("id", end.TournamentId), ("show_rewards_claimed_toast", pays)));
    }
}
