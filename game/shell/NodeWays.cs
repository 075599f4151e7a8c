namespace Vantrel.Game;

/// <summary>Lets parts without a controller, such as a player's card, open pages and popups.</summary>
public static class NodeWays
{
    /// <summary>
    /// Opens a page. A popup around the part has served its purpose then, and closes without asking anything. It stays if the page opens above it, or
    /// if it comes back together with its own page.
    /// </summary>
    public static void Go(this Node part, Route route)
    {
        if (GameManager.Of(part) is not { } game) return;
        if (game.PlaceOf(route) != PagePlace.Above && part.InPopup() is not PopupView { ComesBack: true } and { } popup) popup.Leave();
        game.Go(route);
    }

    static Popup? InPopup(this Node part)
    {
        Node? node = part;
        while (node is not (null or Popup)) node = node.Parent;
        return (Popup?)node;
    }

    /// <summary>Shows a popup that needs no controller above all pages.</summary>
    public static T Show<T>(this Node part, T popup) where T : Popup => part.Screen!.Above.Add(popup);

    /// <summary>The kit of the manager's club, so that the players in a picture are the manager's own.</summary>
    public static Kit OwnShirt(this Node part) => GameManager.Of(part)?.Shirt ?? Jersey.Of(4);
}
