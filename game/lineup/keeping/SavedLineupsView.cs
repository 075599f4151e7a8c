/*
 * Offers saved line-ups as picture cards in a popup and reports which one was pressed. Show ties
 * each card's press to the line-up's index, and Build sets the list below a legend. A card keeps
 * the order and the spinner test in fields, because its drawing callbacks run later and read them
 * there; LineupThumbnail then paints the picture.
 */
namespace Vantrel.Game;

/// <summary>Lists the line-ups that the manager has saved for other matches. Pressing one loads it.</summary>
public sealed class SavedLineupsView : PopupView
{
    public readonly TwoColumnList<SavedLineupCard> Cards = new() { Gap = Space.Medium };

    /// <summary>Called with the index of the line-up that the manager has chosen.</summary>
    public Action<int>? LineupChosen { get; set; }

    /// <param name="usedIndex">The index of the line-up that is already in use, or -1 if none is.</param>
    public void Show(
        IReadOnlyList<(string Label, MatchOrder Order)> lineups,
        Func<int, bool> isSpinner,
        int usedIndex
    ) => Cards.Show(lineups.Index(), (card, entry) =>
        {
            // The index counts from 0 in the list as passed in, so a usedIndex of -1 matches no
            // card.
            var (index, (label, order)) = entry;
            card.Show(label, order, isSpinner, isInUse: index == usedIndex);
            // LineupChosen is read at the press, so a handler that is set after Show still gets
            // the call.
            card.Pressed = () => LineupChosen?.Invoke(index);
        });

    protected override Node Build()
    {
        // These must stay the colours that LineupThumbnail paints with, or the legend no longer
        // explains the pictures.
        var legend = new Row
        {
            Gap = Space.Medium,
            Justify = .5f,
            Children =
            [
                CreateLegend(OverStripes.SeamBall, "Seam"),
                CreateLegend(OverStripes.SpinBall, "Spin"),
                CreateLegend(Palette.Gold, "Powerplay"),
            ],
        };
        return new Sheet("Load a line-up", CloseButton, legend, new ScrollView { Child = Cards })
        {
            FitsContents = true,
        };
    }

    /// <summary>
    /// The corner of 9 on a swatch of 18 by 18 makes it a disc.
    /// </summary>
    static Row CreateLegend(Fill fill, string text) =>
        new()
        {
            Gap = Space.Tiny,
            Children =
            [
                new DrawnNode((canvas, area) => canvas.DrawBox(area, 9, fill)) { Width = 18, Height = 18 },
                new Label(text, TextStyles.SmallNote),
            ],
        };
}

/// <summary>A saved line-up, shown as a small picture.</summary>
public sealed class SavedLineupCard : PressableArea
{
    readonly Label label = new("", TextStyles.Name);
    readonly Pill usedMark = new("In use", Palette.Lime)
    {
        Filled = true,
        Anchor = new(1, 0),
        Shift = new(-Space.Small, Space.Small),
    };
    readonly DrawnNode background;
    readonly DrawnNode picture;
    /// <summary>
    /// Null until the first Show; DrawPicture then leaves the picture empty.
    /// </summary>
    MatchOrder? order;
    Func<int, bool> isSpinner = _ => false;

    public SavedLineupCard()
    {
        Corner = Space.Corner;
        background = new(DrawBackground);
        picture = new(DrawPicture) { IsCached = true };
        Add(background);
        Add(
            new Column
            {
                Padding = Space.Medium,
                Gap = Space.Small,
                Children = [new Node { Height = 250, Children = [picture, usedMark] }, label],
            }
        );
    }

    public void Show(string label, MatchOrder order, Func<int, bool> isSpinner, bool isInUse)
    {
        this.label.Text = label;
        this.order = order;
        this.isSpinner = isSpinner;
        // DrawBackground reads this flag to choose its tone, so the background has to be redrawn
        // along with the mark.
        usedMark.Active = isInUse;
        background.Invalidate();
        // The picture is cached, so without this a reused card would keep showing the previous
        // line-up.
        picture.Invalidate();
    }

    void DrawBackground(SKCanvas canvas, SKRect area)
    {
        var tone = usedMark.Active ? Tone.Lit : ClassicPanel.ToneOf(this, Tone.Normal);
        Panel.Paint(canvas, area, tone, Corner);
    }

    void DrawPicture(SKCanvas canvas, SKRect area)
    {
        if (order != null)
            LineupThumbnail.Paint(canvas, area, order, isSpinner);
    }
}
