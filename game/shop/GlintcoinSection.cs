namespace Vantrel.Game;

/// <summary>
/// The section of the shop that shows the manager's Glintcoins, and sells packs of them for practice money. No real
/// money is charged.
/// </summary>
public sealed class GlintcoinSection : Column
{
    /// <summary>The number of packs in the first row, which has wider tiles than the second one.</summary>
    const int FirstRowCount = 2;

    readonly Label balance = new("", TextStyles.BigScore) { Shadow = true };
    readonly Label balanceDetails = new("", TextStyles.Note.WithColor(Palette.Text)) { Shadow = true };
    readonly PracticeMoneyPanel practice = new();
    readonly Column packs = new() { Grow = 1, Gap = 12 };

    /// <summary>Shows how to get Glintcoins for free.</summary>
    public readonly Link FreeLink = new("Free Glintcoins");
    public readonly IconButton HelpButton = new(Icon.InformationVariant, 44) { TouchMargin = Space.Small };

    /// <summary>Leads to the log of Glintcoins earned and spent.</summary>
    public readonly PressableArea LogButton = new() { Name = nameof(LogButton), Corner = Space.Corner };

    public GlintcoinSection()
    {
        Gap = 12;
        var balancePanel = new Panel
        {
            Height = 148,
            Justify = .5f,
            Gap = 0,
            Padding = new Inset(Space.Large, Space.Small),
            Background = DrawBalance,
            Children = [new Label("You have", TextStyles.Label.WithColor(Palette.Text)), balance, balanceDetails],
        };
        var chevron = new IconView(Icon.ChevronRight, Palette.Muted, 36)
        {
            Anchor = new(1, .5f),
            Shift = new(-Space.Medium, 0),
        };
        LogButton.Add(balancePanel);
        LogButton.Add(chevron);
        Add(LogButton);
        Add(new Heading("Get more") { Children = [FreeLink, HelpButton] });
        Add(practice);
        Add(packs);
    }

    /// <summary>Draws a heap of Glintcoins in a violet light.</summary>
    static void DrawBalance(SKCanvas canvas, SKRect r)
    {
        var light = Fill.Radial(Palette.Violet.WithOpacity(.75f), Palette.Violet.WithOpacity(0));
        canvas.DrawDisc(r.Right - 170, r.MidY, 200, light);
        GlintcoinHeap.Draw(canvas, r.Right - 178, r.Bottom - 8, 196, 2);
    }

    public IReadOnlyList<ShopItemTile> Packs => [.. packs.DescendantsAndSelf().OfType<ShopItemTile>()];

    public void Show(GlintcoinsPage page)
    {
        balance.Text = Format.Number(page.BoughtGlintcoins + page.EarnedGlintcoins);
        balanceDetails.Text =
            $"{Format.Number(page.EarnedGlintcoins)} earned · {Format.Number(page.BoughtGlintcoins)} bought";
    }

    /// <summary>Shows the packs. The largest is the best value, so it comes first and is highlighted.</summary>
    /// <param name="secondsUntilNext">The number of seconds until the next pack can be bought; 0 if one can be bought
    /// now.</param>
    public void Show(IReadOnlyList<GlintcoinPack> offers, int secondsUntilNext = 0)
    {
        bool canBuyNow = secondsUntilNext == 0;
        practice.Active = offers.Count > 0;
        practice.Rule = canBuyNow ? "One pack a season." : $"Next pack in {Quantity.OfWait(secondsUntilNext)}.";
        packs.DestroyChildren();
        if (offers.Count == 0)
            packs.Add(
                new EmptyList(
                    "This server doesn't sell Glintcoins. Earn some by playing, reaching goals and opening kits.",
                    sign: Icon.DiamondStone
                )
            );
        ShowPacks(offers, canBuyNow);
    }

    void ShowPacks(IReadOnlyList<GlintcoinPack> offers, bool canBuyNow)
    {
        var firstRow = packs.Add(CreateRow(height: 1.25f));
        var secondRow = packs.Add(CreateRow(height: 1));
        secondRow.Active = offers.Count > FirstRowCount;
        foreach (var (place, pack) in offers.OrderByDescending(pack => pack.Glintcoins).Index())
        {
            var row = place < FirstRowCount ? firstRow : secondRow;
            row.Add(CreateTile(pack, place, canBuyNow));
        }
    }

    /// <param name="height">The row's height in relation to the other row.</param>
    static Row CreateRow(float height) =>
        new()
        {
            Grow = height,
            Gap = 12,
            Align = Align.Stretch,
        };

    /// <param name="place">The pack's place when all packs are sorted by size, from 0 for the largest.</param>
    static ShopItemTile CreateTile(GlintcoinPack pack, int place, bool canBuyNow) =>
        new((canvas, r) => DrawHeap(canvas, r, place))
        {
            Grow = 1,
            IsHighlighted = place == 0,
            Text = $"{pack.Glintcoins} Glintcoins",
            Ribbon = pack.SavingsText,
            Enabled = canBuyNow,
            Alpha = canBuyNow ? 1 : .5f,
            Price = new(pack.PriceText, PriceCurrency.PracticeMoney),
        };

    static void DrawHeap(SKCanvas canvas, SKRect r, int place)
    {
        float widthRatio = place < FirstRowCount ? .82f : 1.35f;
        float size = Math.Min(r.Width * widthRatio, r.Height * 1.12f);
        GlintcoinHeap.Draw(canvas, r.MidX, r.Bottom + 4, size, GlintcoinHeap.SizeCount - 1 - place);
    }
}
