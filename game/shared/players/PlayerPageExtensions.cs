namespace Vantrel.Game;

public static class PlayerPageExtensions
{
    /// <summary>Returns an action that opens the player's page, or null if the player has none.</summary>
    public static Action? CreatePlayerPageAction(this Node part, int id) =>
        Player.HasPage(id) ? () => part.Go(new ToPlayer(id)) : null;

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
