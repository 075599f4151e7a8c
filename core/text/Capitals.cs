/*
 * Looks a region up in a single switch expression, without any state, and hands back the name of a
 * town. Names are compared exactly, including capitals, accents and spaces: "Eastern province"
 * gives "Trincomalee", whereas "Eastern Province" matches no arm and comes back unchanged. The
 * spelling of a key therefore decides which regions are found, and a few towns are listed under
 * two spellings, such as "Bengal" and "West Bengal". Several regions can share a town, as
 * "Haryana" and the Indian "Punjab" do, so a town can't be traced back to its region. The country
 * comments only group the arms.
 */
namespace Vantrel.Core;

/// <summary>The towns after which new teams of a region are called.</summary>
public static class Capitals
{
    /// <summary>
    /// The country id that settles the one region name here that two countries share. Only the
    /// "Punjab" arm reads country_id: with 1 it gives "Chandigarh", with any other id, 0 included,
    /// "Lahore". For all other regions the id changes nothing, so "Sindh" gives "Karachi" even with
    /// id 1. The number has to agree with the ids that callers pass; if it didn't, Indian teams
    /// from Punjab would be named after Lahore. Another name shared by two countries would need the
    /// same kind of test inside its arm, since the compiler rejects a second arm for a string that
    /// is already covered.
    /// </summary>
    const int india = 1;

    /// <summary>A region that isn't listed is called by its own name.</summary>
    public static string returnCapitalName(string region_name, int country_id) => region_name switch
    {
        "Punjab" => country_id == india ? "Chandigarh" : "Lahore",

        // India
        "Andhra Pradesh" => "Amaravati",
        "Arunachal Pradesh" => "Itanagar",
        "Assam" => "Dispur",
        "Bengal" or "West Bengal" => "Kolkata",
        "Bihar" => "Patna",
        "Chhattisgarh" => "Raipur",
        "Goa" => "Panaji",
        "Gujarat" => "Gandhinagar",
        "Haryana" => "Chandigarh",
        "Himachal Pradesh" => "Shimla",
        "Jammu & Kashmir" => "Srinagar",
        "Jharkhand" => "Ranchi",
        "Karnataka" => "Bengaluru",
        "Kerala" => "Trivandrum",
        "Madhya Pradesh" => "Bhopal",
        "Maharashtra" => "Mumbai",
        "Manipur" => "Imphal",
        "Meghalaya" => "Shillong",
        "Mizoram" => "Aizawl",
        "Nagaland" => "Kohima",
        "Odisha" => "Bhubaneshwar",
        "Rajasthan" => "Jaipur",
        "Sikkim" => "Gangtok",
        "Tamil Nadu" => "Chennai",
        "Telangana" => "Hyderabad",
        "Tripura" => "Agartala",
        "Uttar Pradesh" => "Lucknow",
        "Uttarakhand" => "Dehradun",

        // Australia
        "New South Wales" => "Sydney",
        "Queensland" => "Brisbane",
        "South Australia" => "Adelaide",
        "Tasmania" => "Hobart",
        "Victoria" => "Melbourne",
        "Western Australia" => "Perth",

        // Bangladesh
        "Rangour" => "Rangpur",

        // Pakistan
        "Balochistan" => "Quetta",
        "Pakhtunwala" => "Peshawar",
        "Sindh" => "Karachi",

        // West Indies
        "Antigua and Barbuda" => "St. John's",
        "Barbados" => "Bridgetown",
        "Dominica" => "Roseau",
        "Grenada" => "St. George's",
        "Jamaica" or "Saint Vincent" => "Kingston",
        "Saint Kitts" or "Nevis" => "Basseterre",
        "Saint Lucia" => "Castries",
        "Trinidad and Tobago" => "Port of Spain",
        "Anguilla" => "The Valley",
        "Cayman Islands" => "George Town",
        "Turks and Caicos Islands" => "Cockburn Town",
        "Guyana" => "Georgetown",
        "Belize" => "Belmopan",

        // Sri Lanka
        "Central Province" => "Kandy",
        "Eastern province" => "Trincomalee",
        "Northern Province" => "Jaffna",
        "Southern Province" => "Galle",
        "Western Province" => "Colombo",
        "North Western Province" => "Kurunegala",
        "North Central Province" => "Anuradhapura",
        "Uva Province" => "Badulla",
        "Sabaragamuwa Province" => "Ratnapura",

        // Zimbabwe
        "Manicaland" => "Mutare",
        "Mashonaland Central" => "Bindura",
        "Mashonaland East" => "Marondera",
        "Mashonaland West" => "Chinhoyi",
        "Matabeleland North" => "Lupane",
        "Midlands" => "Gweru",

        // South Africa
        "Eastern Cape" => "Bhisho",
        "Free State" or "Free Sate" => "Bloemfontein",
        "Gauteng" => "Johannesburg",
        "KwaZulu-Natal" => "Pietermaritzburg",
        "Limpopo" => "Polokwane",
        "Mpumalanga" => "Nelspruit",
        "North West" => "Mahikeng",
        "North Cape" => "Kimberley",
        "Western Cape" => "Cape Town",

        // Ireland
        "Fingal" => "Swords",
        "Dún Laoghaire Rathdown" => "Dun Laoghaire",
        "South Dublin" => "Tallaght",
        "Meath" => "Navan",
        "Westmeath" => "Mullingar",
        "Offaly" => "Tullamore",
        "Laois" => "Portlaoise",
        "Kerry" => "Tralee",
        "Clare" => "Ennis",
        "Mayo" => "Castlebar",
        "Leitrim" => "Carrick-on-Shannon",

        // Afghanistan
        "Kandahar" or "Herat" or "Mazar-i-Sharif" or "Kunduz" or "Taloqan" or "Jalalabad" or "Puli Khumri" or "Charikar"
            or "Sheberghan" or "Ghazni" or "Sar-e Pol" or "Khost" or "Chaghcharan" or "Mihtarlam" or "Farah"
            or "Puli Alam" or "Samangan" or "Lashkar Gah" => "Kabul",

        // Nepal
        "Mechi Koshi Sagarmatha" or "Janakpur Bagmati Narayani" or "Gandaki Lumbini Dhawalagiri"
            or "Rapti Bheri Karnali" or "Seti Mahakali" => "Rapti Bheri",

        _ => region_name,
    };
}
