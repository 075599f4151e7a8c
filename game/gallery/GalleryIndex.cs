namespace Vantrel.Game;

/// <summary>
/// The index of the gallery: lists its groups and their pages, and shows one page at a time. The search finds pages in
/// all groups.
/// </summary>
public sealed class GalleryIndex : Node
{
    readonly Gallery gallery = new();
    readonly Label title = new("", TextStyles.Title);
    readonly TextField search = new("", Icon.Magnify) { Hint = "Find a page" };
    readonly Column list = new() { Gap = Space.Small };
    readonly Node index;
    Node? shownPage;

    public GalleryIndex()
    {
        search.Changed += _ => Search();
        index = Add(
            new Node
            {
                Children =
                [
                    new PageBackground(),
                    new Column
                    {
                        Gap = Space.Medium,
                        Padding = new Inset(Space.Edge, Space.Large, Space.Edge, 0),
                        Children = [title, search, Page.Scrollable(list)],
                    },
                ],
            }
        );
        ShowGroups();
    }

    /// <summary>Plays the sounds of the pages. Null if there is no sound.</summary>
    public SoundPlayer? Sound { get; init; }

    bool ClosePage()
    {
        if (shownPage == null)
            return false;
        ShowPage(null);
        return true;
    }

    /// <param name="next">The page to show, or null to return to the list.</param>
    void ShowPage(Node? next)
    {
        shownPage?.Destroy();
        Screen!.TopLayer.DestroyChildren();
        shownPage = next;
        index.Active = next == null;
        if (next is GalleryScreen screen)
        {
            screen.Back = () => ClosePage();
            screen.Sound = Sound;
        }
        if (next == null)
            return;
        Add(next).Alpha = 0;
        next.FadeTo(1, .18f);
    }

    protected override bool OnUnhandledKey(KeyPress key)
    {
        if (key.Key != Key.Escape)
            return false;
        if (!ClosePage())
            ShowGroups();
        return true;
    }

    void ShowGroups()
    {
        title.Text = "Vantrel";
        search.Text = "";
        ShowLines(
            new Grid
            {
                Columns = 2,
                Gap = Space.Medium,
                Children = [.. gallery.Groups.Select(CreateGroupTile)],
            }
        );
    }

    void Search()
    {
        if (search.Text == "")
        {
            ShowGroups();
            return;
        }
        var found = gallery
            .Pages.Where(page =>
                new[] { page.Key, page.Value.Title, page.Value.Description }.Any(text =>
                    text.Contains(search.Text, StringComparison.OrdinalIgnoreCase)
                )
            )
            .OrderBy(page => page.Key != search.Text);
        ShowPages($"\"{search.Text}\"", found);
    }

    void ShowPages(string title, IEnumerable<KeyValuePair<string, GalleryPage>> pages)
    {
        this.title.Text = title;
        ShowLines([.. pages.Select(page => CreatePageLine(page.Key, page.Value))]);
    }

    void ShowLines(params Node[] lines)
    {
        list.DestroyChildren();
        foreach (var line in lines)
            list.Add(line);
    }

    PressableArea CreateGroupTile(GalleryGroup group) =>
        new()
        {
            Corner = Space.Corner,
            Pressed = () => ShowPages(group.Title, group.Pages),
            Child = CreateLine(
                group.Icon,
                new Label(group.Title, TextStyles.Name),
                new Label($"{Quantity.Of(group.Pages.Count, "page")}", TextStyles.Note)
            ),
        };

    PressableArea CreatePageLine(string name, GalleryPage page) =>
        new()
        {
            Corner = Space.Corner,
            Pressed = () => ShowPage(gallery.Pages[name].Build()),
            Child = CreateLine(
                page.Icon,
                new Row
                {
                    Gap = Space.Small,
                    Children =
                    [
                        new Label(page.Title, TextStyles.Heading) { Grow = 1 },
                        new Label(name, TextStyles.SmallNote),
                    ],
                },
                new Label(page.Description, TextStyles.Note)
            ),
        };

    static Panel CreateLine(Icon icon, params Node[] labels) =>
        new()
        {
            Padding = new Inset(Space.Medium, Space.Small),
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        new IconBadge(icon, Palette.Blue, 64),
                        new Column
                        {
                            Grow = 1,
                            Gap = 2,
                            Children = labels,
                        },
                    ],
                },
            ],
        };
}
