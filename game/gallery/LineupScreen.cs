/*
 * Opens the five-over lineup popup in a sample game, fills it with the sample squad, and goes back
 * once it has been left.
 */
namespace Vantrel.Game;

/// <summary>The choice of those who play five overs, with an invented squad.</summary>
public sealed class LineupScreen : KeyScreen
{
    readonly GameManager game = SampleGame.New();

    protected override Node Build() => new() { Children = [new Backdrop(), game] };

    protected override void OnStart()
    {
        base.OnStart();
        // Set before the popup opens, so that it can find the manager's data.
        game.current_user_data = new() { manager_level = 6, has_completed_tutorial = true };
        var lineup = (F5LineupController)game.openPopup("SelectPlayingXIPopup");
        lineup.renderF5SetOrderPopup(new() { players_data = [.. SampleSquad.Players] });
        Run(async () =>
        {
            await ((Popup)lineup.Page).Left();
            Back();
        });
    }
}
