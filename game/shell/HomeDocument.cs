namespace Vantrel.Game;

/// <summary>
/// The dashboard document: the server's latest description of the club. It is stored on this machine, so that the home
/// page can be shown immediately, before a newer document has arrived.
/// </summary>
public sealed class HomeDocument(GameManager game)
{
    /// <summary>
    /// How long to wait before requesting a newer document once a countdown has ended, in seconds. This gives the
    /// server time to act.
    /// </summary>
    const int GraceSeconds = 1;

    const string DocumentKey = "dashboard_data";
    const string LastReadKey = "global_chat_read_to";

    /// <summary>
    /// The preference keys of two red dots on the home page. The first dot means that the line-up hasn't been set, the
    /// second that the daily reward needs more wins.
    /// </summary>
    public const string LineupDotKey = "dashboard_league_set_lineup_red_dot";
    public const string GoalDotKey = "dashboard_f5_daily_goal_red_dot";

    /// <summary>
    /// When the document arrived, on the screen's real-time clock. Null if that was in an earlier run of the game.
    /// </summary>
    double? arrivedAt;

    /// <summary>2 once the home page has been opened in this run of the game, -1 until then.</summary>
    public int CurrentSession { get; set; } = -1;

    /// <summary>Whether the side menu has been opened in this run of the game.</summary>
    public bool HasSeenMenu { get; set; }

    /// <summary>
    /// Whether the manager has opened the auctions in this run of the game. After that, useful players on sale are no
    /// longer marked as news.
    /// </summary>
    public bool HasSeenAuctions { get; set; }

    /// <summary>
    /// The name of the node that had the keyboard focus on the home page. It is remembered because a match replaces the
    /// page, which is created again afterwards.
    /// </summary>
    public string? LastFocused { get; set; }

    /// <summary>
    /// The ID of the message from which the chat bar continues when the manager comes back: the older of the two
    /// messages that the bar last showed.
    /// </summary>
    public int LastReadMessageId
    {
        get => game.Preferences.GetInt(LastReadKey);
        set => game.Preferences.SetInt(LastReadKey, value);
    }

    /// <summary>Raised when a newer document has arrived from the server, but not by <see cref="Patch"/>.</summary>
    public event Action? Changed;

    /// <summary>
    /// Raised when the document is no longer correct, so that the home page has to request a newer one.
    /// </summary>
    public event Action? Invalidated;

    public void Invalidate() => Invalidated?.Invoke();

    /// <summary>
    /// The document, with its countdowns reduced by the time since it arrived. Null if there is none yet. Each call
    /// parses the document again.
    /// </summary>
    public DashboardData? Data
    {
        get
        {
            var data = Stored;
            if (data != null && arrivedAt is { } arrival)
                ReduceCountdowns(data, (int)Math.Round(game.Screen!.Time.Real - arrival));
            return data;
        }
    }

    /// <summary>The document as the server sent it, with countdowns that start at the time of its arrival.</summary>
    DashboardData? Stored => Json.TryFromJson<DashboardData>(game.Preferences.GetString(DocumentKey));

    /// <summary>
    /// The Challenger Cup to offer automatically on the home page. Null if there is none, if the manager can't afford
    /// it, or if they have already been shown it.
    /// </summary>
    public CupOffer? NewCup
    {
        get
        {
            if (Data?.ChallengerCupOffer is not { CanRegister: true, IconId: not "" } cup)
                return null;
            bool isNew = cup.IconId != game.Preferences.LastAnnouncedCup;
            bool isAffordable = cup.GlintcoinsNeeded <= game.Manager.Glintcoins;
            return isNew && isAffordable ? cup : null;
        }
    }

    public List<DashboardTask> Tasks => Data?.Tasks ?? [];

    static void ReduceCountdowns(DashboardData data, int seconds)
    {
        CountDown(ref data.CurrentOrNextMatch.TimeLeft);
        if (data.SecondsSinceMatchStart >= 0)
            data.SecondsSinceMatchStart += seconds;
        CountDown(ref data.Preparation.SecondsUntilMatch);
        CountDown(ref data.NoMatchTimeLeft);
        CountDown(ref data.SecondsUntilTomorrow);
        CountDown(ref data.SecondsUntilPowerUpExpires);
        CountDown(ref data.SecondsUntilNextMatchGoal);
        foreach (var slide in data.Slides)
            CountDown(ref slide.MatchData.TimeLeft);
        foreach (var task in data.Tasks)
            CountDown(ref task.TimeLeft);
        foreach (var offer in data.EligibleOffers)
            CountDown(ref offer.TimeLeft);

        // only positive values are countdowns: zero and negative ones have special meanings
        void CountDown(ref int left)
        {
            if (left > 0)
                left = Math.Max(0, left - seconds);
        }
    }

    /// <summary>Whether one of the manager's tasks belongs to the feature.</summary>
    public bool HasTaskFor(Feature feature) => Tasks.Exists(task => Features.FromLabel(task.FeatureLabel) == feature);

    /// <summary>
    /// Returns the route to the match. Leads to the league instead if no match is planned, or if the match is a league
    /// match that hasn't started.
    /// </summary>
    public static Route RouteTo(Match match)
    {
        bool isPlanned = match.Id != -1;
        bool hasOwnPage = match.IsLive || !match.IsLeagueMatch;
        return isPlanned && hasOwnPage ? new ToMatch(match.Id, match.IsLive) : new ToLeague();
    }

    /// <summary>
    /// Returns the text to show when no match is planned. The server's text may lead into a countdown, so it is only
    /// used while that countdown is running, or if the club has no league.
    /// </summary>
    public static string GetNoMatchText(DashboardData data)
    {
        bool isTextValid = data.NoMatchTimeLeft > 0 || data.Team.League == null;
        return isTextValid && data.NoMatchText != "" ? data.NoMatchText : "No matches scheduled right now.";
    }

    /// <summary>
    /// The number of seconds until a countdown in the document has ended and the server has a newer document. Null if
    /// no countdown is running.
    /// </summary>
    public static int? GetSecondsUntilNews(DashboardData data)
    {
        int[] countdowns =
        [
            data.CurrentOrNextMatch.TimeLeft,
            data.NoMatchTimeLeft,
            data.SecondsUntilTomorrow,
            data.SecondsUntilNextMatchGoal,
            .. data.Tasks.Select(task => task.TimeLeft),
            .. data.EligibleOffers.Select(offer => offer.TimeLeft),
        ];
        int[] running = [.. countdowns.Where(seconds => seconds > 0)];
        return running.Length == 0 ? null : running.Min() + GraceSeconds;
    }

    /// <summary>
    /// Stores a new document exactly as the server wrote it. If it can't be parsed, nothing changes and null is
    /// returned.
    /// </summary>
    public DashboardData? Save(string document)
    {
        var data = Json.TryFromJson<DashboardData>(document);
        if (data == null)
            return null;
        // the manager may have joined the league on another machine, or moved their club to this one
        if (data.Team.League != null)
            game.Preferences.HasJoinedLeague = true;
        game.Preferences.SetString(DocumentKey, document);
        arrivedAt = game.Screen?.Time.Real;
        Changed?.Invoke();
        return data;
    }

    /// <summary>Changes the stored document, which may be newer than the one that a page has read.</summary>
    public void Patch(Action<DashboardData> change)
    {
        if (Stored is not { } data)
            return;
        change(data);
        game.Preferences.SetString(DocumentKey, data.EncodeToJson());
    }
}
