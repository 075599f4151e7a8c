namespace Vantrel.Game;

/// <summary>Announces something new with a picture, and offers to go there.</summary>
class AnnouncementView : PopupView
{
    const float PictureHeight = 300;

    readonly string title, words;
    readonly Node picture;
    readonly Button[] ways;

    public AnnouncementView(string title, string words, Node picture, string go, string later = "Later")
    {
        (this.title, this.words, this.picture) = (title, words, picture);
        picture.Height = PictureHeight;
        GoButton = new(go) { Grow = 1.2f, Pressed = () => Choose(true) };
        ways = later == "" ? [GoButton] : [new(later, ButtonKind.Secondary) { Grow = 1, Pressed = () => Choose(false) }, GoButton];
    }

    public Button GoButton { get; }

    /// <summary>Called when the picture is pressed, before <see cref="GoButton"/> is pressed too. If it is null, the picture can't be pressed.</summary>
    public Action? PicturePressed { get; init; }

    /// <summary>Whether the manager has chosen to go there.</summary>
    public bool Goes { get; private set; }

    void Choose(bool goes)
    {
        Goes = goes;
        Leave();
    }

    protected override Node Build() => new Dialog(new Column
    {
        Grow = 1,
        Gap = Space.Small,
        Children =
        [
            PicturePressed == null ? picture
                : new Touchable { Name = "Picture", Corner = Space.Corner, Child = picture, Pressed = PicturePressed + GoButton.Press },
            new Headline(title, Letter.BigTitle) { Align = .5f, Active = title != "" },
            new Scroll { Grow = 1, Active = words != "", Child = new Points(words, Letter.Body.In(Palette.Quiet)) },
        ],
    }, ways);

    /// <summary>Creates a picture of an icon on a medal, in rays of light.</summary>
    public static Node Sign(Icon icon, SKColor color) => new Drawn((canvas, r) =>
    {
        Rays.Paint(canvas, r.MidX, r.MidY, 230, color.Lighter(.3f));
        canvas.Disc(r.MidX, r.MidY, 180, Fill.Glow(color.Lighter(.4f).Faint(.6f), color.Faint(0)));
        Medal.Paint(canvas, SKRect.Create(r.MidX - 90, r.MidY - 90, 180, 180), icon, color);
    });
}
