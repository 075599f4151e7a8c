using System.Reflection;

namespace Vantrel.Game;

/// <summary>A page that stands in the side menu.</summary>
public sealed record MenuEntry(Type Kind, PageAttribute Page, InMenuAttribute Place)
{
    /// <summary>In the order of the menu.</summary>
    public static IReadOnlyList<MenuEntry> All { get; } =
    [
        .. from page in Ways.Pages
           let place = page.Key.GetCustomAttribute<InMenuAttribute>()
           where place != null
           orderby place.Part, place.Order
           select new MenuEntry(page.Key, page.Value, place),
    ];

    /// <summary>The way there: a menu gives no arguments.</summary>
    public Way Way() => Ways.Read(Page.Template, new());
}
