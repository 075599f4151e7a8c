namespace Vantrel.Game;

/// <summary>Lists players in a popup, such as the squad or those registered for a tournament.</summary>
/// <param name="none">The text to show if there are no players.</param>
public sealed class PlayerListPopup(string title, string none = "") : PopupView
{
    readonly Rows<PlayerRow> rows = new() { WhenEmpty = new EmptyList(none) };

    public override bool ReturnsWithPage => true;

    protected override Node Build() => new Sheet(title, CloseButton, new ScrollView { Grow = 1, Child = rows });

    /// <param name="choose">Called when a player is pressed; null to open the player's page.</param>
    public void Show(IEnumerable<Player> players, Action<Player>? choose = null) =>
        rows.Show(
            players,
            (row, player, i) =>
            {
                row.Show(player, even: i % 2 == 0);
                if (choose != null)
                    row.Pressed = () => choose(player);
            },
            keepPlace: true,
            key: player => player.Id
        );
}
