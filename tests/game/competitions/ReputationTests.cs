using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ReputationTests : ClubTests
{
    [Fact]
    public void Reputation_page_leads_to_the_managers_achievements()
    {
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(AchievementsPage.Level));
        Go(new ToReputation());
        Play.Until(() => Play.Screen.FindDeep<ReputationView>() is { } view && view.Achievements.Rows.Any());
        string first = Play.Screen.FindDeep<ReputationView>()!.Achievements.Rows.First().Name;
        Play.See("Your actions and success in the game");
        Play.Press(Stage.Key.Escape);
        Play.ScrollTo(first);
        Play.Tap(first);
        Play.Until(() => Game.Page?.Route is ToAchievements);
    }

    public static readonly TheoryData<Route> WithAchievements = [new ToTasks(), new ToReputation()];

    [Theory]
    [MemberData(nameof(WithAchievements))]
    public void Previous_page_shows_the_next_level_of_a_collected_achievement(Route page)
    {
        foreach (string told in new[] { "MyTaskButtonVessiSeen", "Vessi_shown" }) Game.Told.Add(told);
        HitSixes();
        Go(page);
        Play.ScrollTo("Hit 20 sixes");
        Go(new ToAchievements());
        Play.Tap("Collect");
        Play.Until(() => Play.Says("Hit 60 sixes"));
        Play.Press(Stage.Key.Escape);
        Play.ScrollTo("Hit 60 sixes");
        Play.DontSee("Hit 20 sixes");
    }

    [Fact]
    public void Reputation_page_counts_the_points_of_a_collected_achievement()
    {
        Game.Told.Add("Vessi_shown");
        HitSixes();
        Go(new ToReputation());
        Play.See(ToGo());
        string before = ToGo();
        Go(new ToAchievements());
        Play.Tap("Collect");
        Play.Until(() => Play.Says("Hit 60 sixes"));
        Play.Press(Stage.Key.Escape);
        Play.See(ToGo());
        Play.DontSee(before);

        string ToGo() => $"{Game.Manager.PointsForNextMrpLevel} points to go";
    }

    [Fact]
    public void Task_list_beside_the_achievements_drops_a_collected_achievement()
    {
        HitSixes();
        Play.Screen.Margin = 300;
        Go(new ToAchievements());
        Play.Until(IsAsked);
        Play.Tap("Collect");
        Play.Until(() => !IsAsked());

        bool IsAsked() => Game.FindDeep<DeskView>()!.Tasks.Lines.Any(line => line.Active && line.Task.PrefabPath == PageNames.Achievements);
    }

    /// <summary>Gives the manager enough sixes for the first level of an achievement.</summary>
    void HitSixes() => Change(() =>
    {
        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(AchievementsPage.Level);
        World.Deeds.Note(Manager, Deeds.Six, 20);
    });

    [Fact]
    public void Reputation_page_shows_no_goal_above_the_highest_level()
    {
        Change(() => World.Managers.Change(Manager).Reputation = 1_000_000);
        Go(new ToReputation());
        Play.See("Highest level");
        Play.See("20");
        Play.DontSee("21");
    }
}
