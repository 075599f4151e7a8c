using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class PlayerComparisonTests : MarketPageTests
{
    [Fact]
    public void Player_added_to_compare_is_listed_above_the_squad_even_if_weak()
    {
        UnlockMarket();
        Cricketer[] onSale;
        lock (World.Gate)
            onSale =
            [
                .. World
                    .Auctions.Where(auction =>
                        auction.SellerId == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour
                    )
                    .Select(auction => World.Cricketers[auction.PlayerId])
                    .OrderBy(Ratings.Best)
                    .Take(2),
            ];
        OpenMenu(onSale[0], "Add to compare");
        Driver.See("Player added!");
        OpenMenu(onSale[1], "Compare");
        Driver.See("Side by side");
        Driver.Tap(Driver.Screen.FindDeep<PlayerCompareView>()!.RivalButton);
        Driver.See("Select player");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<Look.DropdownItem>()!.Text.StartsWith(onSale[0].Name));

        void OpenMenu(Cricketer player, string action)
        {
            Go(new ToPlayerAuction(player.Id));
            Driver.See(player.Name);
            Driver.Tap(Driver.Screen.FindDeep<AuctionStage>(stage => stage.IsVisible)!.MoreButton);
            Driver.Tap(action);
        }
    }
}
