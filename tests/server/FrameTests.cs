/*
 * Checks ground rules of the server: refusals come back as worded answers, a new manager's first
 * requests leave no reports, undone changes leave no trace, and the list of notices has a limit.
 * Each test builds its own Playground and disposes of it at the end. Requests go through its Game,
 * while World and Reports let a test change or read the server's side directly.
 */
namespace Vantrel.Server.Tests;

public class FrameTests
{
    [Fact]
    public void What_can_not_be_done_is_told_in_words()
    {
        using var ground = new Playground();
        var game = ground.Game;

        var unbuilt = game.Ask(ApiHelper.sendAllianceCreateRequest());
        Assert.Equal(("NOT_BUILT", "This part of the game isn't open yet."), (unbuilt.status, unbuilt.message));

        // This token is set without signing up, so the server has to answer with a refusal and
        // user id -1, and keep the token's text out of its reports.
        game.Token = "1-made-up";
        var stranger = game.Ask(ApiHelper.refreshDashboard());
        Assert.Equal(("NOT_LOGGED_IN", "Please log in again!", -1), (stranger.status, stranger.message, stranger.current_user_data.user_id));
        Assert.DoesNotContain(ground.Reports, report => report.Contains("made-up"));
    }

    [Fact]
    public void The_first_pages_find_all_that_they_ask_for()
    {
        using var ground = new Playground();
        ground.Game.SignUp();
        Address[] asked =
        [
            ApiHelper.landingPageLoggedIn(""), ApiHelper.refreshDashboard(), ApiHelper.getUniversalPopupDetails(), ApiHelper.markUniversalPopupIDSeen(1),
            ApiHelper.getLevelUpPopupData(), ApiHelper.skipLevelUpFeedback(), ApiHelper.gachaRewardsUrl(1), ApiHelper.redeemChestCards(1),
            ApiHelper.getWeeklyDailyLoginRewards(), ApiHelper.getDashboardChestData(), ApiHelper.getUserApplicableOffer(), ApiHelper.getCheckListItems(),
            ApiHelper.createBookmark(), ApiHelper.removeBookmark(1), ApiHelper.useGymSlots(), ApiHelper.getSpecificChatBox(1, 0),
            ApiHelper.logEventOnServer(""), ApiHelper.captureSignupReferrer(), ApiHelper.firstVisitSignup(), ApiHelper.newSignup(),
            ApiHelper.sendUserGeographicLocation(), ApiHelper.scheduleLocalPn("", 0, ""), ApiHelper.rescheduleLocalPn("", "", 0),
            ApiHelper.markLocalPnClicked("", ""), ApiHelper.markLocalPnsCancelled(), ApiHelper.registerUserPushDevice("", ""),
            ApiHelper.markUnityMiniTutorialSeen(""), ApiHelper.updateOnboardingStep(""), ApiHelper.updateUserFtueProgress(0),
            ApiHelper.settingsPageData(), ApiHelper.userEditProfileUpdate(), ApiHelper.updatePassword(), ApiHelper.forgotPasswordUrl(),
            ApiHelper.getChangeRegionPopupData(), ApiHelper.changeRegion(-1, ""), ApiHelper.GetAppUpdates(), ApiHelper.getAnnouncementList(0),
            ApiHelper.getGameManualData(), ApiHelper.getGameManualCategoryData(1), ApiHelper.getUserActiveQueries(), ApiHelper.recordUserQuery(),
            ApiHelper.markUserActiveQueryResolved(1), ApiHelper.loginUrl(), ApiHelper.logout(),
        ];
        // The answers are thrown away, so a refusal in words doesn't fail the test; an HTTP error
        // status, which makes Ask throw, or an entry in Reports does.
        foreach (var address in asked) ground.Game.Ask(address);
        Assert.Empty(ground.Reports);
    }

    [Fact]
    public void A_failed_action_leaves_nothing_changed()
    {
        using var ground = new Playground();
        var world = ground.World;
        var (club, other) = (world.Clubs[1], world.Clubs[2]);
        long money = club.Money;

        world.Clubs.Change(club).Money = 5;
        // The player list is emptied in place, so Undo has to bring back its 15 entries as well as
        // the plain Money value.
        club.PlayerIds.Clear();
        world.Clubs.Remove(other);
        int added = world.Clubs.Add(new()).id;
        world.Undo();

        Assert.Equal((money, 15), (club.Money, club.PlayerIds.Count));
        // Same compares references, so an equal copy of the removed club would fail here.
        Assert.Same(other, world.Clubs[2]);
        Assert.Null(world.Clubs.Find(added));
    }

    [Fact]
    public void Lists_stay_in_order_when_the_oldest_give_way_to_the_newest()
    {
        using var ground = new Playground();
        ground.Game.SignUp();
        var manager = ground.World.Managers.Single(manager => !manager.IsComputer);
        // Of 60 notices the newest 50 stay, so 1 to 10 drop out and the list runs from 60 down to
        // 11.
        for (int i = 1; i <= 60; i++) ground.World.Notices.Tell(ground.World.Clubs[manager.ClubId], $"{i}");
        ground.World.Commit();
        Assert.Equal(Enumerable.Range(11, 50).Reverse().Select(i => $"{i}"), ground.World.Notices.Of(manager).Select(notice => notice.Message));
    }
}
