namespace Vantrel.Game;

/// <summary>
/// Tells the server's urgent messages one after the other: each for a moment, as soon as nothing comes first. A manager who is busy in another
/// window hears of them on his desktop.
/// </summary>
sealed class UrgentNews(GameManager game)
{
    const double BetweenLooks = .2;

    /// <summary>What the open page shows by itself needn't be told: as soon as it has asked for that, the server takes the message for read.</summary>
    const double AheadOfThePage = .5;

    /// <summary>Seconds for which its key leads there once the banner has gone: whoever reads it to the end comes too late.</summary>
    const double Afterwards = 15;

    bool isTelling;
    (VantrelNotification News, double Until)? told;

    /// <summary>The latest that the manager hasn't seen. Each answer brings it.</summary>
    VantrelNotification Latest => game.Manager.UrgentUniversalNotification;

    /// <summary>Whoever plays isn't disturbed. Whoever only watches a match, or reads how his own has gone, is told.</summary>
    bool CanTell => game.Frame != null || game.Page?.Way is ToWatch
        || game.PopupCanvas.Children.Any(page => page is View { Controller: BaseController { Way: ToMatchSummary } });

    /// <summary>The scores of a match stay free. Whoever goes on from there finds it where other pages have it.</summary>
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
                // whoever logs out meanwhile leaves it behind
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

    /// <summary>Leads to what he is told, or has just been told.</summary>
    public void Follow()
    {
        if (game.PopupCanvas.FindDeep<UrgentBanner>() is { } banner) Lead(banner.Press);
        else if (told is var (news, until) && game.Screen!.Time.Real < until && CanTell && !IsWatched(news)) Lead(() => game.Follow(news));
        told = null;
    }

    /// <summary>What he is asked when he goes on is left without an answer: it would lie over the next page, where nobody hears him.</summary>
    void Lead(Action there)
    {
        foreach (var question in game.PopupCanvas.Children.OfType<Question>().ToArray()) question.MakeWay();
        there();
    }

    public void Call(VantrelNotification news) => game.Reminders.Tell(news.Message, () => game.Run(() => MarkSeen(news.Id)), () => game.Follow(news));

    /// <summary>The server tells it until then, and has the next one after that.</summary>
    async Task MarkSeen(int id)
    {
        var seen = ApiHelper.MarkPushNotificationSeen(id);
        if (await game.Screen!.Result(game.Server.Send(seen)) is { Ok: true } answer && game.Server.Read(seen, answer, quiet: true) is { } read)
            game.Server.Update(read.CurrentUserData);
    }

    bool IsNews(int last) => Latest.Id > 0 && Latest.Id != last && CanTell && !IsWatched(Latest);

    /// <summary>It is about the match or the auction that the manager sees: he shall learn it there.</summary>
    bool IsWatched(VantrelNotification news)
    {
        return (news.PrefabPath, game.Page?.Way) switch
        {
            (PageNames.MatchSummary, ToWatch match) => IsAbout(match.Id),
            // they come as soon as the matches of the day are over, and he may still see the last balls of one
            (PageNames.FantasyDay or PageNames.IndependenceCup, ToWatch) => true,
            (PageNames.PlayerAuction or PageNames.AuctionPopup, ToPlayerAuction auction) => IsAbout(auction.Id),
            (PageNames.PlayerAuction or PageNames.AuctionPopup, ToPlayer player) when game.Display.IsClassic => IsAbout(player.Id),
            _ => false,
        };

        bool IsAbout(int id) => news.BundleData.IntVals.Exists(value => value.Value == id);
    }
}
