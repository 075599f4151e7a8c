namespace Vantrel.Server;

/// <summary>A manager's search for an opponent in the pool.</summary>
sealed class PoolRequest : Entity
{
    public int ManagerId;

    /// <summary>The real Unix times at which the manager began to search, and last asked for the result.</summary>
    public long Since,
        SeenAt;

    /// <summary>The match that was started, or 0 while no opponent has been found.</summary>
    public int MatchId;
}

/// <summary>The pool data that is stored for each manager.</summary>
[StoredAs("FiveOverPoolRecord")]
sealed class FiveOverPoolBook : IManagerData
{
    /// <summary>The <see cref="RankBefore"/> once the manager has seen how their rank has changed.</summary>
    public const int NoRank = -1;

    /// <summary>The manager's results on the last few real days on which they won a match.</summary>
    public List<PoolDay> Days = [];

    /// <summary>The manager's rank before their last win, or <see cref="NoRank"/>.</summary>
    public int RankBefore = NoRank;

    /// <summary>When the manager last ended the players' rest early, in real Unix time.</summary>
    public long RestedAt;

    /// <summary>Returns an empty record, because every server has a ranking of its own.</summary>
    public IManagerData Import(ImportContext context) => new FiveOverPoolBook();
}

/// <summary>The manager's wins and points in the pool on one day.</summary>
sealed class PoolDay
{
    public int Day,
        Wins,
        Points;
}

sealed partial class Manager
{
    public FiveOverPoolBook FiveOverPool = new();
}

sealed partial class World
{
    public Table<PoolRequest> PoolRequests => field ??= Table<PoolRequest>();
}
