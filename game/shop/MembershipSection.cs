/*
 * Builds a shop section from a pressable benefits panel with the manager's card, a practice money
 * panel and a row of membership packs. The constructor lays out the fixed parts, and Show fills in
 * what depends on the manager and the offers. The card's drawing callback reads the name and
 * caption fields, so they have to be set before the card is invalidated. Pack tiles are destroyed
 * and created again each time Show is called.
 */
namespace Vantrel.Game;

/// <summary>
/// The section of the shop that sells membership for practice money, and lists its benefits. No real money is charged.
/// </summary>
public sealed class MembershipSection : Column
{
    static readonly (Icon Icon, string Text)[] benefits =
    [
        (Icon.RobotHappy, "Bids while you're busy"),
        (Icon.HeartPulse, "Weekly form refreshes"),
        (Icon.Binoculars, "A scout who listens"),
        (Icon.ChartTimelineVariant, "All the statistics"),
        (Icon.WhistleOutline, "Planned training"),
        (Icon.BookmarkMultiple, "Bookmarks"),
    ];

    readonly DrawnNode card;
    readonly Label title = new("", TextStyles.BigTitle) { Shadow = true };
    readonly Paragraph note = new("", TextStyles.Body);
    readonly PracticeMoneyPanel practice = new();
    readonly Row packs = new()
    {
        Grow = 1,
        Gap = 12,
        Align = Align.Stretch,
    };
    string name = "";
    string caption = "";

    /// <summary>Leads to the page about the benefits of membership.</summary>
    public readonly PressableArea BenefitsButton = new() { Corner = Space.Corner };

    public MembershipSection()
    {
        Gap = 12;
        // The lambda reads name and caption when it draws, not when it is created. Because the
        // node is cached, changing these fields isn't enough: the card also has to be invalidated.
        card = new((canvas, r) => MemberCard.Draw(canvas, r.MidX, r.MidY, 290, name, caption, turn: -5))
        {
            Width = 300,
            Height = 206,
            IsCached = true,
            Bleed = 40,
        };
        var chevron = new IconView(Icon.ChevronRight, Palette.Text, 36)
        {
            Anchor = new(1, 1),
            Shift = new(-Space.Small, -Space.Medium),
        };
        BenefitsButton.Add(CreateBenefitsPanel());
        BenefitsButton.Add(chevron);
        Add(BenefitsButton);
        Add(practice);
        Add(packs);
    }

