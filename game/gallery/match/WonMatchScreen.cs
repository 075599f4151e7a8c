namespace Vantrel.Game;

/// <summary>What stands over a match of the warm-up cup that has been won.</summary>
/// <param name="round">Its name.</param>
public sealed class WonMatchScreen(string round) : KeyScreen
{
    protected override Node Build() => Page.Of(Bar("Warm-up cup", round), null);

    protected override void OnStart()
    {
        base.OnStart();
        var match = SampleMatch.Page().Match;
        (match.Occasion, match.ResultMessage) = (round, $"{match.HomeTeamName} won by 12 runs");
        ShowAbove(new WinPopup(match));
    }
}
