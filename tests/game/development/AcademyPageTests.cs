using System.Runtime.CompilerServices;
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the Elite Academy, where players learn traits, with canned responses. Each discipline has a tree of three
/// traits, and three more above them. In the sample data, a player has learnt the batting trait "Last stand" and, above
/// it, "Finisher".
/// </summary>
public class AcademyPageTests
{
    /// <summary>Opens the academy's page for a player with the sample's traits.</summary>
    static ScreenDriver OpenAcademy(params string[] presses) => OpenAcademy(SampleAcademy.LearntTraits, presses);

    static ScreenDriver OpenAcademy(TraitTreesData traits, params string[] presses) =>
        new(
            SampleProfile.OpenPage(
                new ToEliteAcademy(SampleMarket.Star.Id),
                SampleAcademy.CreateAnswers(traits),
                presses
            )
        );

    static void FocusTrait(ScreenDriver driver, TraitTree tree, string type) =>
        driver.Screen.Focus.Set(tree.FindDeep<TraitBadge>(badge => badge.Trait.Type == type), byKey: true);

    /// <summary>
    /// The player has learnt "Last stand" and "Finisher", and can improve them. "Opener" is on another path, which is
    /// closed to him.
    /// </summary>
    [Theory]
    [InlineData("Last stand", "+9%", "league matches", true)]
    [InlineData("Finisher", "+8%", "league matches", true)]
    [InlineData("Opener", "+3%", "He chose another path", false)]
    public void Trait_shows_its_effect_and_whether_it_can_be_learnt(
        string trait,
        string effect,
        string note,
        bool canLearn
    )
    {
        var driver = OpenAcademy();
        driver.See(trait);

        driver.Tap(trait);

        driver.See(effect);
        driver.See(note);
        Assert.Equal(canLearn, driver.Screen.FindDeep<TraitButtons>()!.JoinButton.Enabled);
    }

    /// <summary>Opens the academy for a player, with a trait selected that may or may not suit him.</summary>
    static ScreenDriver OpenAcademyWithTrait(bool suitsPlayer, [CallerMemberName] string test = "")
    {
        var traits = SampleAcademy.LearntTraits;
        traits.Batting.HasSkillMismatch = !suitsPlayer;
        traits.Batting.SkillMismatchMessage = "This trait is for batsmen";
        CannedAnswer accepted = (ApiHelper.SendToAcademy(0, 0), new() { Message = "He has joined the academy" });
        CannedAnswer[] answers = [.. SampleAcademy.CreateAnswers(traits), accepted];
        return new(SampleProfile.OpenPage(new ToEliteAcademy(SampleMarket.Star.Id), answers), test);
    }

    [Fact]
    public void Player_joins_the_academy_without_a_question_if_the_trait_suits_him()
    {
        var driver = OpenAcademyWithTrait(suitsPlayer: true);

        driver.Tap("To the academy");

        driver.See("He has joined the academy");
    }

    [Fact]
    public void Academy_asks_for_confirmation_if_a_trait_does_not_suit_the_player()
    {
        var driver = OpenAcademyWithTrait(suitsPlayer: false);

        driver.Tap("To the academy");
        driver.See("This trait is for batsmen");
        driver.Tap("Yes");

        driver.See("He has joined the academy");
    }

    /// <summary>Traits are special abilities. A player has to learn "Last stand" before "Finisher".</summary>
    [Fact]
    public void Removing_a_trait_warns_that_dependent_traits_are_lost_too()
    {
        var driver = OpenAcademy();
        driver.See("Last stand");

        driver.Tap(driver.Screen.FindDeep<TraitStage>()!.RemoveButton);

        driver.See("He'll forget Last stand and Finisher.");
    }

    /// <summary>Creates the academy's page for a manager to whom nothing has been explained yet.</summary>
    static GamePage CreatePageForNewcomer() => CreatePageForNewcomer(SampleAcademy.LearntTraits);

    static GamePage CreatePageForNewcomer(TraitTreesData traits)
    {
        // the game reports presses on some buttons to the server, for statistics
        CannedAnswer logged = (ApiHelper.LogPurchaseEventOnServer("", "", ""), new());
        var page = SampleProfile.OpenPage(
            new ToEliteAcademy(SampleMarket.Star.Id),
            [.. SampleAcademy.CreateAnswers(traits), logged]
        );
        page.Game.SeenHints.RepeatAll();
        page.Game.Preferences.SetInt(ToEliteAcademy.IntroSeenKey, 0);
        return page;
    }

    [Fact]
    public void Academy_guide_stops_pointing_when_the_manager_chooses_instant_learning()
    {
        var page = CreatePageForNewcomer();
        var driver = new ScreenDriver(page);
        driver.Tap("Press to continue", until: "Select a trait");
        driver.Tap("Press to continue");
        driver.WaitUntil(() => page.Game.Assistant.IsPointing);

        driver.Tap("Learn now");

        driver.See("Instant trait");
        Assert.False(page.Game.Assistant.IsPointing);
    }

