/*
 * Switches between two states: the index, a title and a search field over a scrolling list, and a
 * single open page that covers for it. The list is refilled through ShowLines, with tiles for the
 * groups, or with lines for one group's pages or for the search results. Pressing a line builds
 * its page and hides the index. ClosePage reverses this, called by the page through its Back
 * action or by the Escape key, and shownPage tells which state holds.
 */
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
    /// <summary>
    /// Null while the index is showing. ShowPage sets it and ClosePage clears it.
    /// </summary>
    Node? shownPage;

    public GalleryIndex()
    {
        search.Changed += _ => Search();
        // The index is a node of its own, so that it can be switched off as a whole while the page
        // is added beside it.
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

    /// <summary>Returns to the index, and returns false if no page is open.</summary>
    bool ClosePage()
    {
        // Clearing shownPage makes a second call return false without touching anything. Popups
        // sit in the screen's top layer, outside the page, so destroying the page alone would
        // leave them open.
        if (shownPage == null)
            return false;
        shownPage.Destroy();
        shownPage = null;
        Screen!.TopLayer.DestroyChildren();
        index.Active = true;
        return true;
    }

    void ShowPage(Node page)
    {
        shownPage = page;
        index.Active = false;
        // Back and Sound are set before the page is added, so that they are in place when it
        // starts. Other nodes, such as a KeyScreen, get neither here.
        if (page is GalleryScreen screen)
        {
            screen.Back = () => ClosePage();
            screen.Sound = Sound;
        }
        Add(page).Alpha = 0;
        page.FadeTo(1, .18f);
    }

    protected override bool OnUnhandledKey(KeyPress key)
    {
        if (key.Key != Key.Escape)
            return false;
        // The first Escape closes an open page and leaves the list as it was. With no page open,
        // Escape clears the search and returns to the groups.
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
        // The matching ignores case, but the test for an exact name doesn't. True sorts above
        // false in descending order, and the sort is stable, so the other pages keep their order.
        var found = gallery.Pages.Where(page =>
            ContainsWord(page.Key) || ContainsWord(page.Value.Title) || ContainsWord(page.Value.Description)
        );
        // if a page has exactly the name that has been entered, it comes first
        ShowPages($"\"{search.Text}\"", found.OrderByDescending(page => page.Key == search.Text));

        bool ContainsWord(string text) => text.Contains(search.Text, StringComparison.OrdinalIgnoreCase);
    }

    void ShowPages(string title, IEnumerable<KeyValuePair<string, GalleryPage>> pages)
    {
        this.title.Text = title;
        ShowLines([.. pages.Select(page => CreatePageLine(page.Key, page.Value))]);
    }

    /// <summary>
    /// The old lines are destroyed, not kept for reuse, so callers must pass new nodes each time.
    /// </summary>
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
