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
    public string WhyNotAdd(Club club)
    {
        int playerCount = club.PlayerIds.Count;
        if (playerCount + world.AuctionsLedBy[club.Id].Count < MaxPlayers)
            return "";
        string note = playerCount < MaxPlayers ? ", counting those you have the highest bid for" : "";
        return $"Your squad is full: {MaxPlayers} players{note}. Sell or fire somebody first!";
    }

    public bool IsFull(Club club) => WhyNotAdd(club) != "";

    /// <exception cref="Refusal">The squad is full.</exception>
    public void EnsureNotFull(Club club) => Refusal.ThrowIf(WhyNotAdd(club));

    /// <summary>The number of a club's players, without those on loan from other clubs.</summary>
    int OwnPlayerCount(Club club) => club.PlayerIds.Count(id => world.Cricketers[id].Loan == null);

    public bool LacksPlayers(Club club) => OwnPlayerCount(club) < MinPlayers;

    /// <summary>
    /// Whether the club can lose a player and still have enough. Players who are for sale or at the academy don't
    /// count.
    /// </summary>
    public bool CanSparePlayer(Club club)
    {
        int unavailableCount = world.AuctionsOf[club.Id].Count;
        // a student who is also for sale has already been counted
        if (world.Academy.StudentOf(club) is { } student && world.Market.AuctionOf(student) == null)
            unavailableCount++;
        return OwnPlayerCount(club) - unavailableCount > MinPlayers;
    }

    /// <summary>The reason why a club can't part with a player, or empty if it can.</summary>
    public string WhyNotSparePlayer(Club club) =>
        CanSparePlayer(club)
            ? ""
            : $"You need at least {MinPlayers} players of your own who aren't lent, for sale or at the academy. Sign another one first!";
}

sealed partial class World
{
    public SquadSizes SquadSizes => field ??= Component<SquadSizes>();
}
