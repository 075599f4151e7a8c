using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The cup in which a new club prepares for its league.</summary>
public sealed class WarmUpPage : ApiResponse
{
    public List<WarmUpRound> Rounds = [];

    [JsonPropertyName("won")]
    public int RoundsWon;

    /// <summary>The next opponent, including the pitch for the match. Null if the cup is over.</summary>
    public Team? Opponent;
}

public sealed class WarmUpRound : ResponsePart
{
    public const string Final = "Final";

    public string Name = "";

    /// <summary>The prize for winning this round, in club money.</summary>
    [JsonPropertyName("finance")]
    public int Money;
}
