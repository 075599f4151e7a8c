using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class CoachTests
{
    [Theory, InlineData(-4_999_999, "Apply at least one card"), InlineData(-5_000_000, "You do not have enough finance")]
    public void Without_a_card_the_manager_is_told_what_is_missing(int balance, string told)
    {
        var play = Open(balance);
        play.Tap(play.Screen.FindDeep<PersonalCoachView>()!.UpgradeButton);
        play.See(told);
    }

    /// <summary>No answer to the upgrade itself is there: the test fails if it is asked for.</summary>
    [Fact]
    public void On_too_much_credit_nobody_is_upgraded()
    {
        var play = Open(-5_000_000);
        play.Tap(play.Screen.FindDeep<PersonalCoachView>()!.Cards.First());
        play.Tap("Upgrade");
        play.See("You do not have enough finance");
    }

    [Fact]
    public void Whoever_has_cards_for_others_alone_is_told_how_to_find_them()
    {
        var play = new Play(new RealPage(
            new ToPersonalCoach(), (ApiHelper.PersonalCoachRevampIndexUrl(0), SampleCoach.Of(SampleTraining.Squad[0], forHim: false)),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())));
        play.See("Press Change to see whom they suit");
    }

    [Fact]
    public void The_arrow_keys_lead_from_the_player_to_his_cards_and_back()
    {
        var play = Open(0);
        var page = play.Screen.FindDeep<PersonalCoachView>()!;
        foreach (var (key, reached) in new[] { (Key.Tab, page.Player.ChangePlayer), (Key.Down, page.Cards.First()), (Key.Up, (Node)page.Player.ChangePlayer) })
        {
            play.Press(key);
            Assert.Same(reached, play.Screen.Focus.Node);
        }
    }

    [Fact]
    public void Who_comes_back_finds_his_cards_chosen()
    {
        var play = Open(0);
        var page = play.Screen.FindDeep<PersonalCoachView>()!;
        play.Tap(page.Cards.First());
        play.See("Upgrade");
        string cost = page.UpgradeButton.Cost!.Value.Amount;
        var first = page.Cards.First().Card;
        play.Screen.Guarded(() => GameManager.Of(page)!.Page!.ShowAgain());
        play.Until(() => page.Cards.First().Card != first);
        Assert.Equal((true, cost), (page.Cards.First().Chosen, page.UpgradeButton.Cost?.Amount));
    }

    [Theory]
    [InlineData(AnswerStatus.Success, "Great!")]
    [InlineData(AnswerStatus.Error, "They are gone.")]
    public void Cards_that_are_spent_here_or_elsewhere_are_gone_before_he_can_choose_again(string status, string told)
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
        play.See("Choose cards");
        return play;
    }

    [Fact]
    public void Newcomers_read_how_high_a_level_is()
    {
        var data = SampleCoach.Of(SampleTraining.Squad[0]);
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
    public void A_skill_moves_to_what_cards_would_make_of_it_and_back(int points)
    {
        var skill = SampleCoach.Of(SampleTraining.Squad[0]).PlayerSkillData[0];
        var planned = CoachPreview.After(skill, points);
        var screen = new Screen();
        var bar = screen.Add(new SkillBar());
        bar.Show(skill);
        foreach (var next in new[] { planned, skill, planned })
        {
            // the last one changes his mind while it moves
            bar.Preview(skill, next == planned ? skill : planned);
            screen.Step(.3f);
            bar.Preview(skill, next);
            float begin = bar.Has + bar.Gains;
            for (int i = 0; i < 20; i++) screen.Step(.1f);
            Assert.NotEqual(begin, CoachPreview.PartOf(next), .001f);
            Assert.Equal(next.CurrentLevelName, bar.Level);
            Assert.Equal(CoachPreview.PartOf(next), bar.Has + bar.Gains, .001f);
        }
    }
}
