namespace Vantrel.Game;

/// <summary>Leads to a live match, which the server plays.</summary>
/// <param name="Talks">Whether to open the chat of the match at once.</param>
[Page("LiveMatchPage", "Match", Icon.Broadcast, Placement = PagePlacement.FullScreen)]
public sealed record ToLiveMatch(int Id, bool Talks = false) : ToWatch(Id);

/// <summary>
/// Shows a match while it is being played. The page starts with the current state of the match, and speeds up when it
/// falls behind.
/// </summary>
public sealed class LiveMatchController : WatchControllerBase<ToLiveMatch>, ILiveMatch
{
    // if more balls than this are waiting to be shown, they aren't animated, so that the page catches up. Wickets and
    // boundaries are left out only if the page is far behind
    const int MaxWaitingBalls = 1;
    const int MaxWaitingBallsAfterHighlight = 8;
    const float CatchUpSpeed = 3;

    /// <summary>The total number of events after each update from the server, with the time of the update.</summary>
    readonly List<(double At, int EventCount)> updates = [];

    public int SeenEventCount => Match.Events.Count;

    /// <summary>
    /// Waits until this page has shown the events that the sender of a chat message had seen when they wrote it. Events
    /// that the page received after that moment don't count.
    /// </summary>
    public async Task UntilSeen(int seen, double ago)
    {
        double sentAt = Game.Screen!.Time.Real - ago;
        int countWhenSent = updates.FindLast(update => update.At <= sentAt).EventCount;
        int countToShow = seen > 0 ? Math.Min(seen, countWhenSent) : countWhenSent;
        await Game.Screen.Time.Until(() => SeenEventCount >= countToShow, CheckInterval);
    }

    public void HideUnseenEvents(Match card)
    {
        if (card.Id != Match.Id)
            return;
        card.Status = Match.Status;
        card.WinnerTeamId = Match.WinnerTeamId;
        card.RecentEvents = Match.RecentBallsOf(Match.Events);
        foreach (var innings in Match.BothInnings)
        {
            string score = innings.HasStarted ? innings.Score : "";
            string overs = innings.HasStarted ? Format.Overs(innings.TotalBalls) : "";
            if (innings.BattingTeamId == card.HomeTeamId)
            {
                card.HomeTeamScore = score;
                card.HomeTeamOvers = overs;
            }
            else if (innings.BattingTeamId == card.AwayTeamId)
            {
                card.AwayTeamScore = score;
                card.AwayTeamOvers = overs;
            }
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        BackRoutes = [new ToMatch(Args.Id), .. PagesBefore];
    }

    /// <summary>
    /// Returns to the page from which the manager came, even if it is the summary of another match: rewards may still
    /// be waiting there.
    /// </summary>
    protected override void LeaveMatch()
    {
        BackRoutes = [.. Game.FrameHistory.SkipWhile(route => route is ToMatch)];
        Game.ReturnToFrame();
    }

    protected override async Task<bool> JoinMatch()
    {
        bool isLoaded = await LoadMatch();
        if (!isLoaded)
            return false;
        WireChat();
        if (Args.Talks)
            View.ChatButton.Press();
        if (Match.IsWorldCupMatch)
            Game.Events.Log("STARTED_WATCHING_WC_MATCH");
        if (IsOwn && ShowsHints)
            WelcomeManager();
        if (IsPolled)
            Run(PollEvents);
        else
            Subscribe(Rooms.OfMatch(Args.Id), LoadNewEvents, OnNews);
        Run(UpdateStatus);
        return true;
    }

    void WireChat() => new ChatLink(this, View.ChatButton).SetChat(Match.ChatBoxId, MatchData.UnreadMessages, () =>
        {
            MatchLog.LogButton(Game, "CHAT");
            return new ToChat(Match.ChatBoxId, Match.Pairing) { VisibleHeightAbove = View.Cards.GetAreaIn(View).Top };
        });

    /// <summary>Lets the assistant say something about the manager's first live match.</summary>
    void WelcomeManager()
    {
        bool isFirst = Game.SeenHints.TryAddLesson(MatchLessons.LiveMatch.Key);
        // use a toast, as the match goes on, and the assistant's usual speech bubble would cover it
        if (isFirst)
            Game.Dialogs.ShowAssistantToast(MatchLessons.LiveMatch.Message);
    }

    async Task UpdateStatus()
    {
        while (!HasEnded || SeenEventCount < ReceivedCount)
        {
            View.Board.Status = Game.Server.IsDisconnected ? "Waiting" : "Live";
            await RealSeconds(CheckInterval);
        }
        View.Board.Status = "Ended";
    }

    async Task PollEvents()
    {
        while (!HasEnded)
        {
            await LoadNewEvents();
            await RealSeconds(Math.Max(1, MatchData.PollInterval / 100));
        }
    }

    void OnNews(MatchNews news)
    {
        bool areEventsMissing = news.FirstEventIndex > Match.LoadedEventCount;
        if (news.HasEnded || areEventsMissing)
            Run(LoadNewEvents);
        else
            EnqueueEvents(
                news.FirstEventIndex,
                news.Events,
                till: news.FirstEventIndex + news.Events.Count,
                ends: false
            );
    }

    protected override void EnqueueEvents(int from, List<MatchEvent> events, int till, bool ends)
    {
        base.EnqueueEvents(from, events, till, ends);
        updates.Add((Game.Screen!.Time.Real, ReceivedCount));
    }

    protected override Task LoadMissingParts(Match match) => this.LoadScorecards(match);

    protected override async Task ShowNext(MatchEvent step, int waiting)
    {
        Speed.RushFactor = waiting == 0 ? 1 : CatchUpSpeed;
        int maxWaiting = step.IsWicketOrBoundary() ? MaxWaitingBallsAfterHighlight : MaxWaitingBalls;
        await ShowEvent(step, isPlayed: waiting <= maxWaiting);
    }

    protected override async Task OpenNextPage()
    {
        var summary = IsOwn ? await Request(ApiHelper.GetMatchSummary(Args.Id), quiet: true) : null;
        if (summary == null)
            ContinueTo(new ToPlayedMatch(Args.Id));
        else
            ContinueTo(new ToMatchSummary(Args.Id, Data: summary));
    }
}
