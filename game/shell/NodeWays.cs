namespace Vantrel.Game;

/// <summary>What a part can do, and know, that has no controller, such as a player's card.</summary>
public static class NodeWays
{
    /// <summary>
    /// Leads on, in the game to which the part belongs. A popup that it lies in has done its work then, and asks nothing more, unless it comes back.
    /// </summary>
    public static void Go(this Node part, Way way)
    {
        if (GameManager.Of(part) is not { } game) return;
        if (game.PlaceOf(way) != PagePlace.Above && part.InPopup() is not PopupView { ComesBack: true } and { } popup) popup.Leave();
        game.Go(way);
    }

    static Popup? InPopup(this Node part)
    {
        Node? node = part;
        while (node is not (null or Popup)) node = node.Parent;
        return (Popup?)node;
    }

    /// <summary>Shows a popup that needs no controller above all pages.</summary>
    public static T Show<T>(this Node part, T popup) where T : Popup => part.Screen!.Above.Add(popup);

    /// <summary>What the manager's club wears: so the players in its pictures are his.</summary>
    public static Kit OwnShirt(this Node part) => GameManager.Of(part)?.Shirt ?? Jersey.Of(4);
}
