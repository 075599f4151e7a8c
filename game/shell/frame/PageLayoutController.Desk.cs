namespace Vantrel.Game;

/// <summary>What stands on the right of the page in a wide window. It asks for what is new only while it is seen.</summary>
public abstract partial class PageLayoutController
{
    /// <summary>Seconds in which the manager may do more.</summary>
    const double AfterDeed = 1;
    const string LastRoom = "last_chat_room";

    Routine? lookingAfterDeed, lookingWhenDue, listening;

    /// <summary>The chat in which he was last, of those that go on day after day.</summary>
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
        // when it ends, there is another document
        FollowScores([data.CurrentlyPlayingMatch], _ => View.Desk.Match.Show(data));
        lookingWhenDue?.Stop();
        if (HomeDocument.UntilNews(data) is { } seconds) lookingWhenDue = LookIn(seconds);
    }

    /// <summary>What the page shows isn't repeated beside it.</summary>
    void FitDesk()
    {
        View.Desk.IsAtHome = AtHome;
        // today's home has the chat at its foot
        View.Desk.Chat.Active = Game.OpensAt(Feature.Chat) == null && (!AtHome || Game.Display.IsClassic);
        var match = View.Desk.Match.Match;
        View.Desk.Match.Active = !AtHome && Content?.Way switch
        {
            ToMatch page => page.Id != match.Id,
            ToLeague { Id: 0 } => !match.IsOfLeague,
            _ => true,
        };
    }

    /// <summary>The manager has done something, and may have less to do now. The server only tells his other machines of it.</summary>
    internal void LookAfterDeed()
    {
        lookingAfterDeed?.Stop();
        lookingAfterDeed = Run(async () =>
        {
            await Due(AfterDeed);
            // he has done it in a popup over it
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

    /// <summary>Home asks itself.</summary>
    async Task Look()
    {
        if (!AtHome && await Request(ApiHelper.RefreshDashboard(), quiet: true) is { } answer) Game.Home.Keep(answer.DashboardDataJsonFormat);
    }

    /// <summary>From now on this chat stands beside the page.</summary>
    public void FollowChat(int room)
    {
        if (room == ChatRoom) return;
        Game.Preferences.SetInt(LastRoom, room);
        ListenToChat(View.Desk.Chat.Shown);
    }

    /// <summary>Whoever doesn't see the chat doesn't listen: he is told elsewhere that somebody has written to him.</summary>
    void ListenToChat(bool isSeen)
    {
        listening?.Stop();
        int room = ChatRoom;
        if (isSeen) listening = Follow(Rooms.OfChat(room), async () =>
        {
            if (await Request(ApiHelper.GetSpecificChatBox(room, 0), quiet: true, refused: _ => { }) is { } chat) View.Desk.Chat.Show(chat);
            // he has left the alliance, or the league
            else if (!Game.Server.IsSilent) FollowChat(GlobalChatResponse.GlobalChatBoxId);
        }, news => View.Desk.Chat.Hear(news));
    }

    void Follow(VantrelNotification news)
    {
        Game.MarkAsRead(news);
        if (news.PrefabPath == "" && news.BrowserLink == "") Game.Go(new ToNotifications(ToNotifications.News));
        else Game.Follow(news);
    }

    /// <summary>For what is done, the reward waits at home.</summary>
    void Follow(DashboardUrgentTask task)
    {
        if (task.IsDone()) Game.Go(new ToHome());
        else Game.TakeUp(task);
    }
}
