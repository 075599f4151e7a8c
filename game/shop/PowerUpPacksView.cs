namespace Vantrel.Game;

/// <summary>Sells packs of power-ups, in addition to the free daily ones.</summary>
public sealed class PowerUpPacksView : PopupView
{
    const int MaxPacks = 3;

    readonly Row packs = new()
    {
        Height = 330,
        Gap = 12,
        Align = Align.Stretch,
    };
    readonly CountdownTimer timer = new(TextStyles.Figure.FixedDigits) { ShowsDays = false };

    /// <param name="nextFree">The number of seconds until the next free power-ups; 0 if unknown.</param>
    public PowerUpPacksView(IEnumerable<PowerUpPack> wares, int nextFree)
    {
        timer.TimeLeft = nextFree;
        foreach (var (i, pack) in wares.Take(MaxPacks).Index())
            packs.Add(
                new ShopItemTile((canvas, r) => DrawPack(canvas, r, i))
                {
                    Grow = 1,
                    Text = Quantity.Of(pack.PowerUpCount, "power-up"),
                    Price = new($"{pack.GlintcoinsRequired}"),
                }
            );
    }

    /// <summary>
    /// Whether the manager can buy power-ups. This is only possible for newcomers, and only from a certain level.
    /// </summary>
    public static bool CanBuy(CurrentUserData manager)
    {
        const int FirstLevel = 7;
        return manager.IsNewcomer && manager.ManagerLevel >= FirstLevel;
    }

    public IReadOnlyList<ShopItemTile> Packs => [.. packs.Children.OfType<ShopItemTile>()];

    protected override Node Build()
    {
        var title = new Label("More power-ups", TextStyles.BigTitle) { Grow = 1 };
        var waitForFreeOnes = new Row
        {
            Justify = .5f,
            Gap = Space.Small,
            Active = timer.TimeLeft > 0,
            Children =
            [
                new IconView(Icon.ClockOutline, Palette.Muted, 28),
                new Label("Next free one in", TextStyles.Body.WithColor(Palette.Muted)),
                timer,
            ],
        };
        return new Dialog(
            new Column
            {
                Gap = Space.Large,
                Children = [new Row { Children = [title, CloseButton] }, packs, waitForFreeOnes],
            }
        );
    }

    /// <summary>Draws one, three or six power-ups, for the first, second or third pack.</summary>
    static void DrawPack(SKCanvas canvas, SKRect r, int number)
    {
        // the positions of the power-ups, in relation to their size: from the middle, and from the ground up
        (float X, float Height)[] positions = number switch
        {
            0 => [(0, 0)],
            1 => [(0, .62f), (-.5f, 0), (.5f, 0)],
            _ => [(-.36f, 1.2f), (.36f, 1.2f), (0, .66f), (-.5f, .1f), (.5f, .1f), (0, 0)],
        };
        float size = r.Width * (number == 0 ? .62f : .5f);
        foreach (var (x, height) in positions)
            PowerUp.Draw(canvas, r.MidX + x * size, r.Bottom - size * (.46f + height), size);
    }
}
