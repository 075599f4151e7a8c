namespace Vantrel.Server;

/// <summary>
/// The data of five-over matches that is stored for each manager: results, chosen players, and the opponents that the
/// ladder offers.
/// </summary>
[StoredAs("FiveOverRecord")]
sealed class FiveOverBook : IManagerData
{
    /// <summary>The players chosen for five-over matches, or empty if the manager hasn't chosen any.</summary>
    public List<int> PlayerIds = [];

    /// <summary>
    /// Players whom the manager has left out on purpose, although they were better than somebody in the line-up. They
    /// aren't suggested again.
    /// </summary>
    public List<int> PassedOver = [];

    /// <summary>The clubs that the ladder offers as opponents until the manager has played one of them.</summary>
    public List<int> OpponentIds = [];

    /// <summary>
    /// The number of five-over matches of all kinds that the manager has played, and the number of wins on the ladder.
    /// </summary>
    public int Matches,
        Wins;

    /// <summary>The number of wins in cups, in the pool, on the tour, and against friends.</summary>
    public int WinsElsewhere;

    public int AllWins => Wins + WinsElsewhere;

    /// <summary>The number of 20-over chases that the manager has played as a newcomer.</summary>
    public int Chases;

    /// <summary>
    /// Whether the next match on the ladder is played with the wheel. Ladder matches are played with and without it in
    /// turn, whatever the manager plays in between.
    /// </summary>
    public bool WheelIsNext;

    /// <summary>The last real day on which the manager visited the ladder.</summary>
    public int LastDay;

    /// <summary>The last season in which the manager visited the ladder, and the rewards won in it.</summary>
    public int Season;
    public int MoneyOfSeason,
        ReputationOfSeason;

    public IManagerData Import(ImportContext context)
    {
        int matches = Math.Clamp(Matches, 0, ImportContext.MaxMatches);
        return new FiveOverBook
        {
            PlayerIds = [.. PlayerIds.Distinct().Select(context.IdOf).Where(id => id != 0).Take(FiveOverSides.Size)],
            Matches = matches,
            Wins = Math.Clamp(Wins, 0, matches),
            WinsElsewhere = Math.Clamp(WinsElsewhere, 0, matches),
            Chases = Math.Clamp(Chases, 0, matches),
            WheelIsNext = WheelIsNext,
            Season = context.SeasonOf(Season),
            MoneyOfSeason = ImportContext.LimitCount(MoneyOfSeason),
            ReputationOfSeason = ImportContext.LimitCount(ReputationOfSeason),
        };
    }
}

sealed partial class Manager
{
    public FiveOverBook FiveOvers = new();
}
