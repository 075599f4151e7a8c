namespace Vantrel.Server;

/// <summary>What a club is worth, part by part.</summary>
readonly record struct NetWorth(long Players, long Money, int Stadium, int Fans, int Level)
{
    const int OfASeat = 400, OfAFan = 100, OfALevel = 250_000;

    public long Total => Players + Money + Stadium + Fans + Level;

    public static NetWorth Of(Club club, World world) => new(
        club.PlayerIds.Sum(id => (long)Ratings.Worth(world.Cricketers[id])),
        club.Money,
        club.Seats * OfASeat,
        club.Fans * OfAFan,
        Reputations.LevelOf(world.Managers[club.ManagerId]) * OfALevel);
}
