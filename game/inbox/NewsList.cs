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

    public IEnumerable<NewsLine> Lines => lines.Children.OfType<NewsLine>();

    /// <param name="replaces">Whether the news replaces the contents of the list. If not, it is added at the
    /// end.</param>
    public void Show(List<Notification> news, bool hasMore, bool replaces = true)
    {
        if (replaces)
            lines.DestroyChildren();
        var headline = replaces ? news.FirstOrDefault(item => !item.IsRead && item.PageName != resultPageName) : null;
        foreach (var item in news)
            lines.Add(new NewsLine(item, headline: item == headline));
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
    static readonly TextStyle read = TextStyles.Body.In(Palette.Muted);

    public Notification News { get; }

    /// <summary>Whether the news leads to a page or a website.</summary>
    public bool HasLink => News.PageName != "" || News.BrowserLink != "";

    readonly Panel panel;
    readonly Paragraph message;
    readonly DrawnNode unreadMark;

    public NewsLine(Notification news, bool headline)
    {
        News = news;
        Corner = Space.Corner;
        message = new(news.Message, (news.IsRead ? read : TextStyles.Name).Sized(headline ? 27 : 21))
        {
            MaxLines = headline ? 5 : 3,
        };
        panel = new()
        {
            Tone =
                headline ? Tone.Lit
                : news.IsRead ? Tone.Well
                : Tone.Normal,
            Padding = headline ? new Inset(Space.Medium + 4, Space.Large) : new Inset(Space.Medium, 14),
            Children =
            [
                new Row
                {
                    Gap = headline ? Space.Large : Space.Medium,
                    Children =
                    [
                        new ManagerFace(news.ImageLink, headline ? 136 : 62),
                        new Column
                        {
                            Grow = 1,
                            Gap = headline ? Space.Small : 4,
                            Children =
                            [
                                message,
                                new Label(
                                    news.CreationTimeText,
                                    TextStyles.SmallNote.In(headline ? Palette.Text : Palette.Muted)
                                ),
                            ],
                        },
                        new IconView(Icon.ChevronRight, headline ? Palette.Text : Palette.Muted, 30)
                        {
                            Active = HasLink,
                        },
                    ],
                },
            ],
        };
        unreadMark = new((canvas, r) => canvas.Disc(r.MidX, r.MidY, 8, Palette.Lime))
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

    public void MarkAsRead()
    {
        unreadMark.Active = false;
        panel.Tone = Tone.Well;
        message.Style = read.Sized(message.Style.Size);
    }
}
