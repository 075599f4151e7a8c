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

    [Fact]
    public void Log_counts_only_the_coach_cards_of_a_kit()
    {
        var coachCard = new KitCoachCard
        {
            SkillKey = "fielding",
            Level = 1,
            LevelName = "Newbie",
            CoachPoints = 20,
        };
        var jerseyPoints = new RarityPoints
        {
            RarityName = "Rare",
            Rarity = 2,
            Points = 30,
        };
        var contents = new KitRewards
        {
            Glintcoins = 25,
            CoachCards = [coachCard, coachCard],
            JerseyPoints = [jerseyPoints],
        };
        var driver = new ScreenDriver(CreateView(contents));

        while (!loggedEvents.Contains(SummaryEvent))
        {
            driver.Press(Key.Enter);
            driver.Wait(.5);
        }

        Assert.Equal(["1_CARDS_POPUP_ANIMATION_SHOWN", "2_CARDS_POPUP_ANIMATION_SHOWN", SummaryEvent], loggedEvents);
    }

    [Fact]
    public void Enter_key_skips_cards_that_are_still_turning()
    {
        const int Cards = 4; // one for each part of the contents
        var contents = new KitRewards
        {
            Glintcoins = 25,
            Money = 9000,
            CoachCards = [new(), new()],
        };
        var driver = new ScreenDriver(CreateView(contents));
        Assert.False(driver.Shows("Press to continue"));
        driver.See("Press to continue");

        for (int card = 0; card < Cards; card++)
        {
            Assert.DoesNotContain(SummaryEvent, loggedEvents);
            driver.Press(Key.Enter);
            driver.Wait(.4); // less than a card needs to turn
        }

        Assert.Contains(SummaryEvent, loggedEvents);
    }

    [Fact]
    public void Skipping_the_cards_hides_the_press_to_continue_message()
    {
        var driver = new ScreenDriver(CreateView(new() { Glintcoins = 25, Money = 9000 }));
        driver.WaitUntil(() => driver.Screen.FindDeep<TurningCard>() != null);

        driver.Press(Key.Escape);

        driver.See("Great!");
        Assert.Null(driver.Screen.FindDeep<TapHint>());
    }

    [Fact]
    public void Press_meant_for_the_last_card_does_not_buy_another_kit()
    {
        int boughtKits = 0;
        var view = KitScreen.Bought();
        view.BuyOneButton.Pressed = () => boughtKits++;
        var driver = new ScreenDriver(view);

        // the button has just appeared where the last card was
        driver.Press(Key.Escape);
        driver.Wait(.1);
        driver.Tap(view.BuyOneButton);
        driver.Press(Key.Escape);
        Assert.Equal(0, boughtKits);

        driver.Tap("One more");
        Assert.Equal(1, boughtKits);
    }
}
