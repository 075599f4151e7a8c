using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class RewardTests
{
    readonly Screen screen = new();
    readonly Purse purse = new(Currency.Glintcoins);
    readonly Node won = new() { Width = 50, Height = 50, Shift = new(300, 900) };
    readonly TweensController tweens;

    public RewardTests()
    {
        var game = screen.Add(Games.New());
        game.parent_panel.Add(purse);
        game.parent_panel.Add(won);
        tweens = game.tweens;
        screen.Step(0);
    }

    [Fact]
    public void The_purse_counts_in_steps_and_never_past_the_reward()
    {
        tweens.collectCreditsReward(won, 0, 25, 10, end_position: purse);
        var written = new List<string>();
        for (int frame = 0; frame < 200; frame++)
        {
            screen.Step(1 / 60f);
            if (written.Count == 0 || written[^1] != purse.Text) written.Add(purse.Text);
        }
        Assert.Equal(["0", "10", "20", "25"], written);
    }

    [Fact]
    public void The_page_goes_on_when_the_last_coin_has_arrived_and_no_coin_stays()
    {
        double? ended = null;
        tweens.collectCreditsReward(won, 0, 25, 10, () => ended = screen.Time.Now, end_position: purse);
        int nodes = screen.All().Count(), most = 0;
        for (int frame = 0; frame < 300; frame++)
        {
            screen.Step(1 / 60f);
            most = Math.Max(most, screen.All().Count());
        }
        Assert.InRange(ended!.Value, 2.6, 3);
        Assert.True(most > nodes);
        Assert.Equal(nodes, screen.All().Count());
    }

    [Fact]
    public void A_page_that_is_gone_gets_its_end_all_the_same()
    {
        bool ended = false;
        tweens.collectCreditsReward(won, 0, 25, 10, () => ended = true, end_position: purse);
        screen.Step(1);
        won.Destroy();
        for (int frame = 0; frame < 300; frame++) screen.Step(1 / 60f);
        Assert.True(ended);
    }
}
