/*
 * Shows news items as pressable lines, above a button for older news. NewsList.Show either
 * replaces the lines or appends to them, and picks a headline only when it replaces, so an
 * appended page never adds a second one. Each NewsLine takes its sizes from one of two fixed
 * layouts and its colours mainly from whether the item has been read. The lines do nothing when
 * pressed until a controller sets their Pressed handlers, which has to happen after each Show
 * because that creates new lines.
 */
namespace Vantrel.Game;

/// <summary>
/// The list of news. The latest unread item is shown as a headline. Match results are never headlines, because there
/// are too many of them.
/// </summary>
public sealed class NewsList : Column
{
    static readonly string resultPageName = Routes.Pages[typeof(ToMatchSummary)].Name;

    readonly Column lines = new() { Gap = Space.Small };

    public readonly Button MoreButton = new("Older news", ButtonKind.Secondary) { Small = true, Active = false };

    public NewsList()
    {
        Gap = Space.Medium;
        Padding = new Inset(0, 2, 0, Space.Medium);
        Children = [lines, MoreButton];
    }

    /// <summary>
    /// Leaves out the EmptyList placeholder, so the count is 0 for an empty list.
    /// InboxControllerBase relies on this when it passes the count to the request for older news.
    /// </summary>
    public IEnumerable<NewsLine> Lines => lines.Children.OfType<NewsLine>();

    /// <param name="replaces">Whether the news replaces the contents of the list. If not, it is added at the
    /// end.</param>
    public void Show(List<Notification> news, bool hasMore, bool replaces = true)
    {
        Notification? headline = null;
        if (replaces)
        {
            lines.DestroyChildren();
            // Takes the first match, so the news must be sorted from newest to oldest. With a read
            // item, an unread match result and another unread item, the third becomes the headline
            // but keeps its place. If nothing matches, all lines are ordinary.
            headline = news.Find(item => !item.IsRead && item.PageName != resultPageName);
        }
        foreach (var item in news)
            lines.Add(new NewsLine(item, isHeadline: item == headline));
        // Counts the lines rather than the news, so appending an empty page to a filled list
        // doesn't add the placeholder.
        if (lines.Children.Count == 0)
            lines.Add(
                new EmptyList("No news yet. Your club's news will appear here.", sign: Icon.Newspaper, large: true)
                {
                    Padding = new Inset(Space.Large, 170, Space.Large, 0),
                }
            );
        MoreButton.Active = hasMore;
    }
}

/// <summary>A news item. Pressing it opens the page that it is about.</summary>
public sealed class NewsLine : PressableArea
{
    static readonly TextStyle readStyle = TextStyles.Body.WithColor(Palette.Muted);

    static readonly Layout headlineLayout = new(
        FaceSize: 136,
        TextSize: 27,
        MaxLines: 5,
        new Inset(Space.Medium + 4, Space.Large),
        Gap: Space.Large,
        TextGap: Space.Small,
        DetailColor: Palette.Text
    );
    static readonly Layout ordinaryLayout = new(
        FaceSize: 62,
        TextSize: 21,
        MaxLines: 3,
        new Inset(Space.Medium, 14),
        Gap: Space.Medium,
        TextGap: 4,
        DetailColor: Palette.Muted
    );

    readonly Panel panel;
    readonly Paragraph message;
    readonly DrawnNode unreadMark;

    public NewsLine(Notification news, bool isHeadline)
    {
        // Must be set before the arrow is created below, because HasLink reads it.
        News = news;
        Corner = Space.Corner;
        var layout = isHeadline ? headlineLayout : ordinaryLayout;
        var messageStyle = news.IsRead ? readStyle : TextStyles.Name;
        message = new(news.Message, messageStyle.WithSize(layout.TextSize)) { MaxLines = layout.MaxLines };
        var texts = new Column
        {
            Grow = 1,
            Gap = layout.TextGap,
            Children = [message, new Label(news.CreationTimeText, TextStyles.SmallNote.WithColor(layout.DetailColor))],
        };
        var chevron = new IconView(Icon.ChevronRight, layout.DetailColor, 30) { Active = HasLink };
        panel = new()
        {
            Tone = GetTone(isHeadline, news.IsRead),
            Padding = layout.Padding,
            Child = new Row
            {
                Gap = layout.Gap,
                Children = [new ManagerFace(news.ImageLink, layout.FaceSize), texts, chevron],
            },
        };
        unreadMark = new((canvas, area) => canvas.DrawDisc(area.MidX, area.MidY, 8, Palette.Lime))
        {
            Width = 20,
            Height = 20,
            Anchor = new(1, 0),
            Shift = new(-12, 12),
            Active = !news.IsRead,
        };
        Add(panel);
        Add(unreadMark);
    }

    /// <summary>
    /// Being a headline takes precedence over being read. NewsList only makes unread items
    /// headlines, so a lit panel starts out unread.
    /// </summary>
    static Tone GetTone(bool isHeadline, bool isRead)
    {
        if (isHeadline)
            return Tone.Lit;
        return isRead ? Tone.Well : Tone.Normal;
    }

    public Notification News { get; }

    /// <summary>Whether the news leads to a page or a website.</summary>
    public bool HasLink => News.PageName != "" || News.BrowserLink != "";

    /// <summary>
    /// Changes only the look of the line and leaves News.IsRead alone; the controller reports the
    /// reading separately. A headline loses its lit panel but keeps its large layout until the list
    /// is rebuilt.
    /// </summary>
    public void MarkAsRead()
    {
        unreadMark.Active = false;
        panel.Tone = Tone.Well;
        // Carries over the current text size, so a headline stays at 27 and an ordinary line at 21
        // instead of falling back to the size of the body style.
        message.Style = readStyle.WithSize(message.Style.Size);
    }

    /// <param name="DetailColor">The colour of the time and of the arrow.</param>
    sealed record Layout(
        float FaceSize,
        float TextSize,
        int MaxLines,
        Inset Padding,
        float Gap,
        float TextGap,
        SKColor DetailColor
    );
}
