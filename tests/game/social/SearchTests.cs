namespace Vantrel.Game.Tests;

public sealed class SearchTests : ClubTests
{
    [Fact]
    public void Search_finds_clubs_and_managers_by_name_and_players_by_ID()
    {
        var clubs = World.Clubs.Where(club => club != OwnClub).Take(2).ToList();
        string firstManager = World.Managers[clubs[0].ManagerId].Name;
        string secondManager = World.Managers[clubs[1].ManagerId].Name;
        int playerId = OwnClub.PlayerIds[0];
        Go(new ToSearch());

        string beginningOfName = clubs[0].Name[..^1];
        Driver.Tap("Club name");
        Driver.Type(beginningOfName);
        Driver.Tap("Find");
        Driver.See(clubs[0].Name);

        // selecting what to search for also focuses the text field
        Driver.Tap("Manager");
        Driver.Type(secondManager);
        Driver.Press(Key.Enter);
        Driver.See(clubs[1].Name);

        // a search for clubs also matches the names of their managers
        Driver.Tap("Club");
        Driver.Type(firstManager);
        Driver.Press(Key.Enter);
        Driver.See(clubs[0].Name);

        Driver.Tap("Player ID");
        Driver.Type($"{playerId}");
        Driver.Tap("Find");
        Driver.See($"Player ID: {playerId}");
    }
}
