/*
 * Checks bookmarks through the requests a manager's game sends, so membership, validation, storage
 * and listing are tested together. Most tests begin with BecomeMember, because bookmarking a
 * player is refused without it, then add bookmarks and compare the server's list with what was
 * added. The auction tests start from BookmarkAuction, which moves an auction's end to a chosen
 * distance from now. They then move the clock past the moments when a reminder could be due.
 * Whether a reminder was sent is read from the bookmark's HasReminder flag and, in one test, from
 * the manager's notices.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests what managers can bookmark, and the reminders of bookmarked players' auctions.</summary>
public sealed class BookmarkTests : ManagerTests
{
    const string PlayerKind = "Player";

    /// <summary>Bookmarks something for the signed-in manager, and returns the ID of the bookmark.</summary>
    int AddBookmark(string kind, int itemId) => Game.ExpectSuccess(ApiHelper.CreateBookmark(kind, itemId)).BookmarkId;

    /// <summary>
    /// Sends a new request at each call, so a test that lists before and after a change sees what
    /// the server holds at that time.
    /// </summary>
    List<Bookmark> ListBookmarks(string kind) => Game.Send(ApiHelper.GetBookmarks(kind)).Bookmarks;

    /// <summary>Lets time pass until a moment on the world's clock.</summary>
    void AdvanceTo(long moment) => TestServer.Advance(TimeSpan.FromSeconds(World.Clock.SecondsTo(moment)));

    [Fact]
    public void Only_members_can_bookmark_players()
    {
        int playerId = SimilarClub.PlayerIds[0];
        Game.ExpectRefusal(ApiHelper.CreateBookmark(PlayerKind, playerId));

        // The same request is repeated after joining, so membership is the only thing that can
        // turn the refusal into a success.
        BecomeMember();
        AddBookmark(PlayerKind, playerId);

        Assert.Equal(playerId, Assert.Single(ListBookmarks(PlayerKind)).ItemId);
    }

    [Fact]
    public void Bookmarks_are_listed_by_kind()
    {
        BecomeMember();
        var club = SimilarClub;
        int matchId = Game.GetDashboard().CurrentOrNextMatch.Id;

        AddBookmark("Team", club.Id);
        AddBookmark("Match", matchId);
        AddBookmark("League", club.LeagueId);

        Assert.Equal(club.Id, Assert.Single(ListBookmarks("Team")).ItemId);
        Assert.Equal(matchId, Assert.Single(ListBookmarks("Match")).ItemId);
        Assert.Equal(club.LeagueId, Assert.Single(ListBookmarks("League")).ItemId);
    }

    /// <summary>The page opens without a kind, and shows the bookmarks of the same kind as the latest one.</summary>
    [Fact]
    public void Bookmarks_of_the_latest_kind_are_listed_if_none_is_chosen()
    {
        const string AnyKind = "";
        BecomeMember();
        var club = SimilarClub;

        // The order matters: the league is bookmarked last, so its kind is the one expected.
        // Assert.Single also proves that the club's bookmark is left out.
        AddBookmark("Team", club.Id);
        AddBookmark("League", club.LeagueId);

        Assert.Equal("League", Assert.Single(ListBookmarks(AnyKind)).ItemType);
    }

    [Fact]
    public void Bookmark_of_a_match_shows_the_time_until_it_begins()
    {
        BecomeMember();
        var nextMatch = Game.GetDashboard().CurrentOrNextMatch;

        AddBookmark("Match", nextMatch.Id);

        Assert.Equal(nextMatch.TimeLeft, Assert.Single(ListBookmarks("Match")).TimeLeft);
    }

    /// <summary>Managers can bookmark players, clubs, matches and leagues, for example, but not alliances.</summary>
    [Fact]
    public void Only_existing_items_of_a_known_kind_can_be_bookmarked()
    {
        const int MissingPlayerId = 0;
        BecomeMember();

        // The kind is valid here and the item is missing. The next request has an unknown kind
        // instead, and both must get the same message.
        Game.ExpectRefusal(ApiHelper.CreateBookmark(PlayerKind, MissingPlayerId), "This can't be bookmarked.");
        Game.ExpectRefusal(ApiHelper.CreateBookmark("Alliance", 1), "This can't be bookmarked.");
    }

    [Fact]
    public void Bookmark_is_kept_when_the_server_restarts()
    {
        BecomeMember();
        var club = SimilarClub;
        int playerId = club.PlayerIds[0];
        int id = AddBookmark(PlayerKind, playerId);

        // The expected values were read before the restart, so the bookmark has to come back with
        // its old ID and still lead to the same player and club.
        TestServer.Stop();
        TestServer.Start();

        var bookmark = Assert.Single(ListBookmarks(PlayerKind));
        Assert.Equal(id, bookmark.Id);
        Assert.Equal(playerId, bookmark.Player!.Id);
        Assert.Equal(club.Name, bookmark.Details);
    }

    [Fact]
    public void Bookmark_can_only_be_removed_by_its_owner()
    {
        BecomeMember();
        int id = AddBookmark(PlayerKind, SimilarClub.PlayerIds[0]);

        // The second manager has a separate game, while Game still acts for the owner. The owner's
        // list then shows that the refused request removed nothing.
        SignUp("Bob Ray").ExpectRefusal(ApiHelper.RemoveBookmark(id));
        Assert.Single(ListBookmarks(PlayerKind));

        Game.ExpectSuccess(ApiHelper.RemoveBookmark(id));
        Assert.Empty(ListBookmarks(PlayerKind));
    }

    [Fact]
    public void Bookmark_cannot_be_removed_twice()
    {
        BecomeMember();
        int id = AddBookmark(PlayerKind, SimilarClub.PlayerIds[0]);

        Game.ExpectSuccess(ApiHelper.RemoveBookmark(id));

        Game.ExpectRefusal(ApiHelper.RemoveBookmark(id), "This bookmark has already been removed.");
    }

    [Fact]
    public void Player_who_is_bookmarked_twice_has_one_bookmark()
    {
        BecomeMember();
        int player = SimilarClub.PlayerIds[0];
        // AddBookmark expects success, so the repeated request must not be refused, but answered
        // with the ID of the existing bookmark.
        Assert.Equal(AddBookmark(PlayerKind, player), AddBookmark(PlayerKind, player));
        Assert.Single(ListBookmarks(PlayerKind));
    }

    /// <summary>Bookmarks a player whose auction ends after some hours, and returns this auction.</summary>
    Auction BookmarkAuction(int hoursLeft)
    {
        BecomeMember();
        var auction = World.Auctions.MaxBy(auction => auction.EndsAt)!;
        // The end is set relative to the world's clock, which AdvanceTo also follows. Callers read
        // EndsAt from the returned auction later and rely on seeing this edit and further ones.
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Now + hoursLeft * WorldClock.Hour);
        AddBookmark(PlayerKind, auction.PlayerId);
        return auction;
    }

    /// <summary>
    /// Flips the current state, so the result depends on what was set before. It uses the first
    /// player bookmark and fails if there is none.
    /// </summary>
    void ToggleReminder() => Game.ExpectSuccess(ApiHelper.ToggleAuctionReminder(ListBookmarks(PlayerKind)[0].Id));

    bool IsReminderSet() => ListBookmarks(PlayerKind)[0].HasReminder;

    [Fact]
    public void Bookmark_of_a_player_shows_the_time_left_in_his_auction()
    {
        var auction = BookmarkAuction(hoursLeft: 10);

        var bookmark = Assert.Single(ListBookmarks(PlayerKind));

        Assert.True(bookmark.CanHaveReminder);
        Assert.Equal(World.Clock.SecondsTo(auction.EndsAt), bookmark.TimeLeft);
    }

    [Fact]
    public void Auction_reminder_can_be_switched_on_and_off()
    {
        BookmarkAuction(hoursLeft: 10);
        Assert.False(IsReminderSet());

        ToggleReminder();
        Assert.True(IsReminderSet());

        ToggleReminder();
        Assert.False(IsReminderSet());
    }

    /// <summary>The reminder is sent four hours before the auction ends, on the world's clock.</summary>
    [Fact]
    public void Auction_reminder_is_postponed_if_the_auction_is_extended()
    {
        var auction = BookmarkAuction(hoursLeft: 10);
        ToggleReminder();
        // Copied before the extension, because auction.EndsAt is later read as the new end.
        long originalEnd = auction.EndsAt;
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt += 10 * WorldClock.Hour);

        // Counted from the start, the auction would have ended at hour 10 and now ends at hour 20.
        // This stops at hour 9, after the old reminder time (hour 6) but before the new one (hour
        // 16).
        AdvanceTo(originalEnd - WorldClock.Hour);
        Assert.True(IsReminderSet());
        Assert.Empty(GetSentReminders());

        // Hour 19 is past the new reminder time, so exactly one notice is expected, and sending it
        // also switches the reminder off.
        AdvanceTo(auction.EndsAt - WorldClock.Hour);
        Assert.False(IsReminderSet());
        Assert.Single(GetSentReminders());

        // Only notices that lead to this player count, so other news for the manager can't disturb
        // the result.
        List<Notice> GetSentReminders() =>
            World.Notices.NoticesOf(Manager).FindAll(notice => notice.PageId == auction.PlayerId);
    }

    /// <summary>The manager has just seen the auction, so an immediate reminder would be pointless.</summary>
    [Fact]
    public void Reminder_set_shortly_before_the_end_of_an_auction_is_not_sent_at_once()
    {
        // With two hours left, the usual reminder time, four hours before the end, has already
        // passed when the reminder is switched on.
        BookmarkAuction(hoursLeft: 2);

        ToggleReminder();
        TestServer.Advance(TimeSpan.FromSeconds(10));

        // Sending a reminder clears its flag, so a flag that is still set shows that nothing was
        // sent.
        Assert.True(IsReminderSet());
    }
}
