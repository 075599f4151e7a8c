namespace Vantrel.Server;

/// <summary>Somebody who runs a club: a player with an account, or the computer.</summary>
public sealed class Manager : Entity
{
    public string Name = "";
    public int ClubId;
    public bool IsComputer;

    /// <summary>Where he is signed in.</summary>
    public List<Session> Sessions = [];
}
