using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ReputationTests : ClubTests
{
    [Fact]
    public void Who_wants_a_better_name_is_led_to_his_achievements()
    {
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(AchievementsPage.Level));
        Go(new ToReputation());
        Play.Until(() => Play.Screen.FindDeep<ReputationView>() is { } view && view.Achievements.Rows.Any());
        string first = Play.Screen.FindDeep<ReputationView>()!.Achievements.Rows.First().Name;
        Play.See("Your actions and success in the game");
        Play.Press(Stage.Key.Escape);
        Play.ScrollTo(first);
        Play.Tap(first);
        Play.Until(() => Game.Page?.Way is ToAchievements);
    }

    public static readonly TheoryData<Way> WithAchievements = [new ToTasks(), new ToReputation()];

    [Theory]
    [MemberData(nameof(WithAchievements))]
    public void Whoever_comes_back_from_collecting_an_achievement_sees_its_next_level(Way page)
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
    public void Whoever_has_collected_an_achievement_finds_its_points_counted_on_the_page_before()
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
    public void Beside_his_achievements_nobody_is_asked_to_collect_what_he_has_just_collected()
    {
        HitSixes();
        Play.Screen.Margin = 300;
        Go(new ToAchievements());
        Play.Until(IsAsked);
        Play.Tap("Collect");
        Play.Until(() => !IsAsked());

        bool IsAsked() => Game.FindDeep<DeskView>()!.Tasks.Lines.Any(line => line.Active && line.Task.PrefabPath == PageNames.Achievements);
    }

    /// <summary>Enough for the first level of an achievement.</summary>
    void HitSixes() => Change(() =>
    {
        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(AchievementsPage.Level);
        World.Deeds.Note(Manager, Deeds.Six, 20);
    });

    [Fact]
    public void Nothing_is_promised_above_the_highest_level()
    {
        Change(() => World.Managers.Change(Manager).Reputation = 1_000_000);
        Go(new ToReputation());
        Play.See("Highest level");
        Play.See("20");
        Play.DontSee("21");
    }
}
