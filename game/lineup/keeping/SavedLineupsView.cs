namespace Vantrel.Game;

/// <summary>Lists the line-ups that the manager has saved for other matches. Pressing one loads it.</summary>
public sealed class SavedLineupsView : PopupView
{
    public readonly TwoColumnList<SavedLineupCard> Cards = new() { Gap = Space.Medium };

    /// <summary>Called with the index of the line-up that the manager has chosen.</summary>
    public Action<int>? LineupChosen { get; set; }

    /// <param name="used">The index of the line-up that is already in use, or -1 if none is.</param>
    public void Show(IReadOnlyList<(string Label, MatchOrder Order)> kept, Func<int, bool> spins, int used) =>
        Cards.Show(kept.Index(), (card, item) =>
        {
            card.Show(item.Item.Label, item.Item.Order, spins, item.Index == used);
            card.Pressed = () => LineupChosen?.Invoke(item.Index);
        });

    protected override Node Build() =>
        new Sheet(
            "Load a line-up",
            CloseButton,
            new Row
            {
                Gap = Space.Medium,
                Justify = .5f,
                Children =
                [
                    Legend(Fill.Vertical(Palette.Red.Lighter(.2f), Palette.RedDeep), "Seam"),
                    Legend(Fill.Vertical(SKColors.White, Palette.Muted), "Spin"),
                    Legend(Palette.Gold, "Powerplay"),
                ],
            },
            new ScrollView { Child = Cards }
        )
        {
            FitsContents = true,
        };

    static Row Legend(Fill fill, string text) =>
        new()
        {
            Gap = Space.Tiny,
            Children =
            [
                new DrawnNode((canvas, r) => canvas.Box(r, 9, fill)) { Width = 18, Height = 18 },
                new Label(text, TextStyles.SmallNote),
            ],
        };
}

/// <summary>A saved line-up, shown as a small picture.</summary>
public sealed class SavedLineupCard : PressableArea
{
    readonly Label label = new("", TextStyles.Name);
    readonly Pill used = new("In use", Palette.Lime)
    {
        Filled = true,
        Anchor = new(1, 0),
        Shift = new(-Space.Small, Space.Small),
    };
    readonly DrawnNode picture;
    MatchOrder? order;
    Func<int, bool> spins = _ => false;

    public SavedLineupCard()
    {
        Corner = Space.Corner;
        picture = new(
            (canvas, r) =>
            {
                if (order != null)
                    LineupThumbnail.Paint(canvas, r, order, spins);
            }
        )
        {
            IsCached = true,
        };
        Add(
            new DrawnNode(
                (canvas, r) =>
                    Panel.Paint(canvas, r, used.Active ? Tone.Lit : ClassicPanel.ToneOf(this, Tone.Normal), Corner)
            )
        );
        Add(
            new Column
            {
                Padding = Space.Medium,
                Gap = Space.Small,
                Children = [new Node { Height = 250, Children = [picture, used] }, label],
            }
        );
    }

    public void Show(string label, MatchOrder order, Func<int, bool> spins, bool used)
    {
        this.label.Text = label;
        this.order = order;
        this.spins = spins;
        this.used.Active = used;
        Children[0].Invalidate();
        picture.Invalidate();
    }
}
