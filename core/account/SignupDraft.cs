namespace Vantrel.Core;

/// <summary>The club that a new manager is still choosing. Each choice is kept, so that he finds it again however he leaves.</summary>
public sealed class SignupDraft
{
    const string key = "signup_details";

    readonly IPreferences preferences;
    readonly Dice dice;

    /// <param name="founded">The club as it was founded, if it was: whatever the manager has changed since goes before it.</param>
    /// <param name="location">The machine's time zone: it tells where the manager is, unless that is known better.</param>
    public SignupDraft(IPreferences preferences, Dice dice, OffLineUserDetails? founded, string location)
    {
        (this.preferences, this.dice) = (preferences, dice);
        fake_user_name = $"GuestUser_{dice.Between(10000, 99999)}";
        details = Json.tryFromJSON<OffLineUserDetails>(preferences.getString(key))
            ?? Json.tryFromJSON<OffLineUserDetails>(founded?.encodeToJSON() ?? "")
            ?? FirstChoice(preferences.getString("geoplugin_countryName", location));
        suggestTeamName();
    }

    public OffLineUserDetails details { get; }

    public List<Country> countries { get; } = Countries.Create();

    public Country country => countries.Find(country => country.id == details.country_id) ?? countries[^1];

    /// <summary>What manager and club are called if he gives them no names.</summary>
    public string fake_user_name { get; }
    public string fake_team_name { get; private set; } = "";

    /// <summary>Whether something has been chosen since the club was founded, or none has been founded.</summary>
    public bool Changed => preferences.hasKey(key);

    public void selectCountry(Country country)
    {
        details.country_id = country.id;
        selectRegion(dice.Pick(country.regions));
    }

    public void selectRegion(RegionData region)
    {
        (details.region, details.region_name) = (region.id, region.name);
        suggestTeamName();
        keep();
    }

    /// <summary>Another name that fits the club's home.</summary>
    public void suggestTeamName() =>
        fake_team_name = AppHelper.getTeamNameSuggestion(Capitals.returnCapitalName(details.region_name, details.country_id), dice);

    public void keep() => preferences.setString(key, details.encodeToJSON());

    public void forget() => preferences.deleteKey(key);

    OffLineUserDetails FirstChoice(string location)
    {
        var home = HomeOf(location);
        var region = dice.Pick(home.regions);
        return new()
        {
            country_id = home.id, region = region.id, region_name = region.name,
            logo_number = $"{dice.Between(35, 47)}", selected_jersey_number = $"{dice.Between(0, 15)}",
        };
    }

    /// <summary>The country in which somebody from there most likely plays; the last one for all others.</summary>
    /// <param name="location">A country, or a time zone by either of its names.</param>
    Country HomeOf(string location)
    {
        location = location switch
        {
            "United Kingdom" or "Europe/London" or "GMT Standard Time" => "England",
            "Barbados" or "Jamaica" or "Trinidad and Tobago" or "Guyana" => "West Indies",
            "America/Barbados" or "America/Jamaica" or "America/Port_of_Spain" or "America/Guyana" => "West Indies",
            "Asia/Kabul" => "Afghanistan",
            "AUS Eastern Standard Time" or "AUS Central Standard Time" => "Australia",
            "Asia/Dhaka" => "Bangladesh",
            "Asia/Kolkata" or "Asia/Calcutta" => "India",
            "Europe/Dublin" => "Ireland",
            "Asia/Kathmandu" or "Asia/Katmandu" => "Nepal",
            "Pacific/Auckland" => "New Zealand",
            "Asia/Karachi" => "Pakistan",
            "Africa/Johannesburg" => "South Africa",
            "Asia/Colombo" => "Sri Lanka",
            _ => location,
        };
        return countries.Find(country => location.Contains(country.name, StringComparison.OrdinalIgnoreCase)) ?? countries[^1];
    }
}
