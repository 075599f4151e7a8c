using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="Message">What the assistant says when the page opens; empty for nothing.</param>
[Page("CorvalantFeaturePage", "Corvalant", Icon.Crown)]
public sealed record ToMemberFeatures(
    [property: JsonPropertyName("scroll_area")] int GroupId = 0,
    string Referral = "",
    [property: JsonPropertyName("message_to_be_displayed")] string Message = ""
) : Route;
