namespace Vantrel.Server;

/// <summary>The value of a club, split into its parts.</summary>
readonly record struct NetWorth(long Players, long Money, int Stadium, int Fans, int Level)
{
    const int ValuePerSeat = 400;
    const int ValuePerFan = 100;
    const int ValuePerLevel = 250_000;

    public long Total => Players + Money + Stadium + Fans + Level;

    /// <summary>
    /// The change in total value since the end of the last in-game day, or 0 if the value at that time isn't known.
    /// </summary>
    public int DailyChangeOf(Club club) =>
        club.LastWorth > 0 ? (int)Math.Clamp(Total - club.LastWorth, int.MinValue, int.MaxValue) : 0;

    public static NetWorth Of(Club club, World world)
    {
        long players = world.Loans.OwnedBy(club).Sum(player => (long)Ratings.Worth(player, world.Now));
        int level = Reputations.LevelOf(world.Managers[club.ManagerId]);
        return new(players, club.Money, club.Seats * ValuePerSeat, club.Fans * ValuePerFan, level * ValuePerLevel);
    }
}
