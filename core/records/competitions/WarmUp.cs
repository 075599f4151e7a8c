namespace Vantrel.Core;

/// <summary>The cup in which a new club prepares for its league.</summary>
public sealed class WarmUpPage : ResponseDataModel
{
    public List<WarmUpRound> Rounds = [];

    /// <summary>The number of rounds won.</summary>
    public int Won;

    /// <summary>The next opponent, with the pitch, or null if the cup is over.</summary>
    public Team? Opponent;
}

public sealed class WarmUpRound : DataModel
{
    public const string Final = "Final";

    public string Name = "";

    /// <summary>Club money for the win.</summary>
    public int Finance;
}
