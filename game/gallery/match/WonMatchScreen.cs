namespace Vantrel.Game;

/// <summary>Shows the popup that appears after a win in the warm-up cup.</summary>
/// <param name="round">The name of the round.</param>
public sealed class WonMatchScreen(string round) : GalleryScreen
{
    protected override Node Build() => Page.Create(CreateBar("Warm-up cup", round), null);

    protected override void OnStart()
    {
        base.OnStart();
        var match = SampleMatch.CreatePage().Match;
        match.Occasion = round;
        match.ResultMessage = $"{match.HomeTeamName} won by 12 runs";
        ShowPopup(new WarmUpWinPopup(match));
    }
}
