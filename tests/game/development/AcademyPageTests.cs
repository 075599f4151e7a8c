using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class AcademyPageTests
{
    [Theory]
    [InlineData("Last stand", "+9%", "league matches", true)]
    [InlineData("Finisher", "+8%", "league matches", true)]
    [InlineData("Opener", "+3%", "He chose another path", false)]
    public void Trait_shows_its_effect_and_whether_it_can_be_learnt(
        string trait,
        string effect,
        string state,
        bool open
    )
    {
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.Star.Id),
                SampleAcademy.Answers(SampleAcademy.LearntTraits)
            )
        );
        driver.See(trait);
        driver.Tap(trait);
        driver.See(effect);
        driver.See(state);
        Assert.Equal(open, driver.Screen.FindDeep<TraitButtons>()!.JoinButton.Enabled);
    }

    [Theory]
    [InlineData(false, "He is on his way")]
    [InlineData(true, "He is a bowler")]
    public void Academy_asks_for_confirmation_only_if_a_trait_does_not_suit_the_player(bool isBowler, string seen)
    {
        var trees = SampleAcademy.LearntTraits;
        trees.Batting.HasSkillMismatch = isBowler;
        trees.Batting.SkillMismatchMessage = "He is a bowler";
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.Star.Id),
                [
                    .. SampleAcademy.Answers(trees),
                    (ApiHelper.SendToAcademy(0, 0), new() { Message = "He is on his way" }),
                ]
            )
        );
        driver.Tap("To the academy");
        driver.See(seen);
    }

    [Fact]
    public void Removing_a_trait_warns_that_dependent_traits_are_lost_too()
    {
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.Star.Id),
                SampleAcademy.Answers(SampleAcademy.LearntTraits)
            )
        );
        driver.See("Last stand");
        driver.Tap(driver.Screen.FindDeep<TraitStage>()!.RemoveButton);
        driver.See("He'll forget Last stand and Finisher.");
    }

    [Fact]
    public void Academy_guide_stops_pointing_when_the_manager_chooses_instant_learning()
    {
        var page = SampleProfile.Page(
            new ToEliteAcademy(SampleMarket.Star.Id),
            [
                .. SampleAcademy.Answers(SampleAcademy.LearntTraits),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            ]
        );
        page.Game.SeenHints.RepeatAll();
        page.Game.Preferences.SetInt(ToEliteAcademy.IntroSeenKey, 0);
        var driver = new ScreenDriver(page);
        driver.Tap("Press to continue", wanted: "Select a trait");
        driver.Tap("Press to continue");
        driver.WaitUntil(() => page.Game.Assistant.IsPointing);
        driver.Tap("Learn now");
        driver.See("Instant trait");
        Assert.False(page.Game.Assistant.IsPointing);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Player_page_introduces_the_academy_only_to_managers_new_to_it(bool hasSeenIntro)
    {
        var page = SampleProfile.Page(SampleMarket.Star, "Traits");
        page.Game.SeenHints.RepeatAll();
        page.Game.Preferences.SetInt(ToEliteAcademy.IntroSeenKey, hasSeenIntro ? 1 : 0);
        page.Game.Preferences.SetInt(PlayerLessons.Specialist.Key, 0);
        var driver = new ScreenDriver(page);
        driver.Wait(1);
        Assert.Equal(!hasSeenIntro, driver.Shows("Your player is ready"));
    }

    [Fact]
    public void Academy_selects_only_players_who_can_learn_or_have_traits()
    {
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.Star.Id),
                SampleAcademy.Answers(SampleAcademy.LearntTraits),
                "Squad"
            )
        );
        driver.Tap(SampleAcademy.Squad.UnskilledPlayers[1].Name);
        driver.See("This player needs more skill");
        driver.Tap("Close");
        driver.Tap(SampleAcademy.Squad.InexperiencedPlayers[0].Name);
        driver.DontSee("Who learns next?");
    }

    [Fact]
    public void Academy_offers_no_enrolment_while_the_players_traits_are_unavailable()
    {
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.Star.Id),
                [
                    (ApiHelper.GetEliteAcademyPage(), SampleAcademy.Squad),
                    (ApiHelper.GetTraitTrees(0), new TraitTreesData { Status = "ERROR", Message = "Not now" }),
                ]
            )
        );
        driver.See("Not now");
        driver.See("His traits can't be loaded right now.");
        driver.DontSee("To the academy");
    }

    [Fact]
    public void Trait_trees_keep_their_selected_trait_when_the_manager_switches_between_them()
    {
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.Star.Id),
                SampleAcademy.Answers(SampleAcademy.LearntTraits)
            )
        );
        driver.See("Opener");
        var tree = driver.Screen.FindDeep<TraitTree>()!;
        foreach (string type in new[] { "dasher", "middle_order" })
        {
            tree.Select(tree.TraitOf(type)!);
            driver.Tap("Bowling");
            driver.Tap("Batting");
            driver.Wait(.5);
            Assert.Equal(type, tree.SelectedTrait?.Type);
        }
    }

    [Fact]
    public void Arrow_keys_move_through_the_trait_tree()
    {
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.Star.Id),
                SampleAcademy.Answers(SampleAcademy.LearntTraits)
            )
        );
        driver.See("Opener");
        var tree = driver.Screen.FindDeep<TraitTree>()!;
        driver.Screen.Focus.Set(tree.FindDeep<TraitBadge>(badge => badge.Trait.Type == "top_order"), byKey: true);
        foreach (
            var (key, trait) in new[]
            {
                (Key.Right, "middle_order"),
                (Key.Down, "finisher"),
                (Key.Left, "dasher"),
                (Key.Left, "dasher"),
                (Key.Up, "top_order"),
            }
        )
        {
            driver.Press(key);
            Assert.Equal(trait, tree.SelectedTrait?.Type);
        }
    }

    [Fact]
    public void Player_page_opens_a_trait_with_Enter_but_not_with_arrow_keys()
    {
        var driver = new ScreenDriver(SampleProfile.Page(SampleMarket.Star, "Traits"));
        driver.See("Opener");
        var tree = driver.Screen.FindDeep<TraitTree>()!;
        driver.Screen.Focus.Set(tree.FindDeep<TraitBadge>(badge => badge.Trait.Type == "top_order"), byKey: true);
        driver.Press(Key.Right);
        driver.Wait(1);
        Assert.Null(driver.Screen.FindDeep<TraitPopup>());
        driver.Press(Key.Enter);
        driver.WaitUntil(() => driver.Screen.FindDeep<TraitPopup>() != null, "the trait is open");
        Assert.Equal("middle_order", tree.SelectedTrait?.Type);
    }

    [Fact]
    public void Academy_page_shows_a_trait_as_learnt_when_the_course_ends()
    {
        var trees = SampleAcademy.TraitInTraining;
        var trait = trees.Bowling.Tier1.Single(trait => trait.IsBeingLearnt);
        trait.TimeLeft = 3;
        var driver = new ScreenDriver(
            SampleProfile.Page(new ToEliteAcademy(SampleMarket.LongNamePlayer.Id), SampleAcademy.Answers(trees))
        );
        driver.See("Finish now");
        trait.IsBeingLearnt = false;
        trait.TimeLeft = 0;
        trait.IsLevelLearnt = true;
        driver.See("Learnt");
    }

    [Fact]
    public void Academy_squad_list_updates_when_a_player_finishes_the_course()
    {
        var trees = SampleAcademy.TraitInTraining;
        trees.Bowling.Tier1.Single(trait => trait.IsBeingLearnt).TimeLeft = 3;
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToEliteAcademy(SampleMarket.LongNamePlayer.Id),
                SampleAcademy.Answers(trees),
                "Squad"
            )
        );
        driver.See("At the academy");
        trees.PlayerInEliteAcademy = new();
        driver.DontSee("At the academy");
    }

    [Fact]
    public void Player_page_keeps_the_same_trait_tree_after_a_trait_is_learnt()
    {
        var driver = new ScreenDriver(SampleProfile.Page(SampleMarket.Star, "Traits"));
        foreach (string button in new[] { "Bowling", "New ball", "Learn now", "Yes", "Great!" })
            driver.Tap(button);
        driver.DontSee("Great!");
        driver.Wait(1);
        driver.See("New ball");
    }

    [Fact]
    public void Traits_that_failed_to_load_can_be_requested_again()
    {
        bool isAvailable = false;
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToPlayer(1),
                [
                    .. SampleProfile.Career,
                    (
                        ApiHelper.GetPlayerProfile(0, false),
                        new PlayerProfileData
                        {
                            Player = new() { Id = 1, TeamId = SampleGame.Manager.TeamId },
                        }
                    ),
                    new(ApiHelper.GetTraitTrees(0).Path, _ =>
                        isAvailable ? SampleAcademy.LearntTraits : new() { Status = "ERROR", Message = "Not now" }
                    ),
                ],
                "Traits"
            )
        );
        driver.See("Not now");
        isAvailable = true;
        driver.Tap("Try again");
        driver.See("Last stand");
    }
}
