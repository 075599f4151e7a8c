namespace Vantrel.Game;

/// <param name="Explanation">The text above the players: the other club's request, or an explanation of the loan.</param>
/// <param name="Receivers">The clubs that can borrow a player. If there are several, the manager selects one.</param>
/// <param name="GetPlayers">Returns the manager's players that a club can borrow.</param>
/// <param name="Consequence">What the manager agrees to. "{0}" is replaced by the name of the club.</param>
/// <param name="CreateRequest">Returns the request that lends a player to a club.</param>
[Page("LendPlayerPopup", "Lend a player", Icon.AccountArrowRight, Placement = PagePlacement.Popup)]
public sealed record ToLendPlayer(
    string Explanation,
    IReadOnlyList<User> Receivers,
    Func<User, IReadOnlyList<Player>> GetPlayers,
    string Consequence,
    Func<Player, User, ApiRequest<ApiResponse>> CreateRequest
) : Route;

/// <summary>Lends one of the manager's players to another club of the same alliance.</summary>
public sealed class LendPlayerController : BaseController<LendPlayerView, ToLendPlayer>
{
    protected override void OnStart()
    {
        var manager = Game.Manager;
        var own = new User
        {
            TeamId = manager.ClubId,
            TeamName = manager.TeamName,
            ClubLogoUrl = manager.ClubLogoUrl,
        };
        View.Show(Args.Explanation, own, Args.Receivers, Args.GetPlayers);
        View.LendButton.Pressed = () => Run(Lend);
    }

    async Task Lend()
    {
        if (View is not { Player: { } player, Borrower: { } club })
            return;
        string consequence = string.Format(Args.Consequence, club.TeamName);
        bool isConfirmed = await Game.Dialogs.Confirm($"Lend {player.Name}?", consequence, "Lend him");
        if (!isConfirmed)
            return;
        if (await Request(Args.CreateRequest(player, club), refused: OnRefused) is not { } answer)
            return;
        View.AnimateLoan()
            .Then(() =>
            {
                View.ClosePopup();
                Game.Dialogs.ShowToast(answer);
            });
    }

    /// <summary>
    /// Closes the popup after a refusal, because another member may already have helped. The page below shows what has
    /// changed.
    /// </summary>
    void OnRefused(ApiResponse answer)
    {
        View.ClosePopup();
        Game.Dialogs.ShowToast(answer);
    }
}
