namespace Vantrel.Core;

/// <summary>The arguments of a page as the server sends them with a link to it.</summary>
public sealed class BundleData : _DataModel
{
    public List<IntKeyValPair> int_vals = [];
    public List<StringKeyValPair> string_vals = [];
    public List<BoolKeyValPair> bool_vals = [];

    /// <exception cref="ArgumentException">The server has sent a key twice.</exception>
    public static Bundle createBundleFromBundleData(BundleData bundle_data)
    {
        var bundle = new Bundle();
        foreach (var pair in bundle_data.int_vals) bundle.setInt(pair.key, pair.value);
        foreach (var pair in bundle_data.string_vals) bundle.setString(pair.key, pair.value);
        foreach (var pair in bundle_data.bool_vals) bundle.setBool(pair.key, pair.value);
        return bundle;
    }
}
