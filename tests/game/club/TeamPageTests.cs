/*
 * Checks the pages of clubs against a running world: seasons, rivals, blocked managers, trophies,
 * bookmarks, moving and renaming. A test first puts the world into the state it needs, then opens
 * a club with OpenClub or one of the helpers built on it, and compares the screen or the world
 * with what it expects. Changes reach the game with a delay, so the helpers wait for a text or for
 * the game's own copy of the manager before they go on.
 */
using Vantrel.Look;
using Vantrel.Server;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>Tests the pages of clubs: the manager's own, and others.</summary>
public sealed class TeamPageTests : ClubTests
{
    const int LevelOfRivals = 9;

    /// <summary>
    /// This is looked up anew at each use, and gives the same club as long as the order of the
    /// clubs stays the same.
    /// </summary>
    Club OtherClub => World.Clubs.First(club => club != OwnClub);

    /// <summary>
    /// Waits for a text of the loaded page, so that callers can look for its views and buttons at
    /// once. An ID of 0 opens the manager's own club.
    /// </summary>
    void OpenClub(int clubId)
    {
        Go(new ToTeam(clubId));
        Driver.See("Trophies");
    }

    [Fact]
    public void Open_page_of_another_club_lists_the_next_season_as_soon_as_it_begins()
    {
        OpenClub(OtherClub.Id);
        Driver.Tap("Matches");
        SeeNextSeasonWhenItBegins();
    }

    [Fact]
    public void Open_list_of_another_clubs_matches_includes_the_next_season_as_soon_as_it_begins()
    {
        Go(new ToTeamMatches(OtherClub.Id));
        SeeNextSeasonWhenItBegins();
    }

    /// <summary>
    /// Expects a list of matches to be open already, on a club's page or on a page of its own, and
    /// doesn't open it again after the season has changed.
    /// </summary>
    void SeeNextSeasonWhenItBegins()
    {
        // Waiting for the first season proves that the list has loaded. Without this, the absence
        // of the second would mean nothing.
        Driver.WaitUntil(() => ListedSeasons.Contains("Season 1"));
        Assert.DoesNotContain("Season 2", ListedSeasons);

        ChangeWorld(World.Seasons.Run);

        WaitForPush(() => ListedSeasons.Contains("Season 2"));
    }

    /// <summary>
    /// Finds the list again at each read, so a wait that uses it sees the current options even if
    /// the view has been replaced.
    /// </summary>
    IReadOnlyList<string> ListedSeasons => Driver.Screen.FindDeep<ClubMatchList>()!.Season.Options;

    /// <summary>
    /// Level 8 is the last one without rivals. Together with the next test, at level 9, this pins
    /// down both sides of the limit.
    /// </summary>
    [Fact]
    public void Rivals_are_hidden_at_manager_level_8()
    {
        PlayAtLevel(8);
        OpenClub(OwnClub.Id);

        Driver.Tap("Rivals");

        Driver.See("Rivals unlock at manager level 9.");
    }

    [Fact]
    public void Rivals_are_shown_at_manager_level_9()
    {
        PlayAtLevel(9);
        OpenClub(OwnClub.Id);

        Driver.Tap("Rivals");

        Driver.See("Clubs become rivals when they play each other often.");
    }

    void PlayAtLevel(int level)
    {
        JoinLeague();
        SetManagerLevel(level);
        Go(new ToHome());
        // The level is set on the server. The club must not be opened until the game's own copy of
        // the manager has it, too.
        Driver.WaitUntil(() => Game.Manager.ManagerLevel == level);
    }

    /// <summary>Opens the club of a manager whom the player's manager has blocked, and returns that manager.</summary>
    Manager OpenClubOfBlockedManager()
    {
        var blocked = World.Managers.First(manager => manager.IsComputer);
        ChangeWorld(() => World.Blocks.Add(Manager, blocked));
        Go(new ToTeam(blocked.ClubId));
        Driver.See("Follow");
        return blocked;
    }

