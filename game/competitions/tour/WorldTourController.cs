namespace Vantrel.Game;

[Page("WorldTourPage", "World tour", Icon.Earth, Tab = Tab.Tournament)]
[InMenu(MenuPart.Compete, 3, "WORLD_TOUR_CLICKED")]
public sealed record ToWorldTour : Way;

/// <summary>The map of the tour: an open country leads to its route.</summary>
public sealed class WorldTourController : BaseController<WorldTourView, ToWorldTour>
{
    /// <summary>Stored: 1 once the manager has read why he travels.</summary>
    const string WelcomeSeen = "world_tour_popup_seen";

    protected override void Start()
    {
        Game.Events.LogNewUser("WORLD_TOUR_MAP_SEEN");
        Load<WorldTourData>(View, ApiHelper.WorldTourCountriesList(), Show);
    }

    void Show(WorldTourData data)
    {
        View.Show(data);
        foreach (var island in View.Map.Islands) Wire(island);
        if (View.Map.Islands.FirstOrDefault(island => island.Country is { IsCountryLocked: false, IsCountryConquered: false }) is { } goal)
            View.Next.Go.Pressed = goal.Press;
        if (!Game.Told.Has(WelcomeSeen)) Welcome();
    }

    void Wire(TourIsland island)
    {
        if (island.Country is not { } country) Wire(island, () => Game.Dialogs.ShowToast("Coming soon..."), "UNAVAILABLE_COUNTRY_CLICKED", onlyNew: true);
        else if (country.IsCountryLocked)
            Wire(
                island, () => Game.Dialogs.ShowToast("Progress through the world tour to unlock this country!"), $"{country.CountryName}_LOCKED_CLICKED", onlyNew: true);
        else Wire(island, new ToWorldTourRoute(country.Id), $"{country.CountryName}_UNLOCKED_CLICKED", onlyNew: true);
    }

    void Welcome() => Tutorial.Show(new InPageTutorialStep(
        "While we're waiting for the League to begin, let's go on a World Cricket tour and conquer other countries! Our journey begins in India!")
    {
        AfterVessiCallback = () =>
        {
            Game.Events.LogNewUser("WORLD_TOUR_VESSI_SEEN");
            Game.Told.Add(WelcomeSeen);
        },
    });
}
