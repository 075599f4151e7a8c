namespace Vantrel.Game;

/// <summary>What stands over a match of the warm-up cup that has been won.</summary>
public sealed class WonMatchScreen : KeyScreen
{
    protected override Node Build() => Page.Of(Bar("Warm-up cup", "Quarter-final"), null);

    protected override void OnStart()
    {
        base.OnStart();
        var match = SampleMatch.Page().Match;
        (match.Occasion, match.ResultMessage) = ("Quarter-final", $"{match.HomeTeamName} won by 12 runs");
        ShowAbove(new WinPopup(match));
    }
}
