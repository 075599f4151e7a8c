using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of the personal coach, whose cards improve players, with canned responses.</summary>
public class CoachPageTests
{
    static readonly Player player = SampleTraining.Squad[0];

    /// <summary>A club may owe this amount, but not more.</summary>
    const int MaxDebt = 4_999_999;

    /// <summary>Creates the coach's page for a player.</summary>
    static GamePage CreatePage(PersonalCoachData data, params CannedAnswer[] otherAnswers) =>
        CreatePage(_ => data, otherAnswers);

    static GamePage CreatePage(Func<ApiRequest, PersonalCoachData> getData, params CannedAnswer[] otherAnswers) =>
        new(
            new ToPersonalCoach(),
            [
                new(ApiHelper.GetPersonalCoachPlayer(0).Path, getData),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
                .. otherAnswers,
            ]
        )
        {
            SeenHints = [DevelopmentLessons.Coach.Key],
        };

    /// <summary>Opens the page for a player who can use some of the manager's cards.</summary>
    static ScreenDriver Open(int clubMoney = 0)
    {
        var page = CreatePage(SampleCoach.CreateData(player));
        page.Manager.Money = clubMoney;
        var driver = new ScreenDriver(page);
        driver.See("Choose cards");
        return driver;
    }

    /// <summary>
    /// Coach cards improve a player, but their use costs money. A club may owe some money, up to a limit.
    /// </summary>
    [Theory]
    [InlineData(-MaxDebt, "Apply at least one card")]
    [InlineData(-MaxDebt - 1, "You don't have enough club money")]
    public void Upgrade_without_a_selected_card_explains_what_is_missing(int clubMoney, string message)
    {
        var driver = Open(clubMoney);

        driver.Tap(driver.Screen.FindDeep<PersonalCoachView>()!.UpgradeButton);

        driver.See(message);
    }

    /// <summary>The test has no response for the upgrade request, so it fails if the game sends one.</summary>
    [Fact]
    public void Upgrade_is_refused_if_the_club_is_too_deep_in_debt()
    {
        var driver = Open(clubMoney: -MaxDebt - 1);
        driver.Tap(driver.Screen.FindDeep<PersonalCoachView>()!.Cards.First());

        driver.Tap("Upgrade");

        driver.See("You don't have enough club money");
    }

    [Fact]
    public void Coach_page_points_to_other_players_if_no_card_suits_the_selected_one()
    {
        var driver = new ScreenDriver(CreatePage(SampleCoach.CreateData(player, areUsable: false)));

        driver.See("to see who can use your cards");
    }

    [Fact]
    public void Arrow_keys_move_between_the_player_and_the_coach_cards()
    {
        var driver = Open();
        var page = driver.Screen.FindDeep<PersonalCoachView>()!;

        driver.Press(Key.Tab);
        Assert.Same(page.Player.ChangePlayer, driver.Screen.Focus.Node);

        driver.Press(Key.Down);
        Assert.Same(page.Cards.First(), driver.Screen.Focus.Node);

        driver.Press(Key.Up);
        Assert.Same(page.Player.ChangePlayer, driver.Screen.Focus.Node);
    }

    /// <summary>The button for the upgrade shows what the use of the selected cards costs.</summary>
    [Fact]
    public void Selected_coach_card_and_its_cost_stay_when_the_page_reloads()
    {
        var page = CreatePage(_ => SampleCoach.CreateData(player));
        var driver = new ScreenDriver(page);
        var view = SelectFirstCard(driver);
        var costBefore = view.UpgradeButton.Cost;
        Assert.NotNull(costBefore);

        ReloadCards(driver, page);

        Assert.True(view.Cards.First().IsSelected);
        Assert.Equal(costBefore, view.UpgradeButton.Cost);
    }

    static PersonalCoachView SelectFirstCard(ScreenDriver driver)
    {
        driver.See("Choose cards");
        var view = driver.Screen.FindDeep<PersonalCoachView>()!;
        driver.Tap(view.Cards.First());
        driver.See("Upgrade");
        return view;
    }

    /// <summary>Makes the page request its data again, and waits until it shows the new cards.</summary>
    static void ReloadCards(ScreenDriver driver, GamePage page)
    {
        var view = driver.Screen.FindDeep<PersonalCoachView>()!;
        var cardBefore = view.Cards.First().Card;
        driver.Screen.RunGuarded(() => page.Game.Page!.Resume());
        driver.WaitUntil(() => view.Cards.First().Card != cardBefore);
    }

    /// <summary>The data that the server sends whenever the page requests it.</summary>
    PersonalCoachData dataOnServer = SampleCoach.CreateData(player);

    /// <summary>Opens the page, and selects a card, but doesn't use it yet.</summary>
    /// <param name="answerToUpgrade">The server's answer when the manager presses "Upgrade".</param>
    (ScreenDriver Driver, PersonalCoachView View) OpenAndSelectCard(ApiResponse answerToUpgrade)
    {
        var page = CreatePage(_ => dataOnServer, (ApiHelper.UseCoachCards(0, []), answerToUpgrade));
        var driver = new ScreenDriver(page);
        return (driver, SelectFirstCard(driver));
    }

