using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class CoachPageTests
{
    [
        Theory,
        InlineData(-4_999_999, "Apply at least one card"),
        InlineData(-5_000_000, "You don't have enough club money")
    ]
    public void Upgrade_without_a_selected_card_explains_what_is_missing(int balance, string message)
    {
        var driver = Open(balance);
        driver.Tap(driver.Screen.FindDeep<PersonalCoachView>()!.UpgradeButton);
        driver.See(message);
    }

    /// <summary>The test has no response for the upgrade request, so it fails if the game sends one.</summary>
    [Fact]
    public void Upgrade_is_refused_if_the_club_is_too_deep_in_debt()
    {
        var driver = Open(-5_000_000);
        driver.Tap(driver.Screen.FindDeep<PersonalCoachView>()!.Cards.First());
        driver.Tap("Upgrade");
        driver.See("You don't have enough club money");
    }

    [Fact]
    public void Coach_page_points_to_other_players_if_no_card_suits_the_selected_one()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToPersonalCoach(),
                (ApiHelper.GetPersonalCoachPlayer(0), SampleCoach.DataFor(SampleTraining.Squad[0], areUsable: false)),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.See("to see who can use your cards");
    }

    [Fact]
    public void Arrow_keys_move_between_the_player_and_the_coach_cards()
    {
        var driver = Open(0);
        var page = driver.Screen.FindDeep<PersonalCoachView>()!;
        foreach (
            var (key, reached) in new[]
            {
                (Key.Tab, page.Player.ChangePlayer),
                (Key.Down, page.Cards.First()),
                (Key.Up, (Node)page.Player.ChangePlayer),
            }
        )
        {
            driver.Press(key);
            Assert.Same(reached, driver.Screen.Focus.Node);
        }
    }

    [Fact]
    public void Selected_coach_cards_stay_selected_when_the_page_reloads()
    {
        var driver = Open(0);
        var page = driver.Screen.FindDeep<PersonalCoachView>()!;
        driver.Tap(page.Cards.First());
        driver.See("Upgrade");
        string cost = page.UpgradeButton.Cost!.Value.Amount;
        var first = page.Cards.First().Card;
        driver.Screen.RunGuarded(() => GameManager.FindFor(page)!.Page!.Resume());
        driver.WaitUntil(() => page.Cards.First().Card != first);
        Assert.Equal((true, cost), (page.Cards.First().IsSelected, page.UpgradeButton.Cost?.Amount));
    }

    [Theory]
    [InlineData(ResponseStatus.Success, "Great!")]
    [InlineData(ResponseStatus.Error, "They are gone.")]
    public void Spent_coach_cards_disappear_whether_the_upgrade_succeeds_or_fails(string status, string text)
    {
        var first = SampleCoach.DataFor(SampleTraining.Squad[0]);
        var later = SampleCoach.DataFor(SampleTraining.Squad[0]);
        later.CoachCards.Clear();
        bool isLater = false;
        var driver = new ScreenDriver(
            new GamePage(
                new ToPersonalCoach(),
                new CannedAnswer(ApiHelper.GetPersonalCoachPlayer(0).Path, _ => isLater ? later : first),
                (ApiHelper.UseCoachCards(0, []), new() { Status = status, Message = "They are gone." }),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
            {
                SeenHints = ["ftue_reached_pc_page"],
            }
        );
        driver.See("Choose cards");
        var page = driver.Screen.FindDeep<PersonalCoachView>()!;
        driver.Tap(page.Cards.First());
        isLater = true;
        driver.Tap("Upgrade");
        driver.See(text);
        driver.WaitUntil(() => !page.Cards.Any());
    }

    static ScreenDriver Open(int balance)
    {
        var manager = SampleGame.Manager;
        manager.Money = balance;
        var driver = new ScreenDriver(
            new GamePage(
                new ToPersonalCoach(),
                (ApiHelper.GetPersonalCoachPlayer(0), SampleCoach.DataFor(SampleTraining.Squad[0])),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
            {
                Manager = manager,
                SeenHints = ["ftue_reached_pc_page"],
            }
        );
        driver.See("Choose cards");
        return driver;
    }

    [Fact]
    public void Coach_page_shows_newcomers_skill_levels_as_numbers()
    {
        var data = SampleCoach.DataFor(SampleTraining.Squad[0]);
        data.Skills[1].PointsGained = data.Skills[1].PointsRequired;
        var driver = new ScreenDriver(
            new GamePage(
                new ToPersonalCoach(),
                (ApiHelper.GetPersonalCoachPlayer(0), data),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
            {
                Manager = SampleGame.Newcomer,
                SeenHints = ["ftue_reached_pc_page"],
            }
        );
        driver.See($"Level {SkillScale.LevelNumberOf(data.Skills[0].CurrentLevelName)}");
        driver.See("Max");
    }

    [Theory, InlineData(10), InlineData(300)]
    public void Skill_bar_moves_to_the_preview_of_selected_cards_and_back(int points)
    {
        var skill = SampleCoach.DataFor(SampleTraining.Squad[0]).Skills[0];
        var planned = CoachingCalculator.AddPoints(skill, points);
        var screen = new Screen();
        var bar = screen.Add(new SkillBar());
        bar.Show(skill);
        foreach (var next in new[] { planned, skill, planned })
        {
            // the preview changes while the bar is still moving
            bar.Preview(skill, next == planned ? skill : planned);
            screen.Step(.3f);
            bar.Preview(skill, next);
            float begin = bar.Progress + bar.AddedProgress;
            for (int i = 0; i < 20; i++)
                screen.Step(.1f);
            Assert.NotEqual(begin, CoachingCalculator.ProgressOf(next), .001f);
            Assert.Equal(next.CurrentLevelName, bar.Level);
            Assert.Equal(CoachingCalculator.ProgressOf(next), bar.Progress + bar.AddedProgress, .001f);
        }
    }
}
