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

    /// <summary>
    /// A player can be compared with those whom the manager has marked for that, and with the squad, the best first.
    /// </summary>
    [Fact]
    public void Player_marked_for_comparison_is_listed_above_the_squad_even_if_weak()
    {
        UnlockMarket();
        var (markedPlayer, otherPlayer) = FindPlayersForSale();
        ChangeWorld(() => World.Cricketers.Edit(markedPlayer).ScaleSkills(factor: 0));

        ChooseInMenuOf(markedPlayer, "Add to compare");
        Driver.See("Player added!");
        OpenCandidatesToCompareWith(otherPlayer);

        Driver.WaitUntil(() => FirstCandidate.StartsWith(markedPlayer.Name));
    }

    /// <summary>Opens the comparison of a player, and the list from which the manager selects the other one.</summary>
    void OpenCandidatesToCompareWith(Cricketer player)
    {
        ChooseInMenuOf(player, "Compare");
        Driver.See("Side by side");
        Driver.Tap(Driver.Screen.FindDeep<PlayerCompareView>()!.RivalButton);
        Driver.See("Select player");
    }

    string FirstCandidate => Driver.Screen.FindDeep<DropdownItem>()!.Text;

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
