/*
 * Drives the game's screens as a manager would, and checks the outcome on the screen and in the
 * server's World. Most tests start with JoinLeagueAsMember, since a manager without membership is
 * sent to ToMemberFeatures instead of these pages; the purchase tests and the last one do without
 * it. Go opens a page by its route, Driver taps and waits for a text or a condition, and
 * ChangeWorld alters the server's data directly. Stories pass through WriteStory and then
 * PublishStory, which needs the form that WriteStory leaves open.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the members' pages about clubs and players, such as the statistics, the records and the press office.
/// </summary>
public sealed class MemberPagesTests : ClubTests
{
    /// <summary>
    /// The last wait matters because Game.Manager can lag behind World: a members' page opened
    /// before it says IsMember would lead to ToMemberFeatures.
    /// </summary>
    void JoinLeagueAsMember()
    {
        BecomeMember();
        JoinLeague();
        Driver.WaitUntil(() => Game.Manager.IsMember);
    }

    [Fact]
    public void Ranking_of_clubs_contains_the_managers_own()
    {
        JoinLeagueAsMember();
        Go(new ToMembership());

        Driver.Tap("Statistics", until: "Strongest team");

        Driver.ScrollTo(OwnClub.Name);
    }

    [Fact]
    public void Ranking_of_players_leads_to_the_best_batsmans_page()
    {
        JoinLeagueAsMember();
        // Clubs with LeagueId 0 are in no league and are left out. The query runs only when MaxBy
        // reads it, after the league was joined; on a tie, MaxBy takes the first player, whose
        // name is tapped below.
        var players = World.Clubs.Where(club => club.LeagueId != 0).SelectMany(World.PlayersOf);
        var bestBatsman = players.MaxBy(Ratings.Batting)!;
        Go(new ToStatisticsCenter());

        Driver.Tap("Players", until: "Top batsmen");

        Driver.Tap(bestBatsman.Name, until: () => Game.Page?.Route is ToPlayer);
    }

    [Fact]
    public void Ranking_of_leagues_leads_to_the_leagues_page()
    {
        JoinLeagueAsMember();
        Go(new ToStatisticsCenter());

        Driver.Tap("Leagues", until: "Vantrel Premier");

        Driver.Tap("Vantrel Premier", until: () => Game.Page?.Route is ToLeague);
    }

    /// <summary>
    /// The row with the kinds of rankings is wider than the page, and scrolls when one of them is chosen. So "Managers"
    /// can only be reached by way of the others.
    /// </summary>
    void OpenRankingOfManagers()
    {
        JoinLeagueAsMember();
        Go(new ToStatisticsCenter());
        Driver.Tap("Leagues", until: "Strongest leagues");
        Driver.Tap("Sales", until: "this season and last");
        Driver.Tap("Managers", until: "Match wins");
    }

    [Fact]
    public void Managers_can_be_ranked_by_their_friends()
    {
        var friend = World.Managers.Last(manager => manager.IsComputer);
        ChangeWorld(() => World.Friendships.MakeFriends(Manager, friend, SocialNetwork.Facebook));
        OpenRankingOfManagers();
        // The friend must be absent at first, so that finding him at the end proves that the
        // ranking has changed.
        Assert.False(Driver.Shows(friend.Name)); // in the ranking by match wins

        Driver.Tap("Match wins", until: "Most friends"); // opens the list of rankings
        Driver.Tap("Most friends");

        Driver.See(friend.Name);
    }

    [Fact]
    public void Ranking_can_be_limited_to_a_division()
    {
        // The test needs a division without managers, so that the filter leaves the list empty.
        const string EmptyDivision = "Division VII";
        OpenRankingOfManagers();

        Driver.Tap("All divisions", until: EmptyDivision);

        Driver.Tap(EmptyDivision, until: "Nobody matches");
    }

    [Fact]
    public void Members_can_change_the_clubs_shirt()
    {
        const int Shirt = 11;
        JoinLeagueAsMember();
        // If the club wore this shirt already, the wait at the end would be over at once and prove
        // nothing.
        Assert.NotEqual(Shirt, OwnClub.ShirtType);
        Go(new ToPressOffice());
        var page = (PressView)Game.Page!.RootView;
        Driver.See("Tell the press");

        page.ShirtPicker.Select(Shirt);

        Driver.Tap("Wear this shirt", until: () => OwnClub.ShirtType == Shirt);
    }

    /// <summary>Opens the press office, and writes a story there without publishing it.</summary>
    void WriteStory(string headline, string text)
    {
        Go(new ToPressOffice());
        Driver.Tap("Tell the press", until: "Publish");
        Driver.Tap("Headline");
        Driver.Type(headline);
        Driver.Tap("What happened?");
        Driver.Type(text);
    }

    /// <summary>
    /// A published story closes its form, so the wait ends when no PressWriteView is left on the
    /// screen. If the story is refused, the form stays and the wait fails.
    /// </summary>
    void PublishStory() => Driver.Tap("Publish", until: () => Driver.Screen.FindDeep<PressWriteView>() == null);

    /// <summary>Other managers' stories can be reported, but not one's own.</summary>
    [Fact]
    public void Published_story_can_be_read_in_the_press_office()
    {
        JoinLeagueAsMember();
        WriteStory("Larks fly again", "All of them");

        PublishStory();

        Driver.Tap("Larks fly again", until: "All of them");
        Driver.DontSee("Report");
    }

    [Fact]
    public void Unpublished_story_is_kept_while_the_manager_is_on_another_page()
    {
        JoinLeagueAsMember();
        WriteStory("Larks fly again", "All of them");

        Go(new ToHome());
        // The draft must be gone from the screen here, or the last step could find the old form
        // instead of the reopened one.
        Driver.DontSee("All of them");
        Go(new ToPressOffice());

        Driver.Tap("Tell the press", until: "All of them");
    }

    [Fact]
    public void Story_without_a_headline_cannot_be_published()
    {
        JoinLeagueAsMember();
        Go(new ToPressOffice());
        Driver.Tap("Tell the press", until: "Publish");

        Driver.Tap("Publish", until: "Please fill this in");

        // The message alone would not show that the server has stored nothing.
        Assert.Empty(World.PressStories);
    }

    [Fact]
    public void Story_opens_from_the_inbox()
    {
        JoinLeagueAsMember();
        WriteStory("Larks fly again", "All of them");
        PublishStory();
        // Must follow PublishStory: the message takes the story's id from Assert.Single, which
        // fails unless exactly one story exists.
        ReceiveMessageAboutStory("Read this!");

        Go(new ToNotifications()); // the inbox
        Driver.Tap("Read this!");

        Driver.See("All of them");
    }

    /// <summary>Sends the manager a message that leads to the published story.</summary>
    void ReceiveMessageAboutStory(string message) =>
        ChangeWorld(() =>
            World.Notices.Add(Manager, message, PageNames.PressRelease, Assert.Single(World.PressStories).Id)
        );

    /// <summary>The history of the club is for members only.</summary>
    [Fact]
    public void History_of_a_new_club_explains_that_its_players_have_no_records()
    {
        JoinLeagueAsMember();
        Go(new ToClubHistory());

        Driver.Tap("Players");

        Driver.See("No records yet");
    }

    /// <summary>The archive is for members only, and opens with the first player of the squad.</summary>
    [Fact]
    public void Archive_of_a_new_club_explains_that_its_first_player_has_no_matches()
    {
        JoinLeagueAsMember();

        Go(new ToPerformanceArchive());

        Driver.See("There are no matches on record for him in that season.");
    }

    /// <summary>In the game, the membership is called "Corvalant".</summary>
    [Fact]
    public void Manager_becomes_a_member_and_can_then_renew_the_membership()
    {
        Go(new ToMemberFeatures());
        BuyThreeMonths("Become a member");
        Driver.See("Renew Corvalant");

        Go(new ToMembership());
        // Each purchase adds 90 days to what is left: 0 + 90 = 90 here, then 90 + 90 = 180 after
        // the renewal.
        Driver.See("90 days left");
        BuyThreeMonths("Renew");
        Driver.See("180 days left");
    }

    [Fact]
    public void Shop_shows_how_long_the_membership_lasts()
    {
        Go(new ToMemberFeatures());
        BuyThreeMonths("Become a member");

        Go(new ToShop(ScrollToSection: ToShop.Membership));

        Driver.Tap("90 days left", until: "Make yourself at home");
    }

    /// <summary>
    /// Notes the days left before buying and waits for more, because a manager who renews is a
    /// member already: with 90 days left, the wait ends once the count passes 90. Escape then
    /// dismisses what is still open over the page.
    /// </summary>
    void BuyThreeMonths(string button)
    {
        Driver.Tap(button, until: "3 months");
        Driver.Tap("3 months", until: "You'll pay");
        int daysLeft = Game.Manager.MembershipDaysLeft;
        Driver.Tap("Buy", until: () => Game.Manager.MembershipDaysLeft > daysLeft);
        Driver.Press(Key.Escape);
    }

    [Fact]
    public void Members_pages_show_the_benefits_of_membership_to_non_members()
    {
        Route[] membersPages = [new ToStatisticsCenter(), new ToPerformanceArchive(), new ToPressOffice()];
        foreach (var page in membersPages)
        {
            // Leaves the page where the previous round ended. Otherwise the wait below could be
            // met by the old ToMemberFeatures before the new route has been tried.
            Go(new ToHome());
            Assert.IsType<ToHome>(Game.Page!.Route);

            Go(page);
            Driver.WaitUntil(() => Game.Page?.Route is ToMemberFeatures);
        }
    }
}
