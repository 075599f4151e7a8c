namespace Vantrel.Game;

/// <summary>A cup is over for the manager, and he has come far: the trophy, what it brings, and then the way that led there.</summary>
sealed class CupEndNews : News
{
    protected override string[] Types => [NewsKind.CupEnd];

    /// <summary>It is what he has waited for, and the next match begins as soon as the final is over.</summary>
    public override Worth Worth => Worth.Result;

    public override StoryLine InAStory(UniversalPopup popup) =>
        new(Icon.Trophy, Palette.Gold, popup.TournamentData.HeaderToBeDisplayed, (int)popup.TournamentData.RewardsData.Finance);

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (end, money) = (popup.TournamentData, (int)popup.TournamentData.RewardsData.Finance);
        await desk.Show(new TrophyCelebration(new()
        {
            HeaderToBeDisplayed = end.HeaderToBeDisplayed, CupIconPath = end.Trophy, Finance = money, Mrp = popup.Mrp, ActionButtonText = "Collect",
        }, end.Place switch { 1 => "Champions!", 2 => "The final!", _ => "Well played!" }), end.Place == 1 ? Sounds.LevelUp : Sounds.CardGreat);
        var won = end.ChestReward;
        if (won.Credits + won.PccRewards.Count + won.JerseyReward.Count + won.ScoutPointReward.Count > 0) await desk.Game.OpenKit(won);
        desk.Game.Go(end.Page, new()
        {
            IntVals = [IntKeyValPair.Create("id", end.TournamentId)], BoolVals = [new() { Key = "show_rewards_claimed_toast", Value = true }],
        });
    }
}
