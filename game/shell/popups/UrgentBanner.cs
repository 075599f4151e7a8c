namespace Vantrel.Game;

/// <summary>An urgent message from the server. Pressing it, or F2, opens the page that it is about.</summary>
sealed class UrgentBanner : Banner
{
    /// <param name="top">The distance from the top of the page.</param>
    /// <param name="forKeys">Whether the manager is using the keyboard. The banner then shows its shortcut, and stays
    /// longer, since no mouse pointer keeps it open while they read.</param>
    public UrgentBanner(Notification notification, float top = Space.Medium, bool forKeys = false)
        : base(seconds: forKeys ? 10 : 5, top, CreateContent(notification.Message, showsShortcut: forKeys))
    {
        Width = MaxWidth;
        Pressed = () =>
        {
            var game = GameManager.FindFor(this);
            Destroy();
            game?.OpenNotification(notification);
        };
    }

    static Row CreateContent(string message, bool showsShortcut) =>
        new()
        {
            Gap = Space.Medium,
            Children =
            [
                new IconBadge(Icon.BullhornVariant, Palette.Orange, 56),
                new Paragraph(message, TextStyles.SmallName) { Grow = 1, MaxLines = 3 },
                new Pill("F2", Palette.Orange) { Active = showsShortcut },
            ],
        };
}
