/*
 * Turns a region and its country into the towns where computer managers' clubs can be based.
 * ListOf finds the towns as one string, and Of splits it into an array. Both halves depend on the
 * separator being a comma and one space: without the space, two towns would come out as one name.
 * A string with a single town becomes an array of one, so callers can treat all regions alike. For
 * example, "Goa" gives "Panaji, Margao" and then two towns, while "Cornwall" gives just "Truro".
 */
namespace Vantrel.Core;

/// <summary>The towns in which the clubs of computer managers are at home.</summary>
public static class HomeTowns
{
    /// <summary>Returns the towns of a region that are known for cricket or, if none are listed, its capital.</summary>
    public static string[] Of(string regionName, int countryId) => ListOf(regionName, countryId).Split(", ");

    /// <summary>
    /// Region names must match exactly, including case. A misspelt one doesn't fail but drops to
    /// the last arm, which returns the region's own name for Afghanistan and asks Capitals for
    /// other countries. Only "Punjab" and that last arm look at the country: Punjab with ID 6 gives
    /// Lahore and three more, with any other ID the Indian towns. So a region name that two
    /// countries share needs a test like Punjab's, or both get the same towns. The two Afghan arms
    /// are there because the name of the region differs from that of the town.
    /// </summary>
    static string ListOf(string regionName, int countryId) =>
        regionName switch
        {
            "Punjab" => countryId == CountryIds.Pakistan
                ? "Lahore, Multan, Faisalabad, Sialkot"
                : "Mohali, Ludhiana, Amritsar",

            // India
            "Andhra Pradesh" => "Visakhapatnam, Vijayawada, Guntur",
            "Assam" => "Guwahati, Dibrugarh",
            "Bengal" => "Kolkata, Siliguri",
            "Goa" => "Panaji, Margao",
            "Gujarat" => "Ahmedabad, Surat, Vadodara, Rajkot",
            "Haryana" => "Rohtak, Faridabad",
            "Himachal Pradesh" => "Dharamsala, Shimla",
            "Jammu & Kashmir" => "Srinagar, Jammu",
            "Jharkhand" => "Ranchi, Jamshedpur",
            "Karnataka" => "Bengaluru, Mysuru",
            "Kerala" => "Kochi, Trivandrum, Kozhikode",
            "Madhya Pradesh" => "Indore, Bhopal, Gwalior",
            "Maharashtra" => "Mumbai, Pune, Nagpur, Nashik",
            "Odisha" => "Cuttack, Bhubaneswar",
            "Rajasthan" => "Jaipur, Jodhpur, Udaipur",
            "Tamil Nadu" => "Chennai, Coimbatore, Madurai",
            "Telangana" => "Hyderabad, Warangal",
            "Uttar Pradesh" => "Lucknow, Kanpur, Varanasi, Agra",

            // Australia
            "New South Wales" => "Sydney, Newcastle, Wollongong",
            "Queensland" => "Brisbane, Cairns, Townsville",
            "Tasmania" => "Hobart, Launceston",
            "Victoria" => "Melbourne, Geelong, Ballarat",
            "Western Australia" => "Perth, Fremantle",

            // England
            "Bedfordshire" => "Bedford, Luton",
            "Berkshire" => "Reading, Slough",
            "Buckinghamshire" => "Aylesbury",
            "Cambridgeshire" => "Cambridge",
            "Cheshire" => "Macclesfield, Stockport",
            "Cornwall" => "Truro",
            "Cumbria" => "Carlisle",
            "Derbyshire" => "Chesterfield, Buxton",
            "Devon" => "Exeter, Torquay",
            "Dorset" => "Dorchester",
            "Durham" => "Darlington, Sunderland",
            "Essex" => "Colchester, Chelmsford, Southend",
            "Gloucestershire" => "Cheltenham, Bristol",
            "Hampshire" => "Southampton, Basingstoke",
            "Herefordshire" => "Hereford",
            "Hertfordshire" => "Hitchin, Watford",
            "Huntingdonshire" => "Huntingdon",
            "Kent" => "Canterbury, Maidstone, Tunbridge Wells",
            "Lancashire" => "Burnley, Bolton, Blackpool, Southport",
            "Leicestershire" => "Loughborough, Hinckley",
            "Lincolnshire" => "Grantham",
            "Middlesex" => "Uxbridge, Ealing, Enfield",
            "Norfolk" => "Norwich",
            "Northamptonshire" => "Kettering",
            "Northumberland" => "Hexham",
            "Nottinghamshire" => "Mansfield, Worksop",
            "Oxfordshire" => "Banbury",
            "Rutland" => "Oakham",
            "Shropshire" => "Shrewsbury",
            "Somerset" => "Taunton, Bath",
            "Staffordshire" => "Stafford, Burton",
            "Suffolk" => "Ipswich",
            "Surrey" => "Guildford, Croydon, Epsom",
            "Sussex" => "Hastings, Horsham, Eastbourne",
            "Warwickshire" => "Birmingham, Coventry, Rugby",
            "Westmorland" => "Kendal",
            "Wiltshire" => "Swindon",
            "Worcestershire" => "Kidderminster",
            "Yorkshire" => "Leeds, Sheffield, Hull, Scarborough, Harrogate",

            // New Zealand
            "Auckland" => "Auckland, Manukau, North Shore",
            "Canterbury" => "Christchurch, Timaru",

            // Pakistan
            "Khyber Pakhtunkhwa" => "Peshawar, Abbottabad",
            "Sindh" => "Karachi, Sukkur",

            // West Indies
            "Antigua and Barbuda" => "Antigua",
            "Grenada" or "Anguilla" => regionName,
            "Barbados" => "Bridgetown, Oistins, Speightstown",
            "Guyana" => "Georgetown, Berbice, Linden",
            "Jamaica" => "Kingston, Montego Bay, Spanish Town, Mandeville",
            "Trinidad and Tobago" => "Port of Spain, San Fernando, Chaguanas, Arima",
            "Nevis" => "Charlestown",
            "Turks and Caicos Islands" => "Grand Turk",

            // Sri Lanka
            "Central Province" => "Kandy, Dambulla",
            "Southern Province" => "Galle, Matara",
            "Western Province" => "Colombo, Moratuwa",

            // Zimbabwe
            "Midlands" => "Gweru, Kwekwe",

            // South Africa
            "Eastern Cape" => "Gqeberha, East London",
            "Gauteng" => "Johannesburg, Pretoria",
            "Mpumalanga" => "Mbombela",
            "KwaZulu-Natal" => "Durban, Pietermaritzburg",
            "North West" => "Potchefstroom",
            "Western Cape" => "Cape Town, Paarl",

            // Nepal
            "Mechi Koshi Sagarmatha" => "Biratnagar, Dharan",
            "Janakpur Bagmati Narayani" => "Kathmandu, Lalitpur, Janakpur",
            "Gandaki Lumbini Dhawalagiri" => "Pokhara, Butwal",
            "Rapti Bheri Karnali" => "Nepalgunj, Surkhet",
            "Seti Mahakali" => "Dhangadhi",

            // Afghanistan's regions are named after towns
            "Mazar-i-Sharif" => "Mazar",
            "Sar-e Pol" => "Sari Pul",
            _ => countryId == CountryIds.Afghanistan ? regionName : Capitals.Of(regionName, countryId),
        };
}
