namespace Vantrel.Game;

/// <summary>An urgent message of the server's. A press leads to what it is about.</summary>
sealed class UrgentBanner : Banner
{
    public UrgentBanner(VantrelNotification notification) : base(5, Space.Medium, new Row
    {
        Gap = Space.Medium,
        Children = [new Medal(Icon.BullhornVariant, Palette.Orange, 56), new Paragraph(notification.Message, Letter.SmallName) { Grow = 1, Lines = 3 }],
    }) => Pressed = () =>
    {
        var game = GameManager.Of(this);
        Destroy();
        game?.Follow(notification);
    };
}
