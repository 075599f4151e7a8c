using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Matches of servers that tell less than the one in the game.</summary>
public class OtherServersTests
{
    [Theory]
    [InlineData("LocalCaptMode", true, Match.Roulette)]
    [InlineData("LocalCaptMode", false, "F5 Match")]
    [InlineData("NewLocalMatchSimulationMode", false, Match.Aimed)]
    public void A_match_is_played_as_it_was_announced_and_from_its_first_ball(string mode, bool hasWheel, string type)
    {
        var page = SampleMatch.Page();
        page.Match.WorldTourFirstInningsData = new() { WorldTourTeamNumber = 1 };
        var play = new Play(new RealPage(new ToMatchScene(1, mode, HasRouletteMatch: hasWheel), (ApiHelper.GetF5CaptainModeSimulationData(1), page)));
        play.Until(() => play.Screen.FindDeep<PromptPanel>() is TossPanel or PlayingElevenPanel);
        Assert.Equal(type, play.Match().Match.Type);
    }
}
