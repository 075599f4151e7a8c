namespace Vantrel.Game;

/// <summary>Opens the victory kit of a league match, for all pages and popups that show the match's result.</summary>
static class VictoryKitExtensions
{
    const string InventoryFullMessage = "You cannot collect your personal coach cards until you clear your inventory";

    /// <summary>Opens the kit on the server. Returns its contents, or null if it wasn't opened.</summary>
    /// <param name="isCoachFull">Whether the coach has no room for more cards. If so, the manager is asked first, as
    /// the kit's cards would be lost.</param>
    /// <param name="gone">Called if the kit has expired, or has been opened elsewhere.</param>
    public static async Task<KitRewards?> RedeemKit(
        this BaseController page,
        int kitId,
        bool isCoachFull,
        Action? gone = null
    )
    {
        var game = page.Game;
        if (isCoachFull)
        {
            bool isConfirmed = await game.Dialogs.Confirm(
                "Inventory limit reached",
                InventoryFullMessage,
                "Continue",
                "Cancel",
                loses: true
            );
            if (!isConfirmed)
                return null;
        }
        return await page.Request(
            ApiHelper.OpenVictoryKit(kitId),
            loading: KitOpening.OpeningMessage,
            refused: answer =>
            {
                game.Dialogs.ShowToast(answer);
                if (answer.Status == ResponseStatus.TooManyCoachCards)
                    game.Go(new ToPersonalCoach());
                else
                    gone?.Invoke();
            }
        );
    }
}
