namespace Vantrel.Server;

/// <summary>A five-over match that a manager plays on his own machine: he is always at home.</summary>
sealed class FiveOverMatch : Entity
{
    public const string Live = "LIVE", Ended = "ENDED";

    public int HomeId, AwayId;
    public List<int> HomeSix = [], AwaySix = [];
    public string Status = Live;
    public bool IsRoulette;

    /// <summary>The real Unix time.</summary>
    public long StartedAt;

    /// <summary><see cref="Match.NoTeam"/> for a tie.</summary>
    public int WinnerId;
    public string Result = "";
    public string ManOfTheMatch = "";

    /// <summary>In the order in which the sides have batted; empty when the match was given up.</summary>
    public List<MatchSummary> Innings = [];

    public int RatingBefore, RatingChange;

    // what the manager has won, and whether he has it
    public int Money, Reputation, Glintcoins;
    public bool IsCollected;

    public bool IsWon => Status == Ended && WinnerId == HomeId;
}
