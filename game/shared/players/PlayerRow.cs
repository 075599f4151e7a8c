namespace Vantrel.Game;

/// <summary>A player in a line of a list. Pressing it leads to him, where the page has nothing else in mind.</summary>
public sealed class PlayerRow : TouchRow
{
    readonly PlayerLine line = new() { Grow = 1, Use = PlayerLineUse.Choice };

    public PlayerRow() => (Height, Parts) = (122, [line]);

    public void Show(Player player, bool even = false)
    {
        line.Show(player);
        (Name, Even, Pressed) = (player.Name, even, () => this.Go(new ToPlayer(player.Id)));
    }
}