    void RemoveAllCardsFromServer()
    {
        dataOnServer = SampleCoach.CreateData(player);
        dataOnServer.CoachCards.Clear();
    }

    [Fact]
    public void Coach_cards_disappear_after_the_upgrade_that_uses_them()
    {
        var (driver, view) = OpenAndSelectCard(answerToUpgrade: new() { Status = ResponseStatus.Success });

        RemoveAllCardsFromServer(); // as the upgrade does
        driver.Tap("Upgrade");

        driver.See("Great!"); // the button below the improved skills
        driver.WaitUntil(() => !view.Cards.Any());
    }

    [Fact]
    public void Coach_cards_disappear_if_they_were_already_used_on_another_machine()
    {
        var refusal = new ApiResponse { Status = ResponseStatus.Error, Message = "They are gone." };
        var (driver, view) = OpenAndSelectCard(answerToUpgrade: refusal);

        RemoveAllCardsFromServer(); // the manager uses them on the other machine
        driver.Tap("Upgrade");

        driver.See("They are gone.");
        driver.WaitUntil(() => !view.Cards.Any());
    }

    [Fact]
    public void Coach_page_shows_newcomers_skill_levels_as_numbers()
    {
        var data = SampleCoach.CreateData(player);
        int level = SkillScale.LevelNumberOf(data.Skills[0].CurrentLevelName);
        var page = CreatePage(data);
        page.Manager = SampleGame.Newcomer;

        var driver = new ScreenDriver(page);

        driver.See($"Level {level}");
    }

    [Fact]
    public void Coach_page_marks_a_skill_that_cannot_be_improved_any_further()
    {
        var data = SampleCoach.CreateData(player);
        var fullSkill = data.Skills[1];
        fullSkill.PointsGained = fullSkill.PointsRequired;

        var driver = new ScreenDriver(CreatePage(data));
        driver.See("Max");

        Assert.Equal("Max", FindBar(driver, fullSkill).Note);
    }

    static SkillBar FindBar(ScreenDriver driver, SkillProgress skill) =>
        driver.Screen.FindDeep<Pressable>(line => line.Name == skill.SkillKey)!.FindDeep<SkillBar>()!;

    /// <summary>Creates a bar that shows how close a skill is to its next level.</summary>
    static (Screen Screen, SkillBar Bar) ShowBar(SkillProgress skill)
    {
        var screen = new Screen();
        var bar = screen.Add(new SkillBar());
        bar.Show(skill);
        return (screen, bar);
    }

    /// <summary>The part of the bar that is filled, from 0 to 1, including the preview.</summary>
    static float GetShownProgress(SkillBar bar) => bar.Progress + bar.AddedProgress;

    static bool HasReached(SkillBar bar, SkillProgress skill) =>
        Math.Abs(CoachingCalculator.ProgressOf(skill) - GetShownProgress(bar)) < .001f;

    static void AssertShows(SkillBar bar, SkillProgress skill)
    {
        Assert.Equal(skill.CurrentLevelName, bar.Level);
        Assert.True(HasReached(bar, skill));
    }

    static void FinishMovement(Screen screen)
    {
        for (int i = 0; i < 20; i++)
            screen.Step(.1f);
    }

    /// <summary>While coach cards are selected, the bar shows what the skill would be with their points.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(300)] // reaches the next level, so the bar has to fill up and begin again
    public void Skill_bar_moves_to_the_preview_of_selected_cards_and_back(int points)
    {
        var skill = SampleCoach.CreateData(player).Skills[0];
        var skillWithCards = CoachingCalculator.AddPoints(skill, points);
        var (screen, bar) = ShowBar(skill);

        bar.Preview(skill, planned: skillWithCards);
        FinishMovement(screen);
        AssertShows(bar, skillWithCards);

        bar.Preview(skill, planned: skill);
        FinishMovement(screen);
        AssertShows(bar, skill);
    }

    /// <summary>The bar moves gradually to what the skill would be with the points of the selected cards.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(300)] // reaches the next level, so the bar has to fill up and begin again
    public void Skill_bar_returns_if_the_cards_are_deselected_while_it_moves(int pointsOfCards)
    {
        var skill = SampleCoach.CreateData(player).Skills[0];
        var skillWithCards = CoachingCalculator.AddPoints(skill, pointsOfCards);
        var (screen, bar) = ShowBar(skill);
        bar.Preview(skill, planned: skillWithCards);
        screen.Step(.3f);
        Assert.False(HasReached(bar, skill)); // it has left its place

        var skillWithoutCards = skill;
        bar.Preview(skill, planned: skillWithoutCards);
        FinishMovement(screen);

        AssertShows(bar, skillWithoutCards);
    }
}
