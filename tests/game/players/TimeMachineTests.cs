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
    /// The time machine raises a skill from a list. The player's best skill comes first, so training can change the
    /// order.
    /// </summary>
    [Fact]
    public void Time_machine_keeps_the_selected_skill_if_the_order_of_skills_changes()
    {
        var fielding = (SkillKey.Fielding, "Fielding");
        var keeping = (SkillKey.Keeping, "Wicket-Keeping");
        var profile = CreateProfile();
        ListSkills(profile, fielding, keeping);
        var page = CreatePlayerPage(profile);
        var driver = new ScreenDriver(page);
        OpenTimeMachine(driver); // selects the first skill of the list

        ListSkills(profile, keeping, fielding);
        page.AnnounceChange();
        driver.Wait(2);
        driver.Tap("Level up");

        driver.See("Increase his Fielding to Good?");
    }

    static void OpenTimeMachine(ScreenDriver driver)
    {
        driver.Tap("Improve");
        driver.Tap("Time machine");
        driver.See("Level up");
    }

    static PlayerProfileData CreateProfile() =>
        new()
        {
            Player = new() { Id = 7, TeamId = SampleGame.Manager.TeamId },
            CanUseTimeMachine = true,
        };

    /// <summary>Sets which skills the time machine can raise. The server sends their keys and names in two lists.</summary>
    static void ListSkills(PlayerProfileData profile, params (string Key, string Name)[] skills)
    {
        profile.TimeMachineSkillKeys = [.. skills.Select(skill => skill.Key)];
        profile.TimeMachineSkillNames = [.. skills.Select(skill => skill.Name)];
    }
}
