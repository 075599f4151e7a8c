namespace Vantrel.Game;

/// <summary>A team photo of eleven players at their ground, six in front and five behind them.</summary>
public abstract class TeamPhotoBase : Node
{
    protected const int FrontRowCount = 6;
    protected const int Eleven = LineupRules.Eleven;
    const float Margin = 12;
    const float RowDistance = 4;
    const float MaxAspectRatio = 1.9f;

    readonly PhotoBackground ground = new();
    readonly Node above;

    /// <param name="above">A node to show at the top of the photo.</param>
    protected TeamPhotoBase(PhotoSlot[] slots, Node above)
    {
        Slots = slots;
        this.above = above;
        Clips = true;
        ClipCorner = Space.Corner;
        var frontRow = slots[..FrontRowCount];
        var backRow = slots[FrontRowCount..];
        Children = [ground, .. backRow, .. frontRow, above];
    }

    public IReadOnlyList<PhotoSlot> Slots { get; }

    protected override void Arrange()
    {
        float aboveHeight = above.GetDesiredSize(W).Height;
        above.Place(Margin, Margin, W - 2 * Margin, aboveHeight);

        // extra height makes the players taller, up to a maximum aspect ratio
        float slotWidth = (W - 2 * Margin) / FrontRowCount;
        float minHeight = Slots[0].GetDesiredSize(W).Height;
        float maxHeight = Math.Max(minHeight, slotWidth * MaxAspectRatio);
        float availableHeight = (H - aboveHeight - 3 * Margin) / 2 - RowDistance;
        float slotHeight = Math.Clamp(availableHeight, minHeight, maxHeight);
        ground.RowsHeight = 2 * slotHeight + RowDistance;
        ground.Place(0, 0, W, H);

        // the players in the back row stand in the gaps of the front row
        float frontTop = H - Margin - slotHeight;
        float backTop = frontTop - RowDistance - slotHeight;
        foreach (var (i, slot) in Slots.Index())
            if (i < FrontRowCount)
                slot.Place(Margin + i * slotWidth, frontTop, slotWidth, slotHeight);
            else
                slot.Place(Margin + (i - FrontRowCount + .5f) * slotWidth, backTop, slotWidth, slotHeight);
    }
}
