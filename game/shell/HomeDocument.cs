namespace Vantrel.Game;

/// <summary>
/// The dashboard document: what the server has last said of the club. Home is shown from it at once, before there is
/// anything newer.
/// </summary>
public sealed class HomeDocument(GameManager game)
{
    /// <summary>Seconds that the server has to do what it was waited for.</summary>
    const int Grace = 1;

    const string DashboardDocument = "dashboard_data", ReadMessage = "global_chat_read_to";

    /// <summary>The preferences by which home shows that the league wants a line-up, and that the ladder has something to win.</summary>
    public const string LineupIsNews = "dashboard_league_set_lineup_red_dot", GoalIsNews = "dashboard_f5_daily_goal_red_dot";

    /// <summary>When the document has come, on the screen's real clock; null: in an earlier run of the game.</summary>
    double? came;

    /// <summary>2 once home has been seen in this run of the game.</summary>
    public int CurrentSession { get; set; } = -1;

    /// <summary>The side menu has been opened in this run of the game.</summary>
    public bool MenuSeen { get; set; }

    /// <summary>The name of what the keys had come to at home: a match takes its place, and it is made anew after it.</summary>
    public string? KeysWereAt { get; set; }

    /// <summary>The older of the two messages of the chat that stood there last: who comes back reads on from them.</summary>
    public int ReadTo { get => game.Preferences.GetInt(ReadMessage); set => game.Preferences.SetInt(ReadMessage, value); }

    /// <summary>There is a newer document.</summary>
    public event Action? Changed;

    /// <summary>What it tells isn't so any more: home has to ask for a newer one.</summary>
    public event Action? Outdated;

    public void Outdate() => Outdated?.Invoke();

    /// <summary>The document with the time that is left by now; each call reads it anew.</summary>
    public DashboardData? Data
    {
        get
        {
            var data = Stored;
            if (data != null && came is { } then) Pass(data, (int)Math.Round(game.Screen!.Time.Real - then));
            return data;
        }
    }

    /// <summary>As the server has told it.</summary>
    DashboardData? Stored => Json.TryFromJson<DashboardData>(game.Preferences.GetString(DashboardDocument));

    /// <summary>A Challenger Cup that home is about to offer by itself: one that the manager hasn't been shown, and can pay for.</summary>
    public QuestLiveOpsData? NewCup => Data?.ChallengerCupLiveOps is { CanRegister: true, IconIdentifier: not "" } cup
        && cup.IconIdentifier != game.Preferences.CupShown && cup.GlintcoinsNeeded <= game.Manager.Credits ? cup : null;

    /// <summary>What the manager should do.</summary>
    public List<DashboardUrgentTask> Tasks => Data?.DashboardCounters ?? [];

    static void Pass(DashboardData data, int seconds)
    {
        Pass(ref data.CurrentlyPlayingMatch.TimeLeft);
        if (data.MatchOnFor >= 0) data.MatchOnFor += seconds;
        Pass(ref data.PreparationBarData.TimeLeftForCorrespondingMatch);
        Pass(ref data.PromotionPendingTimeLeft);
        Pass(ref data.F5DailyWinTimerResetIn);
        Pass(ref data.PowerupExpiresIn);
        Pass(ref data.NextMatchGoalIn);
        foreach (var banner in data.BannerListData) Pass(ref banner.MatchData.TimeLeft);
        foreach (var task in data.DashboardCounters) Pass(ref task.TimeLeft);
        foreach (var offer in data.EligibleOffers) Pass(ref offer.TimeLeftToBuyOffer);

        // 0 and less say something else
        void Pass(ref int left)
        {
            if (left > 0) left = Math.Max(0, left - seconds);
        }
    }

    /// <summary>Whether one of its tasks is to be done there.</summary>
    public bool Asks(Feature feature) => Data?.DashboardCounters.Exists(task => Features.Labelled(task.RedDotElementLabel) == feature) == true;

    /// <summary>To the manager's match; to the league, while its match hasn't begun.</summary>
    public static Way WayTo(Match match) =>
        match.Id != -1 && (match.IsLive || !match.IsOfLeague) ? new ToMatch(match.Id, match.IsLive) : new ToLeague();

    /// <summary>What is said in place of a match. What ends with a countdown is said only while there is one.</summary>
    public static string WhyNoMatch(DashboardData data) =>
        data.PromotionPendingText != "" && (data.PromotionPendingTimeLeft > 0 || data.Team.League == null) ? data.PromotionPendingText
        : "No match is planned right now.";

    /// <summary>Seconds until something has come that it counts down to, and there is a newer one. Null: nothing is counted down to.</summary>
    public static int? UntilNews(DashboardData data) =>
        new[] { data.CurrentlyPlayingMatch.TimeLeft, data.PromotionPendingTimeLeft, data.F5DailyWinTimerResetIn, data.NextMatchGoalIn }
        .Concat(data.DashboardCounters.Select(task => task.TimeLeft)).Concat(data.EligibleOffers.Select(offer => offer.TimeLeftToBuyOffer))
        .Where(seconds => seconds > 0).Select(seconds => (int?)(seconds + Grace)).Min();

    /// <summary>Keeps a new document as the server has written it. One that can't be read changes nothing, and the answer is null.</summary>
    public DashboardData? Keep(string document)
    {
        var data = Json.TryFromJson<DashboardData>(document);
        if (data == null) return null;
        // he may have joined it elsewhere, or have come with his club
        if (data.Team.League != null) game.Preferences.HasFoundLeague = true;
        game.Preferences.SetString(DashboardDocument, document);
        came = game.Screen?.Time.Real;
        Changed?.Invoke();
        return data;
    }

    /// <summary>Changes the document as it is now: it may be newer than the one that a page has read.</summary>
    public void Patch(Action<DashboardData> change)
    {
        if (Stored is not { } data) return;
        change(data);
        game.Preferences.SetString(DashboardDocument, data.EncodeToJson());
    }
}
