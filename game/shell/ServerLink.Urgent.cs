namespace Vantrel.Game;

/// <summary>What the server wants the manager to know at once: one message after the other, wherever he is.</summary>
public sealed partial class ServerLink
{
    /// <summary>The last one that was shown.</summary>
    int urgent;

    /// <summary>Shows the next one, if there is one and no other is seen.</summary>
    internal void ShowUrgent()
    {
        if (game.Manager.UrgentUniversalNotification is not { Id: > 0 } news || news.Id == urgent || game.Frame == null || IsWatched(news)
            || game.PopupCanvas.FindDeep<UrgentBanner>() != null) return;
        urgent = news.Id;
        game.PopupCanvas.Add(new UrgentBanner(news));
        // the server tells it until then, and what else is urgent comes with the answer
        var seen = ApiHelper.MarkPushNotificationSeen(news.Id);
        game.Run(async () =>
        {
            if (await game.Screen!.Result(Send(seen)) is { Ok: true } answer && Read(seen, answer) is { } told) Update(told.CurrentUserData, nameof(UrgentBanner));
        });
    }

    /// <summary>It is the result of the match that the manager sees: he shall learn it there.</summary>
    bool IsWatched(VantrelNotification news) =>
        news.PrefabPath == PageNames.MatchSummary && game.Page?.Way is ToLiveMatch match && news.BundleData.IntVals.Exists(value => value.Value == match.Id);
}
