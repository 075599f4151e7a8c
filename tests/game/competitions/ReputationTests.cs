using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests how the pages about reputation and achievements work together.</summary>
public sealed class ReputationTests : ClubTests
{
    /// <summary>Reaches the first level of an achievement, "Hit 20 sixes". The next one is "Hit 60 sixes".</summary>
    void Hit20Sixes()
    {
        UnlockFeature(Feature.Achievements);
        ChangeWorld(() => World.Actions.Record(Manager, Actions.Six, 20));
    }

    void CollectAchievement()
    {
        Go(new ToAchievements());
        Driver.Tap("Collect");
        Driver.WaitUntil(() => Driver.Shows("Hit 60 sixes"));
    }

    [Fact]
    public void Reputation_page_leads_to_the_managers_achievements()
    {
        SkipExplanations();
        Hit20Sixes();
        Go(new ToReputation());

        Driver.ScrollTo("Hit 20 sixes");
        Driver.Tap("Hit 20 sixes");

        Driver.WaitUntil(() => Game.Page?.Route is ToAchievements);
    }

    [Fact]
    public void First_visit_to_the_reputation_page_explains_it()
    {
        Go(new ToReputation());

        Driver.See("Your actions and success in the game");
    }

    public static readonly TheoryData<Route> PagesWithAchievements = [new ToTasks(), new ToReputation()];

    [Theory]
    [MemberData(nameof(PagesWithAchievements))]
    public void Previous_page_shows_the_next_level_of_a_collected_achievement(Route page)
    {
        SkipExplanations();
        Hit20Sixes();
        Go(page);
        Driver.ScrollTo("Hit 20 sixes");

        CollectAchievement();
        Driver.Press(Key.Escape);

        Driver.ScrollTo("Hit 60 sixes");
        Driver.DontSee("Hit 20 sixes");
    }

    /// <summary>Skips what the pages about tasks and reputation explain at the first visit.</summary>
    void SkipExplanations()
    {
        Game.SeenHints.Add(HomeLessons.Tasks.Key);
        Game.SeenHints.Add(ReputationLessons.Reputation.Key);
    }

    [Fact]
    public void Reputation_page_counts_the_points_of_a_collected_achievement()
    {
        SkipExplanations();
        Hit20Sixes();
        Go(new ToReputation());
        string pointsBefore = DescribeMissingPoints();
        Driver.See(pointsBefore);

        CollectAchievement();
        Driver.Press(Key.Escape);

        Driver.See(DescribeMissingPoints());
        Driver.DontSee(pointsBefore);

        string DescribeMissingPoints() => $"{Game.Manager.PointsToNextLevel} points to go";
    }

    /// <summary>A wide window shows the manager's tasks beside the page.</summary>
    [Fact]
    public void Task_list_beside_the_achievements_drops_a_collected_achievement()
    {
        ShowTaskListBesidePage();
        Hit20Sixes(); // an achievement, whose reward can be collected
        Go(new ToAchievements());
        Driver.WaitUntil(HasTaskToCollect);

        Driver.Tap("Collect");

        Driver.WaitUntil(() => !HasTaskToCollect());
    }

    /// <summary>Makes the window so wide that it has room for the manager's tasks.</summary>
    void ShowTaskListBesidePage() => Driver.Screen.SideMargin = 300;

    /// <summary>Whether one of the tasks beside the page is to collect the reward of an achievement.</summary>
    bool HasTaskToCollect() =>
        Game.FindDeep<OverviewPanel>()!
            .Tasks.Lines.Any(line => line.Active && line.Task.PageName == PageNames.Achievements);

    [Fact]
    public void Reputation_page_shows_no_goal_above_the_highest_level()
    {
        const int HighestLevel = 20;
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = 1_000_000);

        Go(new ToReputation());

        Driver.See("Highest level");
        Driver.See($"{HighestLevel}");
        Driver.DontSee($"{HighestLevel + 1}");
    }
}
