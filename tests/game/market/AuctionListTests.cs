using System.Runtime.CompilerServices;
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages with auctions, and parts of them, with canned responses.</summary>
public class AuctionListTests
{
    static readonly string auctionsPath = ApiHelper.GetAuctions(null, 0, 0, "", "", 0).Path;

    /// <summary>The tracker lists the club's auctions, and is updated whenever the manager returns to it.</summary>
    [Fact]
    public void Auction_tracker_shows_its_contents_only_once_after_an_update()
    {
        var tracker = new AuctionTrackerView();
        var driver = new ScreenDriver(tracker);

        Update();
        Update();

        driver.See("Members can see all their bids");
        Assert.Single(ScreenText.ReadAll(driver.Screen), text => text.Is("Your sales")); // the title of a section

        void Update() => tracker.Show(new() { HasHiddenBids = true }, open: _ => { }, ended: () => { });
    }

    [Fact]
    public void Auction_tracker_reports_when_an_auction_ends()
    {
        bool hasEnded = false;
        var tracker = new AuctionTrackerView();
        var driver = new ScreenDriver(tracker);

        tracker.Show(new() { OwnAuctions = [new() { TimeLeft = 3 }] }, open: _ => { }, ended: () => hasEnded = true);

        driver.WaitUntil(() => hasEnded);
    }

    /// <summary>The tracker shows members all their auctions. Its countdowns need no further requests.</summary>
    [Fact]
    public void Auction_tracker_asks_the_server_only_once_while_an_auction_runs()
    {
        int requestCount = 0;
        var auction = new TrackedAuction
        {
            Player = SampleSquad.Players[0],
            Deadline = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeSeconds(),
        };
        var driver = OpenAuctionsOfMember(() =>
        {
            requestCount++;
            return new() { OwnAuctions = [auction] };
        });

        driver.Tap("My bids", until: auction.Player.GetDisplayName());
        driver.Wait(3);

        Assert.Equal(1, requestCount);
    }

    /// <param name="answerTracker">Answers the requests for the member's own auctions.</param>
    static ScreenDriver OpenAuctionsOfMember(
        Func<AuctionTrackerData> answerTracker,
        [CallerMemberName] string test = ""
    )
    {
        var noOtherAuctions = new CannedAnswer(auctionsPath, _ => new AuctionListPage());
        var tracker = new CannedAnswer(ApiHelper.GetAuctionTracker().Path, _ => answerTracker());
        var page = new GamePage(new ToAuctions(), noOtherAuctions, tracker)
        {
            Manager = SampleShop.CreateMember(days: 40),
        };
        return new(page, test);
    }

    /// <summary>The assistant's tips come first in the list, and disappear when their auctions end.</summary>
    [Fact]
    public void Expired_tip_removes_no_other_player_from_the_auction_list()
    {
        var tip = SampleMarket.Sales[0];
        var other = SampleMarket.Sales[5];
        tip.TimeLeft = 1;
        var driver = ShowAuctions(assistantsTip: tip, other);

        driver.DontSee(tip.Player.GetDisplayName());
        driver.Settle();

        Assert.True(driver.Shows(other.Player.GetDisplayName()));
    }

    static ScreenDriver ShowAuctions(
        PlayerAuction assistantsTip,
        PlayerAuction other,
        [CallerMemberName] string test = ""
    )
    {
        var list = new AuctionsView();
        var driver = new ScreenDriver(list, test);
        list.Part.ShowContents();
        list.Show([assistantsTip], byRole: null, recommended: true);
        list.Show([other], byRole: null, recommended: false);
        return driver;
    }

    /// <summary>When an auction ends, the page requests the list again.</summary>
    [Fact]
    public void Auctions_that_end_at_the_same_time_cause_only_one_request() =>
        AssertRequestsOnceAfterEnd((auctions, countRequest) => new(new ToAuctions(), new CannedAnswer(auctionsPath, _ =>
                    {
                        countRequest();
                        return new AuctionListPage { Auctions = [.. auctions] };
                    })));

