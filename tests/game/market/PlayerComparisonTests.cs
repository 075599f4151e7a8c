using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class PlayerComparisonTests : MarketPageTests
{
    void ChooseInMenuOf(Cricketer player, string action)
    {
        Go(new ToPlayerAuction(player.Id));
        Driver.See(player.Name);
        Driver.Tap(Driver.Screen.FindDeep<AuctionStage>(stage => stage.IsVisible)!.MoreButton);
        Driver.Tap(action);
    }

    /// <summary>Players of the squad are listed from the best to the weakest.</summary>
    [Fact]
    public void Player_added_to_compare_is_listed_above_the_squad_even_if_weak()
    {
        UnlockMarket();
        var (weakPlayer, otherPlayer) = FindPlayersForSale();
        ChangeWorld(() => World.Cricketers.Edit(weakPlayer).ScaleSkills(factor: 0));

        ChooseInMenuOf(weakPlayer, "Add to compare");
        Driver.See("Player added!");
        ChooseInMenuOf(otherPlayer, "Compare");
        Driver.See("Side by side");
        Driver.Tap(Driver.Screen.FindDeep<PlayerCompareView>()!.RivalButton);
        Driver.See("Select player");

        Driver.WaitUntil(() => Driver.Screen.FindDeep<DropdownItem>()!.Text.StartsWith(weakPlayer.Name));
    }

    /// <summary>Returns two players whose auctions won't end during the test.</summary>
    (Cricketer, Cricketer) FindPlayersForSale()
    {
        var auctions = ReadWorld(() =>
            World
                .Auctions.Where(auction => auction.SellerId == Auction.NoSeller)
                .Where(auction => auction.EndsAt - World.Now > 6 * WorldClock.Hour)
                .ToList()
        );
        return (World.Cricketers[auctions[0].PlayerId], World.Cricketers[auctions[1].PlayerId]);
    }
}
