using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ReputationTests : ClubTests
{
    [Fact]
    public void Reputation_page_leads_to_the_managers_achievements()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(AchievementsPage.UnlockLevel));
        Go(new ToReputation());
        Driver.WaitUntil(() => Driver.Screen.FindDeep<ReputationView>() is { } view && view.Achievements.Rows.Any());
        string first = Driver.Screen.FindDeep<ReputationView>()!.Achievements.Rows.First().Name;
        Driver.See("Your actions and success in the game");
        Driver.Press(Stage.Key.Escape);
        Driver.ScrollTo(first);
        Driver.Tap(first);
        Driver.WaitUntil(() => Game.Page?.Route is ToAchievements);
    }

    public static readonly TheoryData<Route> WithAchievements = [new ToTasks(), new ToReputation()];

    [Theory]
    [MemberData(nameof(WithAchievements))]
    public void Previous_page_shows_the_next_level_of_a_collected_achievement(Route page)
    {
        foreach (string hint in new[] { "MyTaskButtonVessiSeen", "Vessi_shown" })
            Game.SeenHints.Add(hint);
        HitSixes();
        Go(page);
        Driver.ScrollTo("Hit 20 sixes");
        Go(new ToAchievements());
        Driver.Tap("Collect");
        Driver.WaitUntil(() => Driver.Shows("Hit 60 sixes"));
        Driver.Press(Stage.Key.Escape);
        Driver.ScrollTo("Hit 60 sixes");
        Driver.DontSee("Hit 20 sixes");
    }

    [Fact]
    public void Reputation_page_counts_the_points_of_a_collected_achievement()
    {
        Game.SeenHints.Add("Vessi_shown");
        HitSixes();
        Go(new ToReputation());
        Driver.See(ToGo());
        string before = ToGo();
        Go(new ToAchievements());
        Driver.Tap("Collect");
        Driver.WaitUntil(() => Driver.Shows("Hit 60 sixes"));
        Driver.Press(Stage.Key.Escape);
        Driver.See(ToGo());
        Driver.DontSee(before);

        string ToGo() => $"{Game.Manager.PointsToNextLevel} points to go";
    }

    [Fact]
    public void Task_list_beside_the_achievements_drops_a_collected_achievement()
    {
        HitSixes();
        Driver.Screen.SideMargin = 300;
        Go(new ToAchievements());
        Driver.WaitUntil(IsAsked);
        Driver.Tap("Collect");
        Driver.WaitUntil(() => !IsAsked());

        bool IsAsked() =>
            Game.FindDeep<OverviewPanel>()!
                .Tasks.Lines.Any(line => line.Active && line.Task.PageName == PageNames.Achievements);
    }

    /// <summary>Gives the manager enough sixes for the first level of an achievement.</summary>
    void HitSixes() =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(AchievementsPage.UnlockLevel);
            World.Actions.Record(Manager, Actions.Six, 20);
        });

    [Fact]
    public void Reputation_page_shows_no_goal_above_the_highest_level()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = 1_000_000);
        Go(new ToReputation());
        Driver.See("Highest level");
        Driver.See("20");
        Driver.DontSee("21");
    }
}
