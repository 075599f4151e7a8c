namespace Vantrel.Server;

/// <summary>How many players a club can have, and how many it needs. Who may come from an auction or go to one counts already.</summary>
sealed class SquadSizes(World world)
{
    public const int Most = 30, Fewest = 11;

    /// <summary>Why nobody else can join; empty: there is room.</summary>
    public string WhyNoRoom(Club club) => club.PlayerIds.Count + world.AuctionsLedBy[club.Id].Count < Most ? ""
        : $"Your squad is full: {Most} players{(club.PlayerIds.Count < Most ? ", with those for whom you have bid most" : "")}. Sell or fire somebody first!";

    public bool IsFull(Club club) => WhyNoRoom(club) != "";

    /// <exception cref="Refusal">It is full.</exception>
    public void NeedRoom(Club club) => Refusal.ThrowIf(WhyNoRoom(club));

    int OwnPlayersOf(Club club) => club.PlayerIds.Count(id => world.Cricketers[id].Loan == null);

    public bool LacksPlayers(Club club) => OwnPlayersOf(club) < Fewest;

    /// <summary>Whether enough players stay when one goes, and all those on sale with him.</summary>
    public bool CanLose(Club club) =>
        OwnPlayersOf(club) - world.AuctionsOf[club.Id].Count - (world.Academy.StudentOf(club) == null ? 0 : 1) > Fewest;

    /// <summary>Why a club can't send anybody away; empty: it can.</summary>
    public string WhyNotLose(Club club) =>
        CanLose(club) ? "" : $"A squad needs {Fewest} players of its own besides those on sale or at the academy. Sign another one first!";
}

sealed partial class World
{
    public SquadSizes SquadSizes => field ??= Part<SquadSizes>();
}
