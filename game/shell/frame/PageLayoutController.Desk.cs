namespace Vantrel.Game;

/// <summary>The desk on the right of the page in a wide window. It requests news only while it is visible.</summary>
public abstract partial class PageLayoutController
{
    /// <summary>Seconds to wait after the manager has done something, since they may do more.</summary>
    const double AfterDeed = 1;
    const string LastRoom = "last_chat_room";

    Routine? lookingAfterDeed, lookingWhenDue, listening;

    /// <summary>The permanent chat that the manager was in last.</summary>
    int ChatRoom => Game.Preferences.GetInt(LastRoom, GlobalChatResponse.GlobalChatBoxId);

    void WireDesk()
    {
        var desk = View.Desk;
        Wire(desk.Match, () => Game.Go(HomeDocument.WayTo(desk.Match.Match)));
        Wire(desk.News, new ToNotifications(ToNotifications.News));
        Wire(desk.Chat, () => Game.Go(new ToChats(ChatRoom)));
        foreach (var line in desk.News.Lines) line.Pressed = () => Follow(line.Meant);
        foreach (var line in desk.Tasks.Lines) line.Pressed = () => Follow(line.Task);
        Game.Home.Changed += ShowDocument;
        ShowDocument();
        Follow(Rooms.OfManager(Game.Manager.UserId), LookWhenSeen);
        desk.Chat.SightChanged = ListenToChat;
    }

    protected override void Ended() => Game.Home.Changed -= ShowDocument;

    void ShowDocument()
    {
        if (Game.Home.Data is not { } data) return;
        MarkWaiting(data.DashboardCounters);
        View.Desk.Show(data);
        FitDesk();
        // when the match has ended, a new document arrives
        FollowScores([data.CurrentlyPlayingMatch], _ => View.Desk.Match.Show(data));
        lookingWhenDue?.Stop();
        if (HomeDocument.UntilNews(data) is { } seconds) lookingWhenDue = LookIn(seconds);
    }

    /// <summary>Hides the parts of the desk that the page shows itself.</summary>
    void FitDesk()
    {
        View.Desk.IsAtHome = AtHome;
        // the present home page has the chat at its bottom, unlike the classic one
        View.Desk.Chat.Active = Game.OpensAt(Feature.Chat) == null && (!AtHome || Game.Display.IsClassic);
        var match = View.Desk.Match.Match;
        View.Desk.Match.Active = !AtHome && Content?.Route switch
        {
            ToMatch page => page.Id != match.Id,
            ToLeague { Id: 0 } => !match.IsOfLeague,
            _ => true,
        };
    }

    /// <summary>
    /// Updates the desk after the manager has done something that may complete a task. The server notifies only their other machines of it.
    /// </summary>
    internal void LookAfterDeed()
    {
        lookingAfterDeed?.Stop();
        lookingAfterDeed = Run(async () =>
        {
            await Due(AfterDeed);
            // the manager did so in a popup over home
            if (AtHome) Game.Home.Outdate();
            else await LookWhenSeen();
        });
    }

    Routine LookIn(double seconds) => Run(async () =>
    {
        await Due(seconds);
        await LookWhenSeen();
    });

    async Task LookWhenSeen()
    {
        await View.Desk.UntilShown();
        await Look();
    }

    /// <summary>Requests a new document. Home does so itself.</summary>
    async Task Look()
    {
        if (!AtHome && await Request(ApiHelper.RefreshDashboard(), quiet: true) is { } answer) Game.Home.Keep(answer.DashboardDataJsonFormat);
    }

    /// <summary>Shows this chat beside the page from now on.</summary>
    public void FollowChat(int room)
    {
        if (room == ChatRoom) return;
        Game.Preferences.SetInt(LastRoom, room);
        ListenToChat(View.Desk.Chat.Shown);
    }

    /// <summary>Receives new messages only while the chat is visible. Otherwise, the manager is notified of them elsewhere.</summary>
    void ListenToChat(bool isSeen)
    {
        listening?.Stop();
        int room = ChatRoom;
        if (isSeen) listening = Follow(Rooms.OfChat(room), async () =>
        {
            if (await Request(ApiHelper.GetSpecificChatBox(room, 0), quiet: true, refused: _ => { }) is { } chat) View.Desk.Chat.Show(chat);
            // refused, because the manager has left the alliance or the league
            else if (!Game.Server.IsSilent) FollowChat(GlobalChatResponse.GlobalChatBoxId);
        }, news => View.Desk.Chat.Hear(news));
    }

    void Follow(VantrelNotification news)
    {
        Game.MarkAsRead(news);
        if (news.PrefabPath == "" && news.BrowserLink == "") Game.Go(new ToNotifications(ToNotifications.News));
        else Game.Follow(news);
    }

    /// <summary>Opens the page on which a task is done. If it is done already, home opens, where the reward waits.</summary>
    void Follow(DashboardUrgentTask task)
    {
        if (task.IsDone()) Game.Go(new ToHome());
        else Game.TakeUp(task);
    }
}
