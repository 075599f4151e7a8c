using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests the opening of a kit, which reveals its contents card by card and then shows all of them.</summary>
public class KitOpeningViewTests
{
    /// <summary>The event that is logged when all contents are shown.</summary>
    const string SummaryEvent = "CARDS_END_SUMMARY_ANIMATION_SHOWN";

    readonly List<string> loggedEvents = [];

    KitOpeningView CreateView(KitRewards contents) =>
        new(Prize.Of(contents), KitTier.Gold, SampleGame.Manager) { LogEvent = loggedEvents.Add };

    /// <summary>The log numbers the coach cards as they are turned. Other cards aren't logged.</summary>
    [Fact]
    public void Only_coach_cards_are_logged_one_by_one()
    {
        var coachCard = new KitCoachCard { SkillKey = "fielding", Level = 1 };
        var contents = new KitRewards
        {
            Glintcoins = 25,
            CoachCards = [coachCard, coachCard],
            JerseyPoints = [new() { RarityName = "Rare", Points = 30 }],
        };
        var driver = new ScreenDriver(CreateView(contents));

        TurnAllCards(driver);

        Assert.Equal([FirstCoachCardEvent, SecondCoachCardEvent, SummaryEvent], loggedEvents);
    }

    const string FirstCoachCardEvent = "1_CARDS_POPUP_ANIMATION_SHOWN";
    const string SecondCoachCardEvent = "2_CARDS_POPUP_ANIMATION_SHOWN";

    void TurnAllCards(ScreenDriver driver) =>
        driver.WaitUntil(() =>
        {
            driver.Press(Key.Enter);
            return AreAllCardsShown;
        });

    /// <summary>Whether the kit has turned its cards one by one, and shows them together.</summary>
    bool AreAllCardsShown => loggedEvents.Contains(SummaryEvent);

    /// <summary>The cards in a kit are turned one by one, and then shown together. This kit has two cards.</summary>
    [Fact]
    public void Enter_key_skips_cards_that_are_still_turning()
    {
        const double LessThanOneTurn = .4;
        var driver = new ScreenDriver(CreateView(new() { Glintcoins = 25, Money = 9000 }));
        driver.See("Press to continue");

        driver.Press(Key.Enter);
        driver.Wait(LessThanOneTurn);
        Assert.False(AreAllCardsShown);

        driver.Press(Key.Enter);
        driver.Wait(LessThanOneTurn);
        Assert.True(AreAllCardsShown);
    }

    [Fact]
    public void All_cards_are_shown_together_without_another_press()
    {
        var driver = new ScreenDriver(CreateView(new() { Glintcoins = 25, Money = 9000 }));
        driver.See("Press to continue");

        driver.Press(Key.Enter); // turns the second and last card

        driver.See("All yours!");
    }

    [Fact]
    public void Press_to_continue_message_appears_only_after_a_moment()
    {
        var driver = new ScreenDriver(CreateView(new() { Glintcoins = 25, Money = 9000 }));
        Assert.False(driver.Shows("Press to continue"));

        driver.See("Press to continue");
    }

    [Fact]
    public void Skipping_the_cards_hides_the_press_to_continue_message()
    {
        var driver = new ScreenDriver(CreateView(new() { Glintcoins = 25, Money = 9000 }));
        driver.See("Press to continue");

        driver.Press(Key.Escape); // skips the cards
        driver.Settle();

        Assert.False(driver.Shows("Press to continue"));
    }

    /// <summary>The button that buys another kit appears where the last card was.</summary>
    [Fact]
    public void Press_meant_for_the_last_card_does_not_buy_another_kit()
    {
        int boughtKits = 0;
        var view = KitScreen.OpenBoughtKit();
        view.BuyOneButton.Pressed = () => boughtKits++;
        var driver = new ScreenDriver(view);
        SkipCards(driver);

        driver.Tap(view.BuyOneButton);
        Assert.Equal(0, boughtKits);

        driver.Settle();
        driver.Tap(view.BuyOneButton);
        Assert.Equal(1, boughtKits);
    }

    /// <summary>The Escape key also closes the view, but not right after the cards have been skipped.</summary>
    [Fact]
    public void Escape_key_pressed_twice_only_skips_the_cards()
    {
        var driver = new ScreenDriver(KitScreen.OpenBoughtKit());
        SkipCards(driver);

        driver.Press(Key.Escape);
        driver.Settle();

        Assert.True(driver.Shows("One more"));
    }

    /// <summary>Skips the animation, so that all cards and the buttons appear.</summary>
    static void SkipCards(ScreenDriver driver)
    {
        driver.Press(Key.Escape);
        driver.Wait(.1);
    }
}
