namespace Vantrel.Core;

/// <summary>The condition for a star in the world tour, in addition to winning the match. By default, there is none.</summary>
public sealed class StarAim
{
    /// <summary>The minimum number of wickets to take, and the maximum to lose.</summary>
    public int Take, Lose = int.MaxValue;

    /// <summary>The maximum number of runs that the opponent may score.</summary>
    public int Allow = int.MaxValue;

    public bool IsReached(int taken, int lost, int allowed) => taken >= Take && lost <= Lose && allowed <= Allow;

    /// <summary>The condition in words, or empty if winning is enough.</summary>
    public string Description =>
        Take > 0 ? $"take {Quantity.Of(Take, "wicket")}"
        : Lose < int.MaxValue ? $"lose at most {Quantity.Of(Lose, "wicket")}"
        : Allow < int.MaxValue ? $"concede at most {Quantity.Of(Allow, "run")}"
        : "";

    public override string ToString() => Description == "" ? "Win the match" : $"Win, and {Description}";
}
