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
    /// <summary>The last week of the real calendar in which he has played, and what he has won in it.</summary>
    public int Week, Wins, Points;

    /// <summary>His rank before his last match; -1 once he has seen what has become of it.</summary>
    public int RankBefore = -1;

    /// <summary>When his players were last brought back sooner, in real Unix time.</summary>
    public long RestedAt;

    /// <summary>Every server has a ranking of its own.</summary>
    public IManagerBook Arrive(Arrival arrival) => new FiveOverPoolRecord();
}

sealed partial class Manager
{
    public FiveOverPoolRecord FiveOverPool = new();
}

sealed partial class World
{
    public Table<PoolRequest> PoolRequests => field ??= Table<PoolRequest>();
}
