using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the members' pages about clubs and players, such as the statistics, the records and the press office.
/// </summary>
public sealed class MemberPagesTests : ClubTests
{
    void BecomeMember()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        JoinLeague();
        Driver.WaitUntil(() => Game.Manager.IsMember);
    }

    [Fact]
    public void Rankings_of_clubs_and_players_lead_to_the_players_page()
    {
        BecomeMember();
        Go(new ToMembership());
        Driver.Tap("Statistics", wanted: "Strongest team");
        Driver.ScrollTo(OwnClub.Name);

        Driver.Tap("Players", wanted: "Top batsmen");
        var bestBatsman = World
            .Clubs.Where(club => club.LeagueId != 0)
            .SelectMany(World.PlayersOf)
            .MaxBy(Ratings.Batting)!;
        Driver.See(bestBatsman.Name);

        Driver.Tap(bestBatsman.Name, wanted: () => Game.Page?.Route is ToPlayer);
    }

    [Fact]
    public void Ranking_of_leagues_leads_to_the_leagues_page()
    {
        BecomeMember();
        Go(new ToStatisticsCenter());

        Driver.Tap("Leagues", wanted: "Vantrel Premier");

        Driver.Tap("Vantrel Premier", wanted: () => Game.Page?.Route is ToLeague);
    }

    [Fact]
    public void Rankings_can_be_chosen_by_kind_and_division()
    {
        BecomeMember();
        Go(new ToStatisticsCenter());

        // the row with the kinds of rankings is wider than the page, so it has to scroll
        Driver.Tap("Leagues", wanted: "Strongest leagues");
        Driver.Tap("Sales", wanted: "this season and last");
        Driver.Tap("Managers", wanted: "Match wins");

        Driver.Tap("Match wins", wanted: "Most friends");
        Driver.Tap("Most friends", wanted: () => !Driver.Shows("Match wins"));
        Driver.See("Nobody has done");

        Driver.Tap("All divisions", wanted: "Division VII");
        Driver.Tap("Division VII", wanted: "Nobody matches");
    }

    [Fact]
    public void Members_can_change_the_clubs_shirt()
    {
        const int Shirt = 11;
        BecomeMember();
        Assert.NotEqual(Shirt, OwnClub.ShirtType);
        Go(new ToPressOffice());
        var page = (PressView)Game.Page!.RootView;
        Driver.See("Tell the press");

        page.ShirtPicker.Select(Shirt);

        Driver.Tap("Wear this shirt", wanted: () => OwnClub.ShirtType == Shirt);
    }

    [Fact]
    public void Members_can_publish_a_story()
    {
        BecomeMember();
        Go(new ToPressOffice());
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

        Driver.Tap("Publish", wanted: () => Driver.Screen.FindDeep<PressWriteView>() == null);
        Driver.Tap("Larks fly again", wanted: "All of them");
        Driver.DontSee("Report");
    }

    [Fact]
    public void Story_opens_from_the_inbox()
    {
        BecomeMember();
        Go(new ToPressOffice());
        Driver.Tap("Tell the press", wanted: "Publish");
        Driver.Tap("Headline");
        Driver.Type("Larks fly again");
        Driver.Tap("What happened?");
        Driver.Type("All of them");
        Driver.Tap("Publish", wanted: () => Driver.Screen.FindDeep<PressWriteView>() == null);
        Go(new ToHome());

        int storyId = Assert.Single(World.PressStories).Id;
        var arguments = new PageArguments { IntValues = [IntKeyValuePair.Create("id", storyId)] };
        Driver.Screen.RunGuarded(() => Game.Go(PageNames.PressRelease, arguments));

        Driver.See("All of them");
    }

    [Fact]
    public void Record_pages_explain_that_a_new_club_has_no_records()
    {
        BecomeMember();

        Go(new ToClubHistory());
        Driver.Tap("Players", wanted: "No records yet");

        Go(new ToPerformanceArchive());
        Driver.See("There are no matches on record for him in that season.");
    }

    [Fact]
    public void Membership_pages_show_a_purchase_made_in_the_shop()
    {
        Go(new ToMemberFeatures(0, ""));
        BuyThreeMonths("Become a member");
        Driver.See("Renew Corvalant");

        Go(new ToMembership());
        Driver.See("90 days left");
        BuyThreeMonths("Renew");
        Driver.See("180 days left");

        Go(new ToShop(ScrollToSection: ToShop.Membership));
        Driver.Tap("180 days left", wanted: "Make yourself at home");

        void BuyThreeMonths(string button)
        {
            Driver.Tap(button, wanted: "3 months");
            Driver.Tap("3 months", wanted: "You'll pay");
            int daysLeft = Game.Manager.MembershipDaysLeft;
            Driver.Tap("Buy", wanted: () => Game.Manager.MembershipDaysLeft > daysLeft);
            Driver.Press(Key.Escape);
        }
    }

    [Fact]
    public void Members_pages_show_the_benefits_of_membership_to_non_members()
    {
        Route[] membersPages = [new ToStatisticsCenter(), new ToPerformanceArchive(), new ToPressOffice()];
        foreach (var page in membersPages)
        {
            Go(page);
            Driver.WaitUntil(() => Game.Page?.Route is ToMemberFeatures);
        }
    }
}
