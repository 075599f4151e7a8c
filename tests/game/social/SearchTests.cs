namespace Vantrel.Game.Tests;

/// <summary>Whom one looks for by name or number.</summary>
public sealed class SearchTests : ClubTests
{
    [Fact]
    public void Clubs_managers_and_players_are_found()
    {
        var others = World.Clubs.Where(club => club != Own).Take(2).ToList();
        Go(new ToSearch());
        Play.Tap("Name of a club");
        Play.Type(others[0].Name[..^1]);
        Play.Tap("Find");
        Play.See(others[0].Name);

        // whoever has said what he looks for can type at once
        Play.Tap("Manager");
        Play.Type(World.Managers[others[1].ManagerId].Name);
        Play.Press(Key.Enter);
        Play.See(others[1].Name);

        // a name is found wherever it is written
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
