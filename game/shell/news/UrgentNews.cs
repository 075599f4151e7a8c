namespace Vantrel.Game;

/// <summary>
/// Shows the server's urgent messages one by one, each for a few seconds, when nothing more important is open. A
/// manager who is busy in another window gets them as desktop notifications.
/// </summary>
sealed class UrgentNews(GameManager game)
{
    const double CheckInterval = .2;

    /// <summary>
    /// How long to wait before showing a message, in seconds. If the open page requests the same news in the meantime,
    /// the server marks the message as read.
    /// </summary>
    const double ShowDelay = .5;

    /// <summary>Seconds for which F2 still opens a message after its banner has disappeared.</summary>
    const double ReopenSeconds = 15;

    bool isShowing;
    (Notification News, double Until)? lastClosed;

    /// <summary>
    /// The latest urgent message that the manager hasn't seen. The server includes it in every response.
    /// </summary>
    Notification Latest => game.Manager.UrgentNotification;

    /// <summary>
    /// Whether a message can be shown. This is possible while the manager watches a match or reads a result, but not
    /// while they play a match.
    /// </summary>
    bool CanShow =>
        game.Frame != null
        || game.Page?.Route is ToWatch
        || game.PopupLayer.Children.Any(page => page is View { Controller: BaseController { Route: ToMatchSummary } });

    /// <summary>
    /// The banner's distance from the top. It depends on the page, because the banner mustn't cover the score of a
    /// match.
    /// </summary>
    float BannerTop => Space.Medium + (game.Page?.HeaderHeight ?? 0);

    public void ShowPending()
    {
        if (!isShowing && HasNews(lastId: null))
            game.Run(ShowAll);
    }

    async Task ShowAll()
    {
        isShowing = true;
        try
        {
            int? lastId = null;
            while (HasNews(lastId))
            {
                await game.Screen!.Time.RealSeconds(ShowDelay);
                await game.Screen.Time.Until(
                    () => game.CanShowUrgentNews && !game.Dialogs.ShowsToast && game.Device.IsWindowFocused(),
                    CheckInterval
                );
                if (!HasNews(lastId))
                    return;
                var news = Latest;
                lastId = news.Id;
                await ShowBanner(news);
            }
        }
        finally
        {
            isShowing = false;
        }
    }

    async Task ShowBanner(Notification news)
    {
        var screen = game.Screen!;
        var banner = game.PopupLayer.Add(new UrgentBanner(news, BannerTop, forKeys: screen.Focus.IsFromKeyboard));
        await MarkSeen(news.Id);
        // keep the banner at the right height if the page changes, and remove it as soon as no news can be shown
        while (!banner.IsDestroyed && CanShow)
        {
            banner.Shift = new(0, BannerTop);
            await screen.Time.RealSeconds(CheckInterval);
        }
        banner.Destroy();
        lastClosed = (news, screen.Time.Real + ReopenSeconds);
    }

    /// <summary>
    /// Opens the page that the visible message refers to. This also works for a few seconds after the message has
    /// disappeared.
    /// </summary>
    public void OpenLatest()
    {
        if (game.PopupLayer.FindDeep<UrgentBanner>() is { } banner)
            CloseQuestionsAndOpen(banner.Press);
        else if (FindRecentlyClosed() is { } news)
            CloseQuestionsAndOpen(() => game.OpenNotification(news));
        lastClosed = null;
    }

    /// <summary>Returns the message whose banner has just disappeared. Null if it can't be opened any more.</summary>
    Notification? FindRecentlyClosed()
    {
        if (lastClosed is not { } closed || game.Screen!.Time.Real >= closed.Until)
            return null;
        return CanShow && !IsShownByPage(closed.News) ? closed.News : null;
    }

    /// <summary>
    /// Closes all open questions without an answer, and opens the next page. The questions would cover that page, and
    /// no code would be waiting for the answers any more.
    /// </summary>
    void CloseQuestionsAndOpen(Action openPage)
    {
        foreach (var question in game.PopupLayer.Children.OfType<QuestionPopup>().ToArray())
            question.OnNavigatedAway();
        openPage();
    }

    public void NotifyOnDesktop(Notification news) =>
        game.Reminders.ShowNow(
            news.Message,
            () => game.Run(() => MarkSeen(news.Id)),
            () => game.OpenNotification(news)
        );

    /// <summary>
    /// Tells the server that the manager has seen a message. Until then the server repeats it, and afterwards it sends
    /// the next one.
    /// </summary>
    async Task MarkSeen(int id)
    {
        var request = ApiHelper.MarkBannerSeen(id);
        var answer = await game.Screen!.WaitFor(game.Server.Send(request));
        if (answer.IsSuccess && game.Server.Parse(request, answer, quiet: true) is { } response)
            game.Server.UpdateManager(response.CurrentUserData);
    }

    /// <param name="lastId">The ID of the message that was shown last. Null if there was none.</param>
    bool HasNews(int? lastId)
    {
        bool isNew = Latest.Id > 0 && Latest.Id != lastId;
        return isNew && CanShow && !IsShownByPage(Latest);
    }

    /// <summary>
    /// Whether the open page will show the same news itself, because the manager is watching the match or auction that
    /// the message is about.
    /// </summary>
    bool IsShownByPage(Notification news)
    {
        return (news.PageName, game.Page?.Route) switch
        {
            (PageNames.MatchSummary, ToWatch match) => IsAbout(match.Id),
            // the server sends these messages when the day's matches are over, but the manager may still be watching
            // the last balls of a match
            (PageNames.FantasyDay or PageNames.IndependenceCup, ToWatch) => true,
            (PageNames.PlayerAuction or PageNames.AuctionPopup, ToPlayerAuction auction) => IsAbout(auction.Id),
            (PageNames.PlayerAuction or PageNames.AuctionPopup, ToPlayer player) when game.Display.IsClassic => IsAbout(
                player.Id
            ),
            _ => false,
        };

        bool IsAbout(int id) => news.PageArguments.IntValues.Exists(value => value.Value == id);
    }
}
