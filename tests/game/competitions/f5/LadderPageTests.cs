using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LadderPageTests
{
    [Fact]
    public void A_manager_is_asked_once_how_he_can_be_reached()
    {
        var page = new RealPage(new ToF5Ladder(),
            (ApiHelper.GetF5LadderOpponentTeams(0, 0, 0), new F5LadderPageData { ShowContactDetailPopup = true }),
            (ApiHelper.GetLadderTierRewardsData(), new F5LadderRewardsData()), (ApiHelper.SettingsPageData(), new SettingsData()));
        var play = new Play(page);
        play.See("How can we reach you?");
        play.Press(Key.Escape);
        play.DontSee("How can we reach you?");

        play.Screen.Guarded(() => page.Game.Go(new ToF5Ladder()));
        play.See("Nobody is free to play right now");
        play.Wait(1);
        play.DontSee("How can we reach you?");
    }
}
