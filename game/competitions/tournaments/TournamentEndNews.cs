/*
 * Tells the manager about a finished tournament in three steps: an announcement, the opening of a
 * kit with the prizes, and the page of the rewarded tournament. Each step is awaited before the
 * next begins.
 */
namespace Vantrel.Game;

/// <summary>A tournament is over, and its prizes are the manager's.</summary>
sealed class TournamentEndNews : News
{
    protected override string[] Types => ["TOURNAMENT_COMPLETION_POPUP"];

    public override Worth Worth => Worth.Feat;

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (tournament, won) = (popup.TournamentData, popup.TournamentData.RewardsData);
        var view = new AnnouncementView(tournament.HeaderToBeDisplayed, "", AnnouncementView.Sign(Icon.Trophy, Palette.Gold), "Collect", later: "");
        await desk.Show(view, Sounds.CardGreat);
        var prizes = new ChestRewardsData { Credits = won.Credits, Finance = (int)won.Finance };
        // Below 1 point no jersey reward is added, so the kit then holds only credits and finance.
        if (won.JerseyPoints.Points >= 1)
            prizes.JerseyReward.Add(new() { Level = won.JerseyPoints.Level, Points = won.JerseyPoints.Points, SkillType = won.JerseyPoints.JerseyName });
        await desk.Game.OpenKit(prizes);
        desk.Game.Go(new ToRewardedTournaments(tournament.TournamentId));
    }
}
