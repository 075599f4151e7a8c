/*
 * Runs the world tour's map, which is requested at the start and again on resuming. Show passes
 * each answer to the view, wires the islands, points the play button at the next country and then
 * teaches the introduction.
 */
namespace Vantrel.Game;

[Page(PageNames.WorldTour, "World tour", Icon.Earth, Tab = Tab.Tournament)]
[InMenu(MenuSection.Compete, 3, "WORLD_TOUR_CLICKED")]
public sealed record ToWorldTour : Route;

/// <summary>Shows the map of the world tour. Pressing an unlocked country opens the road with its teams.</summary>
public sealed class WorldTourController : BaseController<WorldTourView, ToWorldTour>
{
    protected override void OnStart()
    {
        Game.Events.LogForNewManager("WORLD_TOUR_MAP_SEEN");
        Refresh();
    }

    protected override void OnResumed() => Refresh();

    void Refresh() => Load(View, ApiHelper.GetWorldTour(), Show);

    void Show(WorldTourData data)
    {
        View.Show(data);
        foreach (var island in View.Map.Islands)
            WireIsland(island);
        // Takes the first island, in the map's order, whose country is open but not conquered. If
        // there is none, the play button isn't assigned here.
        var nextIsland = View.Map.Islands.FirstOrDefault(island =>
            island.Country is { IsCountryLocked: false, IsCountryConquered: false }
        );
        // Playing goes through the island's own press, so both share one path to the country.
        if (nextIsland != null)
            View.Next.PlayButton.Pressed = nextIsland.Press;
        Teach(TourLessons.WorldTour, View);
    }

    void WireIsland(TourIsland island)
    {
        // Islands without a country must be handled first, because the other cases read its lock,
        // name and id.
        if (island.Country is not { } country)
            Wire(island, () => Game.Dialogs.ShowToast("Coming soon..."), "UNAVAILABLE_COUNTRY_CLICKED", onlyNew: true);
        else if (country.IsCountryLocked)
            Wire(
                island,
                () => Game.Dialogs.ShowToast(Refusals.CountryIsClosed),
                $"{country.CountryName}_LOCKED_CLICKED",
                onlyNew: true
            );
        else
            Wire(island, new ToWorldTourRoute(country.Id), $"{country.CountryName}_UNLOCKED_CLICKED", onlyNew: true);
    }
}
