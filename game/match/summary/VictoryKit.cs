namespace Vantrel.Game;

/// <summary>What a won league match has brought, for whoever tells of the match.</summary>
static class VictoryKit
{
    const string Full = "You cannot collect your personal coach cards until you clear your inventory";

    /// <summary>Asks the server for what is in it; null: it stays closed.</summary>
    /// <param name="isCoachFull">Cards for which the coach has no room would be lost.</param>
    /// <param name="gone">It has been opened elsewhere, or too late.</param>
    public static async Task<ChestRewardsData?> RedeemKit(this BaseController page, int kit, bool isCoachFull, Action? gone = null)
    {
        var game = page.Game;
        if (isCoachFull && !await game.Dialogs.Confirms("INVENTORY LIMIT REACHED", Full, "Continue", "Cancel", loses: true)) return null;
        return await page.Request(ApiHelper.RedeemChestCards(kit), loading: KitOpening.OnItsWay, refused: answer =>
        {
            game.Dialogs.ShowToast(answer);
            if (answer.Status == AnswerStatus.TooManyCoachCards) game.Go(new ToPersonalCoach());
            else gone?.Invoke();
        });
    }
}
