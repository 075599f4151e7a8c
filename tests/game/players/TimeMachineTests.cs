using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the time machine, which improves a player's skills, with canned responses.</summary>
public class TimeMachineTests
{
    /// <summary>Creates the page of a player whose skills the time machine can raise to "Good".</summary>
    static GamePage CreatePlayerPage(PlayerProfileData profile) =>
        SampleProfile.OpenPage(
            new ToPlayer(profile.Player.Id),
            [
                (ApiHelper.GetPlayerProfile(0, false), profile),
                (
                    ApiHelper.GetTimeMachineLevels(0, ""),
                    new TimeMachineLevelsData { Levels = [new() { LevelName = "Good" }] }
                ),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
                .. SampleProfile.Career,
                .. SampleAcademy.CreateAnswers(new()),
            ]
        );

    /// <summary>
    /// The time machine raises a skill that the manager selects from a list. The player's best skill comes first, so
    /// training can change the order.
    /// </summary>
    [Fact]
    public void Time_machine_keeps_the_selected_skill_if_the_order_of_skills_changes()
    {
        var profile = new PlayerProfileData
        {
            Player = new() { Id = 7, TeamId = SampleGame.Manager.TeamId },
            CanUseTimeMachine = true,
            // the server sends the keys and the names of the skills in two lists
            TimeMachineSkillKeys = [SkillKey.Fielding, SkillKey.Keeping],
            TimeMachineSkillNames = ["Fielding", "Wicket-Keeping"],
        };
        var page = CreatePlayerPage(profile);
        var driver = new ScreenDriver(page);
        driver.Tap("Improve");
        driver.Tap("Time machine");
        driver.See("Level up");

        // now keeping is his best skill
        profile.TimeMachineSkillKeys.Reverse();
        profile.TimeMachineSkillNames.Reverse();
        page.Game.Server.Receive(Rooms.OfManager(page.Manager.UserId), new());
        driver.Wait(2);
        driver.Tap("Level up");

        driver.See("Increase his Fielding to Good?");
    }
}
