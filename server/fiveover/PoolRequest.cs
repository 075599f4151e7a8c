namespace Vantrel.Server;

/// <summary>A manager wants to play five overs now.</summary>
sealed class PoolRequest : Entity
{
    public int ManagerId;

    /// <summary>When he has begun to look for somebody, and when he has asked last, in real Unix time.</summary>
    public long Since, SeenAt;

    /// <summary>0 while nobody has been found.</summary>
    public int MatchId;
}

/// <summary>What a manager has done in the pool.</summary>
sealed class FiveOverPoolRecord : IManagerBook
{
    /// <summary>Those of the last days of the real calendar on which he has won.</summary>
    public List<PoolDay> Days = [];

    /// <summary>His rank before his last match; -1 once he has seen what has become of it.</summary>
    public int RankBefore = -1;

    /// <summary>When his players were last brought back sooner, in real Unix time.</summary>
    public long RestedAt;

    /// <summary>Every server has a ranking of its own.</summary>
    public IManagerBook Arrive(Arrival arrival) => new FiveOverPoolRecord();
}

/// <summary>What a manager has won in the pool on one day.</summary>
sealed class PoolDay
{
    public int Day, Wins, Points;
}

sealed partial class Manager
{
    public FiveOverPoolRecord FiveOverPool = new();
}

sealed partial class World
{
    public Table<PoolRequest> PoolRequests => field ??= Table<PoolRequest>();
}
