/*
 * Checks a player's classic page: firing him, the chosen season, and which sections appear for own
 * and other clubs' players. The constructor runs before each test, and gives it a club in a league
 * and a classic frame. Tests open a page with Go, act through Driver, and wait for the screen or
 * the route to change.
 */
namespace Vantrel.Game.Tests;

public sealed class ClassicPlayerTests : ClubTests
{
    /// <summary>
    /// Searched anew at each use, and only among visible pages, so it follows navigation.
    /// </summary>
    ClassicPlayerView PlayerView => Driver.Screen.FindDeep<ClassicPlayerView>(page => page.IsVisible)!;

    /// <summary>Joins a league, and turns on the classic pages.</summary>
    public ClassicPlayerTests()
    {
        JoinLeague();
        Game.Display.IsClassic = true;
        // The frame is created after the flag is set, so that it is a classic one.
        Game.RecreateFrame(new ToHome());
    }

    [Fact]
    public void Player_can_be_fired_from_the_actions_menu()
    {
        // Read before the firing, which changes what the last entry is.
        int playerId = OwnClub.PlayerIds[^1];
        Go(new ToPlayer(playerId));

        Driver.Tap("Actions");
        Driver.Tap("Fire player");
        Driver.See("You could try to sell him for");
        Driver.Tap("Yes");

        Driver.WaitUntil(() => Game.Page!.Route is ToSquad);
        Assert.DoesNotContain(playerId, OwnClub.PlayerIds);
    }

    [Fact]
    public void Player_page_keeps_the_chosen_season_while_another_page_is_open()
    {
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        // The same control is checked after the return, so the page must have been kept, not
        // rebuilt.
        var season = PlayerView.Season;
        Driver.WaitUntil(() => season.Options.Count > 1);
        Driver.Tap(season);
        Driver.Tap(season.Options[1]);

        Go(new ToSquad());
        Game.Frame!.OnBack();
        Driver.WaitUntil(() => season.IsVisible);
        Driver.Settle();

        Assert.Equal(1, season.SelectedIndex);
    }

    [Fact]
    public void Page_of_an_own_player_includes_the_academy()
    {
        Go(new ToPlayer(OwnClub.PlayerIds[0]));

        WaitForSections("Overview", "Academy", "History");
    }

    /// <summary>Only the player's own club can send him to its academy.</summary>
    [Fact]
    public void Page_of_another_clubs_player_shows_members_his_matches_and_prices_but_no_academy()
    {
        BecomeMember();

        Go(new ToPlayer(FindPlayerOfOtherClub()));

        WaitForSections("Overview", "History", "Matches", "Prices");
    }

    [Fact]
    public void Link_to_the_academy_of_another_clubs_player_opens_his_overview()
    {
        Go(new ToPlayer(FindPlayerOfOtherClub(), OpenAcademyPage: true));

        WaitForSections("Overview", "History");
        var sections = PlayerView.Sections;
        // SelectedIndex counts inactive sections too, so it must index Children, not the filtered
        // names.
        Assert.Equal("Overview", sections.Children[sections.SelectedIndex].Name);
    }

    int FindPlayerOfOtherClub() => World.Auctions.First(auction => auction.SellerId != OwnClub.Id).PlayerId;

    /// <summary>
    /// Waits until the active sections have exactly these names in this order; an extra one fails
    /// too.
    /// </summary>
    void WaitForSections(params string[] names) =>
        Driver.WaitUntil(() =>
            PlayerView
                .Sections.Children.Where(section => section.Active)
                .Select(section => section.Name)
                .SequenceEqual(names)
        );
}