    [Fact]
    public void Blocked_manager_cannot_be_sent_a_message()
    {
        var blocked = OpenClubOfBlockedManager();

        Driver.Tap(Game.FindDeep<TeamView>()!.MessageButton);

        Driver.See($"You have blocked {blocked.Name}.");
        // The button must explain the block and leave the player on the club's page, instead of
        // opening a conversation.
        Assert.IsType<ToTeam>(Game.Page!.Route);
    }

    [Fact]
    public void Blocked_manager_cannot_be_followed()
    {
        var blocked = OpenClubOfBlockedManager();

        Driver.Tap(Game.FindDeep<TeamView>()!.FollowButton);

        Driver.See($"You have blocked {blocked.Name}.");
    }

    [Fact]
    public void Team_page_without_a_club_ID_shows_the_managers_own_club()
    {
        OpenClub(clubId: 0);

        Driver.Tap("History");

        // Only the manager's own club has his name as its founder, so this text tells whose page
        // was opened.
        Driver.See($"{Manager.Name} founded the club");
    }

    [Fact]
    public void Club_without_a_league_can_win_the_trophy_of_the_lowest_division()
    {
        OpenClub(OwnClub.Id);

        Game.FindDeep<ClubOverview>()!.TrophyButton.Press();

        Driver.See("Division VIII");
    }

    /// <summary>
    /// Adds matches against a rival, by their results for the manager's club. All were played last season.
    /// </summary>
    void AddMatches(Club rival, int won, int lost) =>
        ChangeWorld(() =>
            World.PastMeetings.Add(
                // the club with the lower ID comes first, and the tally is its own
                new()
                {
                    ClubId = rival.Id,
                    OtherId = OwnClub.Id,
                    Season = 1,
                    Tally = new() { Wins = lost, Losses = won },
                }
            )
        );

    /// <summary>Unlocks the list of the club's rivals, and opens it.</summary>
    ClubRivals OpenRivals()
    {
        // The list is locked below this level, so it must be set before the page opens.
        SetManagerLevel(LevelOfRivals);
        OpenClub(OwnClub.Id);
        Driver.Tap("Rivals");
        // This is the title of the second list, and it appears even if no rival belongs there.
        // Seeing it means that the rivals have loaded.
        Driver.See("Always beaten");
        return Game.FindDeep<ClubRivals>()!;
    }

    /// <summary>The names of the rivals, in the order of the list.</summary>
    List<string> ReadRivals() => [.. OpenRivals().Rows.Select(row => row.Rival.RivalTeam.Name)];

    [Fact]
    public void Rival_with_the_most_matches_against_the_club_is_listed_first()
    {
        // AddMatches enters the rival as the first club of the pair, so both clubs need a lower ID
        // than the manager's. It also swaps the results: 4 won and 1 lost are stored as 1 win and
        // 4 losses of the rival.
        var (rival, greatestRival) = (World.Clubs[1], World.Clubs[2]);
        AddMatches(rival, won: 4, lost: 1);
        AddMatches(greatestRival, won: 4, lost: 2);

        var rivals = ReadRivals();

        // The wins are equal, so the totals decide: 4 + 2 = 6 matches come before 4 + 1 = 5,
        // although that rival was added last.
        Assert.Equal([greatestRival.Name, rival.Name], rivals);
    }

    /// <summary>Below all rivals, the page has a second list for those who have never won a match.</summary>
    [Fact]
    public void Rival_who_has_always_been_beaten_is_listed_once_more()
    {
        var (rival, alwaysBeaten) = (World.Clubs[1], World.Clubs[2]);
        AddMatches(rival, won: 4, lost: 1);
        AddMatches(alwaysBeaten, won: 4, lost: 0);

        var rivals = ReadRivals();

        // The first list has both rivals, with 5 matches before 4. The third name is the second
        // list, which repeats only the rival without a win.
        Assert.Equal([rival.Name, alwaysBeaten.Name, alwaysBeaten.Name], rivals);
    }

