namespace Vantrel.Game;

/// <summary>Opens other pages and popups from a page.</summary>
public abstract partial class BaseController
{
    /// <summary>
    /// The popups that were open over the page when the manager went to another page. The lowest is restored first, so
    /// that the topmost gets the keyboard focus.
    /// </summary>
    readonly Stack<Popup> hiddenPopups = [];

    /// <summary>The routes that reopen the hidden popups, topmost first.</summary>
    internal IEnumerable<Route> HiddenPopupRoutes =>
        hiddenPopups
            .Reverse()
            .Select(popup => popup.Controller)
            .OfType<BaseController>()
            .Select(popup => popup.ReturnRoute);

    /// <summary>Hides a popup until the manager comes back to the page.</summary>
    internal void HidePopup(Popup popup)
    {
        popup.Hide();
        hiddenPopups.Push(popup);
    }

    internal void RestorePopups()
    {
        foreach (var popup in hiddenPopups)
        {
            popup.ShowAgain();
            (popup.Controller as BaseController)?.Resume();
        }
        hiddenPopups.Clear();
    }

    internal void DiscardPopups()
    {
        foreach (var popup in hiddenPopups)
            if (popup.IsVisible)
                popup.ClosePopup();
            else
                popup.Destroy();
        hiddenPopups.Clear();
    }

    /// <summary>
    /// Makes a button open a page. If the button is in a popup, the popup closes: see <see cref="NodeNavigation.Go"/>.
    /// </summary>
    /// <param name="log">The event to log first. Empty if there is none.</param>
    /// <param name="onlyNew">Whether the event is only logged for new managers.</param>
    /// <param name="sells">Whether something can be bought on the page. The event is then logged as one about
    /// purchases.</param>
    protected internal void Wire(
        Pressable button,
        Route route,
        string log = "",
        bool onlyNew = false,
        bool sells = false
    ) => Wire(button, () => button.Go(route), log, onlyNew, sells);

    protected void Wire(Pressable button, Action pressed, string log = "", bool onlyNew = false, bool sells = false) =>
        button.Pressed = () =>
        {
            if (log != "")
                LogPress(log, onlyNew, sells);
            pressed();
        };

    void LogPress(string eventType, bool onlyNew, bool sells)
    {
        if (sells)
            Game.Events.LogSalesEvent(eventType);
        else if (onlyNew)
            Game.Events.LogForNewManager(eventType);
        else
            Game.Events.Log(eventType);
    }

    /// <summary>
    /// Shows a popup that is closed with this page. If the manager is on another page, the popup appears when they come
    /// back.
    /// </summary>
    protected internal T Show<T>(T popup)
        where T : Popup
    {
        Run(async () =>
        {
            bool hasClosed = false;
            try
            {
                await RootView.UntilShown();
                Game.Show(popup);
                await popup.UntilClosed();
                hasClosed = true;
            }
            finally
            {
                if (!hasClosed)
                    popup.Destroy();
            }
        });
        return popup;
    }
}
