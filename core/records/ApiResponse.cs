using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The base class of records that are part of a response.</summary>
public abstract class ResponsePart
{
    /// <summary>The record's label in a drop-down list.</summary>
    public override string ToString() => "";
}

/// <summary>The base class of all responses from the game server.</summary>
public class ApiResponse
{
    public string? Status;
    public string? Message;
    public List<string> Errors = [];
    public CurrentUserData CurrentUserData = new();
    public bool ShowInterstitialAd;
    public int ForcedMatchId = -1;

    /// <summary>Whether the request has changed the signed-in manager's own data.</summary>
    [JsonPropertyName("is_deed")]
    public bool HasChangedOwnData;

    /// <summary>
    /// The text for the manager when the request has failed: the server's message, even if it is empty, or all errors
    /// if it has sent no message.
    /// </summary>
    public string GetErrorMessage()
    {
        Message ??= string.Concat(Errors.Select(error => error + " "));
        return Message;
    }
}
