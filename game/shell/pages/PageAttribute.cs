namespace Vantrel.Game;

/// <summary>What a page or popup is. It stands above its <see cref="Way"/>.</summary>
/// <param name="template">The name by which servers know it.</param>
/// <param name="title">What managers call it.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PageAttribute(string template, string title = "", Icon icon = Icon.Cricket) : Attribute
{
    public string Template => template;
    public string Title => title;
    public Icon Icon => icon;

    /// <summary>Names under which some servers know it too.</summary>
    public string[] OtherNames { get; init; } = [];

    public PagePlace Place { get; init; }

    /// <summary>The entry of the menu at the foot that is lit here.</summary>
    public Tab Tab { get; init; } = Tab.None;

    /// <summary>What has to be unlocked before a menu leads here.</summary>
    public Feature Feature { get; init; }
}

/// <summary>Puts the page into the side menu.</summary>
/// <param name="order">Its place in that part of the menu.</param>
/// <param name="log">How the log calls it when it is chosen there.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class InMenuAttribute(MenuPart part, int order, string log = "") : Attribute
{
    public MenuPart Part => part;
    public int Order => order;
    public string Log => log;

    /// <summary>Something can be bought there.</summary>
    public bool Sells { get; init; }
}

public enum PagePlace
{
    /// <summary>In the frame of the pages.</summary>
    Framed,

    /// <summary>In the frame, over a page that waits, and loses nothing.</summary>
    OverPage,

    /// <summary>All that is seen, without the frame.</summary>
    Whole,

    /// <summary>A popup above all pages.</summary>
    Above,
}

/// <summary>The entries of the menu at the foot.</summary>
public enum Tab { None = -1, Home, Squad, Tournament, Shop, Menu }

/// <summary>The parts of the side menu.</summary>
public enum MenuPart { Club, Upgrade, Compete, Friends, Market, Members }
