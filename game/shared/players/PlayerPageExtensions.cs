namespace Vantrel.Game;

public static class PlayerPageExtensions
{
    /// <summary>Returns an action that opens the player's page, or null if the player has none.</summary>
    public static Action? CreatePlayerPageAction(this Node part, int id) =>
        Player.HasPage(id) ? () => part.Go(new ToPlayer(id)) : null;

    /// <summary>Asks whether a player who has become available should play, and adds him to the line-up.</summary>
    /// <param name="role">The role in which he would improve the line-up. If it is empty, nobody is asked.</param>
    public static async Task OfferToPlay(this BaseController page, Player player, string role)
    {
        var game = page.Game;
        if (role == "" || !await game.Dialogs.Confirm($"Should {player.Name} play?", role, "Play him", "Not yet"))
            return;
        var response = await page.Request(ApiHelper.AddPlayerToLineups(player.Id));
        if (response is not { Message: { } message })
            return;
        game.Dialogs.ShowToast(message);
        game.Home.Invalidate();
    }

    /// <summary>
    /// Lets the manager choose from a list of players, best first. Each is shown with his role and stars, because names
    /// alone say little.
    /// </summary>
    /// <param name="isWanted">Returns whether the manager is likely to want a player, who is then put at the top of the
    /// list.</param>
    public static void ChoosePlayer(
        this Dialogs dialogs,
        IEnumerable<Player> players,
        Action<Player> chosen,
        Player? current = null,
        Func<Player, bool>? isWanted = null
    )
    {
        var sorted = players.OrderByDescending(player => isWanted?.Invoke(player)).ThenByDescending(GetStars);
        dialogs.Choose("Select player", sorted, chosen, current, Describe);

        static float GetStars(Player player) => player.StarsFor(player.GetMainDiscipline());

        static string Describe(Player player) =>
            Format.Facts(player.Name, player.GetRoleStyle().Name, Quantity.OfStars(GetStars(player)));
    }
}
