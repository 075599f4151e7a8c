/*
 * Keeps the countries in one table and turns it into new Country records each time Create is
 * called, so changes to a returned list never reach the table. Create splits each region text at
 * its commas, trims spaces and line breaks, and lets Region make a record of each piece. A region
 * id other than 0 is shared by the whole country: Kent and Surrey both get 204, so only India's
 * regions can be told apart by id. Peoples.Of chooses by the region names and PlayerNames by the
 * ids, so a change to either here affects those lookups.
 */
namespace Vantrel.Core;

/// <summary>The countries and regions from which managers and players come.</summary>
public static class Countries
{
    // a country's id and name, the id that its regions share, and the regions; India's have ids of their own
    static readonly (int Id, string Name, int RegionId, string Regions)[] table =
    [
        (12, "Afghanistan", 212, """
            Kabul, Kandahar, Herat, Mazar-i-Sharif, Kunduz, Taloqan, Jalalabad, Puli Khumri, Charikar, Sheberghan, Ghazni,
            Sar-e Pol, Khost, Chaghcharan, Mihtarlam, Farah, Puli Alam, Samangan, Lashkar Gah
            """),
        (2, "Australia", 200, "New South Wales, Queensland, South Australia, Tasmania, Victoria, Western Australia"),
        (3, "Bangladesh", 207, "Barisal, Chittagong, Dhaka, Khulna, Mymensingh, Rajshahi, Rangpur, Sylhet"),
        (4, "England", 204, """
            Bedfordshire, Berkshire, Buckinghamshire, Cambridgeshire, Cheshire, Cumbria, Derbyshire, Devon, Dorset, Durham,
            Essex, Gloucestershire, Hampshire, Hertfordshire, Huntingdonshire, Kent, Lancashire, Leicestershire,
            Lincolnshire, Middlesex, Norfolk, Northamptonshire, Northumberland, Nottinghamshire, Oxfordshire, Rutland,
            Shropshire, Somerset, Staffordshire, Suffolk, Surrey, Sussex, Warwickshire, Westmoreland, Wiltshire,
            Worcestershire, Yorkshire
            """),
        (1, "India", 0, """
            121 Andhra Pradesh, 136 Arunachal Pradesh, 107 Assam, 104 Bengal, 129 Bihar, 126 Chhattisgarh, 102 Delhi,
            132 Goa, 106 Gujarat, 113 Haryana, 112 Himachal Pradesh, 123 Jammu & Kashmir, 119 Jharkhand, 108 Karnataka,
            122 Kerala, 116 Madhya Pradesh, 101 Maharashtra, 127 Manipur, 124 Meghalaya, 128 Mizoram, 130 Nagaland,
            117 Odisha, 109 Punjab, 115 Rajasthan, 125 Sikkim, 103 Tamil Nadu, 135 Telangana, 118 Tripura,
            110 Uttar Pradesh, 131 Uttarakhand
            """),
        (11, "Ireland", 211, """
            Fingal, Dublin, Dún Laoghaire Rathdown, South Dublin, Wicklow, Wexford, Carlow, Kildare, Meath, Louth, Monaghan,
            Cavan, Longford, Westmeath, Offaly, Laois, Kilkenny, Waterford, Cork, Kerry, Limerick, Tipperary, Clare, Galway,
            Mayo, Roscommon, Sligo, Leitrim, Donegal
            """),
        (153, "Nepal", 213, """
            Mechi Koshi Sagarmatha, Janakpur Bagmati Narayani, Gandaki Lumbini Dhawalagiri, Rapti Bheri Karnali,
            Seti Mahakali
            """),
        (5, "New Zealand", 208, """
            Northland, Auckland, Waikato, Bay of Plenty, Gisborne, Hawke's Bay, Taranaki, Manawatu-Wanganui, Wellington,
            Tasman, Nelson, Marlborough, West Coast, Canterbury, Otago, Southland
            """),
        (6, "Pakistan", 201, "Islamabad, Balochistan, Pakhtunwala, Punjab, Sindh"),
        (7, "South Africa", 209, """
            Eastern Cape, Free State, Gauteng, KwaZulu-Natal, Limpopo, Mpumalanga, North West, North Cape, Western Cape
            """),
        (8, "Sri Lanka", 202, """
            Central Province, Eastern province, Northern Province, Southern Province, Western Province,
            North Western Province, North Central Province, Uva Province, Sabaragamuwa Province
            """),
        (9, "West Indies", 203, """
            Antigua and Barbuda, Barbados, Dominica, Grenada, Jamaica, Saint Kitts, Nevis, Saint Lucia, Saint Vincent,
            Trinidad and Tobago, Anguilla, Cayman Islands, Turks and Caicos Islands, Guyana, Belize
            """),
        (10, "Zimbabwe", 210, """
            Harare, Manicaland, Mashonaland Central, Mashonaland East, Mashonaland West, Masvingo, Matabeleland North,
            Midlands
            """),
    ];

    /// <summary>All of them as records that the caller may keep and change.</summary>
    public static List<Country> Create() =>
        [.. table.Select(country => new Country
        {
            id = country.Id,
            name = country.Name,
            regions = [.. country.Regions.Split(',', StringSplitOptions.TrimEntries).Select(region => Region(country.Id, country.RegionId, region))],
        })];

    /// <summary>
    /// A region_id of 0 means that the name starts with its own id: "121 Andhra Pradesh" gives id
    /// 121 and, from the fifth character on, "Andhra Pradesh". The id must therefore have exactly
    /// three digits and one space after it. With "99 Goa" the id would still parse, but the name
    /// would become "oa"; with no number, int.Parse throws and Create fails for all countries.
    /// Otherwise the name is kept whole, as in "Kent" with id 204. Empty pieces are not dropped by
    /// the split, so a trailing comma in the table would produce a nameless region, or an exception
    /// for India.
    /// </summary>
    static RegionData Region(int country_id, int region_id, string name) => region_id != 0
        ? new() { id = region_id, country_id = country_id, name = name }
        : new() { id = int.Parse(name[..3]), country_id = country_id, name = name[4..] };
}
