/*
 * Moves between the list of gallery pages and a single page. Open and Back keep the path in a
 * stack and build the page to show; Show swaps it in and hides the list meanwhile. Pages that are
 * KeyScreens get both methods as callbacks, so their own buttons take the same path as the list
 * and the Escape key.
 */
namespace Vantrel.Game;

/// <summary>Leads through the gallery: a list of all that there is, and one page of it at a time.</summary>
public sealed class FirstPage : Node
{
    readonly Gallery gallery = new();
    /// <summary>
    /// The names on the path, with the page on view at the top. It is empty while the list is
    /// shown.
    /// </summary>
    readonly Stack<string> before = [];
    readonly Node index;
    Node? page;

    /// <summary>
    /// Index reads the gallery, which is ready because field initializers run before this body.
    /// </summary>
    public FirstPage() => index = Add(Index());

    /// <summary>Shows a page by its name, or the list when there is none.</summary>
    public void Open(string name)
    {
        if (name == "") before.Clear();
        else before.Push(name);
        Show(name == "" ? null : gallery.Pages[name].Build());
    }

    bool Back()
    {
        // On the list there is nothing to leave; false then lets OnLooseKey report Escape as
        // unused.
        if (!before.TryPop(out _)) return false;
        // The page that was left is off the stack by now, so the top is the one before it. After
        // dashboard and auction, this builds a new dashboard rather than bringing the old one
        // back.
        Show(before.TryPeek(out string? name) ? gallery.Pages[name].Build() : null);
        return true;
    }

    void Show(Node? next)
    {
        page?.Destroy();
        page = next;
        index.Active = next == null;
        // The callbacks are set before the page is added, so they are in place when it starts.
        if (next is KeyScreen screen) (screen.Open, screen.Back) = (Open, () => Back());
        if (next == null) return;
        Add(next).Alpha = 0;
        next.FadeTo(1, .18f);
    }

    protected override bool OnLooseKey(KeyPress key) => key.Key == Key.Escape && Back();

    Node Index()
    {
        var list = new Column { Gap = Space.Small };
        foreach (var (name, entry) in gallery.Pages) list.Add(Line(entry, () => Open(name)));
        return new Node
        {
            Children =
            [
                new Backdrop(),
                new Column
                {
                    Gap = Space.Medium,
                    Padding = new Inset(Space.Edge, Space.Large, Space.Edge, 0),
                    Children =
                    [
                        new ShinyText("Vantrel", Letter.Shout, Fill.Down(Palette.LimeLight, Palette.Lime, Palette.LimeDeep), Palette.Night),
                        Page.Long(list),
                    ],
                },
            ],
        };
    }

    static Touchable Line(GalleryPage entry, Action open) => new()
    {
        Corner = Space.Corner,
        Pressed = open,
        Child = new Panel
        {
            Padding = new Inset(Space.Medium, Space.Small),
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        new Medal(entry.Icon, Palette.Blue, 64),
                        new Column { Grow = 1, Gap = 2, Children = [new Label(entry.Title, Letter.Heading), new Label(entry.About, Letter.Note)] },
                        new Symbol(Icon.ChevronRight, Palette.Quiet, 36),
                    ],
                },
            ],
        },
    };
}
