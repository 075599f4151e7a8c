namespace Vantrel.Game;

/// <summary>
/// The section of the shop that sells membership for practice money, and lists its benefits. No real money is charged.
/// </summary>
public sealed class MembershipSection : Column
{
    static readonly (Icon Icon, string Text)[] benefits =
    [
        (Icon.RobotHappy, "Bids while you sleep"),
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
        card = new((canvas, r) => MemberCard.Draw(canvas, r.MidX, r.MidY, 290, name, caption, turn: -5))
        {
            Width = 300,
            Height = 206,
            IsCached = true,
            Bleed = 40,
        };
        BenefitsButton.Add(
            new GroundPanel
            {
                Height = 400,
                Shade = .75f,
                PicturePosition = .3f,
                Padding = Space.Large,
                Gap = Space.Small,
                Background = (canvas, r) =>
                    canvas.DrawDisc(
                        520,
                        130,
                        250,
                        Fill.Radial(Palette.Gold.WithOpacity(.55f), Palette.Gold.WithOpacity(0))
                    ),
                Children =
                [
                    new Row
                    {
                        Gap = Space.Medium,
                        Children =
                        [
                            new Column
                            {
                                Grow = 1,
                                Gap = Space.Tiny,
                                Children = [title, note],
                            },
                            card,
                        ],
                    },
                    new Grid
                    {
                        Columns = 2,
                        Gap = Space.Small,
                        Children =
                        [
                            .. benefits.Select(reason => new Row
                            {
                                Gap = Space.Small,
                                Children =
                                [
                                    new IconView(reason.Icon, Palette.Gold, 30),
                                    new Label(reason.Text, TextStyles.SmallName.WithSize(20)) { Grow = 1 },
                                ],
                            }),
                        ],
                    },
                ],
            }
        );
        BenefitsButton.Add(
            new IconView(Icon.ChevronRight, Palette.Text, 36)
            {
                Anchor = new(1, 1),
                Shift = new(-Space.Small, -Space.Medium),
            }
        );
        Add(BenefitsButton);
        Add(practice);
        Add(packs);
    }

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
        int maxMonths = offers.Max(pack => pack.Months);
        foreach (var pack in offers)
            packs.Add(
                new ShopItemTile((canvas, r) => DrawMonths(canvas, r, pack.Months))
                {
                    Grow = 1,
                    IsHighlighted = pack.Months == maxMonths,
                    Text = $"{pack.Months} months",
                    Price = new(pack.PriceText, PriceCurrency.PracticeMoney),
                    Ribbon = pack.SavingsText == "" ? "" : $"Save {pack.SavingsText}",
                }
            );
    }

    /// <summary>Draws one crown for each month of membership.</summary>
    static void DrawMonths(SKCanvas canvas, SKRect r, int months)
    {
        int columns = months switch
        {
            <= 3 => 1,
            <= 6 => 2,
            _ => 3,
        };
        int rows = (months + columns - 1) / columns;
        float step = Math.Min(r.Width / (columns + .4f), (r.Height - 50) / rows);
        float crownSize = step * .98f;
        var gold = Fill.Vertical(Metal.Gold.Shine, Metal.Gold.Light, Metal.Gold.Body);
        for (int i = 0; i < months; i++)
        {
            int column = i % columns;
            int rowFromBottom = rows - 1 - i / columns;
            float x = r.MidX + (column - (columns - 1) / 2f) * step;
            float y = r.Bottom - 14 - rowFromBottom * step * .82f - step * .32f;
            canvas.DrawIcon(Icon.Crown, x, y + 3, crownSize, Metal.Gold.Deep);
            canvas.DrawIcon(Icon.Crown, x, y, crownSize, gold);
        }
    }
}
