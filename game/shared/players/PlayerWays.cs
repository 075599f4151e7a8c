namespace Vantrel.Game;

public static class PlayerWays
{
    /// <summary>What pressing a player does wherever he is seen: it leads to his page, if he has one.</summary>
    public static Action? WayToPlayer(this Node part, int id) => Player.HasPage(id) ? () => part.Go(new ToPlayer(id)) : null;
}