    /// <summary>When an auction ends, the page requests the list again.</summary>
    [Fact]
    public void Auctions_of_a_guru_search_that_end_at_the_same_time_cause_only_one_request() =>
        AssertRequestsOnceAfterEnd(
            (auctions, countRequest) =>
                SampleProfile.OpenPage(new ToTransferGuru(), [new(ApiHelper.GetTransferGuru(0, 0).Path, _ =>
                        {
                            countRequest();
                            return new TransferGuruData { Auctions = [.. auctions] };
                        })])
        );

    /// <summary>
    /// Lets four auctions end at the same time, and checks that the page requests the list only once.
    /// </summary>
    /// <param name="createPage">Creates a page with the given auctions, which calls the action at each request.</param>
    static void AssertRequestsOnceAfterEnd(Func<List<PlayerAuction>, Action, GamePage> createPage)
    {
        int requestCount = 0;
        var auctions = SampleMarket.Sales.Take(4).ToList();
        auctions.ForEach(auction => auction.TimeLeft = 5);
        string firstPlayer = auctions[0].Player.GetDisplayName();
        var driver = new ScreenDriver(createPage(auctions, () => requestCount++));
        driver.See(firstPlayer);
        driver.Settle();

        auctions.Clear();
        requestCount = 0;
        driver.WaitUntil(() => requestCount > 0);
        driver.Wait(2);

        Assert.Equal(1, requestCount);
    }

    [Fact]
    public void Hand_stops_pointing_to_the_first_auction_when_the_manager_leaves_the_page()
    {
        var page = OpenAuctionsOfNewcomer();
        var driver = new ScreenDriver(page);
        driver.WaitUntil(() => page.Game.Assistant.IsPointing);

        driver.Screen.RunGuarded(() => page.Game.Go(new ToSearch()));
        driver.Wait(3); // until the new page has appeared

        Assert.False(page.Game.Assistant.IsPointing);
        Assert.False(IsMoving(driver.Screen));
    }

    /// <summary>Opens a list of auctions, in which a moving hand shows newcomers the first one.</summary>
    static GamePage OpenAuctionsOfNewcomer()
    {
        var page = SampleAuctions.OpenAuctionsPage([.. SampleMarket.Sales]);
        ForgetLesson(page.Game, MarketLessons.FirstAuction.Key);
        return page;
    }

    /// <summary>Whether anything moves on the screen, so that the next frame is due at once.</summary>
    static bool IsMoving(Screen screen) => screen.Time.SecondsUntilDue == 0;

    /// <summary>Makes the assistant teach a lesson, as if nothing had been explained to the manager yet.</summary>
    static void ForgetLesson(GameManager game, string lessonKey)
    {
        game.SeenHints.RepeatAll();
        game.Preferences.SetInt(lessonKey, 0);
    }

    /// <summary>The assistant explains the first bid, and usually points to the button for it.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Assistant_warns_of_a_poor_player_and_points_to_no_bid_button(bool hasClassicLook)
    {
        var page = OpenFirstAuction(SampleMarket.OldPlayer, hasClassicLook);
        var driver = new ScreenDriver(page);

        driver.See("I don't recommend that we buy him.");
        driver.Wait(3); // the hand would appear after a moment

        Assert.False(page.Game.Assistant.IsPointing);
    }

    /// <summary>Opens an auction for a manager who has never bid, but has enough money.</summary>
    static GamePage OpenFirstAuction(PlayerAuction auction, bool hasClassicLook)
    {
        var page = SampleAuctions.OpenAdvicePage(auction);
        page.IsClassic = hasClassicLook;
        page.Manager.Money = 2_000_000;
        ForgetLesson(page.Game, MarketLessons.FirstBid.Key);
        return page;
    }

    /// <summary>Opens the list of players whom the transfer guru, an adviser for members, has found.</summary>
    static ScreenDriver OpenGuruList(TransferGuruData search, [CallerMemberName] string test = "") =>
        new(SampleProfile.OpenPage(new ToTransferGuru(), [(ApiHelper.GetTransferGuru(0, 0), search)]), test);

