namespace Vantrel.Server;

/// <summary>Somebody who runs a club: a player with an account, or the computer.</summary>
sealed class Manager : Entity
{
    public string Name = "";
    public int ClubId;
    public bool IsComputer;

    /// <summary>Where he is signed in.</summary>
    public List<Session> Sessions = [];

    /// <summary>What his actions have earned him; his level comes from it.</summary>
    public int Reputation;
    public int Glintcoins;
}
