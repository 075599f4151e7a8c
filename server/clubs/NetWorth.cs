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
    public int DailyChangeOf(Club club, World world) =>
        world.ClubRecords.Of(club).LastWorth is > 0 and var last
            ? (int)Math.Clamp(Total - last, int.MinValue, int.MaxValue)
            : 0;

    public static NetWorth Of(Club club, World world) =>
        new(
            world.Loans.OwnedBy(club).Sum(player => (long)Ratings.Worth(player, world.Now)),
            club.Money,
            club.Seats * ValuePerSeat,
            club.Fans * ValuePerFan,
            Reputations.LevelOf(world.Managers[club.ManagerId]) * ValuePerLevel
        );
}