    static PlayerAuction[] CreateAuctions(int secondsLeft)
    {
        PlayerAuction[] auctions = [.. SampleMarket.Sales];
        foreach (var auction in auctions)
            auction.TimeLeft = secondsLeft;
        return auctions;
    }

    [Fact]
    public void Guru_list_drops_an_auction_when_it_ends()
    {
        var auctions = CreateAuctions(secondsLeft: 300);
        auctions[0].TimeLeft = 60;
        string firstPlayer = auctions[0].Player.GetDisplayName();
        var search = new TransferGuruData { Auctions = [.. auctions] };
        var driver = OpenGuruList(search);
        driver.See(firstPlayer);

        // when an auction ends, the page requests the others again
        search.Auctions = [.. auctions.Skip(1)];
        driver.Wait(65);

        Assert.False(driver.Shows(firstPlayer));
    }

    [Fact]
    public void Guru_list_counts_down_auctions_that_are_out_of_view()
    {
        const int Minute = 60;
        var auctions = CreateAuctions(secondsLeft: 5 * Minute);
        var driver = OpenGuruList(new TransferGuruData { Auctions = [.. auctions] });
        driver.See(auctions[0].Player.GetDisplayName());

        driver.Wait(2 * Minute);
        driver.ScrollTo(auctions[^1].Player.GetDisplayName());

        // a little less than three minutes are left, because scrolling takes some seconds
        var secondsLeft = ReadCountdowns(driver);
        Assert.NotEmpty(secondsLeft);
        Assert.All(secondsLeft, seconds => Assert.InRange(seconds, 3 * Minute - 10, 3 * Minute));
    }

    /// <summary>Returns the seconds left in each auction on the screen, which shows them as "4:59".</summary>
    static List<double> ReadCountdowns(ScreenDriver driver) =>
        [
            .. ScreenText
                .ReadAll(driver.Screen)
                .Where(seen => TimeSpan.TryParseExact(seen.Text, @"m\:ss", null, out _))
                .Select(seen => TimeSpan.ParseExact(seen.Text, @"m\:ss", null).TotalSeconds),
        ];

    /// <summary>The transfer guru searches for players in several ways. The list is updated whenever an auction ends.</summary>
    [Fact]
    public void Ended_auction_does_not_bring_back_players_of_another_guru_search()
    {
        var auctions = CreateAuctions(secondsLeft: 300);
        auctions[0].TimeLeft = 60;
        string playerInSearch1 = auctions[1].Player.GetDisplayName();
        string playerInSearch2 = auctions[2].Player.GetDisplayName();
        var search = new TransferGuruData { Auctions = [auctions[0], auctions[1]] };
        var driver = OpenGuruList(search);
        driver.See(playerInSearch1);

        search.Auctions = [auctions[2]];
        driver.Tap("Search 2", until: playerInSearch2);
        driver.Wait(70); // the first auction ends

        Assert.False(driver.Shows(playerInSearch1));
    }

    [Fact]
    public void Failed_price_research_does_not_claim_that_nobody_was_sold()
    {
        var refusal = new MarketResearchPlayerData { Status = ResponseStatus.Error, Message = "The books are closed." };

        var driver = ResearchPrices(refusal);

        driver.See("The books are closed.");
        Assert.False(driver.Shows("Nobody like him"));
    }

    /// <summary>Opens the page that tells for which prices similar players were sold.</summary>
    static ScreenDriver ResearchPrices(MarketResearchPlayerData answer, [CallerMemberName] string test = "")
    {
        var players = new PlayerListPage { Players = [SampleMarket.Star] };
        CannedAnswer[] answers = [(ApiHelper.GetPlayerList(0), players), (ApiHelper.GetMarketPrices(0), answer)];
        return new(SampleProfile.OpenPage(new ToMarketResearch(), answers), test);
    }
}
