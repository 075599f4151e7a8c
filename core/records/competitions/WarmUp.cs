namespace Vantrel.Core;

/// <summary>The cup with which a new club gets ready for its league.</summary>
public sealed class WarmUpPage : ResponseDataModel
{
    public List<WarmUpRound> Rounds = [];

    /// <summary>The number of rounds that the manager has won.</summary>
    public int Won;

    /// <summary>The next opponent, with the pitch, or null if the cup is over.</summary>
    public Team? Opponent;
}

public sealed class WarmUpRound : DataModel
{
    /// <summary>The name of the last round.</summary>
    public const string Final = "Final";

    public string Name = "";

    /// <summary>Club money for the win.</summary>
    public int Finance;
}
