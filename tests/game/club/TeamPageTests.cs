using Vantrel.Look;
using Vantrel.Server;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>Tests the pages of clubs: the manager's own, and others.</summary>
public sealed class TeamPageTests : ClubTests
{
    void Open(int clubId) => Go(new ToTeam(clubId));

    [Fact]
    public void Rivals_are_shown_from_manager_level_9()
    {
        JoinLeague();
        Open(Manager.ClubId);
        Driver.Tap("Rivals");
        Driver.See("Rivals unlock at manager level 9.");
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9));
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.ManagerLevel == 9);
        Open(Manager.ClubId);
        Driver.Tap("Rivals");
        Driver.See("Clubs become rivals when they play each other often.");
    }

    [Fact]
    public void Messaging_or_following_a_blocked_manager_is_refused()
    {
        var other = World.Managers.First(manager => manager.IsComputer);
        ChangeWorld(() => World.Blocks.Add(Manager, other));
        Open(other.ClubId);
        Driver.See("Follow");
        var view = Game.FindDeep<TeamView>()!;
        foreach (var button in new Pressable[] { view.MessageButton, view.FollowButton })
        {
            Driver.Tap(button);
            Driver.See($"You have blocked {other.Name}.");
            Driver.Press(Key.Escape);
        }
        Assert.IsType<ToTeam>(Game.Page!.Route);
    }

    [Fact]
    public void Team_page_without_a_club_ID_shows_the_managers_own_club()
    {
        Open(0);
        Driver.Tap("History");
        Driver.See($"{Manager.Name} founded the club");
    }

    [Fact]
    public void Club_without_a_league_can_win_the_trophy_of_the_lowest_division()
    {
        Open(Manager.ClubId);
        Driver.See("Trophies");
        Game.FindDeep<ClubOverview>()!.TrophyButton.Press();
        Driver.See("Division VIII");
    }

    [Fact]
    public void Always_beaten_rivals_are_listed_without_figures()
    {
        var others = World.Clubs.Where(club => club.Id < Manager.ClubId).Take(2).ToList();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            foreach (var (wins, other) in others.Index())
                World.PastMeetings.Add(
                    new()
                    {
                        ClubId = other.Id,
                        OtherId = Manager.ClubId,
                        Season = 1,
                        Tally = new() { Wins = wins, Losses = 4 },
                    }
                );
        });
        Open(Manager.ClubId);
        Driver.Tap("Rivals");
        Driver.See("Always beaten");
        var rows = Game.FindDeep<ClubRivals>()!
            .Rows.Select(row => (row.Rival.RivalTeam.Id, HasFigures: row.FindDeep<ShareBar>() != null));
        Assert.Equal([(others[1].Id, true), (others[0].Id, false), (others[0].Id, false)], rows);
    }

    [Fact]
    public void Members_can_bookmark_a_club_and_remove_the_bookmark()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 86_400);
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsCorvalant);
        Open(World.Clubs.First(club => club.Id != Manager.ClubId).Id);
        Driver.See("Trophies");
        var head = Game.FindDeep<ClubHead>()!;
        head.BookmarkButton.Press();
        Driver.WaitUntil(() => head.BookmarkButton.Icon == Icon.Bookmark);
        Assert.Single(World.SavedBookmarksOf[Manager.Id]);
        head.BookmarkButton.Press();
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 0);
        head.HelpButton.Press();
        Driver.See("What does a club's page tell me?");
    }

    [Fact]
    public void Club_can_be_moved_to_another_country_from_its_page()
    {
        Open(Manager.ClubId);
        Driver.See("Trophies");
        Game.FindDeep<ClubHead>()!.MoreButton.Press();
        Driver.Tap("Move the club");
        Driver.See("Nepal");
        var move = Driver.Screen.FindDeep<RegionChangeView>()!.MoveButton;
        Assert.False(move.Enabled);
        Driver.Tap("Nepal");
        Assert.True(move.Enabled);
        Driver.Tap(Places.FindCountry(OwnClub.CountryId).Name);
        Assert.False(move.Enabled);
        Driver.Tap("Nepal");
        move.Press();
        Driver.Tap("Change Region");
        Driver.See("Welcome to");
        Assert.Equal("Nepal", Places.FindCountry(OwnClub.CountryId).Name);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Only_the_managers_own_club_can_be_renamed(bool isOwn)
    {
        Open(isOwn ? Manager.ClubId : World.Clubs.First(club => club.Id != Manager.ClubId).Id);
        Driver.See("Trophies");
        Game.FindDeep<ClubHead>()!.MoreButton.Press();
        Driver.See("Tell others how to find the club");
        Assert.Equal(isOwn, Driver.Shows("Change the name"));
    }
}
