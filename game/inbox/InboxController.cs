namespace Vantrel.Game;

/// <summary>The manager's inbox. Cached contents are shown at once, and newer ones as soon as the server has sent them.</summary>
public abstract class InboxController<TRoute> : BaseController<InboxView, TRoute> where TRoute : Route
{
    readonly HashSet<int> opened = [];
    bool readsOlder;

    /// <summary>The index of the tab that is open at first.</summary>
    protected abstract int FirstBox { get; }

    protected override void Start()
    {
        View.CloseButton.Pressed = Close;
        View.Boxes.Changed += Open;
        View.News.More.Pressed = () => Run(ShowOlder);
        View.Matches.Chosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        Follow(Rooms.OfManager(Game.Manager.UserId), ShowCounts);
        View.Boxes.Choose(FirstBox);
    }

    void ShowCounts()
    {
        View.Boxes.ShowNews(InboxView.OfRequests, Game.Manager.TotalPendingRequests);
        View.Boxes.ShowNews(InboxView.OfMatches, Game.Manager.MatchTrackerCount);
    }

    void Open(int box)
    {
        if (!opened.Add(box))
        {
            // requests are mentioned in the news until the manager has answered them
            if (box == InboxView.OfNews) RenewNews();
            return;
        }
        switch (box)
        {
            case InboxView.OfNews:
                Game.Events.LogNewUser("NOTIFICATION_TAB_SWITCH_NOTIFICATION");
                Follow(Rooms.OfManager(Game.Manager.UserId), RenewNews);
                break;
            case InboxView.OfRequests:
                Game.Events.LogNewUser("NOTIFICATION_TAB_SWITCH_PENDING_REQUEST");
                Follow(Rooms.OfManager(Game.Manager.UserId), LoadRequests);
                break;
            default:
                Game.Events.LogNewUser("NOTIFICATION_TAB_SWITCH_MATCH_TRACKER");
                Follow(Rooms.OfManager(Game.Manager.UserId), LoadMatches);
                break;
        }
    }

    /// <summary>Requests the latest news, unless the manager has loaded older news: the list would jump back to its beginning.</summary>
    void RenewNews()
    {
        if (!readsOlder) LoadNews();
    }

    void LoadNews() => Load(
        View.Parts[InboxView.OfNews], ApiHelper.NotificationUrl(0), page => Show(page.Notifications, page.HasMoreNotifications),
        known: new(KnownNews, page => Game.Home.Patch(document => document.NotificationsData = page)));

    NotificationPage? KnownNews()
    {
        var known = View.Parts[InboxView.OfNews].HasContents ? null : Game.Home.Data?.NotificationsData;
        // older news can only be loaded after the latest, which is still being requested
        known?.HasMoreNotifications = false;
        return known;
    }

    void Show(List<VantrelNotification> news, bool hasMore, bool first = true)
    {
        View.News.Show(news, hasMore, first);
        foreach (var line in View.News.Lines) line.Pressed = () => Follow(line);
    }

    async Task ShowOlder()
    {
        if (await Request(ApiHelper.NotificationUrl(View.News.Lines.Count())) is not { } more) return;
        readsOlder = true;
        // news that has arrived meanwhile shifts the pages, so this one can contain news that is in the list already
        Show([.. more.Notifications.ExceptBy(View.News.Lines.Select(line => line.News.Id), news => news.Id)], more.HasMoreNotifications, first: false);
    }

    /// <summary>Marks the news as read, and opens the page that it is about.</summary>
    void Follow(NewsLine line)
    {
        var news = line.News;
        if (!Game.Manager.HasCompletedTutorial) Game.Events.Log(news.Type + "_NOTIFICATION_CLICKED");
        line.MarkAsRead();
        Game.MarkAsRead(news);
        if (!line.Leads) return;
        if (news.PrefabPath == Routes.Pages[typeof(ToPendingRequests)].Template)
        {
            View.Boxes.Choose(InboxView.OfRequests);
            return;
        }
        Game.Follow(news);
    }

    void LoadRequests() => Load(View.Parts[InboxView.OfRequests], ApiHelper.PendingRequestsPageUrl(), data =>
    {
        View.Requests.Show(data, Game.Manager);
        foreach (var card in View.Requests.Cards)
        {
            card.Accept.Pressed = () => Run(() => Answer(card, accepts: true));
            card.Decline.Pressed = () => Run(() => Answer(card, accepts: false));
            card.Who.Pressed = () => card.Who.Go(new ToTeam(card.TeamId, "pending_request"));
            if (card.Series is { Id: > 0 } series) WireBookmark(card.BookmarkButton, "BilateralSeries", series.Id, series.BookmarkId);
        }
        ShowCounts();
    }, known: new(KnownRequests, data => Game.Home.Patch(document => document.ChallengesData = data)));

    /// <summary>Returns the cached requests, or null if newer ones are shown: a request that has just been answered must not reappear.</summary>
    PendingRequestsData? KnownRequests() => View.Parts[InboxView.OfRequests].HasContents ? null : Game.Home.Data?.ChallengesData;

    /// <summary>Accepts or declines a request. The requests are loaded again even if that fails, because somebody else may have been faster.</summary>
    async Task Answer(RequestCard card, bool accepts)
    {
        if (card is ChallengeCard { ToAccept: not null }) Game.Events.LogNewUser(accepts ? "PENDING_REQUEST_ACCEPT_CLICKED" : "PENDING_REQUEST_IGNORE_CLICKED");
        if (accepts && card.Question != "" && !await Game.Dialogs.Confirms("Are You Sure?", card.Question, loses: true)) return;
        var answer = await Request(accepts ? card.ToAccept! : card.ToDecline, refused: refusal => Explain(refusal, card.Price));
        if (answer != null) Game.Dialogs.ShowToast(answer);
        if (answer is { MatchId: > 0 })
        {
            Close();
            Game.Go(new ToMatch(answer.MatchId));
        }
        else LoadRequests();
    }

    void Explain(ResponseDataModel refusal, int price)
    {
        if (refusal.Status is not ("LESS_CREDITS_BALANCE" or AnswerStatus.TooFewGlintcoins))
        {
            Game.Dialogs.ShowToast(refusal);
            return;
        }
        Game.Events.LogPurchase("CHALLENGE_MATCH_RECEIVED_FAILED");
        Wire(Show(new MissingGlintcoins(price, (int)Game.Manager.Credits)).GetMore, new ToShop("PendingRequest_popup_buy_button", ToShop.Glintcoins));
    }

    void LoadMatches() => Load(View.Parts[InboxView.OfMatches], ApiHelper.GetMatchTrackerPageUrl(), page =>
    {
        Show();
        FollowScores(page.Matches, _ => Show(), LoadMatches);

        void Show()
        {
            page.Matches.ForEach(match => (Game.Page as ILiveMatch)?.HoldBack(match));
            View.Matches.Show(page.Matches, Game.Manager.ClubId);
        }
    });
}
