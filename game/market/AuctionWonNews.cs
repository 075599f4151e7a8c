namespace Vantrel.Game;

/// <summary>The manager has won an auction.</summary>
sealed class AuctionWonNews : News
{
    protected override string[] Types => [NewsKind.AuctionWon];

    public override Worth Worth => Worth.Result;

    public override Task Tell(UniversalPopupController desk, UniversalPopup popup) =>
        // he may have moved on by now
        popup.AuctionWonData.Player is { Id: > 0 } player ? desk.Show(new SignedPopup(player, "He is yours!", "Welcome him")) : Task.CompletedTask;
}
