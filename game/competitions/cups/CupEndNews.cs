namespace Vantrel.Game;

/// <summary>A cup is over for the manager, and he has come far: the trophy, what it brings, and from home the way that led there.</summary>
sealed class CupEndNews : News
{
    protected override string[] Types => [NewsKind.CupEnd];

    /// <summary>It is what he has waited for, and the next match begins as soon as the final is over.</summary>
    public override Worth Worth => Worth.Result;

    /// <summary>A kit is opened by itself.</summary>
    public override StoryLine? InAStory(UniversalPopup popup) => HasKit(popup.TournamentData) ? null
        : new(Icon.Trophy, Palette.Gold, popup.TournamentData.HeaderToBeDisplayed, "cup", (int)popup.TournamentData.RewardsData.Finance);

    static bool HasKit(TournamentEnd end) =>
        end.ChestReward is var won && won.Credits + won.PccRewards.Count + won.JerseyReward.Count + won.ScoutPointReward.Count > 0;

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (end, money) = (popup.TournamentData, (int)popup.TournamentData.RewardsData.Finance);
        bool pays = money > 0 || popup.Mrp > 0 || HasKit(end);
        await desk.Show(new TrophyCelebration(new()
        {
            HeaderToBeDisplayed = end.HeaderToBeDisplayed, CupIconPath = end.Trophy, Finance = money, Mrp = popup.Mrp,
            ActionButtonText = pays ? "Collect" : "Great!",
            RewardsLabel = HasKit(end) ? $"In your kit: {popup.Message}" : popup.Message,
        }, end.Place switch { 1 => "Champions!", 2 => "The final!", _ => "Well played!" }), end.Place == 1 ? Sounds.LevelUp : Sounds.CardGreat);
        if (HasKit(end)) await desk.Game.OpenKit(end.ChestReward);
        // whoever is busy elsewhere stays there
        if (desk.Game.Page?.Way is ToHome)
            desk.Game.Go(end.Page, BundleData.Of(("id", end.TournamentId), ("show_rewards_claimed_toast", pays)));
    }
}
