namespace Vantrel.Core;

/// <summary>The towns in which the clubs of computer managers are at home.</summary>
public static class HomeTowns
{
    const int Afghanistan = 12;
    const int Pakistan = 6;

    /// <summary>Returns the towns of a region that are known for cricket or, if none are listed, its capital.</summary>
    public static string[] Of(string regionName, int countryId) => ListOf(regionName, countryId).Split(", ");

    static string ListOf(string regionName, int countryId) =>
        regionName switch
        {
            "Punjab" => countryId == Pakistan ? "Lahore, Multan, Faisalabad, Sialkot" : "Mohali, Ludhiana, Amritsar",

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

            // Pakistan
            "Pakhtunwala" => "Peshawar, Abbottabad",
            "Sindh" => "Karachi, Sukkur",

            // West Indies
            "Antigua and Barbuda" => "Antigua",
            "Grenada" or "Anguilla" => regionName,
            "Guyana" => "Georgetown, Berbice",
            "Jamaica" => "Kingston, Montego Bay",
            "Trinidad and Tobago" => "Port of Spain, San Fernando",
            "Turks and Caicos Islands" => "Grand Turk",

            // Sri Lanka
            "Central Province" => "Kandy, Dambulla",
            "Southern Province" => "Galle, Matara",
            "Western Province" => "Colombo, Moratuwa",

            // Zimbabwe
            "Matabeleland North" => "Bulawayo",
            "Midlands" => "Gweru, Kwekwe",

            // South Africa
            "Eastern Cape" => "Gqeberha, East London",
            "Gauteng" => "Johannesburg, Pretoria",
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
            _ => countryId == Afghanistan ? regionName : Capitals.Of(regionName, countryId),
        };
}
