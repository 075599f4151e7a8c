namespace Vantrel.Game;

/// <summary>An urgent message of the server's. A press leads to what it is about, and so does F2.</summary>
sealed class UrgentBanner : Banner
{
    /// <param name="top">How far below the upper edge it is.</param>
    /// <param name="forKeys">It names its key, and stays longer: nobody keeps it there with the mouse while he reads.</param>
    public UrgentBanner(VantrelNotification notification, float top = Space.Medium, bool forKeys = false) : base(forKeys ? 10 : 5, top, new Row
    {
        Gap = Space.Medium,
        Children =
        [
            new Medal(Icon.BullhornVariant, Palette.Orange, 56), new Paragraph(notification.Message, Letter.SmallName) { Grow = 1, Lines = 3 },
            new Pill("F2", Palette.Orange) { Active = forKeys },
        ],
    })
    {
        Width = BetweenCorners;
        Pressed = () =>
        {
            var game = GameManager.Of(this);
            Destroy();
            game?.Follow(notification);
        };
    }
}
