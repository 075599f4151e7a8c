using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class PlayerComparisonTests : MarketPageTests
{
    [Fact]
    public void Player_added_to_compare_is_listed_above_the_squad_even_if_weak()
    {
        UnlockMarket();
        var weakest = ReadWorld(() =>
            World
                .Auctions.Where(auction => auction.EndsAt - World.Now > 6 * WorldClock.Hour)
                .Where(auction => auction.SellerId == Auction.NoSeller)
                .Select(auction => World.Cricketers[auction.PlayerId])
                .OrderBy(Ratings.Best)
                .Take(2)
                .ToList()
        );

        ChooseInMenuOf(weakest[0], "Add to compare");
        Driver.See("Player added!");
        ChooseInMenuOf(weakest[1], "Compare");
        Driver.See("Side by side");
        Driver.Tap(Driver.Screen.FindDeep<PlayerCompareView>()!.RivalButton);
        Driver.See("Select player");

        Driver.WaitUntil(() => Driver.Screen.FindDeep<DropdownItem>()!.Text.StartsWith(weakest[0].Name));

        void ChooseInMenuOf(Cricketer player, string action)
        {
            Go(new ToPlayerAuction(player.Id));
            Driver.See(player.Name);
            Driver.Tap(Driver.Screen.FindDeep<AuctionStage>(stage => stage.IsVisible)!.MoreButton);
            Driver.Tap(action);
        }
    }
}
