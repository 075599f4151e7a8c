namespace Vantrel.Game;

/// <summary>Describes a page or popup. Applied to the page's <see cref="Route"/>.</summary>
/// <param name="pageName">The name by which servers know the page.</param>
/// <param name="title">The name that managers see.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PageAttribute(string pageName, string title = "", Icon icon = Icon.Cricket) : Attribute
{
    public string Name => pageName;
    public string Title => title;
    public Icon Icon => icon;

    /// <summary>Other names by which some servers know the page.</summary>
    public string[] OtherNames { get; init; } = [];

    public PagePlacement Placement { get; init; }

    /// <summary>The entry of the bottom menu that is selected on this page.</summary>
    public Tab Tab { get; init; } = Tab.None;

    /// <summary>The feature that has to be unlocked before a menu leads to the page.</summary>
    public Feature Feature { get; init; }
}

/// <summary>Adds the page to the side menu.</summary>
/// <param name="order">The position within the section.</param>
/// <param name="log">The event to log when the page is chosen in the menu.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class InMenuAttribute(MenuSection section, int order, string log = "") : Attribute
{
    public MenuSection Section => section;
    public int Order => order;
    public string Log => log;

    /// <summary>Whether something can be bought on the page.</summary>
    public bool Sells { get; init; }
}

public enum PagePlacement
{
    /// <summary>Inside the frame, which has the menus.</summary>
    Framed,

    /// <summary>In the frame, over another page, which stays open underneath.</summary>
    OverPage,

    /// <summary>On the whole screen, without the frame.</summary>
    FullScreen,

    /// <summary>A popup above all pages.</summary>
    Popup,
}

/// <summary>The entries of the bottom menu.</summary>
public enum Tab
{
    None = -1,
    Home,
    Squad,
    Tournament,
    Shop,
    Menu,
}

/// <summary>The parts of the side menu.</summary>
public enum MenuSection
{
    Club,
    Upgrade,
    Compete,
    Friends,
    Market,
    Members,
}
