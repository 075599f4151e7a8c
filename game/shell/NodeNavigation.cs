namespace Vantrel.Game;

/// <summary>Lets parts without a controller, such as a player's card, open pages and popups.</summary>
public static class NodeNavigation
{
    /// <summary>
    /// Opens a page. If the node is in a popup, the popup closes without asking for confirmation. There are two
    /// exceptions: the popup stays open if the new page is a popup too, and a popup with
    /// <see cref="PopupView.ReturnsWithPage"/> is only hidden.
    /// </summary>
    public static void Go(this Node part, Route route)
    {
        if (GameManager.Of(part) is not { } game)
            return;
        if (
            game.PlacementOf(route) != PagePlacement.Popup
            && part.FindPopup() is not PopupView { ReturnsWithPage: true } and { } popup
        )
            popup.ClosePopup();
        game.Go(route);
    }

    static Popup? FindPopup(this Node part)
    {
        Node? node = part;
        while (node is not (null or Popup))
            node = node.Parent;
        return (Popup?)node;
    }

    /// <summary>Shows a popup above all pages, without a controller.</summary>
    public static T Show<T>(this Node part, T popup)
        where T : Popup => part.Screen!.TopLayer.Add(popup);

    /// <summary>The shirt of the manager's club, so that the players in a picture are the manager's own.</summary>
    public static Shirt OwnShirt(this Node part) => GameManager.Of(part)?.Shirt ?? Shirts.Of(4);
}
