namespace Vantrel.Game.Tests;

public sealed class SearchTests : ClubTests
{
    [Fact]
    public void Search_finds_clubs_and_managers_by_name_and_players_by_ID()
    {
        var others = World.Clubs.Where(club => club != Own).Take(2).ToList();
        Go(new ToSearch());
        Play.Tap("Name of a club");
        Play.Type(others[0].Name[..^1]);
        Play.Tap("Find");
        Play.See(others[0].Name);

        // selecting what to search for also focuses the text field
        Play.Tap("Manager");
        Play.Type(World.Managers[others[1].ManagerId].Name);
        Play.Press(Key.Enter);
        Play.See(others[1].Name);

        // a search for clubs also finds the names of their managers
        Play.Tap("Club");
        Play.Type(World.Managers[others[0].ManagerId].Name);
        Play.Press(Key.Enter);
        Play.See(others[0].Name);

        Play.Tap("Player ID");
        Play.Type($"{Own.PlayerIds[0]}");
        Play.Tap("Find");
        Play.See($"Player ID: {Own.PlayerIds[0]}");
    }
}
