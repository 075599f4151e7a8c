namespace Vantrel.Game;

/// <summary>
/// Shown while the manager does something in their browser, such as signing in. They can take as long as they want, or
/// cancel.
/// </summary>
sealed class BrowserPopup(string message) : PopupView
{
    /// <summary>The address that the browser should show. The manager can copy it if no browser has opened.</summary>
    public volatile Uri? Address;

    protected override Node Build()
    {
        // ignore taps outside the popup: closing it would cancel what the manager is doing in the browser
        Dismissed = null;
        return new Dialog(
            "Continue in your browser",
            message,
            new Row { Justify = .5f, Children = [new LoadingAnimation()] },
            new Button("Cancel", ButtonKind.Secondary) { Grow = 1, Pressed = ClosePopup },
            new Button("Copy address", ButtonKind.Secondary)
            {
                Icon = Icon.LinkVariant,
                Grow = 1,
                Pressed = CopyAddress,
            }
        );
    }

    void CopyAddress()
    {
        if (Address != null)
            Screen!.Clipboard.Text = Address.AbsoluteUri;
    }
}
