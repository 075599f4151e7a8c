namespace Vantrel.Game;

/// <summary>A player in a line of a list. Pressing it leads to him, where the page has nothing else in mind.</summary>
public sealed class PlayerRow : TouchRow
{
    readonly PlayerLine line = new() { Grow = 1, Short = true };

    public PlayerRow() => (Height, Parts) = (122, [line]);

    /// <param name="craft">What he is to be judged by, where that isn't what he is best at.</param>
    public void Show(Player player, bool even = false, Craft? craft = null)
    {
        line.Show(player, craft);
        (Name, Even, Pressed) = (player.Name, even, () => this.Go(new ToPlayer(player.Id)));
    }
}
