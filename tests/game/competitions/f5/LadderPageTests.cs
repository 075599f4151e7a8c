using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LadderPageTests
{
    [Fact]
    public void Ladder_asks_for_contact_details_only_once()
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

    [Fact]
    public void Ladder_stops_warning_about_coach_cards_once_they_are_used()
    {
        const string Busy = "They are playing already.";
        bool isFull = true;
        var page = new RealPage(new ToF5Ladder(),
            new(ApiHelper.GetF5LadderOpponentTeams(0, 0, 0).Path, _ =>
            {
                var ladder = SampleLadder.Page;
                ladder.ShowWarningForPcc = isFull;
                return ladder;
            }),
            (ApiHelper.GetLadderTierRewardsData(), new F5LadderRewardsData()),
            (ApiHelper.CreateF5LadderMatch(0), new ResponseDataModel { Status = AnswerStatus.Error, Message = Busy }));
        var play = new Play(page);
        play.See("New opponents");
        play.Screen.Guarded(() => page.Game.Go(new ToSettings()));
        play.DontSee("New opponents");

        isFull = false;
        play.Screen.Guarded(() => page.Game.Frame!.GoBack());
        play.See("New opponents");
        play.Wait(1);
        play.Tap("Play", Busy);
    }
}
