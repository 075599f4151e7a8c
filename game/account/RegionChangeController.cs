/*
 * Loads the countries and regions, lets the manager pick one, and sends the move after he has
 * confirmed it. The route carries the club's present home, which is used to preselect the lists.
 * The move button gets its action in Show, once there is data to choose from.
 */
namespace Vantrel.Game;

/// <param name="Country">The club's current country. Empty if it isn't known.</param>
[Page("ChangeRegionPopup", "New home", Icon.MapMarker, Placement = PagePlacement.Popup)]
public sealed record ToRegionChange(string Country = "", string Region = "") : Route;

/// <summary>Moves the club to another country or region. Each club can do this only once.</summary>
public sealed class RegionChangeController : BaseController<RegionChangeView, ToRegionChange>
{
    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        Load(View, ApiHelper.GetChangeRegionPopupData(), Show);
    }

    void Show(RegionChangeData data)
    {
        if (!data.CanChangeRegion || data.CountriesData.Count == 0)
        {
            View.Part.ShowMessage(data.GetErrorMessage(), icon: Icon.MapMarker);
            return;
        }
        int currentCountry = data.CountriesData.FindIndex(country => country.Name == Args.Country);
        // FindIndex gives -1 for an unknown or empty country, which becomes 0, the first country.
        // That entry exists because an empty list has been turned away above.
        int selectedCountry = Math.Max(0, currentCountry);
        View.Show(data.CountriesData, selectedCountry, Game.Manager.ClubLogoUrl, Args.Region);
        View.MoveButton.Pressed = () => Run(ChangeRegion);
    }

    async Task ChangeRegion()
    {
        var region = View.Country.Regions[View.Region.SelectedIndex];
        string home = $"{region.Name}, {View.Country.Name}".ToUpperInvariant();
        string question =
            $"You are about to change your region to {home}.\nNote: This change is permanent.\nAre you sure?";
        if (!await Game.Dialogs.Confirm("Change Region", question, "Change Region", "Cancel"))
            return;
        var answer = await Request(ApiHelper.ChangeRegion(region.Id, region.Name), loading: "Changing region...");
        // Without an answer the popup stays open, so the manager can try again.
        if (answer == null)
            return;
        Game.Dialogs.ShowToast(answer);
        Close();
    }
}
