namespace Vantrel.Game;

public sealed class LockPageView : PageView
{
    const float PictureSize = 220;

    public readonly Button How = new("How to gain MRP?") { Icon = Icon.BookOpenPageVariant, Height = Space.MainButton, Grow = 1 };

    readonly Label title = new("", Letter.BigTitle) { Align = .5f, Shadow = true };
    readonly Paragraph content = new("", Letter.Body) { Align = .5f, Lines = 8 };
    readonly Picture picture = new("", PictureSize);

    public LockPageView() => HasFoot = true;

    public void Show(string title, string content, string image)
    {
        (this.title.Text, this.content.Text) = (title, content);
        (picture.Source, picture.Active) = ("Sprites/LockedPageIcons/" + image, image != "");
    }

    protected override Node Build() => new Column
    {
        Children =
        [
            Look.Page.Body(new GroundPanel
            {
                Grow = 1, Shade = .45f, Along = .5f, Gap = Space.Large, Padding = Space.Large,
                Children =
                [
                    new Spacer(), new Row { Along = .5f, Children = [picture] },
                    new Drawn(Rope) { Height = 190, Shift = new(0, -70), Bleed = Space.Shadow, Kept = true }, title, content, new Spacer(),
                ],
            }),
            Look.Page.Foot(How),
        ],
    };

    /// <summary>It hangs before what is closed, with a lock in its middle.</summary>
    static void Rope(SKCanvas canvas, SKRect r)
    {
        const float Aside = 210, Hangs = 76;
        float top = r.Top + 34;
        string rope = $"M{r.MidX - Aside},{top} Q{r.MidX},{top + 2 * Hangs} {r.MidX + Aside},{top}";
        canvas.Soft(rope, Palette.Night.Faint(.6f), 6, 8);
        canvas.Shape(rope, Palette.RedDeep, 18);
        canvas.Shape(rope, Palette.Red.Lighter(.2f), 6);
        foreach (int side in Pen.Sides)
        {
            float x = r.MidX + side * Aside;
            canvas.SoftOval(x, r.Bottom - 4, 42, 9, Palette.Night.Faint(.6f), 4);
            canvas.Box(new SKRect(x - 8, top, x + 8, r.Bottom - 8), 4, Metal.Gold.Round);
            canvas.Oval(x, r.Bottom - 8, 34, 9, Metal.Gold.Face);
            canvas.Disc(x, top - 8, 17, Metal.Gold.Face);
        }
        Medal.Paint(canvas, SKRect.Create(r.MidX - 46, top + Hangs - 46, 92, 92), Icon.Lock, Palette.GoldDeep);
    }
}
