using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>The rooms of the members' house that tell of clubs and players.</summary>
public sealed class MembersRoomsTests : ClubTests
{
    void Join()
    {
        Change(() => World.Managers.Change(Manager).MemberUntil = World.Clock.Unix + 1_000_000);
        JoinLeague();
        Play.Until(() => Game.Manager.IsMember);
    }

    [Fact]
    public void Every_ranking_opens_who_is_pressed()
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
        Play.Tap(best, () => Game.Page?.Way is ToPlayer);
        Go(new ToStatisticsCenter());
        // there are more rankings than the line has room for
        Play.Tap("Leagues", wanted: "Strongest leagues");
        Play.Tap("Sales", wanted: "in this season and the last");
        Play.Tap("Managers", wanted: "Match wins");
        Play.Tap("Match wins", wanted: "Most friends");
        Play.Tap("Most friends", () => !Play.Says("Match wins"));
        Play.See("Nobody has done");
        Play.Tap("All divisions", wanted: "Division VII");
        Play.Tap("Division VII", wanted: "Nobody matches that");
        Go(new ToStatisticsCenter());
        Play.Tap("Leagues", wanted: "Vantrel Premier");
        Play.Tap("Vantrel Premier", () => Game.Page?.Way is ToLeague);
    }

    [Fact]
    public void A_shirt_is_worn_and_a_story_published()
    {
        Join();
        Go(new ToPressOffice());
        var page = (PressView)Game.Page!.Page;
        Play.See("Tell the press");
        page.Shirts.Choose(11);
        Play.Tap("Wear this shirt", () => Own.JerseyType == 11);
        Play.Tap("Tell the press", wanted: "Publish");
        Play.Tap("Publish", wanted: "Please fill in values");
        Play.Tap("Headline");
        Play.Type("Larks fly again");
        Play.Tap("What happened?");
        Play.Type("All of them");
        // what isn't published yet is still there when he comes back
        Go(new ToHome());
        Play.DontSee("All of them");
        Go(new ToPressOffice());
        Play.Tap("Tell the press", wanted: "All of them");
        Play.Tap("Publish", () => Play.Screen.FindDeep<PressWriteView>() == null);
        Play.Tap("Larks fly again", wanted: "All of them");
        Play.DontSee("Report");
        Play.Tap("Close", () => !Game.IsOccupied);

        // as others come there from their inbox
        Play.Screen.Guarded(() => Game.Go(PageNames.PressRelease, new() { IntVals = [IntKeyValPair.Create("id", World.PressStories.Single().Id)] }));
        Play.See("All of them");
    }

    [Fact]
    public void A_new_club_reads_that_its_records_are_still_to_come()
    {
        Join();
        Go(new ToTeamRecords());
        Play.Tap("Players", wanted: "No records yet");
        Go(new ToPerformanceArchive());
        Play.See("No matches of his are on record for that season.");
    }

    [Fact]
    public void Whoever_comes_back_from_the_shop_sees_what_he_has_bought_there()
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
            int before = Game.Manager.DaysLeftForCorvExpiry;
            Play.Tap("Buy", () => Game.Manager.DaysLeftForCorvExpiry > before);
            Play.Press(Vantrel.Stage.Key.Escape);
        }
    }

    [Fact]
    public void Whoever_is_no_member_reads_what_membership_gives()
    {
        foreach (var way in new Way[] { new ToStatisticsCenter(), new ToPerformanceArchive(), new ToPressOffice() })
        {
            Go(way);
            Play.Until(() => Game.Page?.Way is ToMemberFeatures);
        }
    }
}
