namespace Vantrel.Game;

/// <summary>Announces something new with a picture, and offers to open its page.</summary>
class AnnouncementView : PopupView
{
    const float PictureHeight = 300;

    readonly string title;
    readonly string message;
    readonly Node picture;
    readonly Button[] buttons;

    /// <param name="go">The text of the button that leads to the page.</param>
    /// <param name="later">The text of the button that only closes the popup. Empty if there is none.</param>
    public AnnouncementView(string title, string message, Node picture, string go, string later = "Later")
    {
        this.title = title;
        this.message = message;
        this.picture = picture;
        picture.Height = PictureHeight;
        GoButton = new(go) { Grow = 1.2f, Pressed = () => CloseWith(isAccepted: true) };
        var laterButton = new Button(later, ButtonKind.Secondary)
        {
            Grow = 1,
            Pressed = () => CloseWith(isAccepted: false),
        };
        buttons = later == "" ? [GoButton] : [laterButton, GoButton];
    }

    public Button GoButton { get; }

    /// <summary>
    /// Called when the picture is pressed, which then has the same effect as pressing <see cref="GoButton"/>. Null if
    /// the picture can't be pressed.
    /// </summary>
    public Action? PicturePressed { get; init; }

    /// <summary>Whether the manager has pressed <see cref="GoButton"/>.</summary>
    public bool IsAccepted { get; private set; }

    void CloseWith(bool isAccepted)
    {
        IsAccepted = isAccepted;
        ClosePopup();
    }

    protected override Node Build()
    {
        var top = PicturePressed == null ? picture : CreatePressablePicture(PicturePressed);
        var headline = new Headline(title, TextStyles.BigTitle) { Align = .5f, Active = title != "" };
        var text = new ScrollView
        {
            Grow = 1,
            Active = message != "",
            Child = new BulletText(message, TextStyles.Body.WithColor(Palette.Muted)),
        };
        var contents = new Column
        {
            Grow = 1,
            Gap = Space.Small,
            Children = [top, headline, text],
        };
        return new Dialog(contents, buttons);
    }

    PressableArea CreatePressablePicture(Action pressed) =>
        new()
        {
            Name = "Picture",
            Corner = Space.Corner,
            Child = picture,
            Pressed = pressed + GoButton.Press,
        };

    /// <summary>Creates a picture of an icon on a medal, in rays of light.</summary>
    public static Node CreateMedal(Icon icon, SKColor color) =>
        new DrawnNode((canvas, r) => DrawMedal(canvas, r.MidX, r.MidY, icon, color));

    static void DrawMedal(SKCanvas canvas, float x, float y, Icon icon, SKColor color)
    {
        const float Size = 180;
        const float GlowRadius = 180;
        const float RayLength = 230;
        var glow = Fill.Radial(color.Lighten(.4f).WithOpacity(.6f), color.WithOpacity(0));
        var medal = SKRect.Create(x - Size / 2, y - Size / 2, Size, Size);

        Rays.Paint(canvas, x, y, RayLength, color.Lighten(.3f));
        canvas.DrawDisc(x, y, GlowRadius, glow);
        IconBadge.Paint(canvas, medal, icon, color);
    }
}
