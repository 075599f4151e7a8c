/*
 * Presents a player won at auction, then offers to put him in the team, each step waiting for the
 * one before.
 */
namespace Vantrel.Game;

/// <summary>The manager has won an auction.</summary>
sealed class AuctionWonNews : News
{
    protected override string[] Types => [NewsKind.AuctionWon];

    public override Worth Worth => Worth.Result;

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        // he may have moved on by now
        if (popup.AuctionWonData is not { Player: { Id: > 0 } player, Role: var role }) return;
        await desk.Show(new SignedPopup(player, "He is yours!", "Welcome him"));
        // With an empty role there is nothing to ask, so the news ends after the welcome and no
        // request is sent.
        if (role == "" || !await desk.Game.Dialogs.Confirms("Shall he play?", role, "He plays", "Not yet")) return;
        if (await desk.Ask(ApiHelper.IncludePlayer(player.Id)) is { Message: { } done }) desk.Game.Dialogs.ShowToast(done);
    }
}
