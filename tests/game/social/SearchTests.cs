/*
 * Searches through the screen as a manager would. xUnit builds the class anew for each test, so
 * the constructor first picks a club other than the manager's own and opens the search page; the
 * test then fills in a field, submits it and waits for the result.
 */
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the search for clubs, managers and players, which begins with clubs.</summary>
public sealed class SearchTests : ClubTests
{
    readonly Club otherClub;
    readonly string otherManager;

    public SearchTests()
    {
        otherClub = World.Clubs.First(club => club != OwnClub);
        otherManager = World.Managers[otherClub.ManagerId].Name;
        Go(new ToSearch());
    }

    [Fact]
    public void Club_is_found_by_the_beginning_of_its_name()
    {
        // Leaves out the last letter: "York Rams" would be typed as "York Ram", which a search for
        // whole names wouldn't find.
        string beginningOfName = otherClub.Name[..^1];

        Driver.Tap("Club name");
        Driver.Type(beginningOfName);
        Driver.Tap("Find");

        Driver.See(otherClub.Name);
    }

    /// <summary>Selecting what to search for also focuses the text field.</summary>
    [Theory]
    [InlineData("Manager")]
    [InlineData("Club")]
    public void Club_is_found_by_the_name_of_its_manager(string searchFor)
    {
        Driver.Tap(searchFor);
        Driver.Type(otherManager);
        Driver.Press(Key.Enter);

        Driver.See(otherClub.Name);
    }

    [Fact]
    public void Player_is_found_by_his_ID()
    {
        int playerId = OwnClub.PlayerIds[0];

        Driver.Tap("Player ID");
        Driver.Type($"{playerId}");
        Driver.Tap("Find");

        Driver.See($"Player ID: {playerId}");
    }
}
