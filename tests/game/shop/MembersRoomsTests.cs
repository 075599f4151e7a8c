/*
 * Walks through the members' pages in a few long tests, where a step often starts from the screen
 * that the previous one left, so the order of taps matters. Join makes the manager a member by
 * editing World, and waits until the game knows it; the purchase test buys the membership instead,
 * and the last test goes without. Play taps, types and waits for a text or a condition, while
 * Change writes to World.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the members' pages about clubs and players, such as the statistics, the records and the press office.</summary>
public sealed class MembersRoomsTests : ClubTests
{
    void Join()
    {
        Change(() => World.Managers.Change(Manager).MemberUntil = World.Clock.Unix + 1_000_000);
        JoinLeague();
        // Game.Manager can learn of the change in World later, and until then the members' pages
        // would lead to ToMemberFeatures.
        Play.Until(() => Game.Manager.IsMember);
    }

    [Fact]
    public void Entries_of_each_statistics_ranking_lead_to_their_page()
    {
        Join();
        Go(new ToMembership());
        Play.Tap("Statistics", wanted: "Strongest team");
        string club = Own.Name;
        Play.ScrollTo(club);
        Play.Tap("Players", wanted: "Top batsmen");
        string best = World.Clubs.Where(one => one.LeagueId != 0).SelectMany(one => one.PlayerIds).Select(id => World.Cricketers[id])
            .MaxBy(Ratings.Batting)!.Name;
        Play.See(best);
        Play.Tap(best, () => Game.Page?.Route is ToPlayer);
        Go(new ToStatisticsCenter());
        // the row with the kinds of rankings is wider than the page, and has to scroll
        Play.Tap("Leagues", wanted: "Strongest leagues");
        Play.Tap("Sales", wanted: "in this season and the last");
        Play.Tap("Managers", wanted: "Match wins");
        Play.Tap("Match wins", wanted: "Most friends");
        // "Most friends" is already visible in the open list, so the wait is for the old ranking's
        // name to vanish. This test makes no friendships, hence the message about an empty ranking
        // that follows.
        Play.Tap("Most friends", () => !Play.Says("Match wins"));
        Play.See("Nobody has done");
        Play.Tap("All divisions", wanted: "Division VII");
        Play.Tap("Division VII", wanted: "Nobody matches that");
        Go(new ToStatisticsCenter());
        Play.Tap("Leagues", wanted: "Vantrel Premier");
        Play.Tap("Vantrel Premier", () => Game.Page?.Route is ToLeague);
    }

    [Fact]
    public void Members_can_change_the_clubs_shirt_and_publish_a_story()
    {
        Join();
        Go(new ToPressOffice());
        var page = (PressView)Game.Page!.Page;
        Play.See("Tell the press");
        page.Shirts.Choose(11);
        Play.Tap("Wear this shirt", () => Own.JerseyType == 11);
        Play.Tap("Tell the press", wanted: "Publish");
        // Nothing has been typed yet, so this tap must be refused, and the form must stay open for
        // the steps below.
        Play.Tap("Publish", wanted: "Please fill in values");
        Play.Tap("Headline");
        Play.Type("Larks fly again");
        Play.Tap("What happened?");
        Play.Type("All of them");
        // an unpublished story is kept while the manager is on another page
        Go(new ToHome());
        Play.DontSee("All of them");
        Go(new ToPressOffice());
        Play.Tap("Tell the press", wanted: "All of them");
        Play.Tap("Publish", () => Play.Screen.FindDeep<PressWriteView>() == null);
        Play.Tap("Larks fly again", wanted: "All of them");
        Play.DontSee("Report");
        // The open story keeps the game occupied, and nothing leads to another page meanwhile.
        // Closing it also makes sure that the text seen at the end comes from the story opened
        // anew.
        Play.Tap("Close", () => !Game.IsOccupied);

        // other managers open the story this way, from their inbox
        Play.Screen.Guarded(() => Game.Go(PageNames.PressRelease, new() { IntVals = [IntKeyValPair.Create("id", World.PressStories.Single().Id)] }));
        Play.See("All of them");
    }

    [Fact]
    public void Record_pages_explain_that_a_new_club_has_no_records()
    {
        Join();
        Go(new ToTeamRecords());
        Play.Tap("Players", wanted: "No records yet");
        Go(new ToPerformanceArchive());
        Play.See("No matches of his are on record for that season.");
    }

    [Fact]
    public void Membership_pages_show_a_purchase_made_in_the_shop()
    {
        Go(new ToMemberFeatures(0, ""));
        Buy("Become a member");
        Play.See("Renew Corvalant");
        Go(new ToMembership());
        Play.See("90 days left");
        Buy("Renew");
        Play.See("180 days left");
        Go(new ToShop(ScrollToSection: ToShop.Membership));
        Play.Tap("180 days left", wanted: "Make yourself at home");

        void Buy(string button)
        {
            Play.Tap(button, wanted: "3 months");
            Play.Tap("3 months", wanted: "They cost");
            // The days before the purchase are the yardstick, since a check of IsMember would pass
            // at once on renewal: from 90 days, the wait lasts until there are more, here 180.
            int before = Game.Manager.DaysLeftForCorvExpiry;
            Play.Tap("Buy", () => Game.Manager.DaysLeftForCorvExpiry > before);
            Play.Press(Vantrel.Stage.Key.Escape);
        }
    }

    [Fact]
    public void Members_pages_show_the_benefits_of_membership_to_non_members()
    {
        // Join is not called, so the manager asks for these pages without a membership.
        foreach (var route in new Route[] { new ToStatisticsCenter(), new ToPerformanceArchive(), new ToPressOffice() })
        {
            Go(route);
            Play.Until(() => Game.Page?.Route is ToMemberFeatures);
        }
    }
}
