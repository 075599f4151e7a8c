/*
 * Checks that a player added to the comparison from his auction page is offered first when a rival
 * is chosen for another player, using the two auctioned players with the lowest best rating.
 */
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ComparingTests : MarketTests
{
    [Fact]
    public void Player_added_to_compare_is_listed_above_the_squad_even_if_weak()
    {
        BeExperienced();
        Cricketer[] onSale;
        // More than six hours must remain so that neither auction ends on the way, and low ratings
        // mean that strength can't explain the first place.
        lock (World.Gate)
            onSale = [.. World.Auctions.Where(auction => auction.SellerId == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour)
                .Select(auction => World.Cricketers[auction.PlayerId]).OrderBy(Ratings.Best).Take(2)];
        OpenMenu(onSale[0], "Add to compare");
        Play.See("Player added!");
        OpenMenu(onSale[1], "Compare");
        Play.See("Side by side");
        Play.Tap(Play.Screen.FindDeep<PlayerCompareView>()!.Rival);
        Play.See("Select Player");
        Play.Until(() => Play.Screen.FindDeep<Look.Option>()!.Text.StartsWith(onSale[0].Name));

        void OpenMenu(Cricketer player, string action)
        {
            Go(new ToPlayerAuction(player.Id));
            Play.See(player.Name);
            Play.Tap(Play.Screen.FindDeep<AuctionStage>(stage => stage.Shown)!.More);
            Play.Tap(action);
        }
    }
}
