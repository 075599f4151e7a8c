namespace Vantrel.Game;

/// <summary>The bar at the top, one page in the middle, the menu at the foot; the side menu slides in over the page.</summary>
public sealed class PageLayoutView : View
{
    public readonly HomeHeader HomeHeader = new();
    public readonly Purse Money = new(Currency.Money), Glintcoins = new(Currency.Glintcoins);
    public readonly TopBar TopBar;
    public readonly Node MainContainer = new() { Grow = 1 };
    public readonly Menu BottomMenu = new();
    public readonly SideMenu LeftMenu = new();

    public PageLayoutView() => TopBar = new("", "", Money, Glintcoins);

    protected override Node Build() => new()
    {
        Children =
        [
            new Backdrop(),
            new Column
            {
                Children =
                [
                    new Node { Grow = 1, Children = [new Column { Children = [HomeHeader, TopBar, MainContainer] }, LeftMenu] },
                    BottomMenu,
                ],
            },
        ],
    };
}
