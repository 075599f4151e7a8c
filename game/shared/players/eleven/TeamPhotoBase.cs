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
    protected TeamPhotoBase(PhotoSlot[] places, Node above)
    {
        Slots = places;
        this.above = above;
        Clips = true;
        ClipCorner = Space.Corner;
        Children = [ground, .. places[FrontRowCount..], .. places[..FrontRowCount], above];
    }

    public IReadOnlyList<PhotoSlot> Slots { get; }

    protected override void Arrange()
    {
        float aboveHeight = above.GetDesiredSize(W).Height;
        float minHeight = Slots[0].GetDesiredSize(W).Height;
        above.Place(Margin, Margin, W - 2 * Margin, aboveHeight);
        // extra height makes the players taller, up to a maximum aspect ratio
        float slotWidth = (W - 2 * Margin) / FrontRowCount;
        float slotHeight = Math.Clamp(
            (H - aboveHeight - 3 * Margin) / 2 - RowDistance,
            minHeight,
            Math.Max(minHeight, slotWidth * MaxAspectRatio)
        );
        ground.Rows = 2 * slotHeight + RowDistance;
        ground.Place(0, 0, W, H);
        foreach (var (i, slot) in Slots.Index())
        {
            bool front = i < FrontRowCount;
            float left = Margin + (front ? i : i - FrontRowCount + .5f) * slotWidth;
            float low = H - Margin - (front ? 0 : slotHeight + RowDistance);
            slot.Place(left, low - slotHeight, slotWidth, slotHeight);
        }
    }
}
