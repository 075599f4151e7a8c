namespace Vantrel.Server;

/// <summary>The countries and regions by their ids.</summary>
static class Places
{
    public static readonly IReadOnlyList<Country> All = Countries.Create();

    static readonly Dictionary<int, Country> by_id = All.ToDictionary(country => country.id);

    public static Country Country(int id) => by_id[id];

    /// <summary>Null when the country has no such region. Where all regions share an id, the name decides.</summary>
    public static RegionData? Region(int country_id, int region_id, string name = "") =>
        by_id.GetValueOrDefault(country_id)?.regions.Where(region => region.id == region_id)
            .OrderByDescending(region => region.name == name).FirstOrDefault();
}
