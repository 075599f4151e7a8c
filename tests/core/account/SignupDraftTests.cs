/*
 * Checks which country, region and team name a signup starts with, and that the manager's choices
 * outlast the draft. Open makes a new draft over the shared preferences, so a second call sees
 * what the first one saved.
 */
namespace Vantrel.Core.Tests;

public class SignupDraftTests
{
    readonly MemoryPreferences preferences = new();

    /// <summary>
    /// A stored location decides first and is matched loosely. One that fits no country, even an
    /// empty one, leads to Zimbabwe; if none is stored, the time zone Asia/Kolkata gives India.
    /// </summary>
    [Theory]
    [InlineData("United Kingdom", "England")]
    [InlineData("Jamaica", "West Indies")]
    [InlineData("Republic of India", "India")]
    [InlineData("Canada", "Zimbabwe")]
    [InlineData("", "Zimbabwe")]
    [InlineData(null, "India")]
    public void A_club_begins_where_the_manager_is(string? location, string country)
    {
        if (location != null) preferences.setString("geoplugin_countryName", location);
        var draft = Open();
        Assert.Equal(country, draft.country.name);
        Assert.Contains(draft.country.regions, region => (region.id, region.name) == (draft.details.region, draft.details.region_name));
    }

    [Fact]
    public void Another_home_brings_another_name_and_both_are_kept()
    {
        var draft = Open();
        draft.selectCountry(draft.countries.Find(country => country.name == "Pakistan")!);
        draft.selectRegion(draft.country.regions.Find(region => region.name == "Punjab")!);
        // The suggested name starts with a city of the chosen region.
        Assert.StartsWith("Lahore ", draft.fake_team_name);

        Assert.Equal((201, "Punjab"), (Open().details.region, Open().details.region_name));
        // With the saved choice gone, the region of the club already founded is used.
        draft.forget();
        Assert.Equal("Kent", Open(founded: new() { region_name = "Kent" }).details.region_name);
    }

    SignupDraft Open(OffLineUserDetails? founded = null) => new(preferences, new Dice(1), founded, "Asia/Kolkata");
}
