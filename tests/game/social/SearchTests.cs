namespace Vantrel.Game.Tests;

/// <summary>Whom one looks for by name or number.</summary>
public sealed class SearchTests : ClubTests
{
    [Fact]
    public void Clubs_managers_and_players_are_found()
    {
        string name;
        int player;
        lock (World.Gate) (name, player) = (World.Clubs.First(club => club.Id != Manager.ClubId).Name, Own.PlayerIds[0]);
        Go(new ToSearch());
        Play.Tap("Name of a club");
        Play.Type(name[..^1]);
        Play.Tap("Find");
        Play.See(name);
        Play.Tap("Player ID");
        Play.Tap("Number of a player");
        Play.Type($"{player}");
        Play.Tap("Find");
        Play.See($"Player ID: {player}");
    }
}
