using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class AchievementsPageTests
{
    static ScreenDriver OpenPage(AchievementsPage data, params CannedAnswer[] otherAnswers) =>
        new(new GamePage(new ToAchievements(), [(ApiHelper.GetAchievementsPage(), data), .. otherAnswers]));

    [Fact]
    public void Achievement_details_show_the_next_reward_or_that_none_is_left()
    {
        var unfinished = new AchievementProgress
        {
            Title = "Timber!",
            Description = "<b>75</b> wickets",
            Level = 2,
            CurrentValue = 30,
            MaxValue = 75,
            ReputationAward = 50,
            MoneyAward = 500_000,
        };
        var finished = new AchievementProgress
        {
            Title = "Full house",
            Description = "Sell all tickets",
            Level = 5,
            CurrentValue = 9,
            MaxValue = 9,
            ReputationAward = 700,
            IsDone = true,
        };
        var driver = OpenPage(new() { InactiveAchievements = [unfinished, finished] });

        driver.Tap("Timber!");
        driver.See("75 wickets Level 2, 30 of 75 so far");
        driver.See("50 reputation points, 500K of club money");

        driver.Press(Key.Escape);
        driver.Tap("Full house");
        driver.See("All levels complete.");
        driver.DontSee("700");
    }

    [Fact]
    public void Keyboard_focus_goes_to_the_achievement_that_can_be_collected()
    {
        var driver = OpenPage(
            new()
            {
                ActiveAchievements =
                [
                    new() { Title = "Timber!" },
                    new() { Title = "Serial winner", IsCollectionPending = true },
                ],
                TimerCaption = "Soon there is another one",
                SecondsUntilSwaps = 1,
            }
        );

        driver.Screen.Focus.Set(null, byKey: true);

        driver.WaitUntil(() => driver.Screen.Focus.Node is Button { Text: "Collect" });
    }

    [Theory]
    [InlineData(AchievementProgress.Juggernaut, "Your winning streak will be reset")]
    [InlineData("Six machine", "which keeps its progress")]
    public void Swapping_an_achievement_says_what_happens_to_its_progress(string title, string warning)
    {
        const int Id = 1;
        var achievement = new AchievementProgress
        {
            Id = Id,
            Title = title,
            CanSwap = true,
        };
        var replacement = new AchievementProgress { Id = 2, Title = "Timber!" };
        var driver = OpenPage(
            new() { ActiveAchievements = [achievement] },
            (ApiHelper.GetAchievementSwaps(Id), new SwappableAchievements { Achievements = [replacement] }),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );

        driver.Tap("Swap");
        driver.Wait(1);
        driver.Tap("Take it");

        driver.See(warning);
    }

    [Fact]
    public void List_of_replacements_can_be_closed_without_choosing_one()
    {
        const int Id = 1;
        var achievement = new AchievementProgress { Id = Id, CanSwap = true };
        // more than fit on the screen
        var replacements = Enumerable.Repeat(new AchievementProgress { Id = 2, Title = "Timber!" }, 8);
        var driver = OpenPage(
            new() { ActiveAchievements = [achievement] },
            (ApiHelper.GetAchievementSwaps(Id), new SwappableAchievements { Achievements = [.. replacements] }),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );
        driver.Tap("Swap");
        driver.Wait(1);
        driver.See("Which one instead?");

        driver.Press(Key.Escape);

        driver.See("Next in line");
        driver.Tap("Swap");
        driver.See("Which one instead?");
    }

    /// <summary>
    /// At lower levels, the page leads to the pool of five-over matches, whose request is refused here with a message.
    /// </summary>
    [Theory]
    [InlineData(5, "That's the pool.")]
    [InlineData(20, "Play T20")]
    public void Achievements_page_leads_to_matches_open_at_the_managers_level(int level, string expectedText)
    {
        var poolPage = new FiveOverPoolPage { Status = ResponseStatus.Error, Message = "That's the pool." };
        var driver = new ScreenDriver(
            new GamePage(
                new ToAchievements(),
                (ApiHelper.GetAchievementsPage(), new AchievementsPage()),
                (ApiHelper.GetFiveOverPoolPage(), poolPage)
            )
            {
                Manager = new() { UserId = 3, ManagerLevel = level },
            }
        );

        driver.Tap("Find a match");

        driver.See(expectedText);
    }
}
