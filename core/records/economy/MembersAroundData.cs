using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// How many other members there are in the manager's league, in their alliance, and among their friends; -1 if unknown.
/// </summary>
public sealed class MembersAroundData : ApiResponse
{
    [JsonPropertyName("league")]
    public int InLeague = -1;

    [JsonPropertyName("alliance")]
    public int InAlliance = -1;

    [JsonPropertyName("facebook")]
    public int AmongFriends = -1;
}
