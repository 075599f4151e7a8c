/*
 * Describes the countries that a manager can choose, each with its regions and the path of its
 * flag.
 */
namespace Vantrel.Core;

public sealed class Country : _DataModel
{
    /// <summary>
    /// Starts at -1, while the ID of a RegionData starts at 0.
    /// </summary>
    public int id = -1;
    public string name = "";
    public List<RegionData> regions = [];
    public bool allowed_for_registration;

    public override string toString() => name;

    /// <summary>
    /// The path depends on the country's name, not its ID, so a changed name can lead to another
    /// picture.
    /// </summary>
    public string getflagPath() => "Sprites/CountryFlags/" + Player.getFlagName(name);
}

/// <summary>A region inside a country.</summary>
public sealed class RegionData : _DataModel
{
    public int id;
    public int country_id;
    public string name = "";

    public override string toString() => name;
}

public sealed class CountryData : _ResponseDataModel
{
    public List<Country> countries = [];
}
