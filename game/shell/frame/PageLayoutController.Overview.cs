namespace Vantrel.Game;

/// <summary>
/// The overview on the right of the page in a wide window. It requests news only while it is visible.
/// </summary>
public abstract partial class PageLayoutController
{
    /// <summary>
    /// Seconds to wait after an action by the manager before the overview is refreshed, because more actions may
    /// follow.
    /// </summary>
    const double RefreshDelay = 1;
    const string LastChatKey = "last_chat_room";

    Routine? refreshAfterAction;
    Routine? scheduledRefresh;
    Routine? chatSubscription;

    /// <summary>
    /// The ID of the last group chat that the manager visited: that of all managers, of their alliance or of their
    /// league.
    /// </summary>
    int ChatRoom => Game.Preferences.GetInt(LastChatKey, ChatPage.GlobalChatBoxId);

    void WireOverview()
    {
        var overview = View.Overview;
        Wire(overview.Match, () => Game.Go(HomeDocument.RouteTo(overview.Match.Match)));
        Wire(overview.News, new ToNotifications(ToNotifications.News));
        Wire(overview.Chat, () => Game.Go(new ToChats(ChatRoom)));
        foreach (var line in overview.News.Lines)
            line.Pressed = () => OpenNews(line.PressedNews);
        foreach (var line in overview.Tasks.Lines)
            line.Pressed = () => OpenTask(line.Task);
        Game.Home.Changed += ShowDocument;
        ShowDocument();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), RefreshWhenVisible);
        overview.Chat.VisibilityChanged = SubscribeToChat;
    }

    protected override void OnClosed() => Game.Home.Changed -= ShowDocument;

    void ShowDocument()
    {
        if (Game.Home.Data is not { } data)
            return;
        MarkTasks(data.Tasks);
        View.Overview.Show(data);
        FitOverview();
        // no callback to refresh the page, because a new document arrives anyway when the match ends
        SubscribeToScores([data.CurrentOrNextMatch], _ => View.Overview.Match.Show(data));
        scheduledRefresh?.Stop();
        if (HomeDocument.GetSecondsUntilNews(data) is { } seconds)
            scheduledRefresh = RefreshIn(seconds);
    }

    /// <summary>Hides the parts of the overview that the page shows itself.</summary>
    void FitOverview()
    {
        View.Overview.IsAtHome = IsAtHome;
        View.Overview.Chat.Active = Game.LockedUntilLevel(Feature.Chat) == null && !IsChatOnPage;
        View.Overview.Match.Active = !IsOnPage(View.Overview.Match.Match);
    }

    /// <summary>
    /// Whether the page itself shows the latest messages of the chat. The home page does so for the global chat, but
    /// the classic one has only a link to it.
    /// </summary>
    bool IsChatOnPage => IsAtHome && !Game.Display.IsClassic && ChatRoom == ChatPage.GlobalChatBoxId;

    /// <summary>Whether the page itself shows the manager's current or next match.</summary>
    bool IsOnPage(Match match)
    {
        if (IsAtHome)
            return true;
        return Content?.Route switch
        {
            ToMatch route => route.Id == match.Id,
            // the manager's own league
            ToLeague { Id: 0 } => match.IsLeagueMatch,
            _ => false,
        };
    }

    /// <summary>
    /// Updates the overview after the manager has done something that may complete a task. This is needed because the
    /// server only notifies the manager's other machines.
    /// </summary>
    internal void RefreshAfterAction()
    {
        refreshAfterAction?.Stop();
        refreshAfterAction = Run(async () =>
        {
            await Countdown(RefreshDelay);
            // the manager may have done something in a popup over the home page
            if (IsAtHome)
                Game.Home.Invalidate();
            else
                await RefreshWhenVisible();
        });
    }

    Routine RefreshIn(double seconds) =>
        Run(async () =>
        {
            await Countdown(seconds);
            await RefreshWhenVisible();
        });

    async Task RefreshWhenVisible()
    {
        await View.Overview.UntilShown();
        await RefreshOverview();
    }

    /// <summary>
    /// Requests the latest data for the overview. Does nothing on the home page, which requests that data itself.
    /// </summary>
    async Task RefreshOverview()
    {
        if (IsAtHome)
            return;
        if (await Request(ApiHelper.RefreshDashboard(), quiet: true) is { } answer)
            Game.Home.Save(answer.DashboardJson);
    }

    /// <summary>Sets the chat that the overview shows from now on.</summary>
    public void SetOverviewChat(int room)
    {
        if (room == ChatRoom)
            return;
        Game.Preferences.SetInt(LastChatKey, room);
        SubscribeToChat(View.Overview.Chat.IsVisible);
        FitOverview();
    }

    /// <summary>
    /// Receives new messages only while the chat is visible. Otherwise, the manager is notified of them elsewhere.
    /// </summary>
    void SubscribeToChat(bool isVisible)
    {
        chatSubscription?.Stop();
        if (!isVisible)
            return;
        int room = ChatRoom;
        chatSubscription = Subscribe(
            Rooms.OfChat(room),
            () => LoadChat(room),
            news => View.Overview.Chat.Receive(news)
        );
    }

    async Task LoadChat(int room)
    {
        var chat = await Request(ApiHelper.GetChat(room, 0), quiet: true, refused: _ => { });
        if (chat != null)
            View.Overview.Chat.Show(chat);
        // the request was refused because the manager has left the alliance or the league
        else if (!Game.Server.IsDisconnected)
            SetOverviewChat(ChatPage.GlobalChatBoxId);
    }

    void OpenNews(Notification news)
    {
        Game.MarkAsRead(news);
        bool hasLink = news.PageName != "" || news.BrowserLink != "";
        if (hasLink)
            Game.OpenNotification(news);
        else
            Game.Go(new ToNotifications(ToNotifications.News));
    }

    /// <summary>
    /// Opens the page where a task is done. If the task is complete, opens the home page instead, where the reward is
    /// waiting.
    /// </summary>
    void OpenTask(DashboardTask task)
    {
        if (task.IsDone())
            Game.Go(new ToHome());
        else
            Game.OpenTask(task);
    }
}
