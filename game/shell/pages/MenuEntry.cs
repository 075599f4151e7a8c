using System.Reflection;

namespace Vantrel.Game;

/// <summary>A page that is listed in the side menu.</summary>
public sealed record MenuEntry(Type RouteType, PageAttribute Page, InMenuAttribute InMenu)
{
    /// <summary>All entries, in the order of the menu.</summary>
    public static IReadOnlyList<MenuEntry> All { get; } =
    [
        .. from page in Routes.Pages
        let place = page.Key.GetCustomAttribute<InMenuAttribute>()
        where place != null
        orderby place.Section, place.Order
        select new MenuEntry(page.Key, page.Value, place),
    ];

    /// <summary>Creates a route to the page, without arguments.</summary>
    public Route CreateRoute() => Routes.Create(Page.Name, new());
}
