namespace Vantrel.Game;

public static class PlayerWays
{
    /// <summary>What pressing a player does wherever he is seen: it leads to his page, if he has one.</summary>
    public static Action? WayToPlayer(this Node part, int id) => Player.HasPage(id) ? () => part.Go(new ToPlayer(id)) : null;

    /// <summary>Has the manager choose one of many players, the best first. By their names alone he wouldn't know them.</summary>
    /// <param name="isWanted">Those for whom he comes stand above all others.</param>
    public static void ChoosePlayer(
        this Dialogs dialogs, IEnumerable<Player> players, Action<Player> chosen, Player? current = null, Func<Player, bool>? isWanted = null)
    {
        dialogs.Choose(
            "Select Player", players.OrderByDescending(player => isWanted?.Invoke(player)).ThenByDescending(Stars), chosen, current,
            player => Format.Facts(player.Name, player.RoleLook().Name, Quantity.OfStars(Stars(player))));

        static float Stars(Player player) => player.StarsFor(player.MainCraft());
    }
}
