namespace Vantrel.Game;

/// <summary>Determines what may be shown to the manager now, depending on what they are doing.</summary>
public sealed partial class GameManager
{
    /// <summary>The time after a press, in seconds, in which the manager may press again.</summary>
    const double AfterAPress = .8;

    UniversalPopupController? universalPopups;

    /// <summary>Whether the manager has opened the menu, or something that still waits for its images.</summary>
    bool IsOpening => Images.IsLoading || Frame is { IsMenuOpen: true };

    IEnumerable<Node> OverPages => PopupCanvas.Children.Where(popup => popup is { Active: true, Modal: true });

    /// <summary>Whether something lies over the pages, or is about to, that comes before anything else.</summary>
    public bool IsOccupied => IsOpening || OverPages.Any();

    /// <summary>
    /// Whether an urgent message can appear over what the manager sees. It can while another page is open above the others, such as a chat, but not
    /// over a question, a celebration, or anything with a time limit.
    /// </summary>
    public bool CanBeCalled => !IsOpening && !IsCelebrating
        && OverPages.All(popup => popup is PopOver { OnlyTells: true } or View { Controller: BaseController { Attention: < Attention.All } });

    /// <summary>Whether a celebration is shown, during which the manager wants no advice.</summary>
    public bool IsCelebrating => universalPopups is { Page: { Destroyed: false, Modal: true } };

    /// <summary>
    /// Whether the manager isn't pressing anything, and hasn't just done so. Only then may anything open automatically: a press may lead to another
    /// page, and the next one would be meant for that page.
    /// </summary>
    public bool IsAtRest => !Screen!.Pointer.IsDown && Screen.Time.Real - Screen.UsedAt > AfterAPress;

    /// <summary>
    /// How much of the manager's attention the current view takes. All of it while the manager doesn't see the window, so that nothing opens there
    /// that would be outdated when they come back.
    /// </summary>
    public Attention Attention => Frame is not { } frame || IsOccupied || !Device.IsSeen() ? Attention.All : frame.Content?.Attention ?? Attention.None;

    /// <summary>Whether news from the server is shown or waiting, which comes before all advice.</summary>
    public bool HasNews => universalPopups is { Page.Destroyed: false, HasNews: true } || PopupCanvas.FindDeep<Banner>() != null;

    /// <summary>
    /// Shows news from the server that the manager has to see on any page. During a match, and before the first page, nothing happens: the news
    /// waits until the frame is there.
    /// </summary>
    internal void ShowUniversalPopups()
    {
        if (Frame == null || universalPopups is { Page.Destroyed: false }) return;
        universalPopups = (UniversalPopupController)Open(new ToUniversalPopups());
    }
}
