namespace Vantrel.Game;

/// <summary>Determines what may be shown to the manager now, depending on what they are doing.</summary>
public sealed partial class GameManager
{
    /// <summary>The time after a press, in seconds, in which the manager may press again.</summary>
    const double IdleAfterSeconds = .8;

    UniversalPopupController? universalPopups;

    /// <summary>Whether the manager has opened the menu, or something that still waits for its images.</summary>
    bool IsOpening => Images.IsLoading || Frame is { IsMenuOpen: true };

    IEnumerable<Node> ModalPopups => PopupLayer.Children.Where(popup => popup is { Active: true, Modal: true });

    /// <summary>Whether something lies over the pages, or is about to, that comes before anything else.</summary>
    public bool IsOccupied => IsOpening || ModalPopups.Any();

    /// <summary>
    /// Whether an urgent message can appear over what the manager sees. It can while another page is open above the others, such as a chat, but not
    /// over a question, a celebration, or anything with a time limit.
    /// </summary>
    public bool CanShowUrgentNews => !IsOpening && !IsCelebrating
        && ModalPopups.All(popup => popup is PopOver { IsInformation: true } or View { Controller: BaseController { Attention: < Attention.All } });

    /// <summary>Whether a celebration is shown, during which the manager wants no advice.</summary>
    public bool IsCelebrating => universalPopups is { RootView: { IsDestroyed: false, Modal: true } };

    /// <summary>
    /// Whether the manager isn't pressing anything, and hasn't just done so. Only then may anything open automatically: a press may lead to another
    /// page, and the next one would be meant for that page.
    /// </summary>
    public bool IsManagerIdle => !Screen!.Pointer.IsDown && Screen.Time.Real - Screen.LastInputAt > IdleAfterSeconds;

    /// <summary>
    /// How much of the manager's attention the current view takes. All of it while the manager doesn't see the window, so that nothing opens there
    /// that would be outdated when they come back.
    /// </summary>
    public Attention Attention => Frame is not { } frame || IsOccupied || !Device.IsWindowFocused() ? Attention.All : frame.Content?.Attention
        ?? Attention.None;

    /// <summary>Whether news from the server is shown or waiting, which comes before all advice.</summary>
    public bool HasNews => universalPopups is { RootView.IsDestroyed: false, HasNews: true } || PopupLayer.FindDeep<Banner>() != null;

    /// <summary>
    /// Shows news from the server that the manager has to see on any page. During a match, and before the first page, nothing happens: the news
    /// waits until the frame is there.
    /// </summary>
    internal void ShowUniversalPopups()
    {
        if (Frame == null || universalPopups is { RootView.IsDestroyed: false }) return;
        universalPopups = (UniversalPopupController)OpenPopup(new ToUniversalPopups());
    }
}
