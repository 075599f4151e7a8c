namespace Vantrel.Core;

/// <summary>What a star of the world tour asks for besides the win. As it is, any win is enough.</summary>
public sealed class StarAim
{
    /// <summary>Wickets to take at least, and to lose at most.</summary>
    public int Take, Lose = int.MaxValue;

    /// <summary>Runs that the opponent may make.</summary>
    public int Allow = int.MaxValue;

    public bool IsReached(int taken, int lost, int allowed) => taken >= Take && lost <= Lose && allowed <= Allow;

    public override string ToString() =>
        Take > 0 ? $"Win, and take {Quantity.Of(Take, "wicket")}"
        : Lose < int.MaxValue ? $"Win, and lose {Quantity.Of(Lose, "wicket")} at most"
        : Allow < int.MaxValue ? $"Win, and allow {Quantity.Of(Allow, "run")}"
        : "Win the match";
}
