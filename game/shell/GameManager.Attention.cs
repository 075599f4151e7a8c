namespace Vantrel.Game;

/// <summary>Determines what may be shown to the manager now, depending on what they are doing.</summary>
public sealed partial class GameManager
{
    /// <summary>The number of seconds after a press until the manager counts as idle.</summary>
    const double IdleAfterSeconds = .8;

    NewsPopupController? newsPopups;

    /// <summary>
    /// Whether the menu is open, or images are still loading for something that the manager has just opened.
    /// </summary>
    bool IsOpening => Images.IsLoading || Frame is { IsMenuOpen: true };

    IEnumerable<Node> ModalPopups => PopupLayer.Children.Where(popup => popup is { Active: true, Modal: true });

    /// <summary>Whether a menu or a popup covers the page, or is about to.</summary>
    public bool IsOccupied => IsOpening || ModalPopups.Any();

    /// <summary>
    /// Whether an urgent message can appear now. It can appear over a page that is open above the others, such as a
    /// chat, but not over a question, a celebration, or anything with a time limit.
    /// </summary>
    public bool CanShowUrgentNews => !IsOpening && !IsCelebrating && ModalPopups.All(CanBeCoveredByUrgentNews);

    static bool CanBeCoveredByUrgentNews(Node popup) =>
        popup is PopOver { IsInformation: true } or View { Controller: BaseController { Attention: < Attention.All } };

    /// <summary>Whether a celebration is shown. Advice has to wait until it is over.</summary>
    public bool IsCelebrating => newsPopups is { RootView: { IsDestroyed: false, Modal: true } };

    /// <summary>
    /// Whether the manager isn't pressing anything, and hasn't just done so. Only then may something open
    /// automatically. Otherwise, it could catch a press that was meant for the page below.
    /// </summary>
    public bool IsManagerIdle => !Screen!.Pointer.IsDown && Screen.Time.Real - Screen.LastInputAt > IdleAfterSeconds;

    /// <summary>
    /// How much of the manager's attention the current page takes. While the game's window isn't focused, the value is
    /// <see cref="Attention.All"/>, so that nothing opens that would be outdated by the time the manager comes back.
    /// </summary>
    public Attention Attention
    {
        get
        {
            if (Frame == null || IsOccupied || !Device.IsWindowFocused())
                return Attention.All;
            return Frame.Content?.Attention ?? Attention.None;
        }
    }

    /// <summary>Whether news from the server is shown or waiting. News has priority over all advice.</summary>
    public bool HasNews =>
        newsPopups is { RootView.IsDestroyed: false, HasNews: true } || PopupLayer.FindDeep<Banner>() != null;

    /// <summary>
    /// Shows news from the server that the manager has to see on any page. Does nothing during a match or before the
    /// first page: the news waits until the frame is open.
    /// </summary>
    internal void OpenNewsPopups()
    {
        if (Frame == null || newsPopups is { RootView.IsDestroyed: false })
            return;
        newsPopups = (NewsPopupController)OpenPopup(new ToNewsPopups());
    }
}
