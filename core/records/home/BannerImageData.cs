namespace Vantrel.Core;

/// <summary>A banner of the dashboard and where it leads: to a page with its arguments, or into the browser.</summary>
public sealed class BannerImageData : _DataModel
{
    public string image_url = "";
    public string prefab_path = "";
    public BundleData bundle_data = new();
    public string browser_link = "";
    public string asset_bundle_name = "";
    public bool load_in_page_layout;
}
