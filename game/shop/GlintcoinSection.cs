namespace Vantrel.Game;

/// <summary>
/// The section of the shop that shows the manager's Glintcoins, and sells packs of them for practice money. No real
/// money is charged.
/// </summary>
public sealed class GlintcoinSection : Column
{
    readonly Label balance = new("", TextStyles.BigScore) { Shadow = true };
    readonly Label balanceDetails = new("", TextStyles.Note.In(Palette.Text)) { Shadow = true };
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
        LogButton.Add(
            new Panel
            {
                Height = 148,
                Justify = .5f,
                Gap = 0,
                Padding = new Inset(Space.Large, Space.Small),
                Background = (canvas, r) =>
                {
                    canvas.Disc(
                        r.Right - 170,
                        r.MidY,
                        200,
                        Fill.Radial(Palette.Violet.Opacity(.75f), Palette.Violet.Opacity(0))
                    );
                    GlintcoinHeap.Draw(canvas, r.Right - 178, r.Bottom - 8, 196, 2);
                },
                Children = [new Label("You have", TextStyles.Label.In(Palette.Text)), balance, balanceDetails],
            }
        );
        LogButton.Add(
            new IconView(Icon.ChevronRight, Palette.Muted, 36) { Anchor = new(1, .5f), Shift = new(-Space.Medium, 0) }
        );
        Add(LogButton);
        Add(new Heading("Get more") { Children = [FreeLink, HelpButton] });
        Add(practice);
        Add(packs);
    }

    public IReadOnlyList<ShopItemTile> Packs => [.. packs.DescendantsAndSelf().OfType<ShopItemTile>()];

    public void Show(GlintcoinsPage page)
    {
        balance.Text = Format.Number(page.BoughtGlintcoins + page.EarnedGlintcoins);
        balanceDetails.Text =
            $"{Format.Number(page.EarnedGlintcoins)} earned · {Format.Number(page.BoughtGlintcoins)} bought";
    }

    /// <summary>Shows the packs. The largest is the best value, so it comes first and is highlighted.</summary>
    /// <param name="nextIn">The number of seconds until the next pack can be bought; 0 if one can be bought
    /// now.</param>
    public void Show(IReadOnlyList<GlintcoinPack> wares, int nextIn = 0)
    {
        packs.DestroyChildren();
        practice.Active = wares.Count > 0;
        practice.Rule = nextIn == 0 ? "One pack a day." : $"Next pack in {Quantity.OfWait(nextIn)}.";
        if (wares.Count == 0)
            packs.Add(
                new EmptyList(
                    "This server doesn't sell Glintcoins. Earn some by playing, reaching goals and opening kits.",
                    sign: Icon.DiamondStone
                )
            );
        foreach (var (number, line) in SplitIntoRows([.. wares.OrderByDescending(pack => pack.Glintcoins)]).Index())
        {
            var row = packs.Add(
                new Row
                {
                    Grow = number == 0 ? 1.25f : 1,
                    Gap = 12,
                    Align = Align.Stretch,
                }
            );
            foreach (var (pack, place) in line)
                row.Add(
                    new ShopItemTile((canvas, r) => DrawHeap(canvas, r, place))
                    {
                        Grow = 1,
                        IsHighlighted = place == 0,
                        Text = $"{pack.Glintcoins} Glintcoins",
                        Ribbon = pack.SavingsText,
                        Enabled = nextIn == 0,
                        Alpha = nextIn == 0 ? 1 : .5f,
                        Price = new(pack.PriceText, PriceCurrency.PracticeMoney),
                    }
                );
        }
    }

    static void DrawHeap(SKCanvas canvas, SKRect r, int place) =>
        GlintcoinHeap.Draw(
            canvas,
            r.MidX,
            r.Bottom + 4,
            Math.Min(r.Width * (place < 2 ? .82f : 1.35f), r.Height * 1.12f),
            GlintcoinHeap.SizeCount - 1 - place
        );

    /// <summary>Splits the packs into a first row with two wide tiles, and a second row with all others.</summary>
    static IEnumerable<IEnumerable<(GlintcoinPack Pack, int Place)>> SplitIntoRows(GlintcoinPack[] wares)
    {
        var all = wares.Select((pack, place) => (pack, place));
        yield return all.Take(2);
        if (wares.Length > 2)
            yield return all.Skip(2);
    }
}
