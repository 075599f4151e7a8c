namespace Vantrel.Game;

/// <summary>
/// A player in a row of a list. Pressing it opens the player's page, unless the caller assigns another action
/// afterwards.
/// </summary>
public sealed class PlayerRow : PressableRow
{
    readonly PlayerLine line = new() { Grow = 1, Use = PlayerLineUse.Choice };

    public PlayerRow()
    {
        Height = 122;
        Contents = [line];
    }

    public void Show(Player player, bool even = false)
    {
        line.Show(player);
        Name = player.Name;
        IsEven = even;
        Pressed = () => this.Go(new ToPlayer(player.Id));
    }
}
