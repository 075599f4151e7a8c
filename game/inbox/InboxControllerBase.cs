namespace Vantrel.Game;

/// <summary>The manager's inbox. Shows stored contents until the server has sent newer ones.</summary>
public abstract class InboxControllerBase<TRoute> : BaseController<InboxView, TRoute>
    where TRoute : Route
{
    readonly HashSet<int> openedTabs = [];
    bool showsOlderNews;

    protected abstract int InitialTab { get; }

    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        View.Tabs.Changed += OpenTab;
        View.News.MoreButton.Pressed = () => Run(LoadOlderNews);
        View.Matches.MatchChosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        Subscribe(Rooms.OfManager(Game.Manager.UserId), UpdateCounts);
        View.Tabs.Select(InitialTab);
    }

    void UpdateCounts()
    {
        View.Tabs.ShowNews(InboxView.RequestsTab, Game.Manager.PendingRequestCount);
        View.Tabs.ShowNews(InboxView.MatchesTab, Game.Manager.LiveMatchCount);
    }

    void OpenTab(int tab)
    {
        bool isFirstTime = openedTabs.Add(tab);
        if (isFirstTime)
            SubscribeToTab(tab);
        // reloads the news, because requests are removed from it once they have been answered
        else if (tab == InboxView.NewsTab)
            RefreshNews();
    }

    /// <summary>Loads the contents of a tab, now and whenever they change.</summary>
    void SubscribeToTab(int tab)
    {
        switch (tab)
        {
            case InboxView.NewsTab:
                Game.Events.LogForNewManager("NOTIFICATION_TAB_SWITCH_NOTIFICATION");
                Subscribe(Rooms.OfManager(Game.Manager.UserId), RefreshNews);
                break;
            case InboxView.RequestsTab:
                Game.Events.LogForNewManager("NOTIFICATION_TAB_SWITCH_PENDING_REQUEST");
                Subscribe(Rooms.OfManager(Game.Manager.UserId), LoadRequests);
                break;
            default:
                Game.Events.LogForNewManager("NOTIFICATION_TAB_SWITCH_MATCH_TRACKER");
                Subscribe(Rooms.OfManager(Game.Manager.UserId), LoadMatches);
                break;
        }
    }

    /// <summary>
    /// Requests the latest news. Does nothing if the manager has loaded older news, because the list would jump back to
    /// the top.
    /// </summary>
    void RefreshNews()
    {
        if (!showsOlderNews)
            LoadNews();
    }

    void LoadNews() =>
        Load(
            View.TabContents[InboxView.NewsTab],
            ApiHelper.GetNotifications(0),
            page => ShowNews(page.Notifications, page.HasMoreNotifications),
            cache: new(GetStoredNews, page => Game.Home.Patch(document => document.NotificationsData = page))
        );

    /// <summary>
    /// Returns the stored news, to show it until newer news has been loaded. Returns null if the tab already shows news.
    /// </summary>
    NotificationPage? GetStoredNews()
    {
        if (View.TabContents[InboxView.NewsTab].HasContents)
            return null;
        var storedNews = Game.Home.Data?.NotificationsData;
        // hides the button for older news until the latest news has been loaded
        storedNews?.HasMoreNotifications = false;
        return storedNews;
    }

    void ShowNews(List<Notification> news, bool hasMore, bool replaces = true)
    {
        View.News.Show(news, hasMore, replaces);
        foreach (var line in View.News.Lines)
            line.Pressed = () => OpenNews(line);
    }

    async Task LoadOlderNews()
    {
        if (await Request(ApiHelper.GetNotifications(View.News.Lines.Count())) is not { } nextPage)
            return;
        showsOlderNews = true;
        // if news has arrived since the last request, the next page repeats items that are already in the list
        var listedIds = View.News.Lines.Select(line => line.News.Id);
        var olderNews = nextPage.Notifications.ExceptBy(listedIds, news => news.Id).ToList();
        ShowNews(olderNews, nextPage.HasMoreNotifications, replaces: false);
    }

    /// <summary>Marks the news as read, and opens the page that it is about.</summary>
    void OpenNews(NewsLine line)
    {
        var news = line.News;
        if (!Game.Manager.HasCompletedTutorial)
            Game.Events.Log(news.Type + "_NOTIFICATION_CLICKED");
        line.MarkAsRead();
        Game.MarkAsRead(news);
        if (!line.HasLink)
            return;
        if (news.PageName == Routes.Pages[typeof(ToPendingRequests)].Name)
        {
            View.Tabs.Select(InboxView.RequestsTab);
            return;
        }
        Game.OpenNotification(news);
    }

    void LoadRequests() =>
        Load(
            View.TabContents[InboxView.RequestsTab],
            ApiHelper.GetPendingRequests(),
            ShowRequests,
            cache: new(GetStoredRequests, data => Game.Home.Patch(document => document.PendingRequests = data))
        );

    /// <summary>
    /// Returns the stored requests, to show them until newer ones have been loaded. Returns null if the tab already
    /// shows requests; otherwise, requests that have been answered would briefly reappear.
    /// </summary>
    PendingRequestsData? GetStoredRequests() =>
        View.TabContents[InboxView.RequestsTab].HasContents ? null : Game.Home.Data?.PendingRequests;

    void ShowRequests(PendingRequestsData data)
    {
        View.Requests.Show(data, Game.Manager);
        foreach (var card in View.Requests.Cards)
        {
            card.Accept.Pressed = () => Run(() => AnswerRequest(card, accepts: true));
            card.Decline.Pressed = () => Run(() => AnswerRequest(card, accepts: false));
            card.ManagerButton.Pressed = () => card.ManagerButton.Go(new ToTeam(card.TeamId, "pending_request"));
            if (card.Series is { Id: > 0 } series)
                WireBookmark(card.BookmarkButton, "BilateralSeries", series.Id, series.BookmarkId);
        }
        UpdateCounts();
    }

    /// <summary>
    /// Accepts or declines a request. Reloads the requests even if that fails, because somebody else may have answered
    /// first.
    /// </summary>
    async Task AnswerRequest(RequestCard card, bool accepts)
    {
        if (card is ChallengeCard { AcceptApiRequest: not null })
            Game.Events.LogForNewManager(accepts ? "PENDING_REQUEST_ACCEPT_CLICKED" : "PENDING_REQUEST_IGNORE_CLICKED");
        bool needsConfirmation = accepts && card.Question != "";
        if (needsConfirmation && !await Game.Dialogs.Confirm("Are you sure?", card.Question, loses: true))
            return;
        var request = accepts ? card.AcceptApiRequest! : card.DeclineApiRequest;
        var answer = await Request(request, refused: refusal => ShowRefusal(refusal, card.Price));
        if (answer != null)
            Game.Dialogs.ShowToast(answer);
        if (answer is { MatchId: > 0 })
        {
            Close();
            Game.Go(new ToMatch(answer.MatchId));
        }
        else
            LoadRequests();
    }

    void ShowRefusal(ApiResponse refusal, int price)
    {
        bool hasTooFewGlintcoins = refusal.Status is "LESS_CREDITS_BALANCE" or ResponseStatus.TooFewGlintcoins;
        if (!hasTooFewGlintcoins)
        {
            Game.Dialogs.ShowToast(refusal);
            return;
        }
        Game.Events.LogSalesEvent("CHALLENGE_MATCH_RECEIVED_FAILED");
        var popup = Show(new MissingGlintcoinsPopup(price, (int)Game.Manager.Glintcoins));
        Wire(popup.ShopButton, new ToShop("PendingRequest_popup_buy_button", ToShop.Glintcoins));
    }

    void LoadMatches() => Load(View.TabContents[InboxView.MatchesTab], ApiHelper.GetMatchTracker(), page =>
        {
            ShowMatches(page.Matches);
            SubscribeToScores(page.Matches, _ => ShowMatches(page.Matches), LoadMatches);
        });

    void ShowMatches(List<Match> matches)
    {
        if (Game.Page is ILiveMatch watchedMatch)
            matches.ForEach(watchedMatch.HideUnseenEvents);
        View.Matches.Show(matches, Game.Manager.ClubId);
    }
}
