namespace Vantrel.Game;

public static class PlayerPageExtensions
{
    /// <summary>Returns the action for pressing a player's name or picture: it opens the player's page. Null if there is no such page.</summary>
    public static Action? PlayerPageAction(this Node part, int id) => Player.HasPage(id) ? () => part.Go(new ToPlayer(id)) : null;

    /// <summary>Lets the manager choose one of many players, the best first. Role and stars are shown, too, because names alone say little.</summary>
    /// <param name="isWanted">Whether a player belongs at the top of the list, because the manager most likely wants one of these.</param>
    public static void ChoosePlayer(
        this Dialogs dialogs, IEnumerable<Player> players, Action<Player> chosen, Player? current = null, Func<Player, bool>? isWanted = null)
    {
        dialogs.Choose(
            "Select Player", players.OrderByDescending(player => isWanted?.Invoke(player)).ThenByDescending(Stars), chosen, current,
            player => Format.Facts(player.Name, player.RoleStyle().Name, Quantity.OfStars(Stars(player))));

        static float Stars(Player player) => player.StarsFor(player.MainCraft());
    }
}