    [Fact]
    public void Wins_and_losses_are_compared_only_with_rivals_who_have_won_a_match()
    {
        var (rival, alwaysBeaten) = (World.Clubs[1], World.Clubs[2]);
        AddMatches(rival, won: 4, lost: 1);
        AddMatches(alwaysBeaten, won: 4, lost: 0);

        // The beaten rival has two rows, one in each list. A single match here shows that neither
        // of them has a bar.
        var comparedRivals = OpenRivals().Rows.Where(row => row.FindDeep<ShareBar>() != null);

        Assert.Equal(rival.Id, Assert.Single(comparedRivals).Rival.RivalTeam.Id);
    }

    /// <summary>Opens another club's page for a member, and returns the button that bookmarks the club.</summary>
    Pressable OpenClubAsMember()
    {
        BecomeMember();
        Go(new ToHome());
        // The page must open only after the game knows of the membership, which was granted on the
        // server.
        Driver.WaitUntil(() => Game.Manager.IsMember);
        OpenClub(OtherClub.Id);
        return Game.FindDeep<ClubHead>()!.BookmarkButton;
    }

    [Fact]
    public void Members_can_bookmark_a_club()
    {
        var bookmarkButton = OpenClubAsMember();

        bookmarkButton.Press();

        // The button is looked up again at each check, so the icon is read from the one that is on
        // the page now.
        Driver.WaitUntil(() => Game.FindDeep<ClubHead>()!.BookmarkButton.Icon == Icon.Bookmark);
        Assert.Single(World.SavedBookmarksOf[Manager.Id]);
    }

    [Fact]
    public void Second_press_removes_the_bookmark_of_a_club()
    {
        var bookmarkButton = OpenClubAsMember();
        bookmarkButton.Press();
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 1);
        Driver.Wait(1); // until the page has got the server's answer, too

        bookmarkButton.Press();

        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 0);
    }

    [Fact]
    public void Club_page_links_to_its_explanation_in_the_manual()
    {
        OpenClub(OtherClub.Id);

        Game.FindDeep<ClubHead>()!.HelpButton.Press();

        Driver.See("What does a club's page tell me?");
    }

    /// <summary>Opens the choice of a new country for the manager's club, from the menu of its page.</summary>
    RegionChangeView OpenMove()
    {
        OpenClub(OwnClub.Id);
        Game.FindDeep<ClubHead>()!.MoreButton.Press();
        Driver.Tap("Move the club");
        // The countries must be listed before one can be tapped.
        Driver.See("Nepal");
        return Driver.Screen.FindDeep<RegionChangeView>()!;
    }

    [Fact]
    public void Club_can_be_moved_to_another_country_from_its_page()
    {
        var move = OpenMove();

        Driver.Tap("Nepal");
        move.MoveButton.Press();
        // The button only asks for confirmation. This tap gives it and starts the move.
        Driver.Tap("Change Region");

        // The greeting follows the move, so the world is read only after it has appeared.
        Driver.See("Welcome to");
        Assert.Equal("Nepal", Places.FindCountry(OwnClub.CountryId).Name);
    }

    [Fact]
    public void Club_can_only_be_moved_to_a_country_other_than_its_own()
    {
        var move = OpenMove();
        // No other country is chosen yet, so there is nothing to move to. The test needs a club
        // that isn't from Nepal.
        Assert.False(move.MoveButton.Enabled);

        Driver.Tap("Nepal");
        Assert.True(move.MoveButton.Enabled);

        // Going back to the club's own country must disable the button again, not just leave it as
        // the last choice made it.
        Driver.Tap(Places.FindCountry(OwnClub.CountryId).Name);
        Assert.False(move.MoveButton.Enabled);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Only_the_managers_own_club_can_be_renamed(bool isOwn)
    {
        OpenClub(isOwn ? OwnClub.Id : OtherClub.Id);

        Game.FindDeep<ClubHead>()!.MoreButton.Press();

        // This entry is in the menu of both kinds of club. Waiting for it proves that the menu is
        // open, so a missing entry for the name is really missing.
        Driver.See("Tell others how to find the club");
        Assert.Equal(isOwn, Driver.Shows("Change the name"));
    }
}
