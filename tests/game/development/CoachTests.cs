/*
 * Checks the page where coach cards improve a player's skills, by running it in a RealPage with
 * canned server answers and then tapping and reading it as a manager would. Tests that need
 * nothing but a certain balance call Open, which returns once the page shows "Choose cards". Tests
 * that need other answers or another manager build their own Play. The skill bar is tested without
 * page or server: it stands alone on a Screen, whose time the test moves on in steps.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class CoachTests
{
    /// <summary>
    /// The two balances lie on both sides of the debt limit. At -4,999,999 the missing card is
    /// reported, but at -5,000,000 the debt is, although no card is selected here either. So the
    /// debt message takes precedence.
    /// </summary>
    [Theory, InlineData(-4_999_999, "Apply at least one card"), InlineData(-5_000_000, "You do not have enough finance")]
    public void Upgrade_without_a_selected_card_explains_what_is_missing(int balance, string told)
    {
        var play = Open(balance);
        play.Tap(play.Screen.FindDeep<PersonalCoachView>()!.UpgradeButton);
        play.See(told);
    }

    /// <summary>The upgrade request has no canned answer, so that the test fails if it is sent.</summary>
    [Fact]
    public void Upgrade_is_refused_if_the_club_is_too_deep_in_debt()
    {
        var play = Open(-5_000_000);
        // With a card selected, the debt is the one reason left for a refusal.
        play.Tap(play.Screen.FindDeep<PersonalCoachView>()!.Cards.First());
        play.Tap("Upgrade");
        play.See("You do not have enough finance");
    }

    [Fact]
    public void Coach_page_points_to_other_players_if_no_card_suits_this_one()
    {
        // Here the sample cards are made with forHim: false, so the page loads normally but has
        // none for the player it shows.
        var play = new Play(new RealPage(
            new ToPersonalCoach(), (ApiHelper.PersonalCoachRevampIndexUrl(0), SampleCoach.Of(SampleTraining.Squad[0], forHim: false)),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())));
        play.See("Press Change to see whom they suit");
    }

    [Fact]
    public void Arrow_keys_move_between_the_player_and_the_coach_cards()
    {
        var play = Open(0);
        var page = play.Screen.FindDeep<PersonalCoachView>()!;
        // The steps build on each other: Down starts where Tab has left the focus, and Up must
        // lead back there. The cast to Node gives the array's tuples a common type.
        foreach (var (key, reached) in new[] { (Key.Tab, page.Player.ChangePlayer), (Key.Down, page.Cards.First()), (Key.Up, (Node)page.Player.ChangePlayer) })
        {
            play.Press(key);
            Assert.Same(reached, play.Screen.Focus.Node);
        }
    }

    [Fact]
    public void Selected_coach_cards_stay_selected_when_the_page_reloads()
    {
        var play = Open(0);
        var page = play.Screen.FindDeep<PersonalCoachView>()!;
        play.Tap(page.Cards.First());
        play.See("Upgrade");
        string cost = page.UpgradeButton.Cost!.Value.Amount;
        var first = page.Cards.First().Card;
        play.Screen.Guarded(() => GameManager.Of(page)!.Page!.ShowAgain());
        // Another Card object in the first tile proves that the reloaded data has arrived. Without
        // this wait, the assertion could look at the old tiles and pass without testing the
        // reload.
        play.Until(() => page.Cards.First().Card != first);
        // The cost must return too, which shows that the button still counts the card, and not
        // just that the tile looks selected.
        Assert.Equal((true, cost), (page.Cards.First().Chosen, page.UpgradeButton.Cost?.Amount));
    }

    [Theory]
    [InlineData(AnswerStatus.Success, "Great!")]
    [InlineData(AnswerStatus.Error, "They are gone.")]
    public void Spent_coach_cards_disappear_whether_the_upgrade_succeeds_or_fails(string status, string told)
    {
        var (first, later) = (SampleCoach.Of(SampleTraining.Squad[0]), SampleCoach.Of(SampleTraining.Squad[0]));
        later.PccCards.Clear();
        bool isLater = false;
        var play = new Play(new RealPage(
            new ToPersonalCoach(), new CannedAnswer(ApiHelper.PersonalCoachRevampIndexUrl(0).Path, _ => isLater ? later : first),
            (ApiHelper.SendPccUpgradeData(0, []), new() { Status = status, Message = "They are gone." }),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())) { Seen = ["ftue_reached_pc_page"] });
        play.See("Choose cards");
        var page = play.Screen.FindDeep<PersonalCoachView>()!;
        play.Tap(page.Cards.First());
        // This must come after the first load, which needs a card to tap, and before the upgrade,
        // which may reload the page at once.
        isLater = true;
        play.Tap("Upgrade");
        play.See(told);
        play.Until(() => !page.Cards.Any());
    }

    static Play Open(int balance)
    {
        var manager = SampleGame.Manager;
        manager.CurrentBalance = balance;
        var play = new Play(new RealPage(
            new ToPersonalCoach(), (ApiHelper.PersonalCoachRevampIndexUrl(0), SampleCoach.Of(SampleTraining.Squad[0])),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()))
        {
            Manager = manager, Seen = ["ftue_reached_pc_page"],
        });
        // Waits for the loaded page, so that callers can look up its view and cards right away.
        play.See("Choose cards");
        return play;
    }

    [Fact]
    public void Coach_page_shows_newcomers_skill_levels_as_numbers()
    {
        var data = SampleCoach.Of(SampleTraining.Squad[0]);
        // A skill whose numerator equals its denominator is complete, which the page shows as
        // "Max".
        data.PlayerSkillData[1].Numerator = data.PlayerSkillData[1].Denominator;
        var play = new Play(new RealPage(
            new ToPersonalCoach(), (ApiHelper.PersonalCoachRevampIndexUrl(0), data), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()))
        {
            Manager = SampleGame.Newcomer, Seen = ["ftue_reached_pc_page"],
        });
        play.See($"Level {SkillScale.Value(data.PlayerSkillData[0].CurrentLevelName)}");
        play.See("Max");
    }

    [Theory, InlineData(10), InlineData(300)]
    public void Skill_bar_moves_to_the_preview_of_selected_cards_and_back(int points)
    {
        var skill = SampleCoach.Of(SampleTraining.Squad[0]).PlayerSkillData[0];
        var planned = CoachPreview.After(skill, points);
        var screen = new Screen();
        var bar = screen.Add(new SkillBar());
        bar.Show(skill);
        foreach (var next in new[] { planned, skill, planned })
        {
            // the preview changes while the bar is still moving
            bar.Preview(skill, next == planned ? skill : planned);
            screen.Step(.3f);
            bar.Preview(skill, next);
            float begin = bar.Has + bar.Gains;
            for (int i = 0; i < 20; i++) screen.Step(.1f);
            // Fails if the bar was already at its target when the last move began, as the checks
            // below would then prove nothing about moving.
            Assert.NotEqual(begin, CoachPreview.PartOf(next), .001f);
            Assert.Equal(next.CurrentLevelName, bar.Level);
            Assert.Equal(CoachPreview.PartOf(next), bar.Has + bar.Gains, .001f);
        }
    }
}
