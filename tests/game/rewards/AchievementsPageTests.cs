using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class AchievementsPageTests
{
    static ScreenDriver OpenPage(AchievementsPage data, params CannedAnswer[] otherAnswers) =>
        new(new GamePage(new ToAchievements(), [(ApiHelper.GetAchievementsPage(), data), .. otherAnswers]));

    /// <summary>
    /// Opens the page with an achievement that can be swapped, and the list of those that could replace it.
    /// </summary>
    static ScreenDriver OpenReplacements(AchievementProgress achievement, params AchievementProgress[] replacements)
    {
        var driver = OpenPage(
            new() { ActiveAchievements = [achievement] },
            (
                ApiHelper.GetAchievementSwaps(achievement.Id),
                new SwappableAchievements { Achievements = [.. replacements] }
            ),
            // the game logs which buttons the manager presses
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );
        driver.Tap("Swap");
        driver.Settle();
        return driver;
    }

    [Fact]
    public void Achievement_details_show_its_progress_and_the_next_reward()
    {
        var achievement = new AchievementProgress
        {
            Title = "Timber!",
            Description = "<b>75</b> wickets",
            Level = 2,
            CurrentValue = 30,
            MaxValue = 75,
            ReputationAward = 50,
            MoneyAward = 500_000,
        };
        var driver = OpenPage(new() { InactiveAchievements = [achievement] });

        driver.Tap("Timber!");

        driver.See("75 wickets Level 2, 30 of 75 so far");
        driver.See("50 reputation points, 500K of club money");
    }

    /// <summary>There is no next level whose reward could be shown.</summary>
    [Fact]
    public void Details_of_a_finished_achievement_show_no_reward()
    {
        var achievement = new AchievementProgress
        {
            Title = "Full house",
            IsDone = true,
            ReputationAward = 700,
        };
        var driver = OpenPage(new() { InactiveAchievements = [achievement] });

        driver.Tap("Full house");

        driver.See("All levels complete.");
        driver.DontSee("700");
    }

    [Fact]
    public void One_press_collects_all_completed_achievements()
    {
        var driver = OpenPage(
            new()
            {
                ActiveAchievements =
                [
                    new() { Id = 1, IsCollectionPending = true },
                    new() { Id = 2 },
                    new() { Id = 3, IsCollectionPending = true },
                ],
            },
            new CannedAnswer(ApiHelper.CollectAchievementReward(0).Path, request =>
            {
                collectedIds.Add(request.GetParameter("id"));
                return new CollectRewardsData { Status = ResponseStatus.Processed };
            })
        );

        driver.Tap("Collect");
        driver.WaitUntil(() => collectedIds.Count > 1);

        Assert.Equal(["1", "3"], collectedIds);
    }

    readonly List<string> collectedIds = [];

    /// <summary>The rewards of achievements often lead to a new level, whose celebration would cover them.</summary>
    [Fact]
    public void Nothing_covers_the_page_while_rewards_are_being_collected()
    {
        var page = new GamePage(
            new ToAchievements(Collects: true),
            (
                ApiHelper.GetAchievementsPage(),
                new AchievementsPage { ActiveAchievements = [new() { Id = 1, IsCollectionPending = true }] }
            ),
            (ApiHelper.CollectAchievementReward(1), new CollectRewardsData { Status = ResponseStatus.Processed })
        );
        var driver = new ScreenDriver(page);

        driver.WaitUntil(() => page.Game.Page!.Attention == Attention.All);
        driver.WaitUntil(() => page.Game.Page!.Attention < Attention.All);
    }

    /// <summary>The manager uses the keyboard, but nothing on the page has the focus yet.</summary>
    [Fact]
    public void Keyboard_focus_goes_to_the_achievement_that_can_be_collected()
    {
        var driver = OpenPageThatReloads(
            new() { Title = "Timber!" },
            new() { Title = "Serial winner", IsCollectionPending = true }
        );
        driver.Screen.Focus.Set(null, byKey: true);

        WaitForReload(driver);

        Assert.True(driver.Screen.Focus.Node is Button { Text: "Collect" });
    }

    /// <summary>Opens the page with a countdown of a second. When it ends, the page loads again.</summary>
    static ScreenDriver OpenPageThatReloads(params AchievementProgress[] achievements) =>
        OpenPage(
            new()
            {
                ActiveAchievements = [.. achievements],
                TimerCaption = "Soon there is another one",
                SecondsUntilSwaps = 1,
            }
        );

    static void WaitForReload(ScreenDriver driver) => driver.Wait(2);

    /// <summary>The Juggernaut achievement counts league matches won in a row. Such a streak can't be continued later.</summary>
    [Theory]
    [InlineData(AchievementProgress.Juggernaut, "Your winning streak will be reset")]
    [InlineData("Six machine", "which keeps its progress")]
    public void Swapping_an_achievement_says_what_happens_to_its_progress(string title, string warning)
    {
        var achievement = new AchievementProgress
        {
            Id = 1,
            Title = title,
            CanSwap = true,
        };
        var replacement = new AchievementProgress { Id = 2, Title = "Timber!" };
        var driver = OpenReplacements(achievement, replacement);

        driver.Tap("Take it");

        driver.See(warning);
    }

    [Fact]
    public void Completed_achievements_are_not_next_in_line()
    {
        var driver = OpenPage(new() { InactiveAchievements = [new() { Title = "Timber!", IsDone = true }] });

        driver.See("Completed");
        driver.DontSee("Next in line");
    }

    /// <summary>The list is longer than the screen, so its close button may be out of sight.</summary>
    [Fact]
    public void List_of_replacements_can_be_closed_without_choosing_one()
    {
        var achievement = new AchievementProgress { Id = 1, CanSwap = true };
        var replacements = Enumerable.Repeat(new AchievementProgress { Id = 2, Title = "Timber!" }, 8);
        var driver = OpenReplacements(achievement, [.. replacements]);
        driver.See("Which one instead?");

        driver.Press(Key.Escape);

        driver.DontSee("Which one instead?");
        // the page itself is still open
        driver.See("Find a match");
    }

    /// <summary>At level 5, only matches of five overs are unlocked.</summary>
    [Fact]
    public void Achievements_lead_managers_of_level_5_to_the_five_over_matches()
    {
        var achievements = CreatePageForLevel(5);
        var driver = new ScreenDriver(achievements);

        driver.Tap("Find a match");

        driver.WaitUntil(() => achievements.Game.Page?.Route is ToFiveOverPool);
    }

    /// <summary>T20 matches take 20 overs. Lower levels only have five-over matches.</summary>
    [Fact]
    public void Managers_of_higher_levels_can_go_from_the_achievements_to_T20_matches_too()
    {
        var driver = new ScreenDriver(CreatePageForLevel(20));

        driver.Tap("Find a match");

        driver.See("Play T20");
    }

    static GamePage CreatePageForLevel(int managerLevel) =>
        new(
            new ToAchievements(),
            (ApiHelper.GetAchievementsPage(), new AchievementsPage()),
            // the page of the five-over matches needn't load
            (ApiHelper.GetFiveOverPoolPage(), new FiveOverPoolPage { Status = ResponseStatus.Error })
        )
        {
            Manager = new() { UserId = 3, ManagerLevel = managerLevel },
        };
}
