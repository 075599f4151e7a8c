namespace Vantrel.Game;

/// <summary>A page in the frame. It fills the room between the frame's bar and menu, and says what stands on the bar.</summary>
public abstract class PageView : View
{
    public string Title { get; set { field = value; Headed?.Invoke(); } } = "";

    /// <summary>A short line under the title.</summary>
    public string Note { get; set { field = value; Headed?.Invoke(); } } = "";

    /// <summary>What can be won or spent here: the bar shows how much of it the manager has.</summary>
    public Currency[] Purses { get; init; } = [Currency.Money, Currency.Glintcoins];

    /// <summary>The page has buttons at its foot, which take the menu's place.</summary>
    public bool HasFoot { get; init; }

    /// <summary>Called when the bar has to say something else.</summary>
    internal Action? Headed { get; set; }
}
