namespace Vantrel.Game;

/// <summary>Lets parts without a controller, such as a player's card, open pages and popups.</summary>
public static class NodeNavigation
{
    /// <summary>The shirt to show in the gallery of sample pages, where the manager has no club.</summary>
    const int GalleryShirt = 4;

    /// <summary>
    /// Opens a page. If the node is in a popup, the popup closes without asking for confirmation. There are two
    /// exceptions: the popup stays open if the new page is a popup too, and a popup with
    /// <see cref="PopupView.ReturnsWithPage"/> is only hidden.
    /// </summary>
    public static void Go(this Node part, Route route)
    {
        if (GameManager.FindFor(part) is not { } game)
            return;
        bool opensPopup = game.PlacementOf(route) == PagePlacement.Popup;
        var popup = part.FindPopup();
        if (!opensPopup && popup is not PopupView { ReturnsWithPage: true })
            popup?.ClosePopup();
        game.Go(route);
    }

    /// <summary>Returns the popup that contains the node. Null if it isn't in a popup.</summary>
    static Popup? FindPopup(this Node part)
    {
        for (Node? node = part; node != null; node = node.Parent)
            if (node is Popup popup)
                return popup;
        return null;
    }

    /// <summary>Shows a popup above all pages, without a controller.</summary>
    public static T Show<T>(this Node part, T popup)
        where T : Popup => part.Screen!.TopLayer.Add(popup);

    /// <summary>The shirt of the manager's club, so that the players in a picture are the manager's own.</summary>
    public static Shirt GetOwnShirt(this Node part) => GameManager.FindFor(part)?.Shirt ?? Shirts.Of(GalleryShirt);
}
