/*
 * Lays out a popup with the club's crest, name and total worth above five rows, one for each
 * component. The constructor builds this content once and wraps it in Part, which Build puts into
 * the dialog together with the two buttons. The controller sets the handlers of the buttons and
 * passes the figures to Show, which may run repeatedly, first with cached values and then with
 * those from the server. Show only changes texts, bars and visibility, so each call fully replaces
 * the figures of the one before.
 */
namespace Vantrel.Game;

public sealed class NetWorthView : PopupView, ILoaded
{
    public readonly Button Close = new("Close") { Grow = 1 };
    public readonly Button Share = new("Share", ButtonKind.Secondary) { Icon = Icon.Camera, Grow = 1 };
    public readonly IconButton RefreshButton = new(Icon.Refresh, 56) { Name = nameof(RefreshButton) };

    readonly ClubCrest crest = new("", 104);
    readonly Label name = new("", TextStyles.Heading) { Grow = 1 };
    readonly Amount total = new(Currency.Money, "", TextStyles.Score);
    readonly Amount increase = new(Currency.Money, "", TextStyles.SmallFigure.WithColor(Palette.Lime));
    readonly Row increaseRow;

    readonly NetWorthRow players = new(
        "Players",
        Icon.AccountGroup,
        Palette.Blue,
        "Value of all the players in your squad!"
    );
    readonly NetWorthRow money = new("Money", Icon.Cash, Palette.GoldDeep, "Your current balance.");
    readonly NetWorthRow stadium = new(
        "Stadium",
        Icon.Stadium,
        Palette.Green,
        "Value of your stadium. Every seat adds to it!"
    );
    readonly NetWorthRow fans = new(
        "Fans",
        Icon.Bullhorn,
        Palette.Violet,
        "The more fans you have, the richer you're likely to be!"
    );
    readonly NetWorthRow reputation = new(
        "Manager level",
        Icon.Star,
        Palette.Orange,
        "Your manager level adds to your net worth. The higher, the better!"
    );

    public NetWorthView()
    {
        increaseRow = new Row
        {
            Gap = Space.Tiny,
            Children = [new IconView(Icon.ArrowUpBold, Palette.Lime, 26), increase],
        };
        var summary = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children = [name, new Row { Gap = Space.Medium, Children = [total, increaseRow] }],
        };
        var heading = new Row { Gap = Space.Medium, Children = [crest, summary, RefreshButton] };
        var components = new Column { Gap = Space.Small, Children = [players, money, stadium, fans, reputation] };
        // Holds the refresh button too, whereas Share and Close are given to the dialog
        // separately.
        Part = new(new Column { Gap = Space.Medium, Children = [heading, components] });
    }

    public LoadedPart Part { get; }

    protected override Node Build() => new Dialog("Net worth", "", Part, Share, Close);

    public void Show(NetWorthBreakdown worth, string clubLogoUrl, string teamName)
    {
        crest.Source = clubLogoUrl;
        name.Text = teamName;
        total.Text = Format.Money(worth.Total);
        // Only a gain is shown. On a day without change or with a loss, the arrow and the amount
        // are both hidden, since the arrow points up.
        increaseRow.Active = worth.DailyChange > 0;
        increase.Text = Format.Money(worth.DailyChange);
        players.Show(worth.PlayersValue, worth.Total);
        money.Show(worth.MoneyValue, worth.Total);
        stadium.Show(worth.StadiumValue, worth.Total);
        fans.Show(worth.FanClubSizeValue, worth.Total);
        reputation.Show(worth.ManagerLevelValue, worth.Total);
    }
}

/// <summary>Shows a component of the net worth and its share of the total. A tooltip explains the component.</summary>
sealed class NetWorthRow : PressableArea
{
    /// <summary>
    /// Created in the constructor rather than here, because it needs the colour of the component.
    /// </summary>
    readonly Bar bar;
    readonly Label amount = new("", TextStyles.SmallFigure) { Width = 110, Align = 1 };

    public NetWorthRow(string name, Icon icon, SKColor color, string explanation)
    {
        bar = new(0, color);
        Tip = () => new Hint(explanation, name);
        var nameAndBar = new Column
        {
            Grow = 1,
            Gap = Space.Small,
            Children = [new Label(name, TextStyles.SmallName), bar],
        };
        Add(
            new Panel
            {
                Tone = Tone.Well,
                Corner = Space.SmallCorner,
                Padding = new Inset(Space.Medium, Space.Small),
                Child = new Row { Gap = Space.Medium, Children = [new IconBadge(icon, color, 48), nameAndBar, amount] },
            }
        );
    }

    public void Show(long value, long total)
    {
        amount.Text = Format.WithMinus(Format.Money(value));
        // The cast comes before the division, which would otherwise drop the fraction: 250 of 1000
        // gives .25. The limits matter when a component is negative, such as a balance of -50,
        // which leaves the bar empty, or when it exceeds the total because another one is
        // negative. A total of zero or less has no meaningful share and also gives an empty bar,
        // without a division by zero.
        bar.Value = total > 0 ? Math.Clamp((float)value / total, 0, 1) : 0;
    }
}
