namespace Vantrel.Core;

/// <summary>
/// The pages on the web where the server's operator meets managers. Games get their addresses when they start, and a manager
/// earns reputation for the first visit to each.
/// </summary>
public static class WebPage
{
    public const string Group = "facebook_group", Page = "facebook_vt_game", Website = "facebook_vt_website";

    public const int Reputation = 10;

    public static readonly IReadOnlyList<string> All = [Group, Page, Website];

    /// <summary>The key of the preference that says whether the manager has been rewarded for a visit.</summary>
    public static string RewardedKey(string place) => place + "_visit_mrp_received";
}
