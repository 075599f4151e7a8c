/*
 * Lays out a locked page's picture, title and text on a panel, with a help button in the footer.
 * Show only fills nodes that exist from construction, and Build places those same nodes, so
 * neither needs the other to have run first.
 */
namespace Vantrel.Game;

public sealed class LockPageView : PageView
{
    const float PictureSize = 220;

    public readonly Button HelpButton = new("How to earn reputation")
    {
        Icon = Icon.BookOpenPageVariant,
        Height = Space.MainButton,
        Grow = 1,
    };

    readonly Label title = new("", TextStyles.BigTitle) { Align = .5f, Shadow = true };
    readonly Paragraph content = new("", TextStyles.Body) { Align = .5f, MaxLines = 8 };
    readonly Picture picture = new("", PictureSize);

    public LockPageView() => HasFooter = true;

    public void Show(string title, string content, string image)
    {
        // The parameters title and content hide the fields of the same names, so the fields need
        // the prefix.
        this.title.Text = title;
        this.content.Text = content;
        picture.Source = "Sprites/LockedPageIcons/" + image;
        // With an empty name, Source holds only the folder path, so the picture is hidden.
        picture.Active = image != "";
    }

    protected override Node Build()
    {
        var rope = new DrawnNode(VelvetRope.Draw)
        {
            Height = 190,
            Shift = new(0, -70),
            Bleed = Space.Shadow,
            IsCached = true,
        };
        var panel = new GroundPanel
        {
            Grow = 1,
            Shade = .45f,
            Justify = .5f,
            Gap = Space.Large,
            Padding = Space.Large,
            Children =
            [
                new Spacer(),
                new Row { Justify = .5f, Children = [picture] },
                rope,
                title,
                content,
                new Spacer(),
            ],
        };
        return new Column { Children = [Page.Body(panel), Page.Footer(HelpButton)] };
    }
}
