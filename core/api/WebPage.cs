namespace Vantrel.Core;

/// <summary>
/// The web pages on which the server's operator keeps in touch with managers. The game gets their addresses when it
/// starts. A manager earns reputation for the first visit to each page.
/// </summary>
public static class WebPage
{
    public const string Group = "facebook_group";
    public const string Page = "facebook_vt_game";
    public const string Website = "facebook_vt_website";

    public const int Reputation = 10;

    public static readonly IReadOnlyList<string> All = [Group, Page, Website];

    /// <summary>
    /// The key of the preference that says whether the manager has been rewarded for visiting the page.
    /// </summary>
    public static string RewardedKey(string page) => page + "_visit_mrp_received";
}
