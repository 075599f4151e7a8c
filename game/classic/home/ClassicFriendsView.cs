/*
 * Keeps one fixed set of columns and refills them from each FriendsPage. Build puts the sheet
 * together around Part, the scrolling middle that holds those columns. A first page replaces
 * everything, while a later page only appends friend rows, so the friends column itself is the
 * record of what has been loaded. FriendRow lays out a single User and handles no presses itself;
 * the controller reaches the rows through Lines and attaches the actions there.
 */
namespace Vantrel.Game;

/// <summary>
/// A table of the manager's friends, or of friends of friends, with friend requests at the top and a button to
/// challenge each friend.
/// </summary>
public sealed class ClassicFriendsView : PopupView, IFriendsView
{
    public readonly Button InviteButton = new("Invite friends") { Icon = Icon.AccountPlus, Height = Space.MainButton };

    readonly FlipPlate count = new("", TextStyles.Figure);
    readonly Column requests = new() { Gap = 6 };
    readonly Column followers = new();
    readonly Column friends = new();
    readonly Column empty = new();

    public Tabs Tabs { get; } = IFriendsView.CreateTabs();

    public Button More { get; } =
        new("More", ButtonKind.Secondary)
        {
            Name = nameof(More),
            Small = true,
            Active = false,
        };

    public Column NetworkPanel { get; } = new() { Gap = Space.Small };

    /// <summary>
    /// Built on first access and then kept, because the columns inside it are single instances that
    /// Show keeps filling. A second tree would have to share them.
    /// </summary>
    public LoadedPart Part =>
        field ??= new(
            new ScrollView
            {
                Child = new Column
                {
                    Gap = Space.Small,
                    Children = [requests, followers, empty, friends, new Row { Justify = .5f, Children = [More] }],
                },
            }
        );

    /// <summary>
    /// The cast throws on any other type of node, so only a FriendRow may be added to this column.
    /// </summary>
    public IEnumerable<FriendRow> Lines => friends.Children.Cast<FriendRow>();
    public IEnumerable<FollowerLine> Followers => followers.Children.Cast<FollowerLine>();
    public IEnumerable<RequestCard> Requests => requests.Children.Cast<RequestCard>();

    public void Show(FriendsPage data, bool first = true)
    {
        if (first)
        {
            friends.DestroyChildren();
            ShowRequests(data);
        }
        requests.Active = requests.Children.Count > 0;
        followers.Active = followers.Children.Count > 0;
        // Online friends come first only within a page: an online friend on the second page lands
        // below the offline ones of the first. The count is read before the row is added, so the
        // first row sees 0 and is even. With ten rows loaded, the next page starts at 10, even
        // again, and the stripes keep alternating.
        foreach (var friend in data.OnlineFriends.Concat(data.OfflineFriends))
            friends.Add(new FriendRow(friend) { IsEven = friends.Children.Count % 2 == 0 });
        count.Text = $"{data.FriendCount}";
        More.Active = data.HasMoreFriends;
        empty.DestroyChildren();
        // Donation requests don't count here, so a manager who has nothing but requests sees them
        // above the empty text.
        empty.Active = friends.Children.Count == 0 && followers.Children.Count == 0;
        if (empty.Active)
            empty.Add(new EmptyList(GetEmptyText(data)));
    }

    /// <summary>
    /// Called for a first page only. On a later page it would rebuild the cards above rows that the
    /// manager is already scrolling through.
    /// </summary>
    void ShowRequests(FriendsPage data)
    {
        requests.DestroyChildren();
        foreach (var request in data.DonationRequests)
            requests.Add(new PointsCard(request));
        followers.DestroyChildren();
        foreach (var follower in data.Followers)
            followers.Add(new FollowerLine(follower));
    }

    /// <summary>Returns what to show in place of an empty list.</summary>
    string GetEmptyText(FriendsPage data)
    {
        // Compared with the selected index, so it has to match the tab's position in
        // IFriendsView.CreateTabs.
        const int FriendsTab = 0;
        if (Tabs.SelectedIndex == FriendsTab)
            return data.AwaitedFriendCount == 0
                ? "None of your friends are playing Vantrel. Invite them to join you!"
                : $"You've invited {Quantity.Of(data.AwaitedFriendCount, "manager")}. Those who follow you back appear here.";
        return data.FriendCount == 0
            ? "Friends of friends appear here. Make some friends first!"
            : "You already know all your friends' friends.";
    }

    public override bool ReturnsWithPage => true;

    protected override Node Build()
    {
        var title = new Row
        {
            Grow = 1,
            Gap = Space.Medium,
            Children = [new Label("Friends", TextStyles.Title.WithColor(Palette.Cream)), count],
        };
        return new Sheet(title, CloseButton, Tabs, Part, NetworkPanel, InviteButton) { Gap = Space.Small };
    }
}

/// <summary>A friend in the table, with the strength of the friend's side and a button to play against it.</summary>
public sealed class FriendRow : PressableRow
{
    public FriendRow(User friend)
    {
        Friend = friend;
        Name = friend.UserName;
        Corner = Space.Tiny;
        Height = 76;
        Gap = Space.Small;
        Padding = new Inset(Space.Tiny, 0, Space.Small, 0);

        var name = new Label(friend.UserName, TextStyles.SmallName.WithSize(20).WithColor(ManagerColor.Of(friend)));
        var noteStyle = TextStyles.TinyNote;
        // A running match takes the place of the team name.
        var note =
            friend.LiveMatchId > 0
                ? new Label(FriendLine.PlayingNowText, noteStyle.WithColor(Palette.Lime))
                : new Label(friend.TeamName, noteStyle.WithColor(Palette.Cream.WithOpacity(.75f)));
        var figureStyle = TextStyles.SmallFigure.WithColor(Palette.Cream);
        // The initializer of PlayButton has run before this constructor body, so the button can be
        // placed here.
        Contents =
        [
            new OnlineFace(friend, 54),
            new Column { Grow = 1, Children = [name, note] },
            new IconView(Icon.Cricket, Palette.Gold, 22),
            new Label($"{friend.BattingStars}", figureStyle) { Width = 40 },
            new IconView(Icon.Baseball, Palette.Cyan, 22),
            new Label($"{friend.BowlingStars}", figureStyle) { Width = 40 },
            PlayButton,
        ];
    }

    public User Friend { get; }
    public IconButton PlayButton { get; } = new(Icon.SwordCross, 54) { Name = nameof(PlayButton) };
}
