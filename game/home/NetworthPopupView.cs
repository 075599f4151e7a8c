/*
 * Shows what the club is worth as a total and as five parts, each with a bar for its share of that
 * total. Build arranges nodes that are held in fields, and Show only writes new figures into those
 * same nodes. The popup can therefore be filled twice in a row, as the controller does with the
 * remembered figures and then with those from the server. The controller also sets what the two
 * buttons do, and hands the loader to its first request.
 */
namespace Vantrel.Game;

/// <summary>The club's worth as a whole, and the parts that it is made of.</summary>
public sealed class NetworthPopupView : PopupView
{
    public readonly Button Close = new("Close") { Grow = 1 }, Share = new("Share", ButtonKind.Secondary) { Icon = Icon.Camera, Grow = 1 };
    public readonly LoadingMark Loader = new() { Active = false };

    readonly Picture crest = new("", 104);
    readonly Label name = new("", Letter.Heading) { Grow = 1 };
    readonly Amount total = new(Currency.Money, "", Letter.Score), rise = new(Currency.Money, "", Letter.SmallFigure.In(Palette.Lime));
    readonly Row risen;

    readonly NetworthPart
        players = new("Players", Icon.AccountGroup, Palette.Blue, "Value of all the Players in our Squad!"),
        finance = new("Money", Icon.Cash, Palette.GoldDeep, "Your current balance."),
        stadium = new("Stadium", Icon.Stadium, Palette.Green, "Amount spent on renovating our stadium."),
        fans = new("Fans", Icon.Bullhorn, Palette.Violet, "The more the number of fans, the richer you're likely to be!"),
        mrp = new("Manager level", Icon.Star, Palette.Orange, "Your MRP level boosts your net worth; the higher, the better!");

    /// <summary>
    /// The row is kept in a field so that Show can hide the arrow and the amount together. It is
    /// made here because a field initializer can't refer to another instance field such as rise.
    /// </summary>
    public NetworthPopupView() => risen = new Row { Gap = Space.Tiny, Children = [new Symbol(Icon.ArrowUpBold, Palette.Lime, 26), rise] };

    protected override Node Build() => new Dialog("Net worth", "", new Column
    {
        Gap = Space.Medium,
        Children =
        [
            new Row { Gap = Space.Medium, Children = [crest, new Column { Grow = 1, Gap = Space.Tiny, Children = [name, new Row { Gap = Space.Medium, Children = [total, risen] }] }] },
            new Row { Along = .5f, Children = [Loader] },
            new Column { Gap = Space.Small, Children = [players, finance, stadium, fans, mrp] },
        ],
    }, Share, Close);

    /// <summary>
    /// The row with the arrow appears only when the worth has grown. After a loss or no change it
    /// is hidden as a whole, so the amount that is still written into it isn't seen.
    /// </summary>
    public void Show(NetWorthComponents worth, string club_logo_url, string team_name)
    {
        (crest.Source, name.Text, total.Text) = (club_logo_url, team_name, AppHelper.formatMoney(worth.current_networth));
        (risen.Active, rise.Text) = (worth.change_in_networth > 0, AppHelper.formatMoney(worth.change_in_networth));
        // All five parts are measured against the same total, so their bars can be compared. The
        // total is taken as given and isn't added up from the parts.
        players.Show(worth.players_value, worth.current_networth);
        finance.Show(worth.finances_value, worth.current_networth);
        stadium.Show(worth.stadium_value, worth.current_networth);
        fans.Show(worth.fan_club_size_value, worth.current_networth);
        mrp.Show(worth.manager_level_value, worth.current_networth);
    }
}

/// <summary>A part of the club's worth, and how much of the whole it is. It explains itself.</summary>
sealed class NetworthPart : Touchable
{
    readonly Bar bar;
    /// <summary>
    /// The fixed width leaves the bars of all rows equally long, however many digits the amounts
    /// have.
    /// </summary>
    readonly Label amount = new("", Letter.SmallFigure) { Width = 110, Align = 1 };

    public NetworthPart(string name, Icon icon, SKColor color, string about)
    {
        bar = new(0, color);
        Tip = () => new Hint(about, name);
        Add(new Panel
        {
            Tone = Tone.Well,
            Corner = Space.SmallCorner,
            Padding = new Inset(Space.Medium, Space.Small),
            Children =
            [
                new Row { Gap = Space.Medium, Children = [new Medal(icon, color, 48), new Column { Grow = 1, Gap = Space.Small, Children = [new Label(name, Letter.SmallName), bar] }, amount] },
            ],
        });
    }

    public void Show(long value, long whole)
    {
        amount.Text = AppHelper.formatMoney(value);
        // The cast comes before the division, because dividing two whole numbers would drop the
        // fraction: 250 of 1000 gives .25, not 0. A total of zero or less gives an empty bar
        // instead of a division by zero. A negative part also gives 0, and a part above the total
        // gives 1, while the amount beside the bar keeps the real value.
        bar.Value = whole > 0 ? Math.Clamp((float)value / whole, 0, 1) : 0;
    }
}
