using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>All matches of the world cup that are planned or have been played, latest first.</summary>
public sealed class WorldCupMatchesData : ApiResponse
{
    [JsonPropertyName("matches_list")]
    public List<Match> Matches = [];

    /// <summary>Empty until the group stage is over.</summary>
    public CupTree Knockouts = new();

    /// <summary>The latest winner. The ID is 0 until the first cup is over.</summary>
    public Team Holder = new();

    /// <summary>The current or next round; empty while no cup is being played.</summary>
    public string Stage = "";

    /// <summary>
    /// Seconds until the round begins, or until the next cup is drawn; 0 while the round is being played.
    /// </summary>
    public int TimeLeft;
}

public sealed class WorldCupGroupsData : ApiResponse
{
    [JsonPropertyName("groups_data")]
    public List<WorldCupGroup> Groups = [];
}
