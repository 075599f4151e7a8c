namespace Vantrel.Game;

/// <summary>What the manager is about, and so what may be told to him now.</summary>
public sealed partial class GameManager
{
    /// <summary>Seconds in which the manager may go on pressing.</summary>
    const double AfterAPress = .8;

    UniversalPopupController? universalPopups;

    /// <summary>He has opened the menu, or something that is still on its way.</summary>
    bool IsOpening => Images.IsLoading || Frame is { IsMenuOpen: true };

    IEnumerable<Node> OverPages => PopupCanvas.Children.Where(popup => popup is { Active: true, Modal: true });

    /// <summary>Whether something lies over the pages, or is about to, that comes before anything else.</summary>
    public bool IsOccupied => IsOpening || OverPages.Any();

    /// <summary>
    /// Whether an urgent message can come over what he sees. He may have a page open above the others, such as a chat; a question or a celebration comes
    /// first, and so does what runs out.
    /// </summary>
    public bool CanBeCalled => !IsOpening && !IsCelebrating
        && OverPages.All(popup => popup is PopOver { OnlyTells: true } or View { Controller: BaseController { Attention: < Attention.All } });

    /// <summary>Whether the manager enjoys a great moment, in which he wants no advice.</summary>
    public bool IsCelebrating => universalPopups is { Page: { Destroyed: false, Modal: true } };

    /// <summary>
    /// Nothing comes by itself under a finger, nor on the heels of a press: it may lead to another page, and the next press would be meant for that.
    /// </summary>
    public bool IsAtRest => !Screen!.Pointer.IsDown && Screen.Time.Real - Screen.UsedAt > AfterAPress;

    /// <summary>
    /// How much of the manager's attention is taken by what he sees now. Nothing opens in a window that he doesn't have before him: it would be old when he
    /// is back.
    /// </summary>
    public Attention Attention => Frame is not { } frame || IsOccupied || !Device.IsSeen() ? Attention.All : frame.Content?.Attention ?? Attention.None;

    /// <summary>Whether the server has something to tell him, or is just telling it, that comes before all advice.</summary>
    public bool HasNews => universalPopups is { Page.Destroyed: false, HasNews: true } || PopupCanvas.FindDeep<Banner>() != null;

    /// <summary>
    /// The server has something for the manager that he has to see wherever he is. A match, or the way to the first page,
    /// comes to its end before that.
    /// </summary>
    internal void ShowUniversalPopups()
    {
        if (Frame == null || universalPopups is { Page.Destroyed: false }) return;
        universalPopups = (UniversalPopupController)Open(new ToUniversalPopups());
    }
}