    [Fact]
    public void Newcomer_is_not_told_to_select_a_trait_while_a_player_is_at_the_academy()
    {
        var driver = new ScreenDriver(CreatePageForNewcomer(SampleAcademy.TraitInTraining));
        driver.See("Trait activates in");

        driver.Settle();

        Assert.False(driver.Shows("Welcome to the Elite Academy"));
    }

    /// <summary>
    /// Opens a player's traits for a manager to whom nothing has been explained, except perhaps the academy.
    /// </summary>
    static ScreenDriver OpenTraitsForNewManager(bool knowsAcademy)
    {
        var page = SampleProfile.OpenPage(SampleMarket.Star, "Traits");
        page.Game.SeenHints.RepeatAll();
        // the sample page sets these two hints directly, so the call above doesn't reset them
        page.Game.Preferences.SetInt(PlayerLessons.Specialist.Key, 0);
        page.Game.Preferences.SetInt(ToEliteAcademy.IntroSeenKey, knowsAcademy ? 1 : 0);
        return new(page);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Player_page_introduces_the_academy_only_to_managers_new_to_it(bool knowsAcademy)
    {
        var driver = OpenTraitsForNewManager(knowsAcademy);

        driver.Settle();

        bool introducesAcademy = driver.Shows("Your player is ready");
        Assert.Equal(!knowsAcademy, introducesAcademy);
    }

    [Fact]
    public void Academy_does_not_select_a_player_who_can_learn_no_trait_yet()
    {
        var driver = OpenAcademy("Squad");

        driver.Tap(SampleAcademy.Squad.UnskilledPlayers[1].Name);

        driver.See("This player needs more skill");
    }

    /// <summary>The academy's page is about one player at a time, whom the manager chooses from the squad.</summary>
    [Fact]
    public void Academy_shows_a_player_who_has_traits_even_if_he_cannot_learn_another()
    {
        var player = SampleAcademy.Squad.InexperiencedPlayers.First(player => player.Traits.Count > 0);
        Assert.False(player.CanLearnTrait);
        var driver = OpenAcademy("Squad");
        driver.See("Who learns next?"); // the title of the list

        driver.Tap(player.Name);

        driver.DontSee("Who learns next?");
        driver.See(player.GetLastName());
    }

    [Fact]
    public void Academy_offers_no_enrolment_while_the_players_traits_are_unavailable()
    {
        var refusal = new TraitTreesData { Status = ResponseStatus.Error, Message = "Not now" };

        var driver = OpenAcademy(refusal);

        driver.See("Not now");
        driver.See("His traits can't be loaded right now.");
        driver.DontSee("To the academy");
    }

    /// <summary>Opens the academy, and waits until it shows the tree of the batting traits.</summary>
    static (ScreenDriver Driver, TraitTree Tree) OpenTraitTree([CallerMemberName] string test = "")
    {
        var page = SampleProfile.OpenPage(
            new ToEliteAcademy(SampleMarket.Star.Id),
            SampleAcademy.CreateAnswers(SampleAcademy.LearntTraits)
        );
        var driver = new ScreenDriver(page, test);
        driver.See("Opener");
        return (driver, driver.Screen.FindDeep<TraitTree>()!);
    }

    [Theory]
    [InlineData("dasher")]
    [InlineData("middle_order")]
    public void Trait_tree_keeps_its_selected_trait_while_the_manager_looks_at_another(string type)
    {
        var (driver, tree) = OpenTraitTree();
        tree.Select(tree.TraitOf(type)!);

        driver.Tap("Bowling");
        driver.Tap("Batting");
        driver.Settle();

        Assert.Equal(type, tree.SelectedTrait?.Type);
    }

    /// <summary>
    /// The tree shows "top_order", "middle_order" and "lower_order" above "dasher", "finisher" and "chaser".
    /// </summary>
    [Theory]
    [InlineData("middle_order", Key.Right)]
    [InlineData("dasher", Key.Down)]
    [InlineData("finisher", Key.Right, Key.Down)]
    [InlineData("top_order", Key.Down, Key.Up)]
    [InlineData("dasher", Key.Down, Key.Left)] // there is nothing further left
    public void Arrow_keys_move_through_the_trait_tree(string selectedTrait, params Key[] keys)
    {
        var (driver, tree) = OpenTraitTree();
        FocusTrait(driver, tree, "top_order");

        foreach (var key in keys)
            driver.Press(key);

        Assert.Equal(selectedTrait, tree.SelectedTrait?.Type);
    }

    /// <summary>The arrow keys only move from one trait to the next, here from "Opener" to "Builder".</summary>
    [Fact]
    public void Player_page_opens_a_trait_with_Enter_but_not_with_arrow_keys()
    {
        var driver = new ScreenDriver(SampleProfile.OpenPage(SampleMarket.Star, "Traits"));
        driver.See("Opener");
        FocusOpener(driver);

        driver.Press(Key.Right);
        driver.Settle();
        Assert.Null(FindTitleOfOpenTrait(driver));

        driver.Press(Key.Enter);
        driver.Settle();
        Assert.Equal("Builder", FindTitleOfOpenTrait(driver));
    }

    static void FocusOpener(ScreenDriver driver) =>
        FocusTrait(driver, driver.Screen.FindDeep<TraitTree>()!, "top_order");

    /// <summary>Returns the title of the trait that a popup explains. Null if none is open.</summary>
    static string? FindTitleOfOpenTrait(ScreenDriver driver)
    {
        bool isOpen = driver.Screen.FindDeep<TraitPopup>() != null;
        return isOpen ? driver.Screen.FindDeep<TraitTree>()!.SelectedTrait?.Title : null;
    }

    /// <summary>The traits of a player who is learning one of them.</summary>
    static (TraitTreesData Traits, PlayerTrait LearntTrait) CreateTraitInTraining(int secondsLeft)
    {
        var traits = SampleAcademy.TraitInTraining;
        var trait = traits.Bowling.Tier1.Single(trait => trait.IsBeingLearnt);
        trait.TimeLeft = secondsLeft;
        return (traits, trait);
    }

    [Fact]
    public void Academy_page_shows_a_trait_as_learnt_when_the_course_ends()
    {
        var (traits, trait) = CreateTraitInTraining(secondsLeft: 3);
        var driver = OpenAcademy(traits);
        driver.See("Finish now");

        // the page requests the traits again when the countdown ends
        trait.IsBeingLearnt = false;
        trait.TimeLeft = 0;
        trait.IsLevelLearnt = true;

        driver.See("Learnt");
    }

    [Fact]
    public void Manager_who_brings_a_player_back_is_asked_whether_he_should_play()
    {
        var (traits, _) = CreateTraitInTraining(secondsLeft: 3000);
        // the game reports offers to finish a course to the server, for statistics
        CannedAnswer logged = (ApiHelper.LogPurchaseEventOnServer("", "", ""), new());
        var page = SampleProfile.OpenPage(
            new ToEliteAcademy(SampleMarket.Star.Id),
            [.. SampleAcademy.CreateAnswers(traits, role: "He would bat at 2."), logged]
        );
        var driver = new ScreenDriver(page);

        driver.Tap("Finish now");
        driver.Tap("Yes");
        driver.Tap("Great!");

        driver.See("He would bat at 2.");
    }

    /// <summary>The page requests the squad again when the countdown to the end of the course is over.</summary>
    [Fact]
    public void Academy_squad_list_updates_when_a_player_finishes_the_course()
    {
        var (traits, _) = CreateTraitInTraining(secondsLeft: 3);
        var driver = OpenAcademy(traits, "Squad");
        driver.See("At the academy");

        var nobody = new Player();
        traits.PlayerInEliteAcademy = nobody;

        driver.DontSee("At the academy");
    }

    /// <summary>The page begins with the batting traits, such as "Opener".</summary>
    [Fact]
    public void Player_page_still_shows_the_bowling_traits_after_one_of_them_is_learnt()
    {
        var driver = new ScreenDriver(SampleProfile.OpenPage(SampleMarket.Star, "Traits"));
        driver.Tap("Bowling");

        LearnTrait(driver, "New ball");

        driver.See("New ball");
        Assert.False(driver.Shows("Opener"));
    }

    static void LearnTrait(ScreenDriver driver, string trait)
    {
        driver.Tap(trait);
        driver.Tap("Learn now");
        driver.Tap("Yes");
        driver.Tap("Great!");
        driver.DontSee("Great!");
        driver.Settle();
    }

    /// <summary>Opens the traits of one of the manager's players.</summary>
    /// <param name="getTraits">Returns the server's response to each request for the traits.</param>
    static ScreenDriver OpenTraits(Func<TraitTreesData> getTraits, [CallerMemberName] string test = "")
    {
        var profile = new PlayerProfileData
        {
            Player = new() { Id = 1, TeamId = SampleGame.Manager.TeamId },
        };
        CannedAnswer[] answers =
        [
            .. SampleProfile.Career,
            (ApiHelper.GetPlayerProfile(0, false), profile),
            new(ApiHelper.GetTraitTrees(0).Path, _ => getTraits()),
        ];
        return new(SampleProfile.OpenPage(new ToPlayer(1), answers, "Traits"), test);
    }

    [Fact]
    public void Traits_that_failed_to_load_can_be_requested_again()
    {
        const string TraitInSample = "Last stand";
        var response = new TraitTreesData { Status = "ERROR", Message = "Not now" };
        var driver = OpenTraits(() => response);
        driver.See("Not now");

        response = SampleAcademy.LearntTraits;
        driver.Tap("Try again");

        driver.See(TraitInSample);
    }
}
