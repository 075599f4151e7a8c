using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// A banner on the dashboard. It leads either to a page, with its arguments, or to a link in the browser.
/// </summary>
public sealed class DashboardBanner : ResponsePart
{
    public string ImageUrl = "";

    /// <summary>The caption below the picture, or empty if the picture needs none.</summary>
    public string Text = "";

    [JsonPropertyName("prefab_path")]
    public string PageName = "";

    [JsonPropertyName("bundle_data")]
    public PageArguments PageArguments = new();
    public string BrowserLink = "";
    public string AssetBundleName = "";
    public bool LoadInPageLayout;
}
