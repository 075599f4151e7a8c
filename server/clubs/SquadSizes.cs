namespace Vantrel.Server;

/// <summary>
/// The minimum and maximum number of players in a club. Players for whom the club has the highest bid already count
/// towards the maximum. Players who are for sale no longer count towards the minimum.
/// </summary>
sealed class SquadSizes(World world)
{
    public const int MaxPlayers = 30;
    public const int MinPlayers = 11;

    /// <summary>The reason why a club can't sign another player, or empty if it can.</summary>
    public string WhyNotAdd(Club club) =>
        club.PlayerIds.Count + world.AuctionsLedBy[club.Id].Count < MaxPlayers
            ? ""
            : $"Your squad is full: {MaxPlayers} players{(club.PlayerIds.Count < MaxPlayers ? ", counting those you have the highest bid for" : "")}. Sell or "
                + $"fire somebody first!";

    public bool IsFull(Club club) => WhyNotAdd(club) != "";

    /// <exception cref="Refusal">The squad is full.</exception>
    public void EnsureNotFull(Club club) => Refusal.ThrowIf(WhyNotAdd(club));

    int OwnPlayersOf(Club club) => club.PlayerIds.Count(id => world.Cricketers[id].Loan == null);

    public bool LacksPlayers(Club club) => OwnPlayersOf(club) < MinPlayers;

    /// <summary>
    /// Whether the club can lose a player and still have enough. Players who are for sale or at the academy don't
    /// count.
    /// </summary>
    public bool CanSparePlayer(Club club) =>
        OwnPlayersOf(club) - world.AuctionsOf[club.Id].Count - (world.Academy.StudentOf(club) == null ? 0 : 1)
        > MinPlayers;

    /// <summary>The reason why a club can't part with a player, or empty if it can.</summary>
    public string WhyNotSparePlayer(Club club) =>
        CanSparePlayer(club)
            ? ""
            : $"You need at least {MinPlayers} players of your own who aren't for sale or at the academy. Sign another one first!";
}

sealed partial class World
{
    public SquadSizes SquadSizes => field ??= Component<SquadSizes>();
}
