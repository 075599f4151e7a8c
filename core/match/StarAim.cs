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

    public bool IsReached(int wicketsTaken, int wicketsLost, int runsConceded) =>
        wicketsTaken >= MinWicketsTaken && wicketsLost <= MaxWicketsLost && runsConceded <= MaxRunsConceded;

    /// <summary>The condition in words, or empty if winning is enough.</summary>
    public string Description
    {
        get
        {
            if (MinWicketsTaken > 0)
                return $"take {Quantity.Of(MinWicketsTaken, "wicket")}";
            if (MaxWicketsLost < int.MaxValue)
                return $"lose at most {Quantity.Of(MaxWicketsLost, "wicket")}";
            if (MaxRunsConceded < int.MaxValue)
                return $"concede at most {Quantity.Of(MaxRunsConceded, "run")}";
            return "";
        }
    }

    public override string ToString() => Description == "" ? "Win the match" : $"Win, and {Description}";
}
