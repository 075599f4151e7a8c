namespace Vantrel.Core;

/// <summary>
/// Where whoever runs a server meets his managers on the web. Games learn the addresses when they begin, and the first visit to each place earns reputation.
/// </summary>
public static class WebPlace
{
    public const string Group = "facebook_group", Page = "facebook_vt_game", Website = "facebook_vt_website";

    public const int Reputation = 10;

    public static readonly IReadOnlyList<string> All = [Group, Page, Website];

    /// <summary>Under this name a game knows whether the manager's visit has been paid.</summary>
    public static string PaidAs(string place) => place + "_visit_mrp_received";
}
