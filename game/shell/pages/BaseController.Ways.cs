namespace Vantrel.Game;

/// <summary>The ways on from a page.</summary>
public abstract partial class BaseController
{
    /// <summary>What lay over the page when the manager was led on from there. The lowest comes back first, so that the topmost gets the keys.</summary>
    readonly Stack<Popup> aside = [];

    /// <summary>How the manager came to them, the topmost first.</summary>
    internal IEnumerable<Way> WaysAside => aside.Reverse().Select(popup => popup.Controller).OfType<BaseController>().Select(popup => popup.Here);

    /// <summary>The popup comes back with the page.</summary>
    internal void SetAside(Popup popup)
    {
        popup.StepAside();
        aside.Push(popup);
    }

    internal void BringPopupsBack()
    {
        foreach (var popup in aside)
        {
            popup.ComeBack();
            (popup.Controller as BaseController)?.ShowAgain();
        }
        aside.Clear();
    }

    internal void ForgetPopups()
    {
        foreach (var popup in aside)
            if (popup.Shown) popup.Leave();
            else popup.Destroy();
        aside.Clear();
    }

    /// <summary>Makes a button lead on. A popup that it lies in is left.</summary>
    /// <param name="log">The event that is logged before; none: nothing is.</param>
    /// <param name="onlyNew">Only the first steps of a manager are logged.</param>
    /// <param name="sells">Something can be bought there: it is logged how offers are met.</param>
    protected internal void Wire(Pressable button, Way way, string log = "", bool onlyNew = false, bool sells = false) =>
        Wire(button, () => button.Go(way), log, onlyNew, sells);

    protected void Wire(Pressable button, Action pressed, string log = "", bool onlyNew = false, bool sells = false) => button.Pressed = () =>
    {
        if (log != "" && sells) Game.Events.LogPurchase(log);
        else if (log != "" && onlyNew) Game.Events.LogNewUser(log);
        else if (log != "") Game.Events.Log(log);
        pressed();
    };

    /// <summary>Shows a popup that belongs to this page, and ends with it. If the manager has gone on to another page, it waits until he is back.</summary>
    protected internal T Show<T>(T popup) where T : Popup
    {
        Run(async () =>
        {
            bool left = false;
            try
            {
                await Page.UntilShown();
                Game.Show(popup);
                await popup.Left();
                left = true;
            }
            finally
            {
                if (!left) popup.Destroy();
            }
        });
        return popup;
    }
}
