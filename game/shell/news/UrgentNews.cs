namespace Vantrel.Game;

/// <summary>
/// Shows the server's urgent messages one after the other, each for a moment, as soon as nothing more important is open. A manager who is busy in
/// another window gets them as desktop notifications.
/// </summary>
sealed class UrgentNews(GameManager game)
{
    const double BetweenLooks = .2;

    /// <summary>
    /// Seconds to wait before a message is shown. If the open page shows the same anyway, its request makes the server mark the message as read meanwhile.
    /// </summary>
    const double AheadOfThePage = .5;

    /// <summary>Seconds for which F2 still leads to a message after its banner has gone, for managers who have read it to the end.</summary>
    const double Afterwards = 15;

    bool isTelling;
    (VantrelNotification News, double Until)? told;

    /// <summary>The latest urgent message that the manager hasn't seen. Every response of the server includes it.</summary>
    VantrelNotification Latest => game.Manager.UrgentUniversalNotification;

    /// <summary>
    /// Whether a message can be shown. Managers who play a match aren't disturbed, but those who only watch one, or read the result of theirs, are
    /// told.
    /// </summary>
    bool CanTell => game.Frame != null || game.Page?.Route is ToWatch
        || game.PopupCanvas.Children.Any(page => page is View { Controller: BaseController { Route: ToMatchSummary } });

    /// <summary>The banner's distance from the top. It leaves the scores of a match free, and changes when the manager goes on to another page.</summary>
    float Top => Space.Medium + (game.Page?.Head ?? 0);

    public void Tell()
    {
        if (!isTelling && IsNews(last: 0)) game.Run(TellAll);
    }

    async Task TellAll()
    {
        isTelling = true;
        try
        {
            for (int last = 0; IsNews(last);)
            {
                await game.Screen!.Time.RealSeconds(AheadOfThePage);
                await game.Screen.Time.Until(() => game.CanBeCalled && !game.Dialogs.ShowsToast && game.Device.IsSeen(), BetweenLooks);
                if (!IsNews(last)) return;
                var news = Latest;
                last = news.Id;
                var banner = game.PopupCanvas.Add(new UrgentBanner(news, Top, forKeys: game.Screen.Focus.ByKey));
                await MarkSeen(last);
                // the banner also goes when the manager logs out
                for (; !banner.Destroyed && CanTell; await game.Screen.Time.RealSeconds(BetweenLooks)) banner.Shift = new(0, Top);
                if (!banner.Destroyed) banner.Destroy();
                told = (news, game.Screen.Time.Real + Afterwards);
            }
        }
        finally
        {
            isTelling = false;
        }
    }

    /// <summary>Opens what the visible message is about, or the one that has just disappeared.</summary>
    public void Follow()
    {
        if (game.PopupCanvas.FindDeep<UrgentBanner>() is { } banner) Lead(banner.Press);
        else if (told is var (news, until) && game.Screen!.Time.Real < until && CanTell && !IsWatched(news)) Lead(() => game.Follow(news));
        told = null;
    }

    /// <summary>
    /// Closes open questions without an answer, before the manager is led on. They would lie over the next page, where nothing waits for the answer.
    /// </summary>
    void Lead(Action there)
    {
        foreach (var question in game.PopupCanvas.Children.OfType<Question>().ToArray()) question.MakeWay();
        there();
    }

    public void Call(VantrelNotification news) => game.Reminders.Tell(news.Message, () => game.Run(() => MarkSeen(news.Id)), () => game.Follow(news));

    /// <summary>Tells the server that the manager has seen a message. Until then the server repeats it, and afterwards it sends the next one.</summary>
    async Task MarkSeen(int id)
    {
        var seen = ApiHelper.MarkPushNotificationSeen(id);
        if (await game.Screen!.Result(game.Server.Send(seen)) is { Ok: true } answer && game.Server.Read(seen, answer, quiet: true) is { } read)
            game.Server.Update(read.CurrentUserData);
    }

    bool IsNews(int last) => Latest.Id > 0 && Latest.Id != last && CanTell && !IsWatched(Latest);

    /// <summary>Whether the message is about the match or the auction that the manager is watching, where they should see it happen.</summary>
    bool IsWatched(VantrelNotification news)
    {
        return (news.PrefabPath, game.Page?.Route) switch
        {
            (PageNames.MatchSummary, ToWatch match) => IsAbout(match.Id),
            // these messages come as soon as the day's matches are over, while the manager may still be watching the last balls of one
            (PageNames.FantasyDay or PageNames.IndependenceCup, ToWatch) => true,
            (PageNames.PlayerAuction or PageNames.AuctionPopup, ToPlayerAuction auction) => IsAbout(auction.Id),
            (PageNames.PlayerAuction or PageNames.AuctionPopup, ToPlayer player) when game.Display.IsClassic => IsAbout(player.Id),
            _ => false,
        };

        bool IsAbout(int id) => news.BundleData.IntVals.Exists(value => value.Value == id);
    }
}
