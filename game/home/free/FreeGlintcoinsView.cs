namespace Vantrel.Game;

public sealed class FreeGlintcoinsView : LoadedPopup
{
    public readonly MenuTile
        Clip = new("Watch our sponsor", Icon.PlayCircle, Palette.Violet),
        Week = new("Come back every day", Icon.CalendarCheck, Palette.Green) { Note = "The seventh day in a row pays best" },
        Offers = new("Achievements", Icon.Medal, Palette.GoldDeep) { Note = "Each level that you reach pays" },
        Invite = new("Make friends", Icon.AccountPlus, Palette.Blue) { Note = "Your first friends bring Glintcoins" };

    public readonly IconButton HelpButton = new(Icon.InformationVariant, 52) { Name = nameof(HelpButton), TouchReach = Space.Small };

    public FreeGlintcoinsView() : base("Free Glintcoins") => (Low, Besides) = (true, HelpButton);

    public override bool ComesBack => true;

    protected override Node BuildContents() => new Column
    {
        Gap = Space.Medium,
        Children =
        [
            new Drawn((canvas, r) => GlintcoinHeap.Draw(canvas, r.MidX, r.Bottom - 10, r.Height, 3)) { Height = 210, Kept = true, Bleed = Space.Large },
            Clip, Week, Offers, Invite,
        ],
    };

    public void Show(FreeGlintcoinsData data) =>
        (Clip.Alpha, Clip.Note) = data.IsWatchVideoCreditsAllowed ? (1, $"{Quantity.Of(data.WatchVideoCredits, "Glintcoin")} for a short clip")
            : (.5f, data.WatchVideoCreditsDisabledReason);
}