    /// <summary>Creates a panel with the manager's card, and the list of benefits below it.</summary>
    GroundPanel CreateBenefitsPanel()
    {
        var texts = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children = [title, note],
        };
        var benefitGrid = new Grid
        {
            Columns = 2,
            Gap = Space.Small,
            Children = [.. benefits.Select(benefit => CreateBenefit(benefit.Icon, benefit.Text))],
        };
        return new()
        {
            Height = 400,
            Shade = .75f,
            PicturePosition = .3f,
            Padding = Space.Large,
            Gap = Space.Small,
            Background = DrawCardLight,
            Children = [new Row { Gap = Space.Medium, Children = [texts, card] }, benefitGrid],
        };
    }

    static Row CreateBenefit(Icon icon, string text) =>
        new()
        {
            Gap = Space.Small,
            Children =
            [
                new IconView(icon, Palette.Gold, 30),
                new Label(text, TextStyles.SmallName.WithSize(20)) { Grow = 1 },
            ],
        };

    /// <summary>Draws a golden light behind the membership card.</summary>
    static void DrawCardLight(SKCanvas canvas, SKRect r)
    {
        // The centre of the light is fixed and doesn't follow r, so a change to the panel's layout
        // or the card's size has to be matched here.
        const float CardX = 520;
        const float CardY = 130;
        var light = Fill.Radial(Palette.Gold.WithOpacity(.55f), Palette.Gold.WithOpacity(0));
        canvas.DrawDisc(CardX, CardY, 250, light);
    }

    /// <summary>
    /// Collected anew on each call, without the notice for an empty offer. Tiles from an earlier
    /// call are stale once Show has run again.
    /// </summary>
    public IReadOnlyList<ShopItemTile> Packs => [.. packs.Children.OfType<ShopItemTile>()];

    /// <summary>
    /// The text below the name on the membership card: the days left, or an invitation if the manager isn't a member.
    /// </summary>
    public static string TermOf(CurrentUserData manager) =>
        manager.IsMember ? Quantity.Of(manager.MembershipDaysLeft, "day") : "Your name here";

    public void Show(CurrentUserData manager, IReadOnlyList<MembershipPack> offers)
    {
        ShowTerm(manager);
        ShowPacks(offers);
    }

    void ShowTerm(CurrentUserData manager)
    {
        name = manager.UserName;
        caption = TermOf(manager);
        if (manager.IsMember)
        {
            title.Text = $"{caption} left";
            note.Text = "You can add more months";
        }
        else
        {
            title.Text = "Corvalant";
            note.Text = "For managers who want to know more";
        }
        // Has to come after name and caption are set, or the cached card could be redrawn with the
        // old values.
        card.Invalidate();
    }

    void ShowPacks(IReadOnlyList<MembershipPack> offers)
    {
        packs.DestroyChildren();
        practice.Active = offers.Count > 0;
        if (offers.Count == 0)
        {
            packs.Add(new EmptyList("This server doesn't sell memberships.", sign: Icon.Crown));
            return;
        }
        // Max throws on an empty list, so the return above is needed. Packs that share the highest
        // number of months are all highlighted.
        int maxMonths = offers.Max(pack => pack.Months);
        foreach (var pack in offers)
            packs.Add(CreateTile(pack, isHighlighted: pack.Months == maxMonths));
    }

    /// <summary>
    /// Without savings the ribbon text stays empty, rather than being the word "Save" with nothing
    /// after it.
    /// </summary>
    static ShopItemTile CreateTile(MembershipPack pack, bool isHighlighted) =>
        new((canvas, r) => DrawMonths(canvas, r, pack.Months))
        {
            Grow = 1,
            IsHighlighted = isHighlighted,
            Text = $"{pack.Months} months",
            Price = new(pack.PriceText, PriceCurrency.PracticeMoney),
            Ribbon = pack.SavingsText == "" ? "" : $"Save {pack.SavingsText}",
        };

    /// <summary>
    /// Draws one crown for each month of membership. The crowns are stacked in up to three columns, as large as the area
    /// allows.
    /// </summary>
    static void DrawMonths(SKCanvas canvas, SKRect area, int months)
    {
        const float VerticalMargin = 50;
        int columns = months switch
        {
            <= 3 => 1,
            <= 6 => 2,
            _ => 3,
        };
        // Integer division that rounds up: 7 months in 3 columns give (7 + 2) / 3 = 3 rows.
        int rows = (months + columns - 1) / columns;
        // The tighter of width and height decides. For 7 months in an area of 204 by 200, the
        // width allows 204 / 3.4 = 60 and the height 150 / 3 = 50, so the distance is 50.
        float columnDistance = Math.Min(area.Width / (columns + .4f), (area.Height - VerticalMargin) / rows);
        // crowns are wider than high
        float rowDistance = columnDistance * .82f;
        float crownSize = columnDistance * .98f;
        float lowestY = area.Bottom - 14 - columnDistance * .32f;
        var gold = Fill.Vertical(Metal.Gold.Shine, Metal.Gold.Light, Metal.Gold.Body);
        for (int i = 0; i < months; i++)
        {
            int column = i % columns;
            // Rows are filled from the top, so lower crowns are drawn later and cover the ones
            // above where they overlap. An incomplete row ends up at the bottom: of 7 crowns, the
            // last has i = 6 and lands in row 3 - 1 - 2 = 0.
            int rowFromBottom = rows - 1 - i / columns;
            // Centres the columns on the area: three are shifted by -1, 0 and 1 distances, two by
            // -0.5 and 0.5, and a single one not at all.
            float x = area.MidX + (column - (columns - 1) / 2f) * columnDistance;
            float y = lowestY - rowFromBottom * rowDistance;
            // the darker crown behind gives the golden one an edge
            canvas.DrawIcon(Icon.Crown, x, y + 3, crownSize, Metal.Gold.Deep);
            canvas.DrawIcon(Icon.Crown, x, y, crownSize, gold);
        }
    }
}
