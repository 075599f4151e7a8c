/*
 * Checks the animation that carries a reward into the purse. The constructor puts the purse and
 * the won node on the page before a test starts the animation. Both tests then wait for the flag
 * that the animation's callback sets.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class RewardTests
{
    readonly GameManager game = Games.New();
    readonly Play play;
    readonly Purse purse = new(Currency.Glintcoins) { Width = 160, Height = 48 };
    readonly Node won = new() { Width = 50, Height = 50, Shift = new(300, 900) };

    public RewardTests()
    {
        play = new(game);
        game.parent_panel.Add(purse);
        game.parent_panel.Add(won);
        play.Wait(0);
    }

    [Fact]
    public void The_purse_grows_by_the_reward_and_no_coin_stays()
    {
        // Counted before the animation, so that a coin left behind shows up as a surplus at the
        // end.
        int nodes = play.Screen.All().Count();
        bool ended = false;
        game.tweens.collectCreditsReward(won, 320, 345.5, () => ended = true, purse);
        play.See("320");
        Assert.True(play.Screen.All().Count() > nodes);

        double last = 320;
        // At each poll, the value may neither fall below the last one nor exceed 345.5.
        play.Until(() =>
        {
            Assert.InRange(purse.Value, last, 345.5);
            last = purse.Value;
            return ended;
        });
        play.Wait(.1);
        Assert.Equal("345.5", purse.Text);
        Assert.Equal(nodes, play.Screen.All().Count());
    }

    [Fact]
    public void The_page_goes_on_even_if_the_purse_has_gone()
    {
        bool ended = false;
        game.tweens.collectCreditsReward(won, 0, 25, () => ended = true, purse);
        play.Wait(.2);
        purse.Destroy();
        play.Until(() => ended);
    }
}
