using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the time machine, which improves a player's skills, with canned responses.</summary>
public class TimeMachineTests
{
    [Fact]
    public void Time_machine_names_the_selected_skill_even_if_the_page_refreshes_meanwhile()
    {
        var profile = new PlayerProfileData
        {
            Player = new() { Id = 7, TeamId = SampleGame.Manager.TeamId },
            CanUseTimeMachine = true,
            TimeMachineSkillKeys = [SkillKey.Fielding, SkillKey.Keeping],
            TimeMachineSkillNames = ["Fielding", "Wicket-Keeping"],
        };
        var levels = new TimeMachineLevelsData { Levels = [new() { LevelName = "Good" }] };
        var page = SampleProfile.Page(
            new ToPlayer(7),
            [
                (ApiHelper.GetPlayerProfile(0, false), profile),
                (ApiHelper.GetTimeMachineLevels(0, ""), levels),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
                .. SampleProfile.Career,
                .. SampleAcademy.Answers(new()),
            ]
        );
        var driver = new ScreenDriver(page);
        driver.Tap("Improve");
        driver.Tap("Time machine");
        driver.See("Level up");

        // the best skill comes first, so training can change the order
        profile.TimeMachineSkillKeys = [SkillKey.Keeping, SkillKey.Fielding];
        profile.TimeMachineSkillNames = ["Wicket-Keeping", "Fielding"];
        driver.Screen.RunGuarded(() => page.Game.Server.Receive(Rooms.OfManager(page.Manager.UserId), new()));
        driver.Wait(2);
        driver.Tap("Level up");

        driver.See("Increase his Fielding to Good?");
    }
}
