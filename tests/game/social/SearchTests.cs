namespace Vantrel.Game.Tests;

public sealed class SearchTests : ClubTests
{
    [Fact]
    public void Search_finds_clubs_and_managers_by_name_and_players_by_ID()
    {
        var others = World.Clubs.Where(club => club != OwnClub).Take(2).ToList();
        Go(new ToSearch());
        Driver.Tap("Club name");
        Driver.Type(others[0].Name[..^1]);
        Driver.Tap("Find");
        Driver.See(others[0].Name);

        // selecting what to search for also focuses the text field
        Driver.Tap("Manager");
        Driver.Type(World.Managers[others[1].ManagerId].Name);
        Driver.Press(Key.Enter);
        Driver.See(others[1].Name);

        // a search for clubs also matches the names of their managers
        Driver.Tap("Club");
        Driver.Type(World.Managers[others[0].ManagerId].Name);
        Driver.Press(Key.Enter);
        Driver.See(others[0].Name);

        Driver.Tap("Player ID");
        Driver.Type($"{OwnClub.PlayerIds[0]}");
        Driver.Tap("Find");
        Driver.See($"Player ID: {OwnClub.PlayerIds[0]}");
    }
}
