using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the members' pages about clubs and players, such as the statistics, the records and the press office.
/// </summary>
public sealed class MemberPagesTests : ClubTests
{
    void MakeMember()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 1_000_000);
        JoinLeague();
        Driver.WaitUntil(() => Game.Manager.IsMember);
    }

    [Fact]
    public void Entries_of_each_statistics_ranking_lead_to_their_page()
    {
        MakeMember();
        Go(new ToMembership());
        Driver.Tap("Statistics", wanted: "Strongest team");
        string club = OwnClub.Name;
        Driver.ScrollTo(club);
        Driver.Tap("Players", wanted: "Top batsmen");
        string best = World
            .Clubs.Where(one => one.LeagueId != 0)
            .SelectMany(one => one.PlayerIds)
            .Select(id => World.Cricketers[id])
            .MaxBy(Ratings.Batting)!
            .Name;
        Driver.See(best);
        Driver.Tap(best, () => Game.Page?.Route is ToPlayer);
        Go(new ToStatisticsCenter());
        // the row with the kinds of rankings is wider than the page, so it has to scroll
        Driver.Tap("Leagues", wanted: "Strongest leagues");
        Driver.Tap("Sales", wanted: "this season and last");
        Driver.Tap("Managers", wanted: "Match wins");
        Driver.Tap("Match wins", wanted: "Most friends");
        Driver.Tap("Most friends", () => !Driver.Shows("Match wins"));
        Driver.See("Nobody has done");
        Driver.Tap("All divisions", wanted: "Division VII");
        Driver.Tap("Division VII", wanted: "Nobody matches");
        Go(new ToStatisticsCenter());
        Driver.Tap("Leagues", wanted: "Vantrel Premier");
        Driver.Tap("Vantrel Premier", () => Game.Page?.Route is ToLeague);
    }

    [Fact]
    public void Members_can_change_the_clubs_shirt_and_publish_a_story()
    {
        MakeMember();
        Go(new ToPressOffice());
        var page = (PressView)Game.Page!.RootView;
        Driver.See("Tell the press");
        page.ShirtPicker.Select(11);
        Driver.Tap("Wear this shirt", () => OwnClub.ShirtType == 11);
        Driver.Tap("Tell the press", wanted: "Publish");
        Driver.Tap("Publish", wanted: "Please fill this in");
        Driver.Tap("Headline");
        Driver.Type("Larks fly again");
        Driver.Tap("What happened?");
        Driver.Type("All of them");
        // an unpublished story is kept while the manager is on another page
        Go(new ToHome());
        Driver.DontSee("All of them");
        Go(new ToPressOffice());
        Driver.Tap("Tell the press", wanted: "All of them");
        Driver.Tap("Publish", () => Driver.Screen.FindDeep<PressWriteView>() == null);
        Driver.Tap("Larks fly again", wanted: "All of them");
        Driver.DontSee("Report");
        Driver.Tap("Close", () => !Game.IsOccupied);

        // opens the story in the same way as other managers do from their inbox
        Driver.Screen.RunGuarded(() =>
            Game.Go(
                PageNames.PressRelease,
                new() { IntValues = [IntKeyValuePair.Create("id", World.PressStories.Single().Id)] }
            )
        );
        Driver.See("All of them");
    }

    [Fact]
    public void Record_pages_explain_that_a_new_club_has_no_records()
    {
        MakeMember();
        Go(new ToClubHistory());
        Driver.Tap("Players", wanted: "No records yet");
        Go(new ToPerformanceArchive());
        Driver.See("There are no matches on record for him in that season.");
    }

    [Fact]
    public void Membership_pages_show_a_purchase_made_in_the_shop()
    {
        Go(new ToMemberFeatures(0, ""));
        Buy("Become a member");
        Driver.See("Renew Corvalant");
        Go(new ToMembership());
        Driver.See("90 days left");
        Buy("Renew");
        Driver.See("180 days left");
        Go(new ToShop(ScrollToSection: ToShop.Membership));
        Driver.Tap("180 days left", wanted: "Make yourself at home");

        void Buy(string button)
        {
            Driver.Tap(button, wanted: "3 months");
            Driver.Tap("3 months", wanted: "You'll pay");
            int before = Game.Manager.MembershipDaysLeft;
            Driver.Tap("Buy", () => Game.Manager.MembershipDaysLeft > before);
            Driver.Press(Vantrel.Stage.Key.Escape);
        }
    }

    [Fact]
    public void Members_pages_show_the_benefits_of_membership_to_non_members()
    {
        foreach (var route in new Route[] { new ToStatisticsCenter(), new ToPerformanceArchive(), new ToPressOffice() })
        {
            Go(route);
            Driver.WaitUntil(() => Game.Page?.Route is ToMemberFeatures);
        }
    }
}
