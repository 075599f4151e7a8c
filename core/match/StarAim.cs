using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// What the manager must achieve for a star in the world tour, besides winning the match. By default, winning is
/// enough.
/// </summary>
public sealed class StarAim
{
    [JsonPropertyName("take")]
    public int MinWicketsTaken;

    [JsonPropertyName("lose")]
    public int MaxWicketsLost = int.MaxValue;

    [JsonPropertyName("allow")]
    public int MaxRunsConceded = int.MaxValue;

    public bool IsReached(int taken, int lost, int allowed) =>
        taken >= MinWicketsTaken && lost <= MaxWicketsLost && allowed <= MaxRunsConceded;

    /// <summary>The condition in words, or empty if winning is enough.</summary>
    public string Description =>
        MinWicketsTaken > 0 ? $"take {Quantity.Of(MinWicketsTaken, "wicket")}"
        : MaxWicketsLost < int.MaxValue ? $"lose at most {Quantity.Of(MaxWicketsLost, "wicket")}"
        : MaxRunsConceded < int.MaxValue ? $"concede at most {Quantity.Of(MaxRunsConceded, "run")}"
        : "";

    public override string ToString() => Description == "" ? "Win the match" : $"Win, and {Description}";
}
