namespace Vantrel.Game;

/// <summary>An urgent message of the server's, for a moment at the top of whatever is seen. A press leads to what it is about.</summary>
sealed class UrgentBanner : Touchable
{
    const double Seen = 5;

    public UrgentBanner(VantrelNotification notification)
    {
        (Anchor, Width, Shift, Corner) = (new(.5f, 0), Screen.PageWidth - 2 * Space.Edge, new(0, Space.Medium), Space.Corner);
        Add(new Panel
        {
            Tone = Tone.Lit,
            Child = new Row
            {
                Gap = Space.Medium,
                Children = [new Medal(Icon.BullhornVariant, Palette.Orange, 56), new Paragraph(notification.Message, Letter.SmallName) { Grow = 1, Lines = 3 }],
            },
        });
        Pressed = () =>
        {
            var game = GameManager.Of(this);
            Destroy();
            game?.Follow(notification);
        };
    }

    protected override void OnStart()
    {
        base.OnStart();
        Alpha = 0;
        this.FadeTo(1, .2f);
        Run(async () =>
        {
            await Screen!.Time.RealSeconds(Seen);
            Destroy();
        });
    }
}
