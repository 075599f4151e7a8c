namespace Vantrel.Server;

/// <summary>A five-over match that a manager plays in his own game: he is always at home.</summary>
sealed class FiveOverMatch : Entity
{
    /// <summary>Matches of all kinds are asked for by their number alone, so these have numbers of their own.</summary>
    public const int FirstId = 1_000_000_000;

    public int HomeId, AwayId;
    public string Status = MatchStatus.Live;

    /// <summary>On the world's clock.</summary>
    public long StartedAt;
    public int PitchId;

    /// <summary>The manager's game has asked for the players.</summary>
    public bool HasBegun;

    /// <summary>Both sides as they were when the match was made, for as long as a result can come in.</summary>
    public List<Player> HomeSix = [], AwaySix = [];

    /// <summary><see cref="Match.NoTeam"/> for a tie.</summary>
    public int WinnerId;
    public string Result = "";
    public string ManOfTheMatch = "";

    /// <summary>In the order in which the sides have batted; empty when the match wasn't played to its end.</summary>
    public List<MatchSummary> Innings = [];

    /// <summary>Players who have gained experience.</summary>
    public List<PlayerLevelLog> Experience = [];
    public List<LossReasonDataRow> LossReasons = [];

    public int RatingBefore, RatingChange;

    // what the manager has won, and whether he has it
    public int Money, Reputation, Glintcoins;
    public bool IsPaid;

    public bool IsWon => Status == MatchStatus.Ended && WinnerId == HomeId;
    public bool HasReward => Money > 0 || Reputation > 0 || Glintcoins > 0;
}
